#include "features/pvp/MenuPvPRankUp.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/PvPParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/pvp/PvPMgr.h"
#include "game/UtilGame.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"

namespace {
constexpr int32_t READ_FRAMES = 10, VOICE_ID = 1, ARRIVAL_FRAMES = 24;
constexpr const char *CURSOR = "sw_anim_m_pvp_rankact_col_loop", *YELLOW = "#fff000ff";

std::string Coloured(const std::string& text, const char* colour = YELLOW) {
    return "<color=" + std::string(colour) + ">" + text + "</color>";
}
std::string Coloured(int32_t number, const char* colour = YELLOW) { return Coloured(ToText(number), colour); }
int32_t LowestClass() { return std::max(static_cast<int32_t>(GameParam::ParamPvPSeasonTierBuf().size()) - 1, 0); }
}  // namespace

void MenuPvPRankUpStack::MenuInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    auto menu = MenuCreate<PvPRankUpLayoutMenu>();
    resultResponse ? menu->SetResult(*resultResponse) : menu->SetRank(m_AfterRank);
}

void PvPRankUpLayoutMenu::SetRank(int32_t after) {
    m_AfterRank = std::clamp(after, 0, LowestClass());
    m_BeforeRank = std::min(m_AfterRank + 1, LowestClass());
}
void PvPRankUpLayoutMenu::SetResult(const PvpResultList& result) {
    responseResult = result;
    m_BeforeRank = m_AfterRank = std::clamp(result.pvpLevel - 1, 0, LowestClass());
}

void PvPRankUpLayoutMenu::Start() {
    auto& ui = Ui();
    const bool season = responseResult.has_value();
    ui.SetText(0, "");
    ui.SetText(1, UiMes(season ? ui_PvpSeasonOver : ui_PvpClassRises));
    ui.SetText(2, UiMes(season ? ui_PvpSeeResult : ui_PvpGoOn));
    ui.SetTextureSlice(
        "img_rank", season ? "img_m_pvp_c_parts_katikomi_icon" : "img_m_pvp_c_parts_rank_icon_" + ToText(m_AfterRank));
    MoveCursor(m_BeforeRank, m_BeforeRank);
    if (season) ShowResult();
}
void PvPRankUpLayoutMenu::MoveCursor(int32_t from, int32_t to) {
    const auto at = [this](int32_t rank) { return Ui().GetAnimeLabelKeyFrame(CURSOR, "rank_" + ToText(rank)); };
    Ui().SetLayerAnime(CURSOR, at(from), at(to), false);
}

// The season's summary stays out of sight until the player has read the greeting.
void PvPRankUpLayoutMenu::ShowResult() {
    const PvpResultList& season = *responseResult;
    const auto& tiers = GameParam::ParamPvPSeasonTierBuf();
    const auto tier = static_cast<size_t>(season.pvpLevel - 1);
    const std::pair<int32_t, std::string> lines[FRAME_CONTENT_SIZE] = {
        {441, Coloured(season.pvpLevel >= 1 && tier < tiers.size() ? tiers[tier].m_Name : std::string())},
        {442, UiMes(ui_PvPSeasonResultWinRankingTxt, {season.pvpRank != 0 ? Coloured(season.pvpRank) : "- "})},
        {443, Coloured(UtilGame::GetNumberMsgComma(season.pvpPt))},
        {444, UiMes(ui_PvpWinsLosses, {Coloured(season.winNum, "red"), Coloured(season.loseNum, "blue")})},
        {445, ComMes(common_PercentNum, {Coloured(season.interceptRate)})},
        {446, UiMes(ui_PvpWins, {Coloured(season.maxWinNum)})}};
    auto& ui = Ui();
    const auto day = [](DateTime date) { return DateTimeExtension::ToStringYYYYMMDD(date); };
    ui.SetText(10, UiMes(ui_PvpSeasonRecord));
    ui.SetText(11, UiMes(ui_PvpSeasonTerm, {day(season.startDt), day(season.endDt)}));
    for (int32_t text = 20; auto& [label, value] : lines) {
        ui.SetText(text++, UiMes(label));
        ui.SetText(text++, value);
    }
    PvPMgr::Instance()->ShowCrown(ui.GetRawImageEx("img_m_pvp_c_parts_crown_icon_s"),
                                  season.pvpRank != 0 ? season.prevSeasonPvpRankData.prevSeasonPvpRankImageId : 0,
                                  false);
}

void PvPRankUpLayoutMenu::ContShow() {
    if (responseResult) return;
    if (m_Part == ePart::START && ++m_Frames > ARRIVAL_FRAMES) {
        m_Part = ePart::MOVE;
        GameSound::Instance()->PlaySeSys(eSeSys::CANCEL);
        MoveCursor(m_BeforeRank, m_AfterRank);
    } else if (m_Part == ePart::MOVE && !Ui().ChkLayerAnimePlaying(CURSOR)) {
        m_Part = ePart::DISP;
        Wait();
        ShowRise();
    }
}
void PvPRankUpLayoutMenu::ShowRise() {
    Ui().SetLayerAnime("sub_m_pvp_rankact_ef_03", "s_00", "e_00", false);
    Secretary()->SetAnimeName("10_atk", false, GameUiSpine::eSpineAnimType::BATTLE, "10_sml");
    Secretary()->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "10_sml");
    GameSound::Instance()->PlayVoiceSecretary(eSysVoice::GVG_RANKUP, VOICE_ID);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
}

void PvPRankUpLayoutMenu::Touched(int32_t frames) {
    const bool season = responseResult.has_value();
    if (m_Part == ePart::START && season) {
        m_Part = ePart::DISP;
        Wait();
        Ui().SetLayerAnime("set_m_pvp_rankact_result", "s_00", "e_00", false);
        GameSound::Instance()->PlayVoiceSecretary(eSysVoice::GVG_RANKKEEP, VOICE_ID);
    } else if (m_Part != ePart::DISP || frames <= READ_FRAMES) {
        return;
    } else if (season) {
        m_Part = ePart::REWARD;
        TellReward();
    } else {
        Finish();
    }
    GameSound::Instance()->PlaySeSys(eSeSys::CANCEL);
}
void PvPRankUpLayoutMenu::TellReward() {
    auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : responseResult->seasonRewardList) {
        auto& shown = rewards->emplace_back();
        shown.kind = reward.kind, shown.value = reward.value, shown.count = reward.count;
    }
    Ask([&](auto& dialog) { dialog.SetDispDialogRewardList(rewards, {}, UiMes(ui_PvPSeasonResultRewardHeader)); }, this,
        [this] { Finish(); });
}
