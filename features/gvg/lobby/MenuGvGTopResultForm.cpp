#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/guild/GuildOver.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/lobby/GvGResultWindows.h"
#include "features/gvg/lobby/GvGSides.h"
#include "features/gvg/lobby/MenuGvGTopLog.h"
#include "features/gvg/lobby/MenuGvGTopResult.h"
#include "framework/screen/MenuButton.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/InputManager.h"
#include "ui/home/HeaderAndBar.h"

using Form = MenuGvGTopResultFormRoot;
using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;

namespace {
bool IsTutorial() { return GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012); }
std::string Marks(int64_t marks) { return UtilGame::GetNumberMsgComma(marks); }
}  // namespace

Form::MenuGvGTopResultFormRoot()
    : GvGFrontForm(Tab::SCENE_GVG_TOP,
                   {ePart::BG, ePart::BC1, ePart::BC2, ePart::CC1, ePart::CC3, ePart::TR, ePart::TL}) {}

// --- What is shown

void Form::ContInitStart() {
    const bool war = m_Result->IsWar();
    m_First &= war;
    m_Tally = GvGMarkTally(m_Result->OwnMarks(), m_Result->enemyWinMark);
    for (auto part : {ePart::BC1, ePart::BC2, ePart::TL, ePart::TR})
        m_MenuButton->AddButton(&Ui(part), {}, Late(this, &Form::Pressed), {});
    m_MenuButton->AddButton(&Ui(ePart::CC3), {},
                            Late(this,
                                 [this](eUiBtnType type) {
                                     if (type == Btn::Btn03) Leave(Tab::SCENE_GVG_TOP);
                                 }),
                            {});
    for (auto type : {Btn::Btn08, Btn::Btn11}) Ui(ePart::TR).SetButtonVisible(type, false);
    Ui(ePart::TL).SetButtonForceOff(Btn::Btn10, m_Result->GuildEnemy.ID >= 1);
    auto& bc = Ui(ePart::BC1);
    if (m_Boost) {
        bc.SetAddView(m_Boost->RootLayout(), "sw_set_m_gvg_top_02_2_bc_c_parts_boost_dtl");
        m_Boost->AddBoostType(BoostDtlForm::eBoostType::MEDAL_GET_UP);
        if (m_Result->BoostFlg)
            m_Boost->StartBoostAnime();
        else
            m_Boost->SetDispActive(false);
    }
    for (auto which : {eGvGSide::OWNER, eGvGSide::ENEMY}) {
        const std::string end = which == eGvGSide::OWNER ? "_m" : "_e";
        auto& box = Ui(which == eGvGSide::OWNER ? ePart::STAR_P : ePart::STAR_E);
        bc.SetAddView(&box, "sw_set_m_gvg_top_02_1_bc_sub_m_gvg_top_win_star_box" + end);
        for (auto& star : Own().m_Stars[size_t(which)])
            box.SetAddView(star->Layout, "sub_m_gvg_top_win_star_box" + end + "_sub_m_gvg_top_star");
        box.SetTextBestFit(0, true);
        box.SetActive(m_First);
    }
    ShowGuilds();
    ShowRecords();
    ShowRewards();
    Ui(ePart::CC2).SetActive(m_First);
    Ui(ePart::CC2).SetText(0, ComMes(common_Stars));
    if (m_First) {
        for (auto part : {ePart::BC2, ePart::CC3}) Ui(part).SetActive(false);
        ShowMarks();
        m_Step = eStepMain::GVG_WAR_STAR_DISP;
        SetActive(false);
        m_BarsOff.Set(true);
    }
    GameSound::Instance()->PlayBgm(war ? eBgm::GVG_WAR_WAIT_TOP : eBgm::CONF_TOP);
    TakeHeader();
}

void Form::ShowGuilds() {
    auto& bc = Ui(ePart::BC1);
    const auto show = [&](eGvGSide which, const GvGResult::Guild& guild) {
        ShowGvGSide(bc, which,
                    {guild.Name, guild.Point, guild.MaxPoint, guild.GuildRank, guild.EmblemID, guild.mCharaId},
                    GvGSideLook::RESULT);
        ShowTitle(which, guild.HonorData.honorId, bc,
                  which == eGvGSide::OWNER ? "sw_set_m_gvg_top_pt_frm_01_" : "sw_set_m_gvg_top_pt_frm_00_");
    };
    show(eGvGSide::OWNER, m_Result->GuildOwner);
    show(eGvGSide::ENEMY, m_Result->GuildEnemy);
    for (int32_t text : {10, 11}) bc.SetText(text, "");
    bc.SetSibilingLayerAnime("sw_anim_m_gvg_top_eff_00_eff_00_01", "lo_go_00", "lo_en_00", true);
    ShowGvGOutcome(Ui(ePart::CC1), "root_m_gvg_top_02_1_cc_", m_Result->Result, m_Result->GuildEnemy.Point < 1);
    m_Res->m_Leaders.ShowOutcome(m_Result->Result);
}

void Form::ShowRecords() {
    const GvGResult::Guild &own = m_Result->GuildOwner, &enemy = m_Result->GuildEnemy;
    auto& records = Ui(ePart::CC3);
    for (auto [text, message] : {std::pair{4, 1437}, {7, 1438}, {10, 1578}}) records.SetText(text, ComMes(message));
    for (auto [text, value] : {std::pair{6, own.ChainNum}, {5, enemy.ChainNum}, {9, own.Defeat}, {8, enemy.Defeat}})
        records.SetText(text, value);
    records.SetBtnText(Btn::Btn03, UiMes(ui_Next));
    for (int32_t i = 0; i < 4; ++i) Ui(ePart::BC2).SetBtnText(static_cast<eUiBtnType>(Btn::Btn00 + i), UiMes(249 + i));
    for (auto* guild : {&own, &enemy}) {
        auto& ui = Ui(guild == &own ? ePart::TR : ePart::TL);
        const int32_t battles = guild == &own ? 14 : 12;
        for (int32_t text : {battles, battles + 1}) ui.SetTextBestFit(text, true);
        ui.SetText(battles, m_First ? "" : ComMes(common_GuildWinLose, {guild->WinCount, guild->LoseCount}));
        ui.SetText(battles + 1, m_First                ? ""
                                : guild->PointRank < 1 ? ComMes(common_RaidRankingMsg04)
                                                       : ComMes(common_RaidRankingMsg02, {guild->PointRank}));
        ui.SetImageDisp("img_m_gvg_top_league_obi", !m_First);
    }
    Ui(ePart::TR).SetLayerDisp("sw_set_m_gvg_top_01_tr_set_m_gvg_top_pt_league_m", !m_First);
    Ui(ePart::TL).SetLayerDisp("sw_set_m_gvg_top_01_tl_set_m_gvg_top_pt_league_e", !m_First);
}

// --- Rewards

namespace {
// Where the frame shows what a reward is for. `none`: the text that says that there is nothing.
struct RewardRow {
    int32_t trigger, count, more, none, icon;
};
constexpr RewardRow ROWS[] = {{GvGResult::Reward::eTrigger::JOIN, 10, 15, 22, 0},
                              {GvGResult::Reward::eTrigger::JOIN_SP, 11, 16, -1, 1},
                              {GvGResult::Reward::eTrigger::WIN, 12, 17, 23, 2},
                              {GvGResult::Reward::eTrigger::RANDOM, 13, 18, 24, 3}};
}  // namespace

void Form::ShowRewards() {
    constexpr int32_t MEDAL = 24, TOTAL = 5;
    auto& frame = Ui(ePart::RWD);
    Ui(ePart::BC2).SetAddView(&frame, "sw_set_m_gvg_top_02_2_bc_sub_m_gvg_top_rwd_frm_l_01");
    for (int32_t i = 0; i < MenuGvGTopResultRes::REWARD_ICON_MAX; ++i) {
        auto& card = Own().RewardIconList[size_t(i)];
        card.AddTo(frame, "temp_res_card_item_" + ToTextPadded(i, 2) + "_res_card_item_00");
        card.Hide();
    }
    for (int32_t text : {0, 10, 11, 12, 13, 14, 15, 16, 17, 18, 22, 23, 24, 25, 26, 27}) {
        frame.SetTextBestFit(text, true);
        frame.SetText(text, "");
    }
    for (auto [text, message] : {std::pair{29, 1573}, {30, 1574}, {31, 2556}}) frame.SetText(text, ComMes(message));
    const bool great = m_Result->Result == GvGBtlStateTypes::eGvGBtlResult::WIN && m_Result->GuildEnemy.Point < 1;
    frame.SetImageDisp("img_m_gvg_top_rwd_frm_pvictory", great);
    if (great) frame.SetText(30, "");
    for (auto* boost :
         {"sub_m_gvg_top_rwd_frm_l_03_anim_m_gvg_top_fr_s", "sub_m_gvg_top_rwd_frm_l_03_anim_m_gvg_top_eff_comment"})
        frame.SetLayerDisp(boost, false);
    for (auto& reward : m_Result->RewardList) ShowReward(reward);
    if (m_TotalRewardNum < 1)
        frame.SetText(0, ComMes(common_None));
    else
        Own().RewardIconList[TOTAL].Show(eRewardKind::ITEM, MEDAL);
    if (IsTutorial())
        for (int32_t text : {0, 16, 17, 18}) frame.SetText(text, "");
}

void Form::ShowReward(const Reward& reward) {
    using Trigger = Reward::eTrigger;
    auto& frame = Ui(ePart::RWD);
    auto* row = std::ranges::find(ROWS, reward.Trigger, &RewardRow::trigger);
    const bool known = row != std::end(ROWS);
    if (reward.Count < 1) {
        if (known && row->none >= 0) frame.SetText(row->none, ComMes(common_None));
        return;
    }
    int32_t count = reward.Count, boost = 0;
    if (reward.Trigger == Trigger::JOIN || reward.Trigger == Trigger::JOIN_SP) {
        count += reward.entryAddRewardCount;
        boost = m_Result->JoinBoostFlg;
    } else if (reward.Trigger == Trigger::WIN) {
        count += reward.PostRewardCount + reward.winAddRewardCount + reward.greatAddRewardCount;
        boost = m_Result->WinBoostFlg;
    }
    m_TotalRewardNum += count;
    if (!known) return;
    const std::string text = ComMes(common_ItemNum, {count});
    frame.SetText(row->count, m_Result->BoostFlg && boost >= 1 ? ComMes(common_BoostTextColor, {text}) : text);
    if (reward.Trigger == Trigger::RANDOM)
        frame.SetText(14, GameParam::GetRewardNameFromRewardKind(reward.Kind, reward.Value, true));
    Own().RewardIconList[size_t(row->icon)].Show(reward.Kind, reward.Value);
    if (reward.Trigger != Trigger::JOIN || !m_Result->BoostFlg || boost != 1) return;
    frame.SetLayerDisp("sub_m_gvg_top_rwd_frm_l_03_anim_m_gvg_top_fr_s", true);
    frame.SetLayerDisp("sub_m_gvg_top_rwd_frm_l_03_anim_m_gvg_top_eff_comment", true);
    frame.SetLayerAnime("anim_m_gvg_top_eff_comment_img_m_gvg_top_rwd_comment_ef", "go_in", "st_in", true);
    for (auto* light :
         {"anim_m_gvg_top_fr_s_img_m_gvg_top_rwd_light", "anim_m_gvg_top_fr_s_img_m_gvg_top_rwd_light_ef"})
        frame.SetLayerAnime(light, "logo_act", "loen_act", true);
}

// --- The marks of the war

void Form::ShowMarks() {
    Ui(ePart::CC2).SetText(1, Marks(m_Tally.Pool()));
    Ui(ePart::BC1).SetText(10, ComMes(common_PlusNumMessage, {Marks(m_Tally.Shown(eGvGSide::OWNER))}));
    Ui(ePart::BC1).SetText(11, ComMes(common_PlusNumMessage, {Marks(m_Tally.Shown(eGvGSide::ENEMY))}));
    Ui(ePart::STAR_P).SetText(0, Marks(m_Result->allyWinMarkTotal - m_Tally.Missing(eGvGSide::OWNER)));
    Ui(ePart::STAR_E).SetText(0, Marks(m_Result->enemyWinMarkTotal - m_Tally.Missing(eGvGSide::ENEMY)));
}

void Form::ContTally() {
    constexpr int32_t PAUSE = 45, LAUNCH_EVERY = 6;
    const bool flies = std::ranges::any_of(
        Own().m_Stars, [](auto& side) { return std::ranges::any_of(side, [](auto& star) { return star->IsMove(); }); });
    ++m_CntStepMain;
    if (m_Step == eStepMain::GVG_WAR_STAR_DISP) {
        if (m_CntStepMain <= PAUSE) return;
        m_Step = eStepMain::GVG_WAR_STAR_ANIME_WAIT, m_CntStepMain = 0;
    } else if (m_Step == eStepMain::GVG_WAR_STAR_ANIME_WAIT) {
        const bool touched = InputManager::touchCount() > 0;
        if (std::exchange(m_PrevTouch, touched) && !touched) m_Tally.Skip();
        if (!m_Tally.IsOver() && m_CntStepMain % LAUNCH_EVERY == 0) {
            for (auto which : {eGvGSide::OWNER, eGvGSide::ENEMY}) {
                if (!m_Tally.Launch(which)) continue;
                auto& stars = Own().m_Stars[size_t(which)];
                auto free = std::ranges::find_if(stars, [](auto& star) { return !star->IsMove(); });
                (free == stars.end() ? stars[0] : *free)->StartMove();
            }
            m_Tally.Follow();
        }
        ShowMarks();
        if (!m_Tally.IsOver() || flies) return;
        m_Step = eStepMain::GVG_WAR_RESULT_WAIT;
        const auto& day = *m_Result;
        Ask({.size = eDialogSize::SIZE_M,
             .text = ComMes(common_StarsWonByGuild,
                            {day.OwnMarks(), day.allyWinMark, day.allyLeagueBonus,
                             day.allyWinMark + day.allyLeagueBonus, day.allyMemberCount, day.myWinMark}),
             .buttons = eAsk::CLOSE},
            this, &Form::ChangeGvGResultLayout);
    }
}
void Form::ChangeGvGResultLayout() {
    m_Step = eStepMain::WAIT;
    Ui(ePart::CC2).SetActive(false);
    for (auto part : {ePart::BC2, ePart::CC3}) Ui(part).SetActive(true);
    for (int32_t text : {10, 11}) Ui(ePart::BC1).SetText(text, "");
    SetActive(true);
    m_BarsOff.Set(false);
}

// --- Each frame

void Form::ContShown() {
    if (m_Step != eStepMain::WAIT) ContTally();
    if (GameManager::IsFadeAll()) return;
    constexpr float SOUND_AFTER = 0.2f;
    m_WaitSeTimer += GameUpdate::GetFrameSec();
    if (m_WaitSeTimer > SOUND_AFTER && !std::exchange(m_TriggerSe, true)) PlayGvGOutcome(m_Result->Result);
    if (IsTutorial()) ContTutorial();
}

namespace {
// The tutorial's last step: the guild's emblem is the player's now, and its home opens.
Task TransNext() {
    using Tuto = GameTuto::eTutoDef;
    GameTuto& tuto = *GameTuto::Instance();
    if (auto* header = HomeResource::Instance()) header->SetDaimon(GameUser::m_DaimonId);
    if (!tuto.SetClearAccessReq(Tuto::STEP_TUTO_FLAG012))
        tuto.SetClearFg(Tuto::STEP_TUTO_FLAG012, GameTuto::eClearFg::CLEAR);
    else
        while (!tuto.ChkClearAccessComp()) co_await NextFrame();
    SceneHome::ResetPrevList();
    SceneHome::Transition(Tab::SCENE_GUILD, {}, true);
}
}  // namespace

void Form::ContTutorial() {
    constexpr int32_t SHOWN = 1215, LEAVES = 1216;
    GameTuto& tuto = *GameTuto::Instance();
    if (tuto.GetStepScriptNeedInput() == SHOWN) {
        m_WaitTimer += GameUpdate::GetFrameSec();
        if (m_WaitTimer > 1) tuto.SetStepScriptNext();
    } else if (tuto.GetStepScriptNeedInput() == LEAVES) {
        tuto.SetStepScriptNext();
        GameManager::Instance()->StartTask(TransNext());
    }
}

void Form::SetActive(bool active) {
    if (!active || m_Step == eStepMain::WAIT) GvGFrontForm::SetActive(active);
}

// --- Where the player goes

void Form::Pressed(eUiBtnType type) {
    const auto& day = *m_Result;
    switch (type) {
        case Btn::Btn00:
            return MenuMan::MenuStackPush(New<MenuGvGTopRankingInGuildStack>(day.RankingInGuild));
        case Btn::Btn01:
            return MenuMan::MenuStackPush(New<MenuGvGTopRecordStack>(day.Record));
        case Btn::Btn02:
            return MenuMan::MenuStackPush(New<MenuGvGTopLogStack>(day.YMD, day.Round, day.GuildEnemy.Name));
        case Btn::Btn03:
            return OpenGuide();
        case Btn::Btn10:
            return OpenGuildOver(this, day.GuildEnemy.ID);
        default:
            return;
    }
}
