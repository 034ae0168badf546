#include "features/profile/StatusPlateList.h"

#include <algorithm>

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/SceneObject.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType_;
using Mode = HomeResource::eModeType;

namespace {
constexpr const char *MARKS = "set_mw_status_cur_unit_00", *FREE = "img_ms_chat_fr_pk_s_03",
                     *CHOSEN = "img_ms_chat_fr_pk_s_02", *PLATES = "root_mw_status_user_plate_set_mw_status_user_plate";
}  // namespace

// --- A plate

void EventPlateCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/mw_status/sub_mw_status_plate_layout_root");
    m_PlateCardILayout = New<CardWideItemLayout>();
    m_PlateCardILayout->InitLayout();
}
bool EventPlateCell::IsReady() { return UiScrollCell::IsReady() && m_PlateCardILayout->GetIsReadyLayout(); }
void EventPlateCell::Release() {
    UtilGame::SafeRelease(m_PlateCardILayout);
    UiScrollCell::Release();
}
Vec2 EventPlateCell::GetSize() { return UiScrollCell::GetSize() + Vec2{50, 0}; }
void EventPlateCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    const auto digit = [&](const char* name) { return Ref<RawImageEx>(m_UiObject->GetRawImageEx(name, MARKS)); };
    m_One_SelectNoImage = {digit("img_ms_chat_fr_pk_num_1_1")};
    m_Two_SelectNoImage = {digit("img_ms_chat_fr_pk_num_2_2"), digit("img_ms_chat_fr_pk_num_2_1")};
    m_UiObject->SetImageDisp("col", false);
    m_PlateCardILayout->RootLayout()->SetActive(true);
    m_UiObject->SetAddLayout("btn", m_PlateCardILayout->RootLayout());
}

void EventPlateCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* plate = item.Get<EventPlateInfo>();
    if (!plate) return;
    m_PlateItemId = plate->itemId;
    m_PlateCardILayout->SetRewardItem(eRewardKind::ITEM, m_PlateItemId);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);

    const bool ranked = m_IsFavoriteSetupMode && plate->isFavorite && plate->hopeOrderNo >= 0;
    for (auto [name, shown] : {std::pair{FREE, m_IsFavoriteSetupMode}, {CHOSEN, ranked}})
        m_UiObject->SetImageDisp(name, shown);
    auto* runtime = m_UiObject->UguiRuntime();
    HomeUtil::SetNumberImage(m_One_SelectNoImage, m_Two_SelectNoImage, ranked ? plate->hopeOrderNo : INT32_MAX,
                             "img_ms_chat_fr_pk_num_{0:00}", runtime ? runtime->m_uvMan.Get() : nullptr, false);
    m_PlateCardILayout->SetTouchItemStatusOpen(!m_IsFavoriteSetupMode);
    m_UiObject->SetBtnRaycastTarget("con_btn_00", m_IsFavoriteSetupMode);  // it lies over the card's own button
}

void EventPlateCell::SetClickEvent(ClickEvent onClickEvent) {
    for (auto& button : m_UiObject->ButtonList())
        button->SetCallbackOnClick([self = Ref<EventPlateCell>(this), onClickEvent](UiButtonAnimeBase*, auto&) {
            if (self && onClickEvent) onClickEvent(self->m_PlateItemId);
        });
}

// --- The layouts

void StatusPlateListRes::ContLoad() {
    m_BottomUiObject = CreateUI("Layout/mw_status/root_mw_status_unit_bc_layout_root", eCanvasType::NONE, true,
                                AnchorPosition::CENTER_BOTTOM);
    m_ScrUiObject = CreateUI("Layout/mw_status/root_mw_status_user_plate_layout_root", eCanvasType::NONE, true,
                             AnchorPosition::CENTER_TOP, true);
    m_UiObject = CreateUI("Layout/mw_status/root_mw_status_user_plate_br_layout_root", eCanvasType::NONE, true,
                          AnchorPosition::CENTER_BOTTOM);
    auto* base = m_ScrUiObject->UiBase();
    m_PlateScrollList = UiScrollList::Create(m_ScrUiObject->UguiRuntime(), base ? base->ScrollSp() : nullptr,
                                             UiScrollList::eDirection::V);
    if (m_PlateScrollList) m_PlateScrollList->Initialize<EventPlateCell>(PLATE_CASH_MAX, 2, 0, 0, 0, 0);
}
bool StatusPlateListRes::IsResReady() {
    return (!m_UiObject || m_UiObject->ChkInitLayout()) && HomeResBase::IsResReady();
}
void StatusPlateListRes::Destroy() {
    if (m_PlateScrollList) m_PlateScrollList->ContReleaseMain();
    HomeResBase::Destroy();
    m_BottomUiObject = m_ScrUiObject = m_UiObject = nullptr;
}

// --- What both pages do

void StatusPlateListForm::ContInitStart() {
    m_MenuButton->AddButton(m_Res->m_UiObject, Late(this, &StatusPlateListForm::OnButton));
}

void StatusPlateListForm::Init(bool editable) {
    for (auto [layout, layer] : {std::pair{m_Res->m_BottomUiObject, "root_mw_status_unit_bc_set_mw_status_unit_bc"},
                                 {m_Res->m_ScrUiObject, "root_mw_status_user_plate_layout_root"},
                                 {m_Res->m_UiObject, "root_mw_status_user_plate_br_set_mw_status_user_plate_br"}}) {
        layout->SetCanvasType(GameUiObject::eCanvasType::TOP);
        layout->SetInOutLayer(layer);
    }
    for (auto [type, message] : {std::pair{Btn::Btn00, 596}, {Btn::Btn01, 597}, {Btn::Btn02, 598}}) {
        Buttons().SetBtnText(type, GameMessage::GetUiMes(message));
        Buttons().SetButtonVisible(type, editable && type == Btn::Btn00);
    }
    Buttons().SetButtonEnableTouchAndGray(Btn::Btn00, false);
    m_Res->m_ScrUiObject->SetText(0, GameMessage::GetUiMes(ui_EventPlateNoHaveMsg));
    ShowNoPlates(false);
    ShowPlates(false);
    m_InitEndFlag = true;
}

void StatusPlateListForm::ShowPlates(bool shown) { m_Res->m_ScrUiObject->SetLayerDisp(PLATES, shown); }
void StatusPlateListForm::ShowNoPlates(bool shown) {
    if (auto* text = m_Res->m_ScrUiObject->GetText(0)) text->SetEnabled(shown);
}

void StatusPlateListForm::ShowIn() {
    for (auto* layout : {m_Res->m_BottomUiObject.Get(), m_Res->m_ScrUiObject.Get(), m_Res->m_UiObject.Get()})
        layout->SetInOutAnimInReq();
}
void StatusPlateListForm::Show() {
    for (auto* layout : {m_Res->m_BottomUiObject.Get(), m_Res->m_ScrUiObject.Get(), m_Res->m_UiObject.Get()})
        layout->Root()->SetLastSibling();
    ShowIn();
    ShowPlates(true);
}
void StatusPlateListForm::Close() {
    if (!m_Res || !m_Res->m_UiObject) return;
    for (auto* layout : {m_Res->m_BottomUiObject.Get(), m_Res->m_ScrUiObject.Get(), m_Res->m_UiObject.Get()})
        layout->SetInOutAnimOutReq();
    ShowPlates(false);
}
bool StatusPlateListForm::IsClose() const {
    return m_Res && m_Res->m_UiObject && m_Res->m_UiObject->ChkInOutAnimOutComp();
}

void StatusPlateListForm::SetList(const ReplyList<EventPlateList>& list) {
    m_EventPlateList.clear();
    for (auto& plate : list) {
        const bool favorite = plate.favoriteFlag == 1;
        m_EventPlateList.push_back({plate.itemId, plate.seq + 1, favorite, favorite ? plate.seq + 1 : 0});
    }
    std::ranges::stable_sort(m_EventPlateList, {}, &EventPlateInfo::orderNo);
}

void StatusPlateListForm::GiveList(std::function<void(int32_t itemId)> onClick) {
    List()->SetItemList(
        static_cast<int32_t>(m_EventPlateList.size()),
        [self = Ref<StatusPlateListForm>(this)](int32_t i) -> ScrollValue {
            if (!self || i >= static_cast<int32_t>(self->m_EventPlateList.size())) return {};
            return self->m_EventPlateList[i];
        },
        true);
    List()->SetOnClickEevnt([onClick](const ScrollValue& item) {
        if (auto* itemId = item.Get<int32_t>(); itemId && onClick) onClick(*itemId);
    });
}

// --- One's own

void MenuUiStatusPlayerPlateListForm::ContInitStart() {
    StatusPlateListForm::ContInitStart();
    m_Step = eStep::INIT;
}

void MenuUiStatusPlayerPlateListForm::ContWaitMain() {
    if (!List()) return;
    auto self = Ref<MenuUiStatusPlayerPlateListForm>(this);
    switch (m_Step) {
        case eStep::INIT:
            Init(true);
            m_Step = eStep::LOAD;
            break;
        case eStep::LOAD:
            if (!List()->ContLoadMain()) break;
            m_Step = eStep::REQ_LIST;
            GetFavoritePlateAct(GameUser::m_UserId, GET_TYPE, [self](auto& data) {
                if (!self) return;
                self->SetList(data.eventPlateList);
                self->m_Step = eStep::SET_ITEM;
            });
            break;
        case eStep::SET_ITEM:
            GiveList([self](int32_t itemId) {
                if (self) self->CallbackPlateCellBtnAnimEnd(itemId);
            });
            ShowNoPlates(m_EventPlateList.empty());
            if (auto* edit = Buttons().GetButton(Btn::Btn00); edit && !m_EventPlateList.empty()) edit->ForceOffIdle();
            m_Step = eStep::END;
            if (std::exchange(m_EditReq, false) && IsShown()) BeginEdit();
            break;
        case eStep::UPDATE_ITEM:
            List()->ForceUpdateCells();
            m_Step = eStep::END;
            break;
        case eStep::END:
            if (auto* bar = HomeBottomButton::Instance(); m_FavoriteEditMode && bar && bar->IsOpenChat())
                CancelFavoriteEditMode();
            break;
        default:
            break;
    }
}

bool MenuUiStatusPlayerPlateListForm::IsShown() const {
    auto* frame = MenuUiStatusPlayerBase::Instance();
    return frame && frame->IsOpen() && frame->Page() == StatusFrame::ePage::PLATE;
}
void MenuUiStatusPlayerPlateListForm::Open(bool isFavoriteEditMode) {
    if (!m_InitEndFlag) return;
    Show();
    if (isFavoriteEditMode)
        BeginEdit();
    else if (m_Step == eStep::END)
        m_Step = eStep::UPDATE_ITEM;
}

void MenuUiStatusPlayerPlateListForm::OnButton(eUiBtnType type) {
    if (type == Btn::Btn00) BeginEdit();
    if (type == Btn::Btn02) Save();
    if (type != Btn::Btn01) return;
    for (auto& plate : m_EventPlateList) plate = {plate.itemId, 0, false, -1};
    m_Step = eStep::UPDATE_ITEM;
}

void MenuUiStatusPlayerPlateListForm::SetFavoriteEditMode(bool flag) {
    m_FavoriteEditMode = flag;
    for (auto type : {Btn::Btn00, Btn::Btn01, Btn::Btn02})
        Buttons().SetButtonVisible(type, flag == (type != Btn::Btn00));
    for (auto& cell : List()->Cells())
        if (auto* plate = As<EventPlateCell>(cell)) plate->SetFavoriteMode(flag);
    if (m_Step == eStep::END) m_Step = eStep::UPDATE_ITEM;
}

void MenuUiStatusPlayerPlateListForm::BeginEdit() {
    m_EditReq = m_Step < eStep::UPDATE_ITEM;  // the list is still on its way
    if (m_EditReq) return;
    SetFavoriteEditMode(true);
    m_EventPlateListBackup = m_EventPlateList;
    m_Header.Set(
        {.name = Mode::EDIT_FAVORITE, .back = Late(this, &MenuUiStatusPlayerPlateListForm::CancelFavoriteEditMode)});
}
void MenuUiStatusPlayerPlateListForm::EndEdit() {
    SetFavoriteEditMode(false);
    m_Header.Clear();
}

void MenuUiStatusPlayerPlateListForm::Save() {
    EndEdit();
    List()->ForceUpdateCells();
    m_Step = eStep::REQ_LIST;
    EditFavoritePlateAct(Favorites(m_EventPlateList),
                         Late(this, &MenuUiStatusPlayerPlateListForm::CompleteEditPlateList));
}

void MenuUiStatusPlayerPlateListForm::CompleteEditPlateList(const EditReply& data) {
    SetList(data.eventPlateList);
    m_Step = eStep::SET_ITEM;
    m_FavoritePlateFlag = !m_EventPlateList.empty() && m_EventPlateList[0].isFavorite;
    if (!m_EventPlateList.empty()) m_FavoritePlateId = m_EventPlateList[0].itemId;
    if (auto* frame = MenuUiStatusPlayerBase::Instance()) frame->SetIsPlateChanged(true);
}

void MenuUiStatusPlayerPlateListForm::CancelFavoriteEditMode() {
    EndEdit();
    ShowIn();
    m_EventPlateList = m_EventPlateListBackup;
}

void MenuUiStatusPlayerPlateListForm::CallbackPlateCellBtnAnimEnd(int32_t itemId) {
    if (!m_FavoriteEditMode || Buttons().ChkInOutAnimPlayingAll()) return;
    Mark(m_EventPlateList, itemId);
    List()->ForceUpdateCells();
}

void MenuUiStatusPlayerPlateListForm::Mark(std::vector<EventPlateInfo>& plates, int32_t itemId) {
    auto plate = std::ranges::find(plates, itemId, &EventPlateInfo::itemId);
    if (plate == plates.end()) return;
    if (!plate->isFavorite) {
        const auto count = static_cast<int32_t>(std::ranges::count(plates, true, &EventPlateInfo::isFavorite));
        if (count < MAX_FAVORITE_PLATE_NUM) plate->isFavorite = true, plate->hopeOrderNo = count + 1;
        return;
    }
    const int32_t removed = std::exchange(plate->hopeOrderNo, -1);
    plate->isFavorite = false;
    for (auto& other : plates)
        if (other.hopeOrderNo > removed) --other.hopeOrderNo;
}

std::vector<int32_t> MenuUiStatusPlayerPlateListForm::Favorites(const std::vector<EventPlateInfo>& plates) {
    auto marked = plates;
    std::erase_if(marked, [](auto& plate) { return !plate.isFavorite; });
    std::ranges::stable_sort(marked, {}, &EventPlateInfo::hopeOrderNo);
    std::vector<int32_t> ids;
    for (auto& plate : marked) ids.push_back(plate.itemId);
    return ids;
}

// --- Another player's

void MenuUiStatusFriendPlateListForm::ContInitStart() {
    StatusPlateListForm::ContInitStart();
    m_Step = eStep::INIT;
}

void MenuUiStatusFriendPlateListForm::ContWaitMain() {
    if (!List()) return;
    switch (m_Step) {
        case eStep::INIT:
            Init(false);
            m_Step = eStep::WAIT;
            break;
        case eStep::LOAD:
            ShowPlates(false);
            ShowNoPlates(false);
            if (!List()->ContLoadMain()) break;
            m_Step = eStep::REQ_LIST;
            GetFavoritePlateAct(m_FriendUserId, GET_TYPE,
                                [self = Ref<MenuUiStatusFriendPlateListForm>(this), user = m_FriendUserId](auto& data) {
                                    if (!self || self->m_FriendUserId != user) return;
                                    self->SetList(data.eventPlateList);
                                    self->m_Step = eStep::SET_ITEM;
                                });
            break;
        case eStep::SET_ITEM:
            GiveList({});
            ShowPlates(true);
            ShowNoPlates(m_EventPlateList.empty());
            m_Step = eStep::END;
            break;
        default:
            break;
    }
}

void MenuUiStatusFriendPlateListForm::Open() {
    if (!m_InitEndFlag) return;
    Show();
    m_Step = eStep::LOAD;
}
