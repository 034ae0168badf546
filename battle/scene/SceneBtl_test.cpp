#include "battle/scene/SceneBtl.h"

#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/hud/BtlResUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/hud/BtlUiHeader.h"
#include "battle/menu/BtlPause.h"
#include "battle/qte/BtlUiBtlItem.h"
#include "battle/scene/BattleTest.h"
#include "data/master/ParamChara.h"
#include "data/master/PvPParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "framework/sys/SystemManager.h"
#include "presentation/EffectManager.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Step = BtlCalcMain::eStepMain;
using Data = BtlCalcUnitData;

struct GuildBattle : Battle {
    void Launch() override {
        GameUser::GvGCorps().Corps()->SetChara(cards);
        GameBattle::SetParamBeforeGvGAIBattle();
        GameBattle::SetParamBeforeGvGBattleDisputePoint(1239, 10000, 0, 0);
    }
};
}  // namespace

TEST_F(Battle, RunsFromItsOpeningToItsEnd) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    const auto& leader = *Calc().m_BattleMain->Unit(0, 0).m_UnitData;
    const auto& card = *GameUser::GetOwnerCharaFromDbId(cards[0])->POwnerChara();
    EXPECT_EQ(leader.GetParam(Data::LEVEL, true), card.Level());
    EXPECT_EQ(leader.m_CharaName, card.GetMasterParam()->GetCardName());
    EXPECT_GT(leader.GetParam(Data::SKILL_ATTACK_ID, true), 0);
    EXPECT_TRUE(Calc().m_BattleMain->Unit(1, 0).m_BossFg);

    // The fight stands still in a pause, and a second request does not lose the way back.
    Calc().SetPauseReq();
    Calc().SetPauseReq();
    EXPECT_EQ(Calc().m_StepMainPause, Step::CONT_BATTLE_MAIN);
    for (int32_t i = 0; i < 60; i++) Frame();
    EXPECT_EQ(Calc().m_StepMain, Step::CONT_PAUSE_MAIN);
    Input::AddBack();
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN, 60));

    GameBattle::SetBtlAutoRepeat();  // so that nobody has to touch the results
    ASSERT_TRUE(RunUntil(Step::FINISH_ALL));
    ASSERT_TRUE(GameBattle::PvPBattleResultData);
    EXPECT_NE(GameBattle::PvPBattleResultData->result, eBattleResult::NONE);
    EXPECT_GT(GameBattle::PvPBattleResultData->chain, 0);

    EffectManager::SetForcedDispClearAllReq(true);  // as results do
    Calc().InitRetryAll();
    EXPECT_FALSE(EffectManager::GetForcedDispClearAllFg());  // the next fight shows its effects
}

TEST_F(Battle, EffectsWaitForTheirMomentAndGiveTheirPlaceBack) {
    using Layer = BtlEffectMain::eLayerType;
    auto* sparks = SceneObject::Create("sparks");
    sparks->Add<ParticleSystem>([](auto& system) { system.m_Data = std::make_shared<ParticleData>(); });
    EffectManager::m_EffectParam = {{0, "", false, sparks}};
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    Calc().SetPauseReq();  // nobody else asks for effects
    auto& effects = *Calc().m_EffectMain;
    effects.SetEffectClearAll();
    for (int32_t i = 0; i < 3; i++) Frame();
    auto request = [&](float rag) {
        return effects.SetEffectCanvasReq(0, 600, 300, Layer::ON_CANVAS_UI, {.rag = rag});
    };
    int32_t first = request(0), later = request(1), ended = request(0);
    effects.SetKillEffectFromEffNo(ended);
    Frame();
    EXPECT_FALSE(effects.ChkEffectAliveFromEffNo(ended)) << "it was ended before it began";
    EXPECT_TRUE(effects.ChkEffectAliveFromEffNo(first));
    EXPECT_FALSE(effects.ChkEffectAliveFromEffNo(later));
    effects.SetRagEffectClearAll();
    ASSERT_TRUE(effects.ChkEffectAliveFromEffNo(first));

    int32_t made = 1, last = first;
    for (int32_t next; (next = request(1)) >= 0; made++) last = next;
    EXPECT_EQ(made, BtlEffectMain::EFF_REQUEST_MAX);
    effects.SetEffectClearAll();
    Frame();
    EXPECT_FALSE(effects.ChkEffectAliveFromEffNo(first));
    EXPECT_GT(request(0), last);  // a number that somebody has kept ends no new effect
    EffectManager::m_EffectParam.clear();
}

TEST_F(Battle, TheOwnDecksMayFightEachOther) {
    auto& decks = GameUser::PvpCorps().CorpsList();
    GameUser::m_SelectPvpRaidCorpsNo = 1;
    GameUser::m_SelectPvpInterCeptCorpsNo = 2;
    auto& attack = decks[GameOwnerPvpCorps::PvpDeckType::RAID].CorpsList()[1];
    attack.m_CorpsName = "first";
    std::copy(cards.begin(), cards.end(), attack.m_CharaDbId.begin());
    decks[GameOwnerPvpCorps::PvpDeckType::INTERCEPT].CorpsList()[2].m_CharaDbId = {cards[3], cards[2], 0, 0, 0};
    GameParam::SetParamPvPSeasonTierBuf({PvPParamSeasonTier(), PvPParamSeasonTier()});
    GameParam::ParamPvPSeasonTierBuf()[1].m_ChainBonusBaseAtk = 30;

    GameBattle::SetParamBeforePvPAIBattle(2);
    const auto& data = *GameBattle::PvPBattleData->aiBtlData;
    EXPECT_TRUE(GameBattle::PvPBattleData->isAIMode);
    EXPECT_EQ(data.atkCorpList, cards);
    EXPECT_EQ(data.defCorpList, (std::vector<int64_t>{cards[3], cards[2], 0, 0}));
    EXPECT_EQ(data.corpName, "first");
    EXPECT_EQ(data.atkBonus, 30);
    EXPECT_EQ(GameBattle::m_QuestListInt[GameBattle::eQuestInt::RETURN_SCENE], GameBattle::eReturnScene::PVP_RESULT);
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    EXPECT_EQ(Calc().m_BattleMain->m_TeamMain[1]->m_UnitData[0][0]->m_DbId, cards[3]);
}

TEST_F(Battle, WaitsForTheStoryBetweenWaves) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto* player = GameEventScriptMain::Create();
    Calc().m_EventScriptName[1] = "10203";
    Calc().SetStepMainReq(Step::CONT_WAVE_CUTIN_MAIN);
    for (int32_t i = 0; i < 60; i++) {
        Frame();
        if (!player->EventPlayFg()) player->ContUpdate();
    }
    EXPECT_TRUE(player->EventPlayFg());
    GameBattle::m_BtlSleepFg = true;  // the pause waits, too
    for (int32_t i = 0; i < 3; i++) Frame();
    EXPECT_EQ(Calc().m_StepMain, Step::CONT_WAVE_CUTIN_MAIN);
    EXPECT_TRUE(std::exchange(Form().m_PauseReserveFg, GameBattle::m_BtlSleepFg = false));
    auto& loading = *GameUiLoadingMain::Instance();
    loading.SetLoadingBgStart(GameUiLoadingMain::SceneTab::EVENT_SCRIPT, 1);  // as a story does that a battle follows
    while (!loading.IsDispComp()) Frame();
    player->ForceStop();
    EXPECT_TRUE(RunUntil(Step::WAVE_AFTER_INTERVAL, 3));
    for (int32_t i = 0; i < 60; i++) Frame();
    EXPECT_FALSE(loading.IsDispLayout());

    Calc().m_EventScriptName[1] = "../10203";  // names no story
    Calc().SetStepMainReq(Step::CONT_WAVE_CUTIN_MAIN);
    EXPECT_TRUE(RunUntil(Step::CONT_WAVE_CUTIN_MAIN, 3));
    EXPECT_TRUE(RunUntil(Step::WAVE_AFTER_INTERVAL, 60));
}

TEST_F(Battle, TheSecondTutorialBringsAboutWhatItTells) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& service = *GameTuto::Instance();
    auto& tuto = Calc().m_Tuto;
    auto& battle = *Calc().m_BattleMain;
    auto &own = battle.Unit(0, 0), &enemy = battle.Unit(1, 0), &target = battle.Unit(1, 2);
    auto& heatWait = battle.m_TeamMain[1]->m_CpuMain->m_EnemyContData[0].m_SecHeatActionAfter;
    // Its script, as the game fetches it: where it waits for the player.
    std::string script;
    for (const char* command :
         {"WaitBlank,", "WaitFree,24", "WaitFree,25", "WaitFree,26", "WaitFree,28", "WaitFree,29"})
        script += command + std::string(",,,") + '\0';
    std::string folder = Folders().persistent + "/tutorial";
    ASSERT_TRUE(WriteFile(folder + "/data/Com/Param/tutorial_002.bytes", ByteView(script)));
    GameServer files({.content = folder});
    GameAddress::SetAutoSelectUrl(server.Url(), files.Url() + "/data/", "", "");
    SystemManager::BinaryEncryptFg = false;
    ASSERT_TRUE(service.SetStartReq(GameTuto::eTutoDef::STEP_TUTO_FLAG002, -1, true));
    Calc().SetPauseReq();
    for (int32_t i = 0; i < 60 && !service.IsReady(); i++) Frame();
    ASSERT_TRUE(service.IsReady());
    Calc().m_StepMain = Step::CONT_BATTLE_MAIN;
    auto expect = [&](int32_t step, bool holds) {
        tuto.ContTutoUpdate();
        EXPECT_EQ(tuto.m_StepScriptReq, step);
        EXPECT_EQ(tuto.m_BtlStopFg, holds) << "before step " << step;
    };
    expect(2, true);
    EXPECT_EQ(own.m_ActGaugeNow, 90);
    EXPECT_EQ(own.m_SecSkillAttackCool, own.m_SecSkillAttackCoolMax);
    expect(2, true);
    service.ContUpdate();
    expect(3, true);
    battle.m_TargetUnitPos[0] = 0;
    expect(3, true);
    battle.m_TargetUnitPos[0] = 2;
    expect(4, true);
    service.ContUpdate();
    expect(4, false);  // the hit first
    tuto.m_SecStepScript = 0.5f;
    expect(5, true);
    EXPECT_EQ(heatWait, 999999);
    target.m_HpNow = target.GetMaxHP();
    expect(5, false);
    target.m_HpNow--;
    expect(6, false);
    expect(7, false);
    expect(7, true);
    service.ContUpdate();
    expect(8, true);
    target.m_HpNow = 0;
    expect(9, false);
    expect(9, false);
    EXPECT_EQ(heatWait, 999999);
    Calc().m_TutoEnemyDeathFg = true;
    enemy.m_HeatActionChargeFg = false;
    expect(9, false);
    EXPECT_EQ(heatWait, 0);
    enemy.m_HeatActionChargeFg = true;
    expect(10, false);
    expect(10, true);
    EXPECT_EQ(enemy.m_SecHeatActionChargeNow, 290);
    service.ContUpdate();
    expect(11, true);
    Calc().m_StepMain = Step::CONT_RESULT_MAIN;
    expect(15, false);  // won before the guide had told everything
    Calc().m_StepMain = Step::CONT_BATTLE_MAIN;
    tuto.m_StepScriptReq = 11;
    battle.m_TeamMain[1]->m_HeatActionUnitPosReq = -1;
    expect(12, false);
    expect(13, false);
    service.ContUpdate();
    expect(14, true);
    expect(14, false);
    Calc().m_StepMain = Step::CONT_RESULT_MAIN;
    for (int32_t step : {15, 16, 17, 17}) expect(step, false);  // cleared before: nothing to report
    EXPECT_EQ(service.GetPlayId(), -1);
    EXPECT_EQ(GameBattle::m_QuestListInt[GameBattle::eQuestInt::THEATER_SKIP_FG], -1);
    Calc().m_StepMain = Step::CONT_BATTLE_MAIN;
}

TEST_F(Battle, SlotsAreFilledFromCardsAndReplies) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& slot = *Calc().m_BattleMain->m_TeamMain[1]->m_UnitData[0][2];
    UserCharaList reply;
    reply.userCharaId = 77, reply.mCharaId = 278, reply.level = 5;
    reply.equipId1.potentialAbilityList = {{1}, {2}};
    reply.supportCharaList = std::vector<UserSupportCharaList>(9, UserSupportCharaList{1, 278, 0, 0, 10});
    BtlCalcUnitDataUtil::SetUnitDataForHelper(&Calc(), 1, 2, &reply);
    EXPECT_EQ(slot.m_DbId, -1);
    EXPECT_EQ(slot.GetParam(Data::LEVEL, true), 5);
    EXPECT_EQ(slot.GetParam(Data::WEAPON_POTENTIAL_A_ID, true), 0);
    EXPECT_EQ(slot.GetParam(Data::SUP_CHARA_4_ID, true), 278);
    EXPECT_GT(slot.GetParam(Data::SUP_CHARA_PARAM_HP, true), 0);
    reply.supportCharaList = {};  // the next quest's helper brings none
    BtlCalcUnitDataUtil::SetUnitDataForHelper(&Calc(), 1, 2, &reply);
    EXPECT_EQ(slot.GetParam(Data::SUP_CHARA_PARAM_HP, true), 0);
    BtlCalcUnitDataUtil::SetUnitData(&Calc(), 1, 5, &reply, -1, 0, false);  // no such slot
}

TEST_F(Battle, ThePlaceMovesOnBetweenWaves) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& bg = *Form().m_Bg;
    Calc().m_WaveIntervalBgFg = false;
    Calc().SetStepMainReq(Step::WAVE_AFTER_INTERVAL);
    ASSERT_TRUE(RunUntil(Step::WAVE_AFTER_INTERVAL, 3));
    Form().m_PauseReserveFg = true;
    while (Calc().m_StepMain == Step::WAVE_AFTER_INTERVAL && bg.m_BgTexListNo == 0) Frame();
    EXPECT_GT(Calc().m_StepMainSec, 2);
    EXPECT_EQ(bg.m_BgTexListNo, 1);

    Calc().SetStepMainReq(Step::CONT_BATTLE_MAIN);  // only now the pause may come
    EXPECT_TRUE(RunUntil(Step::CONT_PAUSE_MAIN, 3));
    EXPECT_FALSE(Form().m_PauseReserveFg);
    Calc().SetContinueAfterPause();
    for (int32_t i = 0; i < 90; i++) Frame();
    EXPECT_TRUE(Calc().m_WaveIntervalBgFg);
}

TEST_F(Battle, TheNextQuestKeepsThePanels) {
    using FormStep = BtlFormUiMain::eStepMain;
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto* panel = Form().m_ResUiMain->m_UiPlayerPanelObject[0].Get();
    Calc().m_NextQuestInitFg = true;
    Calc().m_MenuMain->m_ResUiInitFg = false;
    for (int32_t i = 0; i < 30 && Calc().m_NextQuestInitFg; i++) Frame();
    EXPECT_TRUE(Calc().m_MenuMain->m_ResUiInitFg);  // the fight's load waits for it
    for (int32_t i = 0; i < 3; i++) Frame();
    EXPECT_EQ(Form().m_StepMain, FormStep::CONT_WAIT);
    EXPECT_EQ(Form().m_ResUiMain->m_UiPlayerPanelObject[0], panel);
}

TEST_F(Battle, TheHeadSaysSurviveOnlyWhereItIsTheGoal) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    for (int32_t goal : {eBattleWaveWinTerms::SURVIVE, eBattleWaveWinTerms::BOSS}) {
        Calc().m_BattleMain->m_WinTermsType = goal;
        Form().m_Header->SetWaveNumber();
        EXPECT_EQ(Form().m_ResUiMain->m_UiHeaderTLObject->GetLayerDisp("root_btl_hd_tl_set_btl_hd_mission"),
                  goal == eBattleWaveWinTerms::SURVIVE);
    }
}

TEST_F(GuildBattle, TheHeadComparesBothGuilds) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& head = *Form().m_ResUiMain->m_UiGvgHeaderObject;
    EXPECT_EQ(head.GetText(19)->Text(), "12.3%");  // never rounded up
    EXPECT_EQ(head.GetText(18)->Text(), "0.0%");
    GameBattle::m_GvGSetDateTime = DateTime::Now();
    GameBattle::m_GvGRestTime = 3725;
    Frame();
    EXPECT_EQ(head.GetText(3)->Text(), GameMessage::GetComMes(common_GvGTopBattleRestTime, {"02", "05"}));
}

namespace {
struct LoggedGuildBattle : GuildBattle {
    void Launch() override {
        GuildBattle::Launch();  // a strike before it
        using Set = BtlCalcUnitSet;
        std::vector<int32_t> log(17 * 2 + 5), units(Set::PARAM_ITEM_NUM * 10, -1);
        log[17 + 1] = 2, log[17 + 5] = 1;  // its end: the own side had won
        for (auto [unit, id, level] : {std::array{0, 1, 5}, {7, 2, 9}}) {
            int32_t* set = &units[unit * Set::PARAM_ITEM_NUM];
            set[Set::DATA_ID] = id, set[Set::LEVEL] = level, set[Set::MASTER_TYPE] = 0;
        }
        GameBattle::SetParamBeforeGvGLog(7, log, units);
        GameBattle::SetParamBeforeGvGBattle(200201, nullptr, true);
    }
};
}  // namespace

TEST_F(LoggedGuildBattle, IsFoughtByTheUnitsOfTheLog) {
    EXPECT_EQ(GameBattle::m_GvGReplayBattleResult, 1);
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& battle = *Calc().m_BattleMain;
    EXPECT_EQ(battle.Unit(1, 2).m_UnitData->GetParam(Data::DATA_ID, true), 2);
    EXPECT_EQ(battle.Unit(1, 2).m_UnitData->GetParam(Data::LEVEL, true), 9);
    EXPECT_TRUE(battle.Unit(0, 0).m_UnitAliveFg);
    EXPECT_FALSE(battle.Unit(0, 1).m_UnitAliveFg);
}

TEST_F(Battle, FallenEnemiesLeaveTheirItems) {
    using Type = BtlCalcTeamMain::eBtlItemType;
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    auto& team = *Calc().m_BattleMain->m_TeamMain[0];
    team.m_AiLevel = BtlCalcDefine::eAiLevel::MANUAL;  // nobody else takes the items
    auto fall = [&](int32_t pos, int32_t item) {
        Calc().m_BattleMain->m_Setting->m_BtlItemList[0] = {1, item, 1, pos};
        Calc().m_BattleMain->Unit(1, pos).SetDamageList({.damage = 10000000, .stat = 0, .teamNo = 0, .unitPos = 0});
        for (int32_t i = 0; i < 90; i++) Frame();
    };
    int32_t stock = -1, field = -1, level = 0;
    fall(1, 10001);
    team.GetBtlItemSkillId(stock, level, Type::STOCK);
    EXPECT_EQ(stock, 10001);
    EXPECT_FALSE(Form().m_BtlItem->m_BtlItemDispFg);

    fall(2, 10004);  // the place is taken: it stays on the field
    team.GetBtlItemSkillId(stock, level, Type::STOCK);
    team.GetBtlItemSkillId(field, level, Type::FIELD);
    EXPECT_EQ(stock, 10001);
    EXPECT_EQ(field, 10004);
    EXPECT_TRUE(Form().m_BtlItem->m_BtlItemDispFg);
}

TEST_F(Battle, AnItemThatComesBetweenWavesServesInTheNext) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    Calc().SetStepMainReq(Step::WAVE_AFTER_INTERVAL);
    ASSERT_TRUE(RunUntil(Step::WAVE_AFTER_INTERVAL, 3));
    Frame();
    auto& button = *Form().m_ResUiMain->m_UiEffectBtlItemStockObject->GetButton(eUiBtnType::Btn00);
    EXPECT_TRUE(button.IsPushFlag());  // grey: it takes no touch
    Calc().m_BattleMain->m_TeamMain[0]->SetBtlItemSkillId(10001, 1, BtlCalcTeamMain::eBtlItemType::STOCK, 1);
    for (int32_t i = 0; i < 30; i++) Frame();
    ASSERT_EQ(Calc().m_StepMain, Step::WAVE_AFTER_INTERVAL);
    Calc().SetStepMainReq(Step::INIT_WAVE_START);
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    EXPECT_TRUE(button.IsEnableTouch());
    EXPECT_FALSE(button.IsPushFlag());
}

TEST_F(Battle, GivingUpEndsTheRepetition) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    GameBattle::SetBtlAutoRepeat();
    Frame();
    auto& repeats = *Form().m_ResUiMain->m_UiHeaderRepeatBtnObject;
    EXPECT_TRUE(repeats.GetActive());
    Input::AddBack();
    ASSERT_TRUE(RunUntil(Step::CONT_PAUSE_MAIN, 60));
    EXPECT_FALSE(repeats.GetActive()) << "it would lie over the pause";
    for (int32_t i = 0; i < 60; i++) Frame();
    auto menu = MenuMan::m_MenuCurrent->MenuFind<BtlMenuPauseMain>();
    ASSERT_TRUE(menu);
    menu->m_Steps->SetRetireReq();
    RunUntil(Step::FINISH_ALL, 600);
    EXPECT_FALSE(GameBattle::m_BtlAutoRepeatFg);
}

// As on the way to the error page.
TEST_F(Battle, LeftInTheMiddleItGivesBackWhatItHolds) {
    ASSERT_TRUE(RunUntil(Step::CONT_BATTLE_MAIN));
    Input::AddBack();
    ASSERT_TRUE(RunUntil(Step::CONT_PAUSE_MAIN, 60));
    Frame();
    ASSERT_EQ(EffectManager::m_EffectSpeed, 0);
    EXPECT_TRUE(ScenePlayer::FindFirst<SceneBtl>()->DoUpdateLeave());
    EXPECT_FALSE(SceneBtl::CalcMain());
    EXPECT_EQ(EffectManager::m_EffectSpeed, 1) << "those of other screens would stand still";
}
