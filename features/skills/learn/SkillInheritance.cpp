#include "features/skills/learn/SkillInheritance.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/home/HomeUtil.h"
#include "features/skills/learn/LearnSkillWindows.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdate.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardILayout.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

namespace {
using Btn = eUiBtnType;
constexpr size_t USE = SortUnitTypes::eUseType::SKILLLEARN;
constexpr int32_t CELLS = 42, COLUMNS = 7, SURE = 100;
constexpr const char* PANEL = "sub_mw_list_panel_unit_00_set_mw_list_panel_unit_00";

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

// --- A card

void SkillInheritanceCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_unit_00_layout_root");
    m_PanelObject = dynamic_cast<ListPanelUnit01Layout*>(m_UiObject->UiBase());
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout(CreateUi(CardILayout::LAYOUT_PATH));
    m_CardLayout->SetBoostIconDispFlg(false);
}
bool SkillInheritanceCell::IsReady() {
    return UiScrollCell::IsReady() && m_CardLayout->GetIsReadyLayout() && m_PanelObject && m_PanelObject->IsReady();
}
void SkillInheritanceCell::Release() {
    if (m_PanelObject) m_PanelObject->Release();
    if (auto card = std::exchange(m_CardLayout, nullptr)) card->ReleaseLayout();
    UiScrollCell::Release();
}
void SkillInheritanceCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    m_CardLayout->SetInfoDispFlag(true);
    m_PanelObject->SetCardLayout(m_CardLayout);
    UiScrollCell::ConnectScroll(scrollSupport, x, y);
}

void SkillInheritanceCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    const auto* id = item.Get<int64_t>();
    const OwnerChara* card = id ? OwnerOf(*id) : nullptr;
    if (!card || !m_Form) return;
    m_DbId = *id;
    m_UiObject->SetActive(true);
    m_UiObject->SetLayerAnime(PANEL, "e_00", "e_00", false);
    m_PanelObject->SetEnable(m_Form->IsEnabled(m_DbId));
    m_PanelObject->SetUnitId(card->ListID(), m_DbId, -1);
    m_PanelObject->SelectUnitAction = Late(this, [this] {
        if (m_Form) m_Form->OnClickCell(m_DbId);
    });
    m_PanelObject->SetCallBackUpdateAction(Late(this, &SkillInheritanceCell::Held));
    m_PanelObject->SetChangeMode();
    m_CardLayout->SetDispType(SortUnitLayoutRoot::GetDispStatusType(GameOption::m_UnitSortType[USE]));
    m_CardLayout->SetPicture();
    Draw();
    UpdateOffset(scrollRect, x, y);
}

void SkillInheritanceCell::Draw() {
    if (m_DbId < 1 || !m_Form || !m_PanelObject) return;
    const int32_t number = m_Form->GetSelectNo(m_DbId);
    m_PanelObject->SetSelectStateClear();
    if (number > 0) m_PanelObject->SelectCardNo(number);
    m_PanelObject->ChangeState(number > 0 || m_Form->IsCursor(m_DbId));
}

void SkillInheritanceCell::Held(const UiButtonAnimeEventArgs& args) {
    const auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    auto* gage = m_CardLayout ? m_CardLayout->m_GageLayout.Get() : nullptr;
    if (!update || !gage || !gage->Hold(m_UiObject->GetButton(args.BtnType()), update->Stat(), m_UiCardLongPressTimer))
        return;
    gage->ShowEmpty();
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    window->Open(m_DbId, MenuUiStatusUnit::eCanvasType::OVER);
    window->SetIsCloseUnitEditBtn(true);
}

// --- The layouts

void SkillInheritanceRes::ContLoad() {
    const auto ui = [this](const char* name, AnchorPosition anchor) {
        return CreateUI(std::string("Layout/mw_list/root_mw_list_") + name + "_layout_root", eCanvasType::UI, true,
                        anchor);
    };
    m_Bg = CreateBackground(eCanvasType::UI);
    m_Fr = ui("all_fr", AnchorPosition::AUTO);
    m_Tr = ui("all_tr", AnchorPosition::AUTO);
    m_Tl = ui("all_tl", AnchorPosition::AUTO);
    m_Br = ui("sell_skill_br", AnchorPosition::AUTO);
}
bool SkillInheritanceRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!scrollList) {
        scrollList = UiScrollList::Create(m_Fr->UguiRuntime(), m_Fr->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
        scrollList->Initialize<SkillInheritanceCell>(CELLS, COLUMNS, 0, 0, 0, 0);
    }
    return scrollList->ContLoadMain();
}
void SkillInheritanceRes::Destroy() {
    if (scrollList) scrollList->ContReleaseMain();
    scrollList = nullptr;
    HomeResBase::Destroy();
}

// --- The form

void SkillInheritanceForm::ContInitStart() {
    auto &pages = *m_Res->m_Tr, &order = *m_Res->m_Tl;
    pages.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(123));
    pages.SetButtonEnableTouch(Btn::Btn00, false);
    for (auto type : {Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn04}) pages.SetButtonVisible(type, false);
    pages.SetButtonForceOff(Btn::Btn12, false);
    for (const char* part : {"img_mw_list_capa_back_2", "con_btn_11", "con_txts_00", "img_c_parts_ico_card_2"})
        pages.SetLayerDisp(std::string("sw_set_mw_list_all_tr_") + part, false);
    CharacterUtils::UpdateCharaHaveNumText(pages, 1, GameUser::GetHaveCharaNum());
    order.SetBtnText(Btn::Btn10, GameMessage::GetUiMes(12));
    for (auto [part, layer] : {std::pair(&pages, "root_mw_list_all_tr_set_mw_list_all_tr"),
                               {&order, "root_mw_list_all_tl_set_mw_list_switch_btn"},
                               {m_Res->m_Br.Get(), "root_mw_list_sell_skill_br_set_mw_list_sell_skill_br"}}) {
        part->SetInOutLayer(layer);
        part->SetInOutAnimReq("s_00", "e_00");
        part->SetButtonCallbackAll({}, Late(this, &SkillInheritanceForm::Pressed), {});
    }
    m_Res->m_Fr->SetText(0, std::string());
    for (auto& cell : m_Res->scrollList->Cells()) As<SkillInheritanceCell>(cell)->m_Form = this;
    if (auto* sort = SortUnitLayoutRoot::Instance()) {
        sort->SetSortCompleteAction(Late(this, [this] { SetScrollItem(true); }));
        sort->SetChangeFilterCompleteAction(Late(this, [this] { SetScrollItem(true); }));
    }
    SetScrollItem(true);
}

void SkillInheritanceForm::SetActive(bool active) {
    if (!m_Res) return;
    for (auto* part : {&m_Res->m_Fr, &m_Res->m_Tl, &m_Res->m_Br}) (*part)->SetRaycastTargetTemp(active);
}

// The cards of the learner's rarity. A choice that is no longer among them is dropped.
void SkillInheritanceForm::SetScrollItem(bool reset) {
    std::vector<int64_t> ids;
    for (auto& card : GameUser::m_OwnerChara)
        if (card.DataID() > 0 && card.DbId() != m_Choice.learner && (!m_IsMulti || card.DbId() != m_Choice.source) &&
            card.GetMasterParam(ParamChara::RARITY) == OwnerOf(m_Choice.learner)->GetMasterParam(ParamChara::RARITY) &&
            SortUnitLayoutRoot::IsFilterDbId(card.DbId(), USE, false))
            ids.push_back(card.DbId());
    SortUnitLayoutRoot::SortId(ids, USE, -1, false);
    const auto gone = [&](int64_t id) { return std::ranges::find(ids, id) == ids.end(); };
    if (m_IsMulti) {
        std::erase_if(m_Choice.materials, gone);
        ids.insert(ids.begin(), m_Choice.source);
    } else if (gone(m_Choice.source)) {
        m_Choice.source = -1;
    }
    const auto count = static_cast<int32_t>(ids.size());
    m_Res->scrollList->SetItemList(
        count, [ids = std::move(ids)](int32_t i) -> ScrollValue { return ids[static_cast<size_t>(i)]; }, reset);
    auto& order = *m_Res->m_Tl;
    order.SetBtnText(Btn::Btn14, GameMessage::GetUiMes(GameOption::m_UnitSortReverse[USE] ? 13 : 14));
    order.SetBtnText(Btn::Btn16, ComMes(GameOption::m_UnitSortSpecial[USE] ? 247 : 248));
    order.SetText(3, SortUnitLayoutRoot::GetSortTypeText(USE));
    ShowChoice();
}

void SkillInheritanceForm::ShowChoice() {
    for (auto& cell : m_Res->scrollList->Cells()) As<SkillInheritanceCell>(cell)->Draw();
    auto& next = *m_Res->m_Br;
    const int32_t rate = m_Choice.Rate();
    next.SetText(0, GameMessage::GetUiMes(m_IsMulti ? 482 : 466));
    next.SetText(1, GameMessage::GetUiMes(467, {rate}));
    next.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(m_IsMulti ? 469 : 468));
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
    if (!IsEnabled(dbId) || (m_IsMulti && dbId == m_Choice.source)) return;
    if (!m_IsMulti)
        m_Choice.source = dbId == m_Choice.source ? -1 : dbId;
    else if (GetSelectNo(dbId) > 0)
        std::erase(m_Choice.materials, dbId);
    else if (m_Choice.Rate() < SURE)
        m_Choice.materials.push_back(dbId);
    ShowChoice();
}

void SkillInheritanceForm::Pressed(eUiBtnType type) {
    if (type == Btn::Btn10) {
        if (auto* sort = SortUnitLayoutRoot::Instance()) sort->SetAnimInReq();
    } else if (type == Btn::Btn14 || type == Btn::Btn16) {
        auto& option = (type == Btn::Btn14 ? GameOption::m_UnitSortReverse : GameOption::m_UnitSortSpecial)[USE];
        option = !option;
        GameOption::ContSave();
        SetScrollItem(true);
    } else if (type == Btn::Btn00) {
        if (m_Choice.source < 1) return;
        if (m_IsMulti) return NextAct();
        m_IsMulti = true;
        SetScrollItem(true);
    }
}

void SkillInheritanceForm::Back() {
    if (!m_IsMulti) return PrevAct();
    m_IsMulti = false;
    m_Choice.materials.clear();
    SetScrollItem(true);
}

// --- The menu

void SkillInheritanceMenuStack::MenuInsert() {
    MenuCreate<SortUnitLayoutRoot>()->SetUseType(SortUnitTypes::eUseType::SKILLLEARN);
    auto menu = MenuCreate<SkillInheritanceMenu>();
    menu->OriginalDbId = m_OriginalDbId;
    menu->BackAct = m_BackBtn;
}

void SkillInheritanceMenu::ResInsert() {
    m_Res = ResCreate<SkillInheritanceRes>();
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
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::SKILL_LEARN);
        header->PushBackUniqueEvent = back;
        header->SetActive(true);
        header->SetButtonActive(true);
    }
}
