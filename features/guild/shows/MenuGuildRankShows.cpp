#include "features/guild/shows/MenuGuildRankShows.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/gvg/lobby/GvGSides.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"

using Rank = GuildRankUpLayoutMenu;
using War = GuildRankWarLayoutMenu;

namespace {
constexpr int32_t LOWEST = 1, HIGHEST = 8, READ_FRAMES = 10;
constexpr const char *CURSOR = "sw_anim_m_guild_rank_col_loop", *BURST = "sub_m_guild_rank_ef_03";
}  // namespace

void MenuGuildRankUpStack::MenuInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    MenuCreate<GuildRankUpLayoutMenu>()->SetRank(m_BeforeRank, m_AfterRank);
}
void MenuGuildRankWarStack::MenuInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    MenuCreate<GuildRankWarLayoutMenu>()->SetData(m_HomeDecodeData);
}

// --- The rank

void Rank::SetRank(int32_t before, int32_t after) {
    m_BeforeRank = std::clamp(before, LOWEST, HIGHEST), m_AfterRank = std::clamp(after, LOWEST, HIGHEST);
    m_MoveType = m_BeforeRank < m_AfterRank   ? eMoveType::UP
                 : m_AfterRank < m_BeforeRank ? eMoveType::DOWN
                                              : eMoveType::KEEP;
}

void Rank::Start() {
    Ui().SetText(0, ComMes(common_GuildRankUpTitle));
    for (int32_t text : {1, 2}) Ui().SetText(text, "");
    Ui().SetImageDisp("img_rank", false);
    MoveCursor(m_BeforeRank, m_BeforeRank);
}
void Rank::MoveCursor(int32_t from, int32_t to) {
    const auto at = [this](int32_t rank) { return Ui().GetAnimeLabelKeyFrame(CURSOR, "rank_" + ToText(rank)); };
    Ui().SetLayerAnime(CURSOR, at(from), at(to), false);
}

void Rank::Touched(int32_t frames) {
    if (m_Part == MOVE || (m_Part == DISP && frames <= READ_FRAMES)) return;
    GameSound::Instance()->PlaySeSys(eSeSys::CANCEL);
    if (m_Part == DISP) return Finish();
    m_Part = MOVE;
    MoveCursor(m_BeforeRank, m_AfterRank);
}
void Rank::ContShow() {
    if (m_Part == DISP && m_MoveType == eMoveType::UP && !Ui().ChkLayerAnimePlaying(BURST))
        Ui().SetLayerAnime(BURST, "s_01", "e_01", true);
    if (m_Part != MOVE || Ui().ChkLayerAnimePlaying(CURSOR)) return;
    m_Part = DISP;
    Wait();
    ShowResult();
}

void Rank::ShowResult() {
    struct Part {
        int32_t text, result;
        const char *motion, *skin;
        eSeSys sound;
        eSysVoice voice;
    };
    static constexpr Part PARTS[] = {{2121, 2123, "10_atk", "10_sml", eSeSys::LEVELUP, eSysVoice::GVG_RANKUP},
                                     {2121, 2124, "30_dmg", "40_srw", eSeSys::LEVELDOWN, eSysVoice::GVG_RANKDOWN},
                                     {2122, 2125, nullptr, nullptr, eSeSys::NO_SOUND, eSysVoice::GVG_RANKKEEP}};
    const Part& part = PARTS[m_MoveType];
    Ui().SetText(0, "");
    Ui().SetText(1, ComMes(part.text));
    Ui().SetText(2, ComMes(part.result));
    Ui().SetImageDisp("img_rank", true);
    Ui().SetTextureSlice("img_rank", "img_m_guild_plate_rank_" + ToTextPadded(m_AfterRank - 1, 2));
    if (m_MoveType == eMoveType::UP) Ui().SetLayerAnime(BURST, "s_00", "e_00", false);
    constexpr int32_t VOICE_ID = 1;
    GameSound::Instance()->PlayVoiceSecretary(part.voice, VOICE_ID);
    if (!part.motion) return;
    GameSound::Instance()->PlaySeSys(part.sound);
    Secretary()->SetAnimeName(part.motion, false, GameUiSpine::eSpineAnimType::BATTLE, part.skin);
    Secretary()->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, part.skin);
}

// --- The league

void War::Start() {
    const auto& data = m_HomeDecodeData;
    auto& ui = Ui();
    const bool known = data.unityLeagueZone >= 1 && data.unityLeagueZone <= 3;
    ui.SetText(0, known ? UiMes(ui_High + data.unityLeagueZone - 1) : "");
    ui.SetText(1, ComMes(common_GuildWarResult002));
    ui.SetText(2, ComMes(common_GuildWarResult001));
    ui.SetTextureSlice("img_m_guild_plate_league_01",
                       "img_m_guild_plate_league_0" + ToText(std::clamp(4 - data.unityLeagueZone, 1, 3)));
    ShowGvGLogo(ui, "res_mtrl_gvg_logo", data.unityLogoImageId);
    struct Place {
        const std::string& name;
        int32_t emblem, boss, rank;
    };
    const Place places[] = {{data.unityGuildName1, data.unityEmblemId1, data.unityBossMCharaId1, 1},
                            {data.unityGuildName2, data.unityEmblemId2, data.unityBossMCharaId2, 2},
                            {data.unityGuildName3, data.unityEmblemId3, data.unityBossMCharaId3, 3},
                            {data.unityGuildName, data.unityEmblemId, data.unityBossMCharaId, data.unityPointRank}};
    for (int32_t i = 0; i < 4; ++i) {
        const Place& place = places[i];
        const std::string panel = "sub_m_guild_rank_war_" + ToText(i + 1);
        const bool medal = place.rank >= 1 && place.rank <= 3;
        ui.SetText(10 + i, place.name);
        ui.SetText(20 + i, medal ? "" : ComMes(common_GuildWarResultPanel001, {place.rank}));
        ui.SetImageDisp("img_m_rank", medal, panel);
        if (medal) ui.SetTextureSlice("img_m_rank", "img_m_rank_" + ToText(place.rank), panel);
        LayoutCache::GetIconEmblem(place.emblem, ui.GetRawImageEx("res_emb", panel));
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(place.boss))
            LayoutCache::GetIconChara(chara->GetSpineNo(), ui.GetRawImageEx("res_card_i", panel));
    }
}

void War::Touched(int32_t frames) {
    if (frames <= READ_FRAMES) return;
    if (m_HomeDecodeData.unityRewardList.empty()) return Finish();
    Ask([](auto& dialog) { dialog.SetDispDialogTouchScr(eDialogSize::SIZE_S, ComMes(common_GuildWarResultDialog001)); },
        this, &War::TellReward);
}
void War::TellReward() {
    const auto& data = m_HomeDecodeData;
    if (data.unityRewardMagicStone < 1) return Finish();
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogTouchScr(
                eDialogSize::SIZE_S,
                ComMes(common_GuildWarResultDialog002, {UtilGame::GetNumberMsgComma(data.gvgWinMarkTotal),
                                                        UtilGame::GetNumberMsgComma(data.unityRewardMagicStone)}));
        },
        this, [this] { Finish(); });
}
