#include "features/profile/MenuFormFriendList.h"

#include "assets/GameSound.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/Input.h"
#include "features/profile/sFollowListData.h"
#include "game/GameUpdate.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeResource.h"

using Form = MenuFormFriendList;
using Tab = Form::eMainButton_;
using Find = Form::eSearchButton_;
using Res = MenuResFriendList;

namespace {
eUiBtnType Type(int32_t button) { return static_cast<eUiBtnType>(button); }
void Enable(GameUiObject& layout, int32_t type, bool enable) { layout.SetButtonForceOff(Type(type), enable); }
MenuFriendListCell& Cell(const Ptr<UiScrollCell>& cell) { return static_cast<MenuFriendListCell&>(*cell); }
}  // namespace

// --- The layouts

void Res::ContLoad() {
    using Anchor = AnchorPosition;
    m_BgObject = CreateBackground(eCanvasType::UI);
    static constexpr std::pair<const char*, Anchor> LAYOUTS[eUi::NUM] = {
        {"fr", Anchor::RIGHT_TOP}, {"cc", Anchor::RIGHT_CENTER}, {"tc", Anchor::RIGHT_TOP},
        {"tr", Anchor::RIGHT_TOP}, {"tl", Anchor::LEFT_TOP},     {"bc", Anchor::CENTER_BOTTOM}};
    for (size_t i = 0; i < m_RootLayout.size(); ++i) {
        const std::string kind = i == eUi::TL ? "all_" : "fri_";
        m_RootLayout[i] = CreateUI("Layout/mw_list/root_mw_list_" + kind + LAYOUTS[i].first + "_layout_root",
                                   eCanvasType::UI, true, LAYOUTS[i].second, i == eUi::FR);
    }
}
void Res::SetShown(bool shown) {
    for (auto& layout : m_RootLayout)
        if (layout) layout->SetActive(shown);
}
void Res::Destroy() {
    HomeResBase::Destroy();
    m_RootLayout = {};
    m_BgObject = nullptr;
}

// --- The window with the order

void MenuFormFriendSortMenu::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    auto& window = *m_SortLayout->RootLayout();
    window.SetInOutLayer("root_mw_sort_fr_set_mw_sort_fr");
    SortWindowForm::ContInitStart();
    for (auto [text, message] : {std::pair{0, 1396}, {2, 1397}, {5, 227}}) window.SetText(text, ComMes(message));
    window.SetBtnText(eUiBtnType::Decide, UiMes(ui_DialogDecide));
    window.SetBtnText(eUiBtnType::Cancel, UiMes(ui_DialogCancel));
    if (auto* decide = window.GetButton(eUiBtnType::Decide)) decide->SetOnClickSeReq(eSeSys::IMPORTANT);
}
void MenuFormFriendSortMenu::Opened() { GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN); }
const std::vector<SortGroup>& MenuFormFriendSortMenu::Groups() const {
    static const std::vector<SortGroup> GROUPS = {
        {&SortChoice::m_SortType, SortGroup::ONE, 11, eSortTab::SORT_NUM, SortGroup::TEXT, {}, 338},
        {&SortChoice::m_OugiSort, SortGroup::ONE, 18, 2, SortGroup::TEXT, {}, 13}};
    return GROUPS;
}
SortChoice MenuFormFriendSortMenu::Remembered() const {
    return {.m_SortType = GameOption::m_FriendSortType[m_List], .m_OugiSort = GameOption::m_FriendSortReverse[m_List]};
}
void MenuFormFriendSortMenu::Remember(const SortChoice& choice) {
    GameOption::m_FriendSortType[m_List] = choice.m_SortType;
    GameOption::m_FriendSortReverse[m_List] = choice.m_OugiSort;
}

// --- Setting up

void Form::ContInitStart() {
    const Ref<Form> self = this;
    for (auto which : {Ui::TR, Ui::TL, Ui::TC})
        Layout(which).AfterClick([self, which](UiButtonAnimeBase*, auto& args) {
            if (self) which == Ui::TC ? self->CallbackSearch(args.BtnType()) : self->CallbackMain(args.BtnType());
        });
    for (int32_t tab = Tab::FOLLOW_LIST; tab <= Tab::SEARCH_LIST; ++tab) {
        Layout(Ui::TR).SetBtnText(Type(tab), UiMes(ui_FriendListFollow + tab - Tab::FOLLOW_LIST));
        if (auto* button = Layout(Ui::TR).GetButton(Type(tab))) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    Layout(Ui::TL).SetBtnText(Type(Tab::SORT), UiMes(ui_Sort));
    Layout(Ui::TL).SetButtonVisible(eUiBtnType::Btn16, false);  // of other lists
    for (auto [button, sound] : {std::pair{Tab::SORT, eSeSys::NO_SOUND}, {Tab::ORDER, eSeSys::WINDOW_CHANGE}})
        if (auto* order = Layout(Ui::TL).GetButton(Type(button))) order->SetOnClickSeReq(sound);
    Layout(Ui::TR).SetInOutLayer("root_mw_list_fri_tr_set_mw_list_fri_tr");
    Layout(Ui::TL).SetInOutLayer("root_mw_list_all_tl_set_mw_list_switch_btn");
    Layout(Ui::BC).SetInOutLayer("root_mw_list_fri_bc_img_mw_list_obi_2");
    Layout(Ui::TC).SetInOutLayer("root_mw_list_fri_tc_set_mw_list_fri_search");
    SetUpSearch();

    GameUiObject& list = Layout(Ui::FR);
    m_UiScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_UiScrollList->Initialize<MenuFriendListCell>(CHACHE_CELL_MAX, 2, 0, 0, 0, 20, self);
    if (m_SortMenu)
        m_SortMenu->DecideAction = [self] {
            if (!self) return;
            self->ShowOrder();
            self->UpdataList(true);
        };
}

void Form::SetUpSearch() {
    GameUiObject& search = Layout(Ui::TC);
    for (auto [text, message] : {std::pair{1, 1381}, {3, 1383}, {5, 1384}, {6, 1235}})
        search.SetText(text, ComMes(message));
    for (int32_t input : {0, 4}) search.SetText(input, "");
    search.SetText(2, GameUser::m_OpenId);
    for (auto [button, text] : {std::pair{Find::COPY, 152}, {Find::SEARCH, 333}, {Find::SEARCH_02, 333}})
        search.SetBtnText(Type(button), UiMes(text));
    for (int32_t button : {Find::SEARCH, Find::SEARCH_02}) Enable(search, button, false);
}

void Form::ContRelease() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    m_UiScrollList = nullptr;
    m_HeaderBack.Clear();
    HomeFormBase::ContRelease();
}

void Form::ContWaitMain() {
    if (!m_UiScrollList) return;
    if (m_Step == eStep::LOAD && m_UiScrollList->ContLoadMain()) m_Step = eStep::SHOW;
    if (m_Step == eStep::SHOW && SceneHome::IsSeen()) {
        m_Step = eStep::SHOWN;
        SetTab(Tab::FOLLOW_LIST);
        SetInOutAnim(true);
        if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    }
    // The panels come one after the other.
    auto& cells = m_UiScrollList->Cells();
    if (m_Step != eStep::SHOWN || m_AnimIndex >= cells.size()) return;
    auto& cell = Cell(cells[m_AnimIndex++]);
    m_Leaving ? cell.StartOutAnim() : cell.StartInAnim();
}
void Form::Leave() {
    if (std::exchange(m_Leaving, true)) return;
    m_AnimIndex = 0;
    SetInOutAnim(false);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

void Form::SetInOutAnim(bool isIn) {
    if (!m_ResFriendList) return;
    for (auto which : {Ui::TR, Ui::TL, Ui::BC})
        Layout(which).SetInOutAnimReq(isIn ? "s_00" : "s_02", isIn ? "e_00" : "e_02");
    if (!isIn && m_NowTab == Tab::SEARCH_LIST) Layout(Ui::TC).SetInOutAnimReq("s_02", "e_02");
}
void Form::SetActive(bool active) {
    if (!m_ResFriendList) return;
    for (auto& layout : m_ResFriendList->m_RootLayout)
        if (layout) layout->SetRaycastTargetTemp(active);
    AllButtonTouchSet(active);
}
void Form::AllButtonTouchSet(bool enable) {
    if (!m_UiScrollList) return;
    for (auto& cell : m_UiScrollList->Cells()) Cell(cell).AllButtonTouchSet(enable);
}

// --- The pages

void Form::CallbackMain(int32_t button) {
    if (!IsShown()) return;
    if (button >= Tab::FOLLOW_LIST && button <= Tab::SEARCH_LIST) return SetTab(static_cast<eMainButton>(button));
    if (m_NowTab == Tab::SEARCH_LIST) return;
    if (button == Tab::SORT && m_SortMenu) {
        m_SortMenu->m_List = ListIndex();
        m_SortMenu->SetAnimInReq();
    }
    if (button == Tab::ORDER) {
        int32_t& order = GameOption::m_FriendSortReverse[ListIndex()];
        order = !order;
        GameOption::ContSave();
        ShowOrder();
        UpdataList(true);
    }
}

void Form::SetTab(eMainButton tab) {
    m_NowTab = tab;
    for (int32_t i = 0; i < 4; ++i) {
        const bool chosen = Tab::FOLLOW_LIST + i == tab;
        for (const char* part : {"btn", "btn_ef"})
            Layout(Ui::TR).SetTextureSlice("layer", chosen ? "btn_mw_list_tab_on" : "btn_mw_list_tab_off", part,
                                           "con_btn_0" + ToText(i));
        Layout(Ui::TR).SetButtonEnableTouch(Type(Tab::FOLLOW_LIST + i), !chosen);
    }
    if (tab == Tab::SEARCH_LIST) return SearchListInit();
    ShowSearch(false);
    ShowOrder();
    UpdataList(true);
}

// The page on which an id or a name is entered.
void Form::SearchListInit() {
    ShowSearch(true);
    UpdataList(true);
    Layout(Ui::TC).SetInOutAnimReq("s_00", "e_00");
}
void Form::ShowSearch(bool shown) {
    const bool search = m_NowTab == Tab::SEARCH_LIST;
    m_SearchUserFlg = search && !shown;
    if (search) Layout(Ui::TR).SetButtonEnableTouch(Type(Tab::SEARCH_LIST), m_SearchUserFlg);  // leads back
    Layout(Ui::TC).SetActive(shown);
    Layout(Ui::TL).SetActive(!search);
    for (auto which : {Ui::FR, Ui::FR2}) Layout(which).SetActive(!shown);
    m_SearchUserFlg ? m_HeaderBack.Set(Late(this, &Form::SearchListInit)) : m_HeaderBack.Clear();
}
void Form::UpDataSearchList() {
    ShowSearch(false);
    UpdataList(true);
}

std::vector<MenuFriendListCell::Entry> Form::Users() const {
    if (!m_Lists) return {};
    const auto all = [](auto& list) { return std::vector<MenuFriendListCell::Entry>(list.begin(), list.end()); };
    const auto sorted = [&](auto list) {
        sFollowListData::Sort(list, GameOption::m_FriendSortType[ListIndex()],
                              GameOption::m_FriendSortReverse[ListIndex()]);
        return all(list);
    };
    switch (m_NowTab) {
        case Tab::FOLLOW_LIST:
            return sorted(*GameUser::m_FollowList);
        case Tab::FOLLOWER_LIST:
            return sorted(m_Lists->followerList);
        case Tab::BLOCK_LIST:
            return sorted(m_Lists->blockList);
        default:
            return m_SearchUserFlg ? all(m_Lists->searchList) : std::vector<MenuFriendListCell::Entry>();
    }
}

void Form::UpdataList(bool resetScroll) {
    if (!IsShown()) return;
    auto users = Users();
    const auto count = static_cast<int32_t>(users.size());
    const auto type = static_cast<MenuFriendListCell::eFollowScreenType>(ListIndex());
    m_UiScrollList->SetItemList(
        count,
        [type, users = std::move(users)](int32_t i) -> ScrollValue {
            return MenuFriendListCell::FollowValue{type, users[static_cast<size_t>(i)]};
        },
        resetScroll);
    if (count == 0)
        m_UiScrollList->ForceHideCells();
    else
        m_UiScrollList->ForceUpdateCells();
    if (resetScroll) {
        m_AnimIndex = 0;
        for (auto& cell : m_UiScrollList->Cells()) Cell(cell).WaitForInAnim();
    }
    Layout(Ui::FR2).SetText(0, count == 0 ? ComMes(common_FriendListNone) : std::string());
    ShowCount();
}

bool Form::IsScrolledToEnd() const {
    constexpr float END = 0.01f;
    return IsShown() && m_UiScrollList && m_UiScrollList->ScrollRect()->NormalizedPosition().y <= END;
}

void Form::ShowCount() {
    const auto text = [&]() -> std::string {
        const auto follows = static_cast<int32_t>(GameUser::m_FollowList->size());
        const int32_t most = GameDefine::MaxFollowCount();
        switch (m_NowTab) {
            case Tab::FOLLOW_LIST:
                return ComMes(common_UnitAwakeMaterialNum,
                              {follows < most ? ToText(follows) : ComMes(common_ShortageNum, {follows}), most});
            case Tab::FOLLOWER_LIST:
                return ComMes(common_UnitAwakeMaterialNum,
                              {std::max(m_Lists->m_Follower.number, 0), GameDefine::MaxFollowerCount()});
            case Tab::BLOCK_LIST:
                return ComMes(common_UnitAwakeMaterialNum,
                              {std::max(m_Lists->m_Block.number, 0), GameDefine::MaxBlockCount()});
            default:
                return {};
        }
    };
    Layout(Ui::TR).SetText(1, text());
    Layout(Ui::TR).SetImageDisp("img_mw_list_capa_back", m_NowTab != Tab::SEARCH_LIST);
}
void Form::ShowOrder() {
    static constexpr int32_t KEYS[] = {1200, 1399, 1398};
    const int32_t key = GameOption::m_FriendSortType[ListIndex()], order = GameOption::m_FriendSortReverse[ListIndex()];
    Layout(Ui::TL).SetText(3, key >= 0 && key < 3 ? ComMes(KEYS[key]) : std::string());
    Layout(Ui::TL).SetBtnText(Type(Tab::ORDER), UiMes(order ? ui_DescendingOrder : ui_AscendingOrder));
}

void Form::CallbackPanelBtnAnimEnd(int32_t button, const MenuFriendListCell::Entry& user) {
    if (m_Act) m_Act(static_cast<MenuFriendListCell::eFriendListCellBtn>(button), user);
}

// --- The search

void Form::CallbackSearch(int32_t button) {
    if (button == Find::ID_INPUT || button == Find::NAME_INPUT) return Enter(button == Find::NAME_INPUT);
    if (button == Find::SEARCH && m_Search) m_Search(m_InputId, {});
    if (button == Find::SEARCH_02 && m_Search) m_Search({}, m_InputName);
    if (button != Find::COPY) return;
    Clipboard::SetText(GameUser::m_OpenId);
    Tell(ComMes(common_IdCopyText));
}

void Form::Enter(bool isName) {
    using Header = ComKeyboard::eHeaderType;
    const int32_t most = isName ? SEARCH_NAME_MAX_LENGHT : SEARCH_ID_MAX_LENGHT;
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), isName ? m_InputName : m_InputId, isName ? Header::INPUT_NAME : Header::INPUT_ID,
        [self = Ref<Form>(this), isName, most](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
            if (!self || !self->m_ResFriendList || entry.Canceled) return;
            const std::string text = CutUnits(panel->Text(), most);
            (isName ? self->m_InputName : self->m_InputId) = text;
            self->Layout(Ui::TC).SetText(isName ? 4 : 0, text);
            Enable(self->Layout(Ui::TC), isName ? Find::SEARCH_02 : Find::SEARCH,
                   isName ? !text.empty() : Units(text) == SEARCH_ID_MAX_LENGHT);
        },
        most, true, ComMes(isName ? common_InputDialogComment011 : common_InputDialogComment007),
        ComMes(isName ? common_InputDialogExp011 : common_InputDialogExp007));
}
