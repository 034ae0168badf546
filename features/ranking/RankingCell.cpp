#include "features/ranking/RankingCell.h"

#include "assets/LayoutCache.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardWideItemLayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Type = RankingRow::eType;

namespace {
constexpr const char* GUILD = "sub_m_rank_gvg";
constexpr const char* PLAYER = "sub_m_rank_raid_2";

struct Look {
    const char *layout, *layer;
};
Look LookOf(Type type, bool guilds) {
    if (type == Type::ENTRY && guilds) return {GUILD, "sub_m_rank_gvg_m_rank_gvg"};
    if (type == Type::ENTRY) return {PLAYER, "sub_m_rank_raid_m_rank_gvg"};
    if (type == Type::UP_RANK_BAR || type == Type::DOWN_RANK_BAR)
        return {"sub_m_rank_border", "sub_m_rank_border_set_m_rank_border"};
    return {"sub_m_rank_more", "sub_m_rank_more_set_m_rank_more"};
}
std::string Points(int64_t points) {
    return ComMes(common_PointsSmall, {ComMes(common_TextSizeMsg, {32, UtilGame::GetNumberMsgComma(points)}), 22});
}
}  // namespace

void RankingCell::Create(const ScrollValue& option) {
    m_List = *option.Get<std::shared_ptr<List>>();
    m_Row = m_List->rows[m_List->count++];
    m_UiObject = CreateUi("Layout/m_rank/" + std::string(LookOf(m_Row.type, m_List->guilds).layout) + "_layout_root");
    if (m_Row.type != Type::ENTRY) return;
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();
    if (m_List->guilds) {
        rankTitleLayout = New<RankingTitleLayout>();
        rankTitleLayout->Create();
    } else {
        m_CardLayout->SetBtnAct(Late(this, &RankingCell::OpenProfile));
        m_PlateLayout = New<CardWideItemLayout>();
        m_PlateLayout->InitLayout();
    }
}
bool RankingCell::IsReady() {
    return RankingListCell::IsReady() && (!m_CardLayout || m_CardLayout->GetIsReadyLayout()) &&
           (!m_PlateLayout || m_PlateLayout->GetIsReadyLayout());
}
void RankingCell::Release() {
    UtilGame::SafeRelease(m_CardLayout);
    UtilGame::SafeRelease(m_PlateLayout);
    UtilGame::SafeRelease(rankTitleLayout);
    RankingListCell::Release();
}

void RankingCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (m_CardLayout) m_UiObject->SetAddView(m_CardLayout->RootLayout(), "sw_temp_res_card_i_res_card_i");
    if (m_PlateLayout) m_UiObject->SetAddLayout("res_card_item_03", m_PlateLayout->RootLayout());
    if (rankTitleLayout) rankTitleLayout->SetConnectView(m_UiObject, "sw_set_m_rank_gvg_sub_c_parts_league_reward");
    m_UiObject->AfterClick(Late(this, &RankingCell::Pressed));
    Hold();
    RankingListCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}
void RankingCell::Play(const char* from, const char* to) {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(LookOf(m_Row.type, m_List->guilds).layer, from, to, false);
}
void RankingCell::SetTouchActive(bool active) {
    if (m_UiObject) m_UiObject->SetRaycastTargetTemp(active);
}

void RankingCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_Row = m_List->rows[*item.Get<int32_t>()];
    auto& ui = *m_UiObject;
    ui.SetActive(true);
    if (m_Row.type == Type::ENTRY) {
        ShowEntry(m_List->page->Ranking[m_Row.value]);
    } else if (m_Row.type == Type::PREV_ARROW || m_Row.type == Type::NEXT_ARROW) {
        ui.SetTextureSlice("layer", m_Row.type == Type::PREV_ARROW ? "btn_m_rank_more_up" : "btn_m_rank_more_down",
                           "btn_img");
    } else {
        const std::string bar =
            m_Row.type == Type::UP_RANK_BAR ? "img_txt_m_rank_border_obi_01" : "img_txt_m_rank_border_obi_02";
        ui.SetText(0, ComMes(m_Row.type == Type::UP_RANK_BAR ? common_ClassRises : common_ClassFalls));
        ui.SetTextureSlice("img_txt_m_rank_border_obi_01", bar);
        ui.SetTextureSlice("img_txt_m_rank_border_obi_01_arw", bar + "_arw");
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

std::string RankingCell::RankText(int32_t rank) {
    int32_t size = 36;
    if (rank >= 100 && rank < 1000000) size = rank < 1000 ? 28 : rank < 10000 ? 24 : rank < 100000 ? 22 : 20;
    return ComMes(common_GvGTopRankingRewardRank1, {rank, size});
}

void RankingCell::ShowEntry(const RankingPage::Row& row) {
    auto& ui = *m_UiObject;
    const bool medal = row.Rank < 4;
    ui.SetImageDisp("img_m_rank_1", medal);
    if (medal) ui.SetTextureSlice("img_m_rank_1", "img_m_rank_" + ToText(row.Rank));
    ui.SetText(0, medal ? "" : RankText(row.Rank));
    ui.SetTextureSlice("img_m_rank_list_01", row.Id == m_List->own ? "img_m_rank_list_04" : "img_m_rank_list_01");
    m_CardLayout->SetUnitId(row.CharaID);
    if (m_List->guilds)
        m_CardLayout->SetRenderFramePicture(false), ShowGuild(row);
    else
        m_CardLayout->SetRenderFrameOnly(true), ShowPlayer(row);
}

void RankingCell::ShowGuild(const RankingPage::Row& row) {
    constexpr int32_t FIRST_STATUS = 10, VICTORY = 62, MES_STATUS = 2281;
    auto& ui = *m_UiObject;
    LayoutCache::GetIconEmblem(row.EmblemID, ui.GetRawImageEx("res_emb"));
    ui.SetText(1, ComMes(common_TextSizeMsg, {24, row.Name}));
    ui.SetText(2, ComMes(common_TextSizeMsg, {20, row.BossName}));
    ui.SetText(3, m_List->m_WinLoseFlg ? ComMes(common_GuildWinLose, {row.EventWinCount, row.EventLoseCount}) : "");
    ui.SetText(4, Points(row.TotalPoint));
    // Each round of the tournament has two: went on, was beaten.
    const int32_t round = row.TournamentStatus / 10 - 1, end = row.TournamentStatus % 10;
    const bool told =
        m_List->m_GvGEvenFlgt && row.TournamentStatus >= FIRST_STATUS && (end <= 1 || row.TournamentStatus == VICTORY);
    ui.SetText(5, told ? ComMes(MES_STATUS + 2 * round + end) : "");
    for (int32_t text : {1, 2, 5}) ui.SetTextBestFit(text, true);
    ui.SetImageDisp("img_m_rank_list_gvgleague_waku", RankingTitleLayout::CheckRankingTitle(row.HonorData.honorId));
    rankTitleLayout->SetTitle(row.HonorData.honorId, 0, 0);
    ui.SetButtonVisible(eUiBtnType::Btn00, m_List->m_canDetail);
}

void RankingCell::ShowPlayer(const RankingPage::Row& row) {
    auto& ui = *m_UiObject;
    ui.SetText(1, row.Name);
    ui.SetText(2, ComMes(common_RaidRankingMsg05));
    ui.SetText(3, Points(row.TotalPoint));
    m_PlateLayout->RootLayout()->SetActive(row.PlateId != 0);
    if (row.PlateId != 0) m_PlateLayout->SetRewardItem(eRewardKind::ITEM, row.PlateId);
    ui.SetTextureSlice("img_c_parts_vip_icon_01", "img_c_parts_vip_icon_" + ToTextPadded(row.VipOverlapNum, 2));
}

// --- What a touch does

void RankingCell::Pressed() {
    if (m_Row.type == Type::ENTRY)
        m_List->m_ButtonFunc(m_List->page->Ranking[m_Row.value].Id);
    else
        m_List->m_SelectActionFun(m_Row.value);
}

void RankingCell::OpenProfile() { OpenProfileOf(m_List->page->Ranking[m_Row.value].Id); }
