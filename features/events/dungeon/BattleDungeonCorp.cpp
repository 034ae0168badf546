#include "features/events/dungeon/BattleDungeonCorp.h"

#include <algorithm>

#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType;

namespace {
const OwnerChara* OwnerOf(int64_t dbId) {
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
    return card ? card->POwnerChara() : nullptr;
}
}  // namespace

// --- Who goes

void BattleDungeonForm_Corp::ContInitStart() {
    auto& footer = *m_Res->m_Br;
    footer.SetBtnText(Btn::Btn00, UiMes(ui_ListBtnText005));
    footer.SetBtnText(Btn::Btn01, UiMes(ui_ListBtnText006));
    for (auto [type, sound] : {std::pair{Btn::Btn00, eSeSys::IMPORTANT}, {Btn::Btn01, eSeSys::CANCEL}})
        if (auto* button = footer.GetButton(type)) button->SetOnClickSeReq(sound);
    footer.SetText(1, "ダンジョンメンバーを選んでください");
    std::erase_if(m_SelectList, [](int64_t id) { return !OwnerOf(id); });
    CardChoiceForm::ContInitStart();
}
int32_t BattleDungeonForm_Corp::GetSelectNo(int64_t dbId) const {
    auto found = std::ranges::find(m_SelectList, dbId);
    return found == m_SelectList.end() ? -1 : static_cast<int32_t>(found - m_SelectList.begin()) + 1;
}

bool BattleDungeonForm_Corp::IsTarget(int64_t dbId) const {
    const auto* chara = OwnerOf(dbId);
    return chara && SallyLimits::IsTarget(m_LimitList, SallyLimits::Member::Of(*chara));
}
void BattleDungeonForm_Corp::Listed(std::vector<int64_t>& ids) {
    m_Res->m_Fr->SetText(0, ids.empty() ? ComMes(common_NothingMatches) : std::string());
}

// Nobody goes twice.
bool BattleDungeonForm_Corp::IsCanCorp(int64_t dbId) const {
    if (GetSelectNo(dbId) > 0) return true;
    const auto* chara = OwnerOf(dbId);
    return chara && static_cast<int32_t>(m_SelectList.size()) < m_CorpMax &&
           std::ranges::none_of(m_SelectList, [&](int64_t id) { return OwnerOf(id)->DataID() == chara->DataID(); }) &&
           SallyLimits::IsAllowed(m_LimitList, SallyLimits::Member::Of(*chara));
}
void BattleDungeonForm_Corp::OnClickCell(int64_t dbId) {
    if (!IsCanCorp(dbId)) return;
    if (std::erase(m_SelectList, dbId) == 0) m_SelectList.push_back(dbId);
    SetScrollItem(false);
}
void BattleDungeonForm_Corp::ShowChoice() {
    CardChoiceForm::ShowChoice();
    m_Res->m_Br->SetText(0, ComMes(common_NowAndMax, {m_SelectList.size(), m_CorpMax}));
}

void BattleDungeonForm_Corp::PressedFooter(eUiBtnType type) {
    if (type == Btn::Btn01) {
        m_SelectList.clear();
        SetScrollItem(false);
    } else if (type == Btn::Btn00 && !IsErrorCorpList()) {
        Chosen();
    }
}
bool BattleDungeonForm_Corp::IsErrorCorpList() {
    std::vector<SallyLimits::Member> members;
    for (int64_t id : m_SelectList) members.push_back(SallyLimits::Member::Of(*OwnerOf(id)));
    const std::string errors =
        members.empty() ? "1体以上編成してください。" : SallyLimits::Errors(m_LimitList, members);
    if (!errors.empty()) Tell(errors, eDialogSize::SIZE_M);
    return !errors.empty();
}

// --- The screen

void BattleDungeonCorpStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<SortUnitLayoutRoot>()->SetUseType(SortUnitTypes::eUseType::DUNGEON_CORP);
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    MenuCreate<BattleDungeonCorpMenu>()->m_Stack = this;
}
void BattleDungeonCorpMenu::ResInsert() {
    m_CorpRes = ResCreate<CardChoiceRes>();
    m_CorpRes->m_Footer = "sell_org_br", m_CorpRes->m_FooterView = "set_mw_list_table_pow";
    MenuHomeBase::ResInsert();
}
void BattleDungeonCorpMenu::FormInsert() {
    m_CorpForm = FormCreate<BattleDungeonForm_Corp>();
    m_CorpForm->m_LimitList = m_Stack->m_LimitList;
    m_CorpForm->m_SelectList = m_Stack->m_InitSelectList;
    m_CorpForm->m_CorpMax = m_Stack->m_CorpMax;
    m_CorpForm->SetResBase(m_CorpRes);
    m_CorpForm->Chosen = Late(this, [this] { Leave(true); });
    const auto back = Late(this, [this] { Leave(false); });
    m_BackKey.Set(back);
    m_HeaderBack.Set(back);
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::ORG_UNIT_SELECT);
}
void BattleDungeonCorpMenu::Leave(bool chosen) {
    const Ptr<BattleDungeonCorpStack> stack = m_Stack.Get();
    const auto list = m_CorpForm->m_SelectList;
    m_BackKey.Clear();
    m_HeaderBack.Clear();
    MenuMan::MenuStackPop(stack);
    stack->EndAction(chosen ? &list : nullptr);
}
