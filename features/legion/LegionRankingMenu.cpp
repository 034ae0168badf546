#include "features/legion/LegionRankingMenu.h"

#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuButton.h"
#include "game/UtilGame.h"
#include "net/AskServer.h"
#include "presentation/CardILayout.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using On = GameUiObject::eCanvasType;
using Part = LegionRankingRes::eUiObj;
using Tab = LegionRankingTypes::eTabType_;
using Screen = LegionRankingTypes::eScreenType_;

namespace {
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, On::BOTTOM},
                             {"m_rank/root_m_rank_gvg_fr"},
                             {"m_rank/root_m_rank_gvg_cr"},
                             {"m_rank/root_m_rank_gvg_bc"},
                             {"m_rank/root_m_rank_gvg_tc", "root_m_rank_gvg_tc_img_ms_mission_obi_1"},
                             {"m_legion_rank/root_m_legion_rank_tr", "root_m_legion_rank_tr_set_m_legion_rank_hd"},
                             {"m_legion_rank/root_m_legion_rank_tl"}};

// The pages of the list, from left to right.
constexpr struct {
    eUiBtnType type;
    const char* container;
    int32_t tab, text;
} TABS[] = {{Btn::Btn23, "con_btn_23", Tab::TOP, 20},
            {Btn::Btn24, "con_btn_24", Tab::MY, 21},
            {Btn::Btn20, "con_btn_20", Tab::PREV_TOP, 22},
            {Btn::Btn21, "con_btn_21", Tab::PREV_MY, 23}};
}  // namespace

int32_t LegionRankingTypes::Page::Size() const { return std::max(GameDefine::LegionRankingDisp(), rows); }

void LegionRankingMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::LEGION_RANKING);
    auto menu = MenuCreate<LegionRankingMenu>();
    menu->m_ScreenType = m_ScreenType, menu->m_TabType = m_TabType;
}

LegionRankingRes::LegionRankingRes() : LegionRes(PARTS) {}
void LegionRankingRes::ContInit() {
    LegionRes::ContInit();
    auto &own = (*this)[Part::TL], &title = (*this)[Part::TR];
    own.SetBtnText(Btn::Btn10, UiMes(ui_RankingBtn001));
    own.SetBtnText(Btn::Btn11, UiMes(ui_RankingBtn002));
    const std::string id = ToText(LegionMgr::LegionId());
    title.SetTextureSlice("img_m_legion_symbol_icon", "img_m_legion_symbol_icon_" + id);
    title.SetTextureSlice("img_m_legion_name", "img_m_legion_name_" + id);
    title.SetText(5, LegionMes(legion_Legion_Top_LegionLevel, {LegionMgr::LegionLevel()}));
    title.SetButtonVisible(Btn::Btn22, false);
    for (auto& tab : TABS) {
        title.SetBtnText(tab.type, LegionMes(tab.text));
        if (auto* button = title.GetButton(tab.type)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    }
}

// --- The menu

void LegionRankingMenu::ComInsert() {
    auto com = New<CommandCom<NetLegionGetFeverRanking>>(NetLegionGetFeverRanking::Keys{Tab::TOP, 1});
    com->onSucceeded = Late(this, [this](Reply& reply) { m_RankingData = reply; });
    ComAdd(com);
}
void LegionRankingMenu::ResInsert() {
    m_res = ResCreate<LegionRankingRes>();
    WholeScreen::ResInsert();
}
void LegionRankingMenu::FormInsert() {
    WholeScreen::FormInsert();
    for (auto part : {Part::TR, Part::TL})
        m_MenuButton->AddButton(&(*m_res)[part], {}, Late(this, &LegionRankingMenu::OnButton), {});
    auto& scroll = (*m_res)[Part::FR];
    m_ScrollList = UiScrollList::Create(scroll.UguiRuntime(), scroll.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    ShowOwn();
    ShowTabs();
    MakeList();
}
void LegionRankingMenu::ContRelease() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
}
void LegionRankingMenu::Shown() {
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    MoveTabs(true);
    LegionMgr::PlayLegionBgm(LegionMgr::eLegionBgmKind::RANKING);
}
void LegionRankingMenu::MoveTabs(bool in) {
    (*m_res)[Part::TR].SetInOutAnimReq(in ? "go_in" : "go_out", in ? "st_in" : "st_out");
    (*m_res)[Part::TC].SetInOutAnimReq(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    m_TabsOut = !in;
}
void LegionRankingMenu::Cont() {
    if (m_Filled || !m_ScrollList || !m_ScrollList->ContLoadMain() ||
        (m_TabsOut && (*m_res)[Part::TR].ChkInOutAnimPlayingAll()))
        return;
    m_Filled = true;
    ShowTabs();
    FillList();
    if (m_TabsOut) MoveTabs(true);
}

void LegionRankingMenu::OnButton(eUiBtnType type) {
    if (!IsIdle() || !m_Filled) return;
    if (type == Btn::Btn10) return ChangeScreen(Screen::RANKING);
    if (type == Btn::Btn11) return ChangeScreen(Screen::REWARD);
    for (auto& tab : TABS)
        if (tab.type == type) Ask(tab.tab, tab.tab == Tab::MY || tab.tab == Tab::PREV_MY ? 0 : 1);
}
void LegionRankingMenu::ChangeScreen(int32_t screen) {
    m_ScreenType = screen;
    m_TabType = Tab::TOP;
    MoveTabs(false);
    if (screen == Screen::RANKING) return Ask(Tab::TOP, 1);
    MakeList();
}
void LegionRankingMenu::Ask(int32_t tab, int32_t number) {
    AskServer<NetLegionGetFeverRanking>({.type = static_cast<int16_t>(tab), .number = number}, this,
                                        [this, tab](const Reply& reply) {
                                            m_RankingData = reply;
                                            m_TabType = tab;
                                            MakeList();
                                        });
}

void LegionRankingMenu::ShowOwn() {
    auto& own = (*m_res)[Part::TL];
    const auto& data = m_RankingData;
    const int32_t gauge = std::min(LegionMgr::LegionFeverGauge(), 100);
    own.SetText(0, data.myPointRank < 1
                       ? ComMes(common_RaidRankingMsg04)
                       : ComMes(common_RaidRankingMsg02_2, {ComMes(common_TextSizeMsg, {38, data.myPointRank}), 22}));
    own.SetText(1, LegionMes(legion_Legion_Top_Point, {ToTextGrouped(data.myFeverPoint)}));
    own.SetText(2, LegionMes(legion_Legion_Top_Gauge, {gauge}));
    own.SetText(7, LegionMes(legion_Legion_Top_GaugeLabel));
    own.SetSibilingLayerAnimeLabelPer("sw_anim_m_legion_gauge_special_gage_m_gvg_hp_cover", "go_in", "st_in",
                                      static_cast<float>(gauge) / 100);
}

void LegionRankingMenu::ShowTabs() {
    auto &title = (*m_res)[Part::TR], &own = (*m_res)[Part::TL];
    const bool ranking = m_ScreenType == Screen::RANKING;
    for (auto& tab : TABS) {
        const bool chosen = tab.tab == m_TabType;
        title.SetButtonVisible(tab.type, ranking);
        title.SetTextureSlice("layer", chosen ? "btn_m_store_tab_on" : "btn_m_store_tab_off", "btn", tab.container);
        title.SetButtonEnableTouch(tab.type, !chosen);
    }
    title.SetText(6, ranking ? "" : LegionMes(legion_Legion_Ranking_Reward));
    for (auto [type, container, screen] :
         {std::tuple{Btn::Btn10, "con_btn_10", Screen::RANKING}, {Btn::Btn11, "con_btn_11", Screen::REWARD}}) {
        const bool chosen = m_ScreenType == screen;
        for (const char* face : {"btn", "btn_ef"})
            own.SetTextureSlice("layer", chosen ? "btn_m_rank_on" : "btn_m_rank_off", face, container);
        own.SetButtonEnableTouch(type, !chosen);
    }
}

// --- The list

void LegionRankingMenu::MakeList() {
    const auto rows = static_cast<int32_t>(m_RankingData.rankingList.size());
    m_Page = {m_RankingData.number, m_RankingData.numberMax, rows};
    m_Filled = false;
    (*m_res)[Part::FR].SetText(0, "");
    (*m_res)[Part::CR].SetText(0, "");
    m_ScrollList->ScrollSupport()->RemoveAllView(false);
    m_ScrollList->ContReleaseMain();
    if (m_ScreenType == Screen::REWARD)
        m_ScrollList->Initialize<LegionRankingRewardCell>(
            static_cast<int32_t>(GameParam::ParamLegionDonateRankBorderBuf().size()), 1, 0, 0, 0, 0);
    else
        m_ScrollList->Initialize<LegionRankingCell>(rows + m_Page.HasPrev() + m_Page.HasNext(), 1, 0, 0, 0, 0,
                                                    std::make_shared<std::pair<Page, int32_t>>(m_Page, 0));
}

void LegionRankingMenu::FillList() {
    if (m_ScreenType == Screen::REWARD) {
        auto& tiers = GameParam::ParamLegionDonateRankBorderBuf();
        return m_ScrollList->SetItemList(
            static_cast<int32_t>(tiers.size()),
            [](int32_t i) -> ScrollValue {
                return &GameParam::ParamLegionDonateRankBorderBuf()[static_cast<size_t>(i)];
            },
            true);
    }
    const auto& players = m_RankingData.rankingList;
    if (players.empty())
        (*m_res)[Part::CR].SetText(
            0, LegionMes(IsMine() ? legion_LegionRankingNotMine : legion_Legion_Ranking_PrevUpdate));
    m_ScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& item) {
        if (!IsIdle()) return;
        if (auto* userId = item.Get<int64_t>()) return OpenPlayerProfile(*userId);
        const bool next = *item.Get<LegionRankingCell::CellType>() == LegionRankingCell::CellType::NEXT_ARROW;
        Ask(m_TabType, next ? m_Page.Next() : m_Page.Prev());
    }));
    m_ScrollList->SetItemList(
        static_cast<int32_t>(players.size()) + m_Page.HasPrev() + m_Page.HasNext(),
        [this](int32_t i) -> ScrollValue {
            const size_t row = static_cast<size_t>(i - m_Page.HasPrev());
            return row < m_RankingData.rankingList.size() ? &m_RankingData.rankingList[row] : nullptr;
        },
        true);
    m_ScrollList->ScrollTo(IsMine() ? GetMyRankingIndex() : m_Page.HasPrev(), IsMine() ? 0.2f : 0);
}
int32_t LegionRankingMenu::GetMyRankingIndex() const {
    const auto& players = m_RankingData.rankingList;
    auto own = std::ranges::find(players, GameUser::m_UserId, &FeverRankingList::userId);
    const auto index = own == players.end() ? 0 : static_cast<int32_t>(own - players.begin());
    return (index > 1 ? index : 0) + m_Page.HasPrev();
}

// --- Its rows

LegionRankingCell::CellType LegionRankingCell::TypeOf(const Page& page, int32_t cell) {
    if (cell == 0 && page.HasPrev()) return CellType::PREV_ARROW;
    return cell < page.rows + page.HasPrev() ? CellType::RANKING : CellType::NEXT_ARROW;
}
int32_t LegionRankingCell::RankSize(int32_t rank) {
    if (rank < 100 || rank >= 1'000'000) return 36;
    return rank < 1000 ? 28 : rank < 10'000 ? 24 : rank < 100'000 ? 22 : 20;
}

// The cells are made from the first to the last.
void LegionRankingCell::Create(const ScrollValue& option) {
    auto& [page, count] = **option.Get<std::shared_ptr<std::pair<Page, int32_t>>>();
    m_cellType = TypeOf(page, count++);
    const bool player = m_cellType == CellType::RANKING;
    m_UiObject =
        CreateUi(player ? "Layout/m_rank/sub_m_rank_raid_2_layout_root" : "Layout/m_rank/sub_m_rank_more_layout_root");
    if (!player) return;
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
    m_PlateLayout = New<CardWideItemLayout>();
    m_PlateLayout->InitLayout();
}
bool LegionRankingCell::IsReady() {
    return UiScrollCell::IsReady() &&
           (!m_CardLayout || (m_CardLayout->GetIsReadyLayout() && m_PlateLayout->GetIsReadyLayout()));
}
void LegionRankingCell::Release() {
    UtilGame::SafeRelease(m_CardLayout);
    UtilGame::SafeRelease(m_PlateLayout);
    UiScrollCell::Release();
}
void LegionRankingCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (m_CardLayout) {
        m_UiObject->SetAddView(m_CardLayout->RootLayout(), "sw_temp_res_card_i_res_card_i");
        m_UiObject->SetAddLayout("res_card_item_03", m_PlateLayout->RootLayout());
        m_UiObject->SetInOutLayer("sub_m_rank_raid_m_rank_gvg");
    } else {
        m_UiObject->SetInOutLayer("sub_m_rank_more_set_m_rank_more");
    }
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}
void LegionRankingCell::SetClickEvent(ClickEvent onClick) {
    const auto click = Late(this, [this, onClick] {
        if (m_cellType != CellType::RANKING)
            onClick(m_cellType);
        else if (m_UserId > 0)
            onClick(m_UserId);
    });
    if (m_CardLayout) return m_CardLayout->SetBtnAct(click);
    m_UiObject->AfterClick(click);
}

void LegionRankingCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* player = item.Get<FeverRankingList*>();
    m_UiObject->SetActive(true);
    if (player && *player && m_CardLayout) ShowPlayer(**player);
    if (m_cellType != CellType::RANKING)
        m_UiObject->SetTextureSlice(
            "layer", m_cellType == CellType::PREV_ARROW ? "btn_m_rank_more_up" : "btn_m_rank_more_down", "btn_img");
    m_UiObject->SetInOutAnimReq("s_00", "e_00");
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void LegionRankingCell::ShowPlayer(const FeverRankingList& player) {
    auto& ui = *m_UiObject;
    m_UserId = player.userId;
    const int32_t rank = player.pointRank;
    const bool medal = rank <= 3;
    ui.SetImageDisp("img_m_rank_1", medal);
    if (medal) ui.SetTextureSlice("img_m_rank_1", "img_m_rank_" + ToText(rank));
    ui.SetText(0, medal ? "" : ComMes(common_GvGTopRankingRewardRank1, {rank, RankSize(rank)}));
    ui.SetText(1, player.userName);
    ui.SetText(2, ComMes(common_RaidRankingMsg05));
    ui.SetText(3, ComMes(common_PointsSmall, {ComMes(common_TextSizeMsg, {32, ToTextGrouped(player.feverPoint)}), 22}));
    m_CardLayout->SetUnitId(player.mCharaId);
    m_CardLayout->SetRenderFrameOnly(true);
    m_PlateLayout->RootLayout()->SetActive(player.eventPlateId != 0);
    if (player.eventPlateId != 0) m_PlateLayout->SetRewardItem(eRewardKind::ITEM, player.eventPlateId);
    const bool own = player.userId == GameUser::m_UserId;
    for (auto [image, usual, his] : {std::tuple{"img_m_rank_list_01", "img_m_rank_list_01", "img_m_rank_list_04"},
                                     {"img_m_rank_list_02_1", "img_m_rank_list_02", "img_m_rank_list_05"},
                                     {"img_m_rank_list_03", "img_m_rank_list_03", "img_m_rank_list_06"}})
        ui.SetTextureSlice(image, own ? his : usual);
    ui.SetTextureSlice("img_c_parts_vip_icon_01",
                       "img_c_parts_vip_icon_" + ToTextPadded(static_cast<int64_t>(player.vipIdList.size()), 2));
}

// --- What a rank brings

void LegionRankingRewardCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_legion_rank/sub_m_legion_rank_rw_1_layout_root");
}
std::string LegionRankingRewardCell::RankText(const LegionParamDonateRankBorder& tier) {
    if (tier.m_Min == tier.m_Max) return ComMes(common_RaidRankingMsg02, {tier.m_Min});
    return tier.m_Max < 1 ? ComMes(common_RaidRankingMsg06, {tier.m_Min})
                          : ComMes(common_RaidRankingMsg02_3, {tier.m_Min, tier.m_Max});
}
void LegionRankingRewardCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& tier = **item.Get<LegionParamDonateRankBorder*>();
    m_UiObject->SetActive(true);
    m_UiObject->SetText(0, ComMes(common_TextSizeMsg, {26, RankText(tier)}));
    m_UiObject->SetText(1, LegionMes(legion_Legion_Ranking_Collection));
    m_UiObject->SetText(2, ComMes(common_ItemNum, {tier.m_CollectionNum}));
    m_UiObject->SetText(3, LegionMes(legion_Legion_Ranking_Gift));
    m_UiObject->SetText(4, ComMes(common_ItemNum, {tier.m_RewardNum}));
    m_UiObject->SetInOutLayer("sub_m_legion_rank_rw_1_set_m_legion_rank_rw");
    m_UiObject->SetInOutAnimReq("s_00", "e_00");
    UpdateOffset(scrollRect, offsetX, offsetY);
}
