// What the guild's first screen shows of the guild's data.
#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/top/GuildTopLayoutForm.h"
#include "game/UtilGame.h"
#include "ui/BoostForms.h"
#include "ui/UiButtonAnimeBase.h"

using Form = GuildTopLayoutForm;
using Corner = GuildTopLayoutRes::eCorner;
using Btn = eUiBtnType_;

namespace {
constexpr int32_t MEDAL = 24, SALON_POINT = 205, LEAGUE_TICKET = 247;
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

void Form::InfoUpdate() {
    m_Clock.Refresh();
    TextSetting();
    TextureSetting();
    ButtonSetting();
}

// --- Texts

void Form::TextSetting() {
    const GuildData& guild = Guild();
    auto &left = Ui(Corner::TL), &right = Ui(Corner::TR);
    const bool war = guild.IsTournament();
    const auto write = [&](int32_t text, const std::string& content) {
        left.SetTextBestFit(text, true);
        left.SetText(text, content);
    };
    const int32_t joined = guild.memberNum;
    left.SetBtnText(eUiBtnType::Btn07, UiMes(ui_GuildSupport));
    left.SetBtnText(eUiBtnType::Btn08, UiMes(ui_GuildRanking));
    write(11, guild.guildName);
    write(12, ComMes(common_GuildLevelSmall, {guild.guildRank, 22}));
    write(13, ComMes(common_GuildMemberNum) + ":");
    write(15, ComMes(common_MembersOfSmall, {joined, guild.Capacity(), 22, 22}));
    write(8, ComMes(common_GuildRecord) + "：");
    write(9, ComMes(common_GuildWinLose, {guild.gvgEventWinCnt, guild.gvgEventLoseCnt}));
    write(5, ComMes(common_Support) + "：");
    write(6, ToText(guild.gvgSupportPoint));
    write(4, ComMes(common_MembersOfSmall, {guild.activeMemberNum, joined, 24, 20}));
    write(7, ComMes(common_RaidRankingMsg02_2, {guild.pointRank ? ToText(guild.pointRank) : "-", war ? 22 : 24}));
    if (war) {
        Ui(Corner::BL).SetBtnText(eUiBtnType::Btn15, UiMes(ui_League));
        left.SetBtnText(eUiBtnType::Btn12, UiMes(ui_LeagueStars));
        write(10, ComMes(common_BattlesLeft, {guild.gvgRoundRem < 1 ? "--" : ToText(guild.gvgRoundRem)}));
        write(18, ComMes(common_TournamentPoints));
        write(19, ComMes(common_PointsSmall, {Comma(guild.gvgEventPoint), 22}));
        write(16, ComMes(common_StarsCaption));
        write(17, Comma(guild.gvgWinMarkTotal));
        write(0, ComMes(common_LeagueQualifying));
        write(1, Comma(GameUser::GetOwnerItemNumFromDbId(LEAGUE_TICKET)));
        const DateTime end = guild.gvgEventEndDt;
        right.SetTextBestFit(0, true);
        right.SetText(0, ComMes(common_EventTermUntil, {end.Month(), end.Day(), end.Hour(), end.Minute()}));
    } else {
        const bool none = guild.mvpUserList.empty();
        write(10, none ? "" : ComMes(common_MvpOfBattle, {guild.ymd % 10000 / 100, guild.ymd % 100, guild.round}));
        write(14, none ? ComMes(common_NoMvpYet) : "");
        if (guild.gvgTournamentBtnFlg == 2) write(20, Comma(GameUser::GetOwnerItemNumFromDbId(LEAGUE_TICKET)));
    }
    right.SetLayerDisp("root_m_guild_top_tr_set_m_guild_limit_tr", war);

    const TimeSpan rest = guild.beginnerDate - GameClock::ServerNow();
    right.SetText(1, rest.ticks <= 0     ? std::string()
                     : rest.Days() >= 1  ? ComMes(common_GuildDaysLeft, {rest.Days()})
                     : rest.Hours() >= 1 ? ComMes(common_GuildHoursLeft, {rest.Hours()})
                                         : ComMes(common_GuildMinutesLeft, {rest.Minutes()}));
    ShowPlayers();
    ShowItems();
}

void Form::ShowPlayers() {
    constexpr int32_t BOSS = GuildData::ePostType::BOSS;
    auto& corner = Ui(Corner::BR);
    corner.SetText(0, GameUser::m_GuildPost == BOSS ? GameUser::m_UserName : Guild().NameOf(BOSS));
    corner.SetText(1, Guild().bossComment);
}
void Form::ShowItems() {
    constexpr int32_t MOST = 99999;
    auto& corner = Ui(Corner::BR);
    corner.SetText(2, GameUser::GetHaveNumText(MEDAL));
    corner.SetText(
        3, ComMes(common_PointsSmall, {Comma(std::min(GameUser::GetOwnerItemNumFromDbId(SALON_POINT), MOST)), 20}));
}

// --- Pictures

void Form::TextureSetting() {
    const GuildData& guild = Guild();
    auto &left = Ui(Corner::TL), &menu = Ui(Corner::BR);
    LayoutCache::GetIconEmblem(guild.emblemId, left.GetRawImageEx("res_emb_0000"));
    const bool young = (GameClock::ServerNow() - guild.aggregationDt).Days() <= 0;
    left.SetImageDisp("img_c_parts_ico_guild", young);
    left.SetTextureSlice("img_m_guild_plate_rank_00", "img_m_guild_plate_rank_" + ToTextPadded(guild.gvgRank - 1, 2));
    if (guild.IsTournament()) {
        constexpr const char* PLATE = "img_m_guild_plate_league_0";
        left.SetImageDisp("img_m_guild_plate_league_01", guild.gvgLeagueZone >= 1);
        left.SetTextureSlice("img_m_guild_plate_league_01", PLATE + ToText(std::clamp(4 - guild.gvgLeagueZone, 1, 3)));
    }
    ShowGauge();
    for (auto& badge : m_BoostDtlForm) {
        if (!badge) continue;
        badge->StopBoostAnime();
        badge->BoostTypeListClear();
        badge->SetDispActive(guild.boostDisputeFlg == 1);
        if (guild.boostDisputeFlg != 1) continue;
        badge->AddBoostType(BoostDtlForm::eBoostType::MEDAL_GET_UP);
        badge->StartBoostAnime();
    }
    auto* boss = GameParam::GetCharaFromDataIdOrNull(guild.bossMCharaId);
    const int32_t style = boss ? boss->GetParam(ParamChara::TYPE) : 1;
    menu.SetTextureSlice("img_c_parts_ico_style_01", "img_c_parts_ico_style_" + ToTextPadded(style, 2));
}

void Form::ShowGauge() {
    const int32_t most = GameDefine::MaxGvgSupportPoint();
    const float part =
        most > 0 ? std::clamp(static_cast<float>(Guild().gvgSupportPoint) / static_cast<float>(most), 0.0f, 1.0f) : 0;
    Ui(Corner::TL)
        .SetSibilingLayerAnimeLabelPer("sw_anim_m_guild_pt_gage_gauge_m_guild_inv_bar", "empty", "full", part);
}

void Form::SupportGiven() {
    Ui(Corner::TL).SetText(6, ToText(Guild().gvgSupportPoint));
    ShowGauge();
    ShowItems();
    ButtonSetting();
    m_CanCheer = false;
    Ui(Corner::TL).SetSibilingLayerAnime("sw_anim_m_guild_pre_ball_01_img_m_guild_pre_ball", "go_out", "st_out", false);
}

// --- Buttons

void Form::ButtonSetting() {
    const GuildData& guild = Guild();
    const DateTime now = GameClock::ServerNow();
    const bool boss = GameUser::m_GuildPost == GuildData::ePostType::BOSS, war = guild.IsTournament();
    auto &left = Ui(Corner::TL), &right = Ui(Corner::TR), &battle = Ui(Corner::BL), &menu = Ui(Corner::BR);
    left.SetButtonForceOff(eUiBtnType::Btn07,
                           guild.gvgSupportFlg == 1 && guild.gvgBattleFlg != 1 && !guild.m_DisableGvG);
    menu.SetButtonForceOff(eUiBtnType::Btn06, boss);
    // Shortly before a battle the boss stays as he is.
    menu.SetButtonVisible(eUiBtnType::Btn14, boss);
    if (boss)
        menu.SetButtonForceOff(eUiBtnType::Btn14, !guild.m_DisableGvG && (guild.gvgStartDt - now).TotalHours() >= 2);

    right.SetButtonVisible(eUiBtnType::Btn16, war);
    const bool beginner = guild.beginnerDate > now;
    right.SetButtonVisible(eUiBtnType::Btn17, beginner);
    right.SetLayerDisp("root_m_guild_top_tr_set_m_guild_rookie", beginner);
    if (!war) left.SetLayerDisp("root_m_guild_top_tl_set_m_guild_tournament_result", guild.gvgTournamentBtnFlg == 2);

    const bool finals = guild.gvgTournamentFlg == 1 && guild.gvgStartDt > now;
    battle.SetButtonVisible(eUiBtnType::Btn11, !finals && !guild.m_DisableGvG);
    battle.SetButtonVisible(eUiBtnType::Btn17, war && guild.gvgTournamentFlg != 0);
}
