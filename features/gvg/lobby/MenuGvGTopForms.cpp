#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/guild/GuildOver.h"
#include "features/guild/GuildProxyEntry.h"
#include "features/guild/RankingTitleLayout.h"
#include "features/gvg/lobby/GvGSides.h"
#include "features/gvg/lobby/GvGTopWindows.h"
#include "features/gvg/lobby/MenuGvGTop.h"
#include "features/gvg/lobby/MenuGvGTopHistory.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "framework/screen/MenuButton.h"
#include "framework/sys/CachedResourcesManager.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"
#include "ui/home/HomeResource.h"

using Form = MenuGvGTopFormRoot;
using Btn = eUiBtnType_;
using Phase = GvGBtlStateTypes::eGvGBtlState;
using Outcome = GvGBtlStateTypes::eGvGBtlResult;
using Post = MenuGuildTypes::ePostType;

namespace {
bool IsFirstTutorial() { return GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011); }
}  // namespace

// --- What both have in common

void Form::ContInitStart() {
    const State& day = Day();
    const bool war = day.gvgEventType == GvGResult::WAR;
    for (auto part : {ePart::BC, ePart::CC, ePart::TR, ePart::TL})
        m_MenuButton->AddButton(&Ui(part), {},
                                Late(this,
                                     [this](eUiBtnType type) {
                                         if (!m_Left && !SceneHome::IsTransition()) Pressed(type);
                                     }),
                                {});
    const std::string sheet =
        day.m_GvGBtlState == Phase::BATTLE ? "sw_set_m_gvg_top_01_bc_" : "sw_set_m_gvg_top_00_bc_";
    Ui(ePart::BC).SetAddView(&Ui(ePart::STAR_P), sheet + "sub_m_gvg_top_win_star_box_m");
    Ui(ePart::BC).SetAddView(&Ui(ePart::STAR_E), sheet + "sub_m_gvg_top_win_star_box_e");
    for (auto [part, marks] :
         {std::pair{ePart::STAR_P, day.allyWinMarkTotal}, {ePart::STAR_E, day.enemyWinMarkTotal}}) {
        Ui(part).SetTextBestFit(0, true);
        Ui(part).SetText(0, UtilGame::GetNumberMsgComma(marks));
        Ui(part).SetActive(war && day.m_GvGBtlState != Phase::BATTLE);
    }
    Ui(ePart::TR).SetButtonVisible(Btn::Btn08, war);
    ShowRankEffects();
    SetUp();
    if (IsFirstTutorial()) SetActive(false);
    GameSound::Instance()->PlayBgm(war ? eBgm::GVG_WAR_WAIT_TOP : eBgm::CONF_TOP);
    TakeHeader();
}

void Form::ContWaitMain() {
    m_Age += GameUpdate::GetFrameSec();
    GvGFrontForm::ContWaitMain();
}
void Form::ContShown() {
    if (m_Left || m_EnemyGuild) return;
    if (Day().gvgEventType == GvGResult::WAR && std::exchange(Day().gvgEventNoticeFlg, false)) ShowTutorialWindow();
    ContDay();
}

void Form::ShowSides(const GvGSideLook& look) {
    State& day = Day();
    for (auto which : {eGvGSide::OWNER, eGvGSide::ENEMY}) {
        const auto& guild = day.GuildInfoList[size_t(which)];
        const auto& battle = day.GuildBtlInfoList[size_t(which)];
        ShowGvGSide(Ui(ePart::BC), which,
                    {guild.Name, battle.Point(), battle.PointMax(), battle.GuildRank(), guild.EmblemNo, guild.mCharaId,
                     guild.GuildId},
                    look);
    }
    ShowRecords();
}
void Form::ShowRecords() {
    const bool counts = Day().m_GvGBtlState == Phase::TOTALING;
    for (int32_t side : {0, 1}) {
        const auto& guild = Day().GuildInfoList[size_t(side)];
        auto& ui = Ui(side == 0 ? ePart::TR : ePart::TL);
        const int32_t battles = side == 0 ? 14 : 12, rank = battles + 1;
        for (int32_t text : {battles, rank}) ui.SetTextBestFit(text, true);
        ui.SetText(battles, ComMes(common_GuildWinLose, {guild.EventVivtory, guild.EventDefeat}));
        ui.SetText(rank, guild.PointRank < 1 ? ComMes(common_RaidRankingMsg04)
                                             : ComMes(common_RaidRankingMsg02, {guild.PointRank}));
        ShowTitle(side, guild.HonorData.honorId, Ui(counts ? ePart::TOTALING : ePart::BC),
                  counts      ? "sw_set_m_gvg_top_00_2_bc_"
                  : side == 0 ? "sw_set_m_gvg_top_pt_frm_01_"
                              : "sw_set_m_gvg_top_pt_frm_00_");
    }
}
void Form::ShowRankEffects() {
    Ui(ePart::CC).SetText(15, UiMes(ui_GvGTopRunkRuleTitle));
    Ui(ePart::CC).SetText(16,
                          Day().GuildInfoEnemy().GuildId < 1 ? UiMes(ui_GvGTopRunkRulePre) : Day().GetRankEffectText());
}

// --- The ways

void Form::Go(Tab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    StartAnime(false);
    SceneHome::Transition(tab, std::move(argument));
}
void Form::GoRanking() {
    using Kind = MenuStackRankingTypes::eRankingType;
    Go(Tab::SCENE_RANKING, New<MenuStackRankingTypes::sRankingTransitionArgument>(
                               Day().gvgEventType == GvGResult::WAR ? Kind::GVG_WAR : Kind::GVG));
}
void Form::Pressed(eUiBtnType type) {
    if (type == m_Ways) return GoRanking();
    if (type == m_Ways + 1) return MenuMan::MenuStackPush(New<MenuGvGTopHistoryStack>(m_GvGHistory, true));
    if (type == m_Ways + 2) return OpenGuide();
    if (type == Btn::Btn08) return ShowTutorialWindow();
    if (type == Btn::Btn09) return MenuMan::MenuStackPush(New<MenuGvGTopRoundEffectStack>());
    if (type == Btn::Btn10) OpenEnemyGuild();
}
void Form::ShowTutorialWindow() {
    std::vector<std::string> pictures;
    for (int32_t id : Day().gvgImageId)
        if (id > 0) pictures.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    UtilEvent::ShowTutorialWindow(std::move(pictures), UrlDefine::eUrlType::EVENT_INFO_GVG_WAR);
}

// While the server still tells of the phase that has just ended, not at once again.
void Form::EnterAgain() {
    constexpr float AT_LEAST = 5;
    if (m_Age < AT_LEAST || SceneHome::IsTransition()) return;
    m_Left = true;
    if (GameUiDialogMain::Instance()->GetDialogInitialize()) GameUiDialogMain::Instance()->Close();
    Leave(Tab::SCENE_GVG_TOP);
}

void Form::OpenEnemyGuild() {
    m_EnemyGuild = true;
    OpenGuildOver<Form>(this, Day().GuildInfoEnemy().GuildId);
}
void Form::MenuPrev() {
    m_EnemyGuild = false;
    GvGFrontForm::MenuPrev();
}
void Form::SetRenderFlg(bool shown) {
    GvGFrontForm::SetRenderFlg(shown);
    if (m_Res && m_Res->IsThere() && Day().m_GvGBtlState == Phase::TOTALING) Ui(ePart::TOTALING).SetActive(shown);
}

// --- Before a battle and after it

MenuGvGTopWaitFormRoot::MenuGvGTopWaitFormRoot() : MenuGvGTopFormRoot(Btn::Btn05) {}

void MenuGvGTopWaitFormRoot::SetUp() {
    State& day = Day();
    auto &bc = Ui(ePart::BC), &cc = Ui(ePart::CC);
    if (day.IsEnableAgencyEntry || day.gvgBattleFlg == 1) bc.SetButtonForceOff(Btn::Btn03, false);
    bc.SetBtnText(Btn::Btn05, UiMes(ui_GvGTopBtn001));
    bc.SetBtnText(Btn::Btn06, UiMes(ui_GvGTopBtn002));
    bc.SetBtnText(Btn::Btn07, UiMes(ui_GvGTopBtn003));
    cc.SetText(17, ComMes(common_GvGTopNextTime));
    cc.SetText(18, "");
    const bool alone = day.GuildInfoEnemy().GuildId < 1;
    bc.SetText(9, alone ? ComMes(common_GvGTopNoMattingGuild) : "");
    cc.SetText(19, alone ? ComMes(common_GvGTopNoMattingRound) : "");
    bc.SetLayerDisp("sw_set_m_gvg_top_pt_frm_00_set_m_gvg_top_matchingtxt", alone);
    cc.SetLayerDisp("sw_set_m_gvg_top_time_frm_00_set_m_gvg_top_missioninfo", alone);
    Ui(ePart::TL).SetButtonForceOff(Btn::Btn10, !alone);
    cc.SetButtonForceOff(Btn::Btn09, !alone);
    if (day.m_GvGBtlState == Phase::TOTALING)
        SetUpTotaling();
    else
        SetUpWaiting();
    if (IsFirstTutorial()) cc.SetText(18, ComMes(common_GvGTopRestTime, {"--", "--", "--"}));
}

void MenuGvGTopWaitFormRoot::SetUpWaiting() {
    ShowSides(GvGSideLook::WAIT);
    Ui(ePart::BC).SetLayerDisp("sw_set_m_gvg_top_00_bc_set_m_gvg_top_total", false);
    ShowGvGOutcome(Ui(ePart::CC), "root_m_gvg_top_00_cc_", Outcome::NONE, false);
    Ui(ePart::BC).SetSibilingLayerAnime("sw_anim_m_gvg_top_eff_00_eff_00_00", "lo_go_00", "lo_en_00", true);
    const TimeSpan rest = DateTimeExtension::GetRestTime(Day().NextGvGStartTime);
    Ui(ePart::TR).SetButtonVisible(Btn::Btn11, GameUser::m_GuildPost == Post::BOSS);
    Ui(ePart::TR).SetButtonForceOff(Btn::Btn11, Day().m_GvGBtlState == Phase::NONE || rest.TotalHours() >= 2);
}

void MenuGvGTopWaitFormRoot::SetUpTotaling() {
    const int32_t result = Day().m_GvGBtlResult;
    const bool great = Day().GuildBtlInfoEnemy().Point() <= 0;
    auto &bc = Ui(ePart::BC), &cc = Ui(ePart::CC);
    ShowGvGOutcome(cc, "root_m_gvg_top_00_cc_", result, great);
    cc.SetLayerDisp("root_m_gvg_top_00_cc_img_m_gvg_top_situ_00", false);
    for (std::string part : {"set_m_gvg_top_pt_frm_00", "set_m_gvg_top_pt_frm_01", "img_m_gvg_top_vs"})
        bc.SetLayerDisp("sw_set_m_gvg_top_00_bc_" + part, false);
    bc.SetLayerDisp("sw_set_m_gvg_top_00_bc_set_m_gvg_top_total", true);
    bc.SetText(10, ComMes(common_GvGTopTotaling));
    for (auto type : {Btn::Btn05, Btn::Btn06}) bc.SetButtonForceOff(type, false);
    Ui(ePart::TR).SetButtonVisible(Btn::Btn11, GameUser::m_GuildPost == Post::BOSS);
    Ui(ePart::TR).SetButtonForceOff(Btn::Btn11, false);
    ShowRecords();
    m_Res->m_Leaders.ShowOutcome(result);
}

void MenuGvGTopWaitFormRoot::ContDay() {
    State& day = Day();
    if (day.m_GvGBtlState == Phase::NONE) return;
    if (day.NextGvGStartTime == DateTime()) {
        Ui(ePart::CC).SetText(18, ComMes(common_GvGTopRestTime, {"--", "--", "--"}));
    } else {
        const TimeSpan rest = DateTimeExtension::GetRestTime(day.NextGvGStartTime);
        const auto seconds = std::max<int64_t>(static_cast<int64_t>(rest.TotalSeconds()), 0);
        Ui(ePart::CC).SetText(
            18, ComMes(common_GvGTopRestTime, {ToTextPadded(seconds / 3600, 2), ToTextPadded(seconds / 60 % 60, 2),
                                               ToTextPadded(seconds % 60, 2)}));
        if (rest.TotalSeconds() <= 0) EnterAgain();
    }
    if (day.m_GvGBtlState != Phase::TOTALING || m_TriggerSe || GameManager::IsFadeAll()) return;
    m_WaitSeTimer += GameUpdate::GetFrameSec();
    constexpr float SOUND_AFTER = 0.2f;
    if (m_WaitSeTimer <= SOUND_AFTER) return;
    m_TriggerSe = true;
    PlayGvGOutcome(day.m_GvGBtlResult);
}

void MenuGvGTopWaitFormRoot::Pressed(eUiBtnType type) {
    State& day = Day();
    switch (type) {
        case Btn::Btn02:
            return Go(Tab::SCENE_GVG_ORG);
        case Btn::Btn03:
            return AskProxyEntry(this, day.IsEnableAgencyEntry, day.NextGvGStartTime, day.GvGEndTime,
                                 &MenuGvGTopWaitFormRoot::SendProxyEntry);
        case Btn::Btn04:
            return MenuMan::MenuStackPush(New<MenuGvGTopOrderSettingStack>());
        case Btn::Btn11:
            return Go(Tab::SCENE_BOSS_SELECT);
        default:
            return MenuGvGTopFormRoot::Pressed(type);
    }
}
void MenuGvGTopWaitFormRoot::SendProxyEntry() {
    GuildRequest<NetDisputeSetProxyEntry>({Day().GuildInfoOwner().GuildId},
                                          Late(this, [this](auto* reply, int32_t code) {
                                              if (!reply && GuildRequestResult::IsGuildChanged(code))
                                                  return GuildScreen::ReloadGuild();
                                              if (!reply) return;
                                              Day().IsEnableAgencyEntry = true;
                                              Ui(ePart::BC).SetButtonForceOff(Btn::Btn03, false);
                                              GuildProxyEntry::Tell(1517);
                                          }));
}

// --- During a battle

MenuGvGTopBattleFormRoot::MenuGvGTopBattleFormRoot() : MenuGvGTopFormRoot(Btn::Btn00) {}

void MenuGvGTopBattleFormRoot::SetUp() {
    State& day = Day();
    auto &bc = Ui(ePart::BC), &cc = Ui(ePart::CC);
    ShowSides(GvGSideLook::BATTLE);
    bc.SetAddView(&Ui(ePart::EFFECT), "root_m_gvg_top_01_ef_particle");
    Ui(ePart::EFFECT).SetLayerAnime("img_title_logo_02_eff_01", "s_00", "e_00", true);
    if (m_Boost) {
        bc.SetAddView(m_Boost->RootLayout(), "root_m_gvg_top_01_c_parts_boost_dtl");
        m_Boost->AddBoostType(BoostDtlForm::eBoostType::MEDAL_GET_UP);
        if (day.BoostDisputeFlg == 1)
            m_Boost->StartBoostAnime();
        else
            m_Boost->SetDispActive(false);
    }
    if (auto* battle = bc.GetButton(Btn::Btn03)) battle->SetOnClickSeReq(eSeSys::GVG_START);
    bc.SetSibilingLayerAnime("sw_anim_m_gvg_top_eff_00_eff_00_01", "lo_go_00", "lo_en_00", true);
    bc.SetBtnText(Btn::Btn00, UiMes(ui_GvGTopBtn001));
    bc.SetBtnText(Btn::Btn01, UiMes(ui_GvGTopBtn002));
    bc.SetBtnText(Btn::Btn02, UiMes(ui_GvGTopBtn003));
    cc.SetText(17, ComMes(common_GuildBattleTimeLeft));
    cc.SetText(18, "");
    Ui(ePart::TR).SetButtonForceOff(Btn::Btn11, false);
    if (State::IsOffline())
        for (auto& effect : day.RoundEffectList) effect.ID = 1;
    if (GameUser::m_GuildPost == Post::MEMBER) bc.SetButtonForceOff(Btn::Btn03, false);
    Ui(ePart::TL).SetButtonForceOff(Btn::Btn10, day.GuildInfoEnemy().GuildId >= 1);
}

void MenuGvGTopBattleFormRoot::ContDay() {
    State& day = Day();
    const TimeSpan rest =
        State::m_SoloPlayFlag ? day.GvGEndTime - State::GetNow() : DateTimeExtension::GetRestTime(day.GvGEndTime);
    const auto seconds = std::max<int64_t>(static_cast<int64_t>(rest.TotalSeconds()), 0);
    Ui(ePart::CC).SetText(
        18, ComMes(common_GvGTopBattleRestTime, {ToTextPadded(seconds / 60 % 60, 2), ToTextPadded(seconds % 60, 2)}));
    if (rest.TotalSeconds() <= 0) EnterAgain();
    if (m_SpineAnimeFlg || m_Res->IsMoving()) return;
    m_SpineAnimeFlg = true;
    m_Res->m_Leaders.Attack();
}

void MenuGvGTopBattleFormRoot::Pressed(eUiBtnType type) {
    type == Btn::Btn03 ? EnterBattle() : MenuGvGTopFormRoot::Pressed(type);
}

void MenuGvGTopBattleFormRoot::EnterBattle() {
    if (IsFirstTutorial()) GameTuto::Instance()->SetStepScriptNext();
    if (!Day().IsEnableAgencyEntry) return GoBattle();
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_S, ComMes(common_ProxyOwnConfirm), ComMes(common_ProxyOwn),
                                        ComMes(common_ProxyLeave));
        },
        this,
        [this](eUiBtnType answer) {
            if (answer != Btn::Btn01) return;
            GuildRequest<NetDisputeSetEntry>({}, Late(this, [this](auto* reply, int32_t) {
                                                 if (reply) GoBattle();
                                             }));
        });
}
void MenuGvGTopBattleFormRoot::GoBattle() {
    using Adjust = GameUpdateTypes::eAdjustType;
    if (!GameTuto::Instance()->ChkPlay() && !GameOption::GetAdjustFlg(Adjust::GVG_BATTLE)) {
        GameUpdate::SetAdjustRequest(Adjust::GVG_BATTLE);
        GameOption::SetAdjustFlg(Adjust::GVG_BATTLE);
    }
    auto* header = HomeResource::Instance();
    if (!header) return;
    header->UpdateCDataNum(Late(this, [this] {
        Day().GvGEndFlag = false;
        CachedResourcesManager::Instance()->ClearCache(false);
        Go(Tab::SCENE_GVG_BTL);
    }));
}
