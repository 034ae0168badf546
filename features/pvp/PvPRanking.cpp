#include "features/pvp/PvPRanking.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/master/PvPParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "features/legion/LegionMgr.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/pvp/PvPMgr.h"
#include "features/pvp/PvPRankingDeckWindow.h"
#include "features/pvp/PvpComs.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/AskServer.h"
#include "presentation/CardILayout.h"
#include "presentation/CardWideItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType;
using On = GameUiObject::eCanvasType;
using Part = PvPRankingRes::eUiObj;
using RowType = RankingRow::eType;
using Tab = PvPRankingTypes::eTabType;

namespace {
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
                             {"m_rank/root_m_rank_gvg_fr"},
                             {"m_rank/root_m_rank_gvg_cr"},
                             {"m_rank/root_m_rank_gvg_bc"},
                             {"m_rank/root_m_rank_gvg_tc", "root_m_rank_gvg_tc_img_ms_mission_obi_1"},
                             {"m_rank/root_m_rank_gvg_tr", "root_m_rank_gvg_tr_set_m_rank_gvg_hd"},
                             {"m_pvp_rank/root_m_pvp_rank_tl", "root_m_pvp_rank_tl_sw_set_m_pvp_rank_own"},
                             {"m_pvp_rank/sub_m_pvp_rank_box_rank", nullptr, On::NONE}};

constexpr struct {
    Btn type;
    const char* container;
    int32_t tab, text;
} TABS[] = {{Btn::Btn00, "con_btn_00", Tab::TOP, 307},
            {Btn::Btn01, "con_btn_01", Tab::MY, 308},
            {Btn::Btn02, "con_btn_02", Tab::HISTORY, 409}};
constexpr struct {
    Btn type;
    const char* container;
    int32_t screen, text;
} SCREENS[] = {{Btn::Btn10, "con_btn_10", PvPRankingTypes::eScreenType::RANKING, 305},
               {Btn::Btn11, "con_btn_11", PvPRankingTypes::eScreenType::REWARD, 306}};

PvPMgr& Arena() { return *PvPMgr::Instance(); }
std::string Number(int32_t value, size_t digits = 1) { return ToTextPadded(value, digits); }
}  // namespace

// --- Pages

PvPRankingTypes::Page::Page(const NetPvpGetPvpRankingList::DecodeData& reply)
    : endDt(reply.endDt), myPointRank(reply.myPointRank) {
    for (auto& player : reply.rankingList) players.push_back({player});
    std::ranges::stable_sort(players, {}, [](auto& row) { return row.player.rank; });
    const int32_t size = std::max(GameDefine::LegionRankingDisp(), static_cast<int32_t>(players.size()));
    rows = RankingRows(players.size(), reply.number, reply.numberMax, size);
}
// The way back in time leads down.
PvPRankingTypes::Page::Page(const NetPvpGetPvpHistoryList::DecodeData& reply, int32_t newest)
    : startDt(reply.historyStartDt),
      endDt(reply.historyEndDt),
      myPointRank(reply.myPointRank),
      historySeasonId(reply.historySeasonId) {
    for (auto& entry : reply.historyList)
        players.push_back({entry.rankingList, {entry.mCharaId1, entry.mCharaId2, entry.mCharaId3, entry.mCharaId4}});
    std::ranges::stable_sort(players, {}, [](auto& row) { return row.player.rank; });
    rows = RankingRows(players.size());
    if (historySeasonId < newest) rows.insert(rows.begin(), {RowType::PREV_ARROW, historySeasonId + 1});
    if (historySeasonId > 1) rows.push_back({RowType::NEXT_ARROW, historySeasonId - 1});
}

std::vector<RankingRewardCell::RankRewardValue> PvPRankingRewards(int32_t ownRank) {
    constexpr int32_t LOWEST_CLASS = 7, GROUP_BEFORE_CLASSES = 6;  // class 2 has group 8
    std::vector<RankingRewardCell::RankRewardValue> values;
    const auto add = [&](int32_t start, int32_t end, int32_t level, int32_t group) {
        auto& value = values.emplace_back();
        value.m_type = RankingRewardCell::eRewardDispType::PVP_RANKING;
        value.startRank = start, value.endRank = end;
        value.PvPLevel = level, value.UserPvPLevel = Arena().GetPvpLevel();
        value.UserRankingNo = value.UserPoint = ownRank;
        for (auto& lineup : GameParam::ParamPvPRewardLineupBuf().m_PvPParamRewardLineup) {
            if (lineup.m_GroupId != group) continue;
            for (auto& detail : lineup.m_detailList) {
                auto& reward = value.rewardList.emplace_back();
                reward.kind = detail.m_Kind, reward.value = detail.m_Value, reward.count = detail.m_Count;
            }
            break;
        }
    };
    for (auto& range : GameParam::ParamPvPRewardRangeBuf()) add(range.m_Start, range.m_End, 1, range.m_GroupId);
    for (int32_t level = 2; level <= LOWEST_CLASS; ++level) add(0, 0, level, GROUP_BEFORE_CLASSES + level);
    return values;
}

// --- The menu

void PvPRankingMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::PVP_RANKING);
    CreatePlayerWindows(*this);
    auto menu = MenuCreate<PvPRankingMenu>();
    menu->m_ScreenType = m_ScreenType, menu->m_TabType = m_TabType;
}
PvPRankingRes::PvPRankingRes() : PartsRes(PARTS) {}
PvPRankingMenu::~PvPRankingMenu() = default;

void PvPRankingMenu::ComInsert() {
    auto com = ComCreate<PvPRankingCom>();
    com->m_Keys = {.type = Tab::TOP, .number = 1};
    com->onSucceeded = Late(this, [this](const auto& reply) { m_Page = std::make_shared<Page>(reply); });
    // A banner can lead here before the player has ever seen the arena; his class stands beside the list.
    if (Arena().GetPvpLevel() == 0)
        ComCreate<PvpTopCom>()->onSucceeded = [](const auto& reply) { Arena().SetNetPvpInfo(reply); };
}
void PvPRankingMenu::ResInsert() {
    m_res = ResCreate<PvPRankingRes>();
    MenuHomeBase::ResInsert();
}

void PvPRankingMenu::FormInsert() {
    auto& scroll = (*m_res)[Part::FR];
    for (Part part : {Part::TR, Part::TL})
        m_MenuButton->AddButton(&(*m_res)[part], {}, Late(this, &PvPRankingMenu::Pressed), {});
    m_ScrollList = UiScrollList::Create(scroll.UguiRuntime(), scroll.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    SetTexts();
    ShowTabs();
    MakeList();
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::RANKING);
}
void PvPRankingMenu::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
}

void PvPRankingMenu::ContMain() {
    if (!m_ScrollList) return;
    if (!m_Filled && m_ScrollList->ContLoadMain() && !(m_TabsOut && (*m_res)[Part::TR].ChkInOutAnimPlayingAll())) {
        m_Filled = true;
        ShowTabs();
        FillList();
        if (m_TabsOut) MoveTabs(true);
    }
    if (m_Shown || !m_Filled || !SceneHome::IsSeen()) return;
    m_Shown = true;
    m_res->Move("s_00", "e_00");
}

void PvPRankingMenu::SetTexts() {
    auto &tabs = (*m_res)[Part::TR], &own = (*m_res)[Part::TL], &box = (*m_res)[Part::SUB];
    own.SetAddLayout("sub_m_pvp_rank_box_rank", &box);
    box.SetActive(true);
    for (auto& button : tabs.ButtonList())
        if (button) button->SetVisible(false);
    for (auto& tab : TABS) {
        tabs.SetBtnText(tab.type, UiMes(tab.text));
        if (auto* button = tabs.GetButton(tab.type)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
    for (auto& screen : SCREENS) own.SetBtnText(screen.type, UiMes(screen.text));
    own.SetText(0, m_Page->myPointRank < 1 ? ComMes(common_RaidRankingMsg04)
                                           : ComMes(common_RaidRankingMsg02_2,
                                                    {ComMes(common_TextSizeMsg, {38, m_Page->myPointRank}), 22}));
    box.SetTextureSlice("img_m_pvp_c_parts_rank_icon", Arena().GetPvPRankImagePath());
    box.SetText(1, ComMes(common_GvGGTopRankingPoint, {Arena().m_NextLevelPt}));
}

// Only those in the highest class have a place.
void PvPRankingMenu::ShowTabs() {
    auto &tabs = (*m_res)[Part::TR], &own = (*m_res)[Part::TL];
    const bool ranking = m_ScreenType == eScreenType::RANKING;
    if (m_Page->historySeasonId == 0) m_SeasonEnd = m_Page->endDt, m_OwnRank = m_Page->myPointRank;
    const DateTime end = m_SeasonEnd;
    for (auto& tab : TABS) {
        const bool chosen = tab.tab == m_TabType;
        tabs.SetButtonVisible(tab.type, ranking);
        tabs.SetTextureSlice("layer", chosen ? "btn_m_store_tab_on" : "btn_m_store_tab_off", "btn", tab.container);
        if (tab.tab == Tab::MY && !Arena().IsUltimateLevel())
            tabs.SetButtonForceOff(tab.type, false);
        else
            tabs.SetButtonEnableTouch(tab.type, !chosen);
    }
    tabs.SetText(1, ComMes(common_PvPRankingDate,
                           {end.Year(), end.Month(), end.Day(), Number(end.Hour(), 2), Number(end.Minute(), 2)}));
    tabs.SetText(6, ranking ? "" : ComMes(common_PvPRankingRewardContent));
    for (auto& screen : SCREENS) {
        const bool chosen = m_ScreenType == screen.screen;
        for (const char* face : {"btn", "btn_ef"})
            own.SetTextureSlice("layer", chosen ? "btn_m_rank_on" : "btn_m_rank_off", face, screen.container);
        own.SetButtonEnableTouch(screen.type, !chosen);
    }
}

void PvPRankingMenu::Pressed(eUiBtnType type) {
    if (!m_Filled) return;
    for (auto& screen : SCREENS)
        if (screen.type == type) return ChangeScreen(screen.screen);
    for (auto& tab : TABS)
        if (tab.type == type) return RefreshList(tab.tab, tab.tab == Tab::TOP ? 1 : 0);
}
void PvPRankingMenu::ChangeScreen(int32_t screen) {
    m_ScreenType = screen;
    MoveTabs(false);
    if (screen == eScreenType::RANKING) return RefreshList(Tab::TOP, 1);
    MakeList();
}
// The other screen's come back with its list.
void PvPRankingMenu::MoveTabs(bool in) {
    for (Part part : {Part::TR, Part::TC}) (*m_res)[part].SetInOutAnimReq(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    m_TabsOut = !in;
}
void PvPRankingMenu::PageChange(int32_t value) { RefreshList(m_TabType, value); }

// A position, or the number of a past season; 0: where the player stands, or the newest.
void PvPRankingMenu::RefreshList(int32_t tab, int32_t number) {
    const auto take = [this, tab](Page page) {
        m_TabType = tab;
        m_Page = std::make_shared<Page>(std::move(page));
        MakeList();
    };
    if (tab == Tab::HISTORY)
        return AskServer<NetPvpGetPvpHistoryList>({.seasonId = number, .number = 1, .limit = 0}, this,
                                                  [this, take](const NetPvpGetPvpHistoryList::DecodeData& reply) {
                                                      m_MaxHistorySeason =
                                                          std::max(m_MaxHistorySeason, reply.historySeasonId);
                                                      take(Page(reply, m_MaxHistorySeason));
                                                  });
    AskServer<NetPvpGetPvpRankingList>({.type = static_cast<int16_t>(tab), .number = number}, this,
                                       [take](const NetPvpGetPvpRankingList::DecodeData& reply) { take(Page(reply)); });
}

// --- The list

void PvPRankingMenu::MakeList() {
    m_Filled = false;
    for (Part part : {Part::FR, Part::CR}) (*m_res)[part].SetText(0, "");
    m_ScrollList->ScrollSupport()->RemoveAllView(false);
    m_ScrollList->ContReleaseMain();
    if (m_ScreenType == eScreenType::REWARD) {
        m_Rewards = std::make_shared<RankingRewardCell::Rewards>();
        m_Rewards->values = PvPRankingRewards(m_OwnRank);
        return RankingRewardCell::MakeCells(*m_ScrollList, m_Rewards);
    }
    auto list = std::make_shared<PvPRankingCell::List>();
    list->page = m_Page;
    list->pageChange = Late(this, &PvPRankingMenu::PageChange);
    m_ScrollList->Initialize<PvPRankingCell>(static_cast<int32_t>(m_Page->rows.size()), 1, 0, 0, 0, 0, list);
}

void PvPRankingMenu::FillList() {
    if (m_ScreenType == eScreenType::REWARD) {
        RankingRewardCell::SetItems(*m_ScrollList, m_Rewards);
    } else {
        if (m_Page->players.empty())
            (*m_res)[Part::CR].SetText(
                0, GameMessage::GetMes(GameMessage::eMesType::LEGION, m_TabType == Tab::MY ? 60 : 25));
        m_ScrollList->SetItemList(
            static_cast<int32_t>(m_Page->rows.size()), [](int32_t i) -> ScrollValue { return i; }, true);
        if (m_TabType == Tab::MY)
            m_ScrollList->ScrollTo(GetMyRankingIndex(), 0.2f);
        else if (m_TabType == Tab::TOP && !m_Page->rows.empty() && m_Page->rows[0].type == RowType::PREV_ARROW)
            m_ScrollList->ScrollTo(1, 0);
    }
    for (auto& cell : m_ScrollList->Cells())
        if (auto* row = As<RankingListCell>(cell)) row->StartInAnim();
}
int32_t PvPRankingMenu::GetMyRankingIndex() const {
    const auto& rows = m_Page->rows;
    auto own = std::ranges::find_if(rows, [this](auto& row) {
        return row.type == RowType::ENTRY && m_Page->players[row.value].player.userId == GameUser::m_UserId;
    });
    const bool prev = !rows.empty() && rows[0].type == RowType::PREV_ARROW;
    const auto index = own == rows.end() ? 0 : static_cast<int32_t>(own - rows.begin());
    return index <= 1 + prev ? int32_t{prev} : index;
}

// --- A player, or the way to another page

PvPRankingCell::~PvPRankingCell() = default;

int32_t PvPRankingCell::RankSize(int32_t rank) {
    return rank < 100 || rank >= 1000000 ? 36 : rank < 1000 ? 28 : rank < 10000 ? 24 : rank < 100000 ? 22 : 20;
}

void PvPRankingCell::Create(const ScrollValue& option) {
    m_List = *option.Get<std::shared_ptr<List>>();
    m_Row = m_List->page->rows[m_List->count++];
    const bool player = m_Row.type == RowType::ENTRY;
    m_UiObject =
        CreateUi(!player                             ? "Layout/m_rank/sub_m_rank_more_layout_root"
                 : m_List->page->historySeasonId > 0 ? "Layout/m_pvp_rank/sub_m_pvp_rank_pvp_season_layout_root"
                                                     : "Layout/m_pvp_rank/sub_m_pvp_rank_pvp_layout_root");
    if (!player) return;
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
    m_CardLayout->SetBtnAct(Late(this, [this] { OpenProfileOf(m_List->page->players[m_Row.value].player.userId); }));
    m_PlateLayout = New<CardWideItemLayout>();
    m_PlateLayout->InitLayout();
}
bool PvPRankingCell::IsReady() {
    return UiScrollCell::IsReady() && (!m_CardLayout || m_CardLayout->GetIsReadyLayout()) &&
           (!m_PlateLayout || m_PlateLayout->GetIsReadyLayout());
}
void PvPRankingCell::Release() {
    UtilGame::SafeRelease(m_CardLayout);
    UtilGame::SafeRelease(m_PlateLayout);
    UiScrollCell::Release();
}
Vec2 PvPRankingCell::GetSize() { return UiScrollCell::GetSize() - Vec2{2, 0}; }
void PvPRankingCell::Play(const char* from, const char* to) {
    m_UiObject->SetSibilingLayerAnime(
        m_Row.type == RowType::ENTRY ? "sub_m_rank_raid_m_rank_gvg" : "sub_m_rank_more_set_m_rank_more", from, to,
        false);
}

void PvPRankingCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (m_CardLayout) m_UiObject->SetAddView(m_CardLayout->RootLayout(), "sw_temp_res_card_i_res_card_i");
    if (m_PlateLayout) m_UiObject->SetAddLayout("res_card_item_03", m_PlateLayout->RootLayout());
    m_UiObject->AfterClick(Late(this, &PvPRankingCell::Pressed));
    Play("s_00", "s_00");
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}
void PvPRankingCell::Pressed() {
    if (m_Row.type != RowType::ENTRY) return m_List->pageChange(m_Row.value);
    if (!MenuMan::FindStackType<PvPRankingDeckWindowMenuStack>())
        MenuMan::MenuStackPush(New<PvPRankingDeckWindowMenuStack>(m_List->page->players[m_Row.value].deck));
}

void PvPRankingCell::Show(ScrollArea* scrollRect, const ScrollValue&, float offsetX, float offsetY) {
    m_UiObject->SetActive(true);
    if (m_Row.type == RowType::ENTRY)
        ShowPlayer(m_List->page->players[m_Row.value]);
    else
        m_UiObject->SetTextureSlice(
            "layer", m_Row.type == RowType::PREV_ARROW ? "btn_m_rank_more_up" : "btn_m_rank_more_down", "btn_img");
    UpdateOffset(scrollRect, offsetX, offsetY);
}

int32_t PvPRankingCell::LeaderId(int32_t mCharaId, bool past) {
    constexpr int32_t ALWAYS_THERE = 100;
    const auto stack = MenuMan::FindStackType<PvPRankingMenuStack>();
    return !past && stack && stack->DebugCom() ? std::min(mCharaId, ALWAYS_THERE) : mCharaId;
}

void PvPRankingCell::ShowPlayer(const Row& row) {
    constexpr int32_t MOST = 999;
    const auto& player = row.player;
    const Page& page = *m_List->page;
    const bool past = page.historySeasonId > 0, medal = player.rank < 4;
    GameUiObject& ui = *m_UiObject;
    ui.SetImageDisp("img_m_rank_1", medal);
    if (medal) ui.SetTextureSlice("img_m_rank_1", "img_m_rank_" + ToText(player.rank));
    ui.SetText(0, medal ? "" : ComMes(common_GvGTopRankingRewardRank1, {player.rank, RankSize(player.rank)}));

    const int32_t crown = past ? 0 : player.prevSeasonPvpRankData.prevSeasonPvpRankImageId;
    Arena().ShowCrown(ui.GetRawImageEx("img_m_pvp_c_parts_crown_icon_s"), crown, false);
    ui.SetText(1, (crown > 0 ? "　　" : "") + player.userName);
    ui.SetText(3, ComMes(common_GvGGTopRankingRecord, {std::min(player.winNum, MOST), std::min(player.loseNum, MOST)}));
    ui.SetText(4, ComMes(common_GvGGTopRankingPoint, {player.pvpPt}));
    m_CardLayout->SetUnitId(LeaderId(player.mCharaId, past));
    m_CardLayout->SetPicture();
    m_CardLayout->SetRenderFrameOnly(true);
    m_PlateLayout->RootLayout()->SetActive(player.eventPlateId != 0);
    if (player.eventPlateId != 0) m_PlateLayout->SetRewardItem(eRewardKind::ITEM, player.eventPlateId);
    ui.SetTextureSlice("img_c_parts_vip_icon_01",
                       "img_c_parts_vip_icon_" + Number(static_cast<int32_t>(player.vipIdList.size()), 2));
    if (!past) {
        const bool own = player.userId == GameUser::m_UserId;
        return ui.SetTextureSlice("img_m_rank_list_01", own ? "img_m_rank_list_04" : "img_m_rank_list_01");
    }
    ui.SetImageDisp("layer", medal, "img_m_pvp_rank_base");
    if (medal) ui.SetTextureSlice("layer", "img_m_pvp_rank_base_0" + ToText(player.rank), "img_m_pvp_rank_base");
    const DateTime from = page.startDt, to = page.endDt;
    ui.SetBtnText(Btn::Btn00, UiMes(ui_PvPRankingCellBtn));
    ui.SetText(
        5, ComMes(common_GvGTopRankingDate, {from.Year(), from.Month(), from.Day(), to.Year(), to.Month(), to.Day()}));
    ui.SetText(6, ComMes(common_PvPRankingSeason, {page.historySeasonId}));
}
