#include "features/skills/learn/SkillInheritance.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/skills/learn/LearnSkillWindows.h"
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeResource.h"

namespace {
using Btn = eUiBtnType;
constexpr int32_t SURE = 100;

const OwnerChara* OwnerOf(int64_t dbId) {
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
    return card ? card->POwnerChara() : nullptr;
}
}  // namespace

int32_t SkillInheritanceChoice::Rarity() const {
    const OwnerChara* card = OwnerOf(source > 0 ? source : learner);
    return card ? card->GetMasterParam(ParamChara::RARITY) : 0;
}
int32_t SkillInheritanceChoice::Rate() const {
    return source < 1 ? 0 : GameParam::GetSkillLearnRate(source, materials, Rarity(), items, counts);
}

// --- The form

// The cards of the learner's rarity.
bool SkillInheritanceForm::IsListed(int64_t dbId) const {
    return dbId != m_Choice.learner && (!m_IsMulti || dbId != m_Choice.source) &&
           OwnerOf(dbId)->GetMasterParam(ParamChara::RARITY) ==
               OwnerOf(m_Choice.learner)->GetMasterParam(ParamChara::RARITY);
}
// A choice that is no longer among them is dropped.
void SkillInheritanceForm::Listed(std::vector<int64_t>& ids) {
    const auto gone = [&](int64_t id) { return std::ranges::find(ids, id) == ids.end() || !IsEnabled(id); };
    if (m_IsMulti) {
        std::erase_if(m_Choice.materials, gone);
        ids.insert(ids.begin(), m_Choice.source);
    } else if (gone(m_Choice.source)) {
        m_Choice.source = -1;
    }
}

void SkillInheritanceForm::ShowChoice() {
    CardChoiceForm::ShowChoice();
    auto& next = *m_Res->m_Br;
    const int32_t rate = m_Choice.Rate();
    next.SetText(0, GameMessage::GetUiMes(m_IsMulti ? ui_LearnCardSelect : ui_SelectSkillInheritance));
    next.SetText(1, GameMessage::GetUiMes(ui_SkillInheritanceRate, {rate}));
    next.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(m_IsMulti ? ui_Inheritance : ui_SkillInheritanceNext));
    next.SetButtonForceOff(Btn::Btn00, rate > 0);
}

bool SkillInheritanceForm::IsEnabled(int64_t dbId) const {
    const OwnerChara* card = OwnerOf(dbId);
    return card && GameUser::EnableLearn(dbId) && (m_IsMulti || card->DataID() != OwnerOf(m_Choice.learner)->DataID());
}
int32_t SkillInheritanceForm::GetSelectNo(int64_t dbId) const {
    auto found = std::ranges::find(m_Choice.materials, dbId);
    return found == m_Choice.materials.end() ? -1 : static_cast<int32_t>(found - m_Choice.materials.begin()) + 1;
}

void SkillInheritanceForm::OnClickCell(int64_t dbId) {
    if (!CanClick(dbId)) return;
    if (!m_IsMulti)
        m_Choice.source = dbId == m_Choice.source ? -1 : dbId;
    else if (GetSelectNo(dbId) > 0)
        std::erase(m_Choice.materials, dbId);
    else if (m_Choice.Rate() < SURE)
        m_Choice.materials.push_back(dbId);
    ShowChoice();
}

void SkillInheritanceForm::PressedFooter(eUiBtnType type) {
    if (type != Btn::Btn00) return;
    SetScrollItem(false);  // the chat may have led to the own page, where one of them became the player's face
    if (!IsEnabled(m_Choice.source)) return;
    if (m_IsMulti) return NextAct();
    m_IsMulti = true;
    SetScrollItem(true);
}

void SkillInheritanceForm::Back() {
    if (!m_IsMulti) return PrevAct();
    m_IsMulti = false;
    m_Choice.materials.clear();
    SetScrollItem(true);
}

// --- The menu

void SkillInheritanceMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<SortUnitLayoutRoot>()->SetUseType(SortUnitTypes::eUseType::SKILLLEARN);
    auto menu = MenuCreate<SkillInheritanceMenu>();
    menu->OriginalDbId = m_OriginalDbId;
    menu->BackAct = m_BackBtn;
}

void SkillInheritanceMenu::ResInsert() {
    m_Res = ResCreate<CardChoiceRes>();
    m_Res->m_Footer = "sell_skill_br", m_Res->m_FooterView = "set_mw_list_sell_skill_br";
    MenuHomeBase::ResInsert();
}
void SkillInheritanceMenu::FormInsert() {
    m_Form = FormCreate<SkillInheritanceForm>();
    m_Form->m_Choice.learner = OriginalDbId;
    m_Form->SetResBase(m_Res);
    m_Form->PrevAct = BackAct;
    m_Form->NextAct = Late(this, [this] { MenuMan::MenuStackPush(New<LearnSkillItemWinMenuStack>(m_Form->m_Choice)); });
    const auto back = Late(m_Form.Get(), &SkillInheritanceForm::Back);
    m_BackKey.Set(back);
    m_HeaderBack.Set(back);
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::SKILL_LEARN);
        header->SetButtonActive(true);
    }
}
