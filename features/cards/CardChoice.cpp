#include "features/cards/CardChoice.h"

#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/cards/ListPanelUnit01Layout.h"
#include "features/cards/SortUnitLayoutRoot.h"
#include "game/UtilGame.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardILayout.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

namespace {
using Btn = eUiBtnType;
constexpr int32_t CELLS = 42, COLUMNS = 7;
constexpr const char* PANEL = "sub_mw_list_panel_unit_00_set_mw_list_panel_unit_00";
}  // namespace

// --- A card

void CardChoiceCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_unit_00_layout_root");
    m_PanelObject = dynamic_cast<ListPanelUnit01Layout*>(m_UiObject->UiBase());
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout(CreateUi(CardILayout::LAYOUT_PATH));
    m_CardLayout->SetBoostIconDispFlg(false);
}
bool CardChoiceCell::IsReady() {
    return UiScrollCell::IsReady() && m_CardLayout->GetIsReadyLayout() && m_PanelObject && m_PanelObject->IsReady();
}
void CardChoiceCell::Release() {
    if (m_PanelObject) m_PanelObject->Release();
    UtilGame::SafeRelease(m_CardLayout);
    UiScrollCell::Release();
}
void CardChoiceCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float x, float y) {
    m_CardLayout->SetInfoDispFlag(true);
    m_PanelObject->SetCardLayout(m_CardLayout);
    UiScrollCell::ConnectScroll(scrollSupport, x, y);
}

void CardChoiceCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float x, float y) {
    const auto* id = item.Get<int64_t>();
    const auto* adapter = id ? GameUser::GetOwnerCharaFromDbIdOrNull(*id) : nullptr;
    const OwnerChara* card = adapter ? adapter->POwnerChara() : nullptr;
    if (!card || !m_Form) return;
    m_DbId = *id;
    m_UiObject->SetActive(true);
    const char* pose = m_Waits ? "s_00" : "e_00";
    m_UiObject->SetLayerAnime(PANEL, pose, pose, false);
    const bool enabled = m_Form->IsEnabled(m_DbId);
    m_PanelObject->SetEnable(enabled);
    m_UiObject->SetButtonEnableTouchAndGray(Btn::Btn00, m_Form->CanClick(m_DbId));
    m_PanelObject->SetUnitId(card->ListID(), m_DbId, -1);
    m_PanelObject->SelectUnitAction = Late(this, [this] {
        if (m_Form) m_Form->OnClickCell(m_DbId);
    });
    m_PanelObject->SetCallBackUpdateAction(Late(this, &CardChoiceCell::Held));
    m_PanelObject->SetChangeMode();
    m_CardLayout->SetDispType(SortUnitLayoutRoot::GetDispStatusType(GameOption::m_UnitSortType[m_Form->m_Use]));
    m_CardLayout->SetPicture();
    Draw();
    UpdateOffset(scrollRect, x, y);
}

bool CardChoiceCell::StartInAnim() {
    m_Waits = false;
    if (m_DbId > 0) m_UiObject->SetLayerAnime(PANEL, "s_00", "e_00", false);
    return m_DbId > 0;
}

void CardChoiceCell::Draw() {
    if (m_DbId < 1 || !m_Form || !m_PanelObject) return;
    const int32_t number = m_Form->GetSelectNo(m_DbId);
    m_PanelObject->SetSelectStateClear();
    if (number > 0) m_PanelObject->SelectCardNo(number);
    m_PanelObject->SetTargetImage(m_Form->IsTarget(m_DbId));
    m_PanelObject->ChangeState(number > 0 || m_Form->IsCursor(m_DbId));
    if (auto* button = m_UiObject->GetButton(Btn::Btn00)) button->SetOnClickSeReq(m_Form->ClickSe());
}

void CardChoiceCell::Held(const UiButtonAnimeEventArgs& args) {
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

void CardChoiceRes::ContLoad() {
    const auto ui = [this](const char* name, AnchorPosition anchor) {
        return CreateUI(std::string("Layout/mw_list/root_mw_list_") + name + "_layout_root", eCanvasType::UI, true,
                        anchor);
    };
    m_Bg = CreateBackground(eCanvasType::UI);
    m_Fr = ui("all_fr", AnchorPosition::AUTO);
    m_Tr = ui("all_tr", AnchorPosition::AUTO);
    m_Tl = ui("all_tl", AnchorPosition::AUTO);
    m_Br = ui(m_Footer.c_str(), AnchorPosition::AUTO);
}
bool CardChoiceRes::IsResReady() {
    if (!HomeResBase::IsResReady()) return false;
    if (!scrollList) {
        scrollList = UiScrollList::Create(m_Fr->UguiRuntime(), m_Fr->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
        scrollList->Initialize<CardChoiceCell>(CELLS, COLUMNS, 0, 0, 0, 0);
    }
    return scrollList->ContLoadMain();
}
void CardChoiceRes::Destroy() {
    if (scrollList) scrollList->ContReleaseMain();
    scrollList = nullptr;
    HomeResBase::Destroy();
}

// --- The form

void CardChoiceForm::ContInitStart() {
    auto &pages = *m_Res->m_Tr, &order = *m_Res->m_Tl;
    pages.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_ListTabText001));
    pages.SetButtonEnableTouch(Btn::Btn00, false);
    for (auto type : {Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn04}) pages.SetButtonVisible(type, false);
    pages.SetButtonForceOff(Btn::Btn12, false);
    for (const char* part : {"img_mw_list_capa_back_2", "con_btn_11", "con_txts_00", "img_c_parts_ico_card_2"})
        pages.SetLayerDisp(std::string("sw_set_mw_list_all_tr_") + part, false);
    CharacterUtils::UpdateCharaHaveNumText(pages, 1, GameUser::GetHaveCharaNum());
    order.SetBtnText(Btn::Btn10, GameMessage::GetUiMes(ui_Sort));
    const std::string footer = "root_mw_list_" + m_Res->m_Footer + "_" + m_Res->m_FooterView;
    for (auto [part, layer] : {std::pair<GameUiObject*, std::string>(&pages, "root_mw_list_all_tr_set_mw_list_all_tr"),
                               {&order, "root_mw_list_all_tl_set_mw_list_switch_btn"},
                               {m_Res->m_Br, footer}}) {
        part->SetInOutLayer(layer);
        part->SetInOutAnimReq("s_00", "e_00");
        part->AfterClick(Late(this, &CardChoiceForm::Pressed));
    }
    m_Res->m_Br->AfterClick(Late(this, &CardChoiceForm::PressedFooter));
    m_Res->m_Fr->SetText(0, std::string());
    for (auto& cell : m_Res->scrollList->Cells()) {
        As<CardChoiceCell>(cell)->m_Form = this;
        As<CardChoiceCell>(cell)->m_Waits = m_ComesIn;
    }
    if (auto* sort = SortUnitLayoutRoot::Instance()) {
        sort->SetSortCompleteAction(Late(this, [this] { SetScrollItem(true); }));
        sort->SetChangeFilterCompleteAction(Late(this, [this] { SetScrollItem(true); }));
    }
    SetScrollItem(true);
}

void CardChoiceForm::ContWaitMain() {
    for (auto& cells = m_Res->scrollList->Cells(); m_ComesIn && m_AnimeIndex < cells.size();)
        if (As<CardChoiceCell>(cells[m_AnimeIndex++])->StartInAnim()) break;
    if (m_Status.HasClosed()) SetScrollItem(false);
}

void CardChoiceForm::SetActive(bool active) {
    if (!m_Res) return;
    for (auto* part : {&m_Res->m_Fr, &m_Res->m_Tl, &m_Res->m_Br}) (*part)->SetRaycastTargetTemp(active);
}

void CardChoiceForm::SetScrollItem(bool reset) {
    std::vector<int64_t> ids;
    for (auto& card : GameUser::m_OwnerChara)
        if (card.DataID() > 0 && IsListed(card.DbId()) && SortUnitLayoutRoot::IsFilterDbId(card.DbId(), m_Use, false))
            ids.push_back(card.DbId());
    SortUnitLayoutRoot::SortId(ids, m_Use, -1, false);
    Listed(ids);
    const auto count = static_cast<int32_t>(ids.size());
    m_Res->scrollList->SetItemList(
        count, [ids = std::move(ids)](int32_t i) -> ScrollValue { return ids[static_cast<size_t>(i)]; }, reset);
    if (!reset) m_Res->scrollList->ForceUpdateCells();  // others can be chosen now
    auto& order = *m_Res->m_Tl;
    order.SetBtnText(Btn::Btn14, GameMessage::GetUiMes(GameOption::m_UnitSortReverse[m_Use] ? ui_AscendingOrder
                                                                                            : ui_DescendingOrder));
    order.SetButtonForceOff(Btn::Btn14, SortUnitLayoutRootForm::ChkNeedReverse(GameOption::m_UnitSortType[m_Use]));
    order.SetBtnText(Btn::Btn16,
                     ComMes(GameOption::m_UnitSortSpecial[m_Use] ? common_SortSpecial_On : common_SortSpecial_Off));
    order.SetText(3, SortUnitLayoutRoot::GetSortTypeText(m_Use));
    ShowChoice();
}
void CardChoiceForm::ShowChoice() {
    for (auto& cell : m_Res->scrollList->Cells()) As<CardChoiceCell>(cell)->Draw();
}

void CardChoiceForm::Pressed(eUiBtnType type) {
    if (type == Btn::Btn10) {
        if (auto* sort = SortUnitLayoutRoot::Instance()) sort->SetAnimInReq();
    } else if (type == Btn::Btn14 || type == Btn::Btn16) {
        auto& option = (type == Btn::Btn14 ? GameOption::m_UnitSortReverse : GameOption::m_UnitSortSpecial)[m_Use];
        option = !option;
        GameOption::ContSave();
        SetScrollItem(true);
    }
}
