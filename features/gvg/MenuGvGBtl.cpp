#include "features/gvg/MenuGvGBtl.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcResultData.h"
#include "battle/scene/SceneBtl.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "features/guild/GuildData.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlStateOfflineContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "features/gvg/battle/GvGBtlBanners.h"
#include "features/gvg/battle/GvGBtlDialogs.h"
#include "features/gvg/battle/GvGBtlSideForms.h"
#include "features/gvg/battle/GvGBtlStage.h"
#include "features/gvg/battle/MenuGvGBtlCom.h"
#include "features/gvg/battle/MenuGvGBtlFormKachikomiEffect.h"
#include "features/gvg/battle/MenuGvGBtlFormMission.h"
#include "features/gvg/battle/MenuGvGBtlFormRoot.h"
#include "features/gvg/battle/MenuGvGBtlFormRootOugiDuringIcon.h"
#include "features/gvg/battle/MenuGvGBtlFormStage.h"
#include "features/gvg/battle/MenuGvGBtlFormUnitAttack.h"
#include "features/gvg/battle/MenuPvEBtlTutorial.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "presentation/ModSpine.h"
#include "presentation/RenderTextureMan.h"
#include "scenes/SceneHome.h"
#include "story/AdvBgEffectManager.h"
#include "story/GameTuto.h"
#include "ui/GameUiObjectPool.h"
#include "ui/home/HomeFade.h"

namespace {
using Menu = MenuGvGBtl;
using State = GvGBtlStateContext;
using Transition = State::eGvGTransitionState;
using Front = State::eGvGBattleFrontState;
using Corps = OwnerGvGCorps::eCorpType;
using Handler = MenuGvGBtlFormErrorHandler;
using Tab = SceneHome::SceneTab;
constexpr int32_t OWN = 0, ENEMY = 1;
State& TheState() { return *State::Instance(); }
GvGBtlEventQueue& Queue() { return *GvGBtlEventQueue::Instance(); }
auto* Avatar() { return GameUser::GetOwnerCharaFromDbIdOrNull(GameUser::UserCharaId()); }
}  // namespace

// --- The screen

Menu::MenuGvGBtl() {
    auto& state = TheState();
    if (auto* textures = RenderTextureMan::Instance()) textures->InitDrawRect();
    State::GvGBattleFrontState = Front::バトルフロント画面構築中;
    State::m_GvGBtlFState = EnGvGBtlFState::Initialize;
    GameManager::SetEnableAwakeTaskFlag(false);
    GameManager::AwakeSleepForGVGTask = nullptr;
    if (state.GvGTransitionState() == Transition::FIRST) SpinePool::ReleaseAll();
    int32_t models = !GameManager::LowMemoryPhone() && GameOption::LowModeFlg() ? 12 : 6;
    SpinePool::Prefab::SetRegulateParam(models, models);
    for (auto* background : {"root_res_bg_0000001", "root_res_bg_0000000"})
        GameUiObjectPool::ReleaseFromKey(std::string("Layout/res_bg/") + background + "_layout_root");
    HomeFade::Release();
    GvGBtlStateOfflineContext::CreateInstance();
    GvGBtlOfflineCmdManager::CreateInstance();
    GvGEffectManager::CreateInstance(false);
    GvGEffectManager::Instance()->Initialize();
    m_Instance = this;
}
Menu::~MenuGvGBtl() = default;

MenuGvGBtlCom* Menu::GetCom() { return m_Instance ? m_Instance->m_Com.Get() : nullptr; }

void Menu::ComInsert() {
    m_Com = ComCreate<MenuGvGBtlCom>();
    m_Com->Initialize();
    for (const char* command : {"GET_INFO", "GET_INFO_SYSTEM", "GET_INFO_DATE"})
        MenuGvGBtlCom::WSCmdMan()->AddCommandFilter(command);
    State::m_IsLoading = true;
}

void Menu::ResInsert() {
    if (TheState().GvGGetInfoState() != State::eGvGGetInfoState::BTL_INFO_INITIALIZED) return;
    m_Res = ResCreate<MenuGvGBtlRes>();
}

void Menu::MenuInit() { Queue().Initialize(State::Instance(), this); }

void Menu::FormInsert() {
    auto& state = TheState();
    State::m_GoBattle = State::m_BlockAttack = false;
    if (auto* answers = GvGBtlOfflineCmdManager::Instance(); State::IsOffline())
        while (!answers->IsEmpty()) answers->Update();
    NetWSCmdLogManager::ClearLogList();
    if (auto* avatar = Avatar())
        if (auto* person = avatar->m_OwnerChara->GetMasterParam()->GetPerson())
            GameSound::Instance()->LoadVoice(person->m_VoiceFileName);
    m_FormErrorHandler = FormCreate<Handler>();
    if (!m_Res)
        m_FormErrorHandler->StartInitialErrorHandle();
    else if (!Handler::IsErrorOccurred())
        InsertForms();
    else
        m_Res->HideAll();
    State::GvGBattleFrontState = Front::バトルフロントイン;
    GameManager::FadeIn();
    JobAdd(&Menu::JobExec);
    if (!m_FormRoot) return;

    if (auto* chat = MenuGvGChat::Instance()) {
        chat->SetSendMsgCallBack(Late(this, &Menu::OnSendChatMsg));
        chat->SetChatLayoutVisible(false);
    }
    MenuGvGBtlCom::WSCmdMan()->ClearCommandFilter(false);
    const bool isFirst = state.GvGTransitionState() == Transition::FIRST;
    if (isFirst) state.InitGuildPoint();
    state.UpdateChanceTime();
    if (state.PlayerBtlInfoOwner.m_FirstJoin) Queue().PushFrontEvent(New<GvGBtlEventUpdateOpening>());
    StartQuestTutorial();
    if (state.GvGTransitionState() == Transition::BTL) {
        constexpr float AROUND_SEC = 5;
        float spent = std::max(GameBattle::m_LimitSec - GameBattle::m_LimitBattleRestSec + AROUND_SEC, 0.0f);
        State::BattleTimeSpan = State::BattleTimeSpan + TimeSpan::FromSeconds(static_cast<int64_t>(spent));
    }
    if (isFirst) Send(NetWSCmd<GvG::GET_INFO_DATE>([](auto& send) { send.CLIENT_TIME = State::GetClientTimeUTCms(); }));
}

void Menu::InsertForms() {
    m_FormStage = Insert<MenuGvGBtlFormStage>();
    for (auto [forms, panels, corps] :
         {std::tuple{&m_FormUnitAttackList, m_Res->m_UnitAttack.size(), int32_t(Corps::ATTACK)},
          {&m_FormUnitDefenseList, m_Res->m_UnitDefense.size(), int32_t(Corps::DEFENCE)}})
        for (size_t i = 0; i < panels; i++)
            forms->push_back(Insert<MenuGvGBtlFormUnitAttack>(static_cast<int32_t>(i), corps));
    m_FormAttackEffect = Insert<MenuGvGBtlFormAttackEffect>();
    m_FormKachikomiEffect = Insert<MenuGvGBtlFormKachikomiEffect>();
    m_FormOugiEffect = Insert<MenuGvGBtlFormOugiEffect>();
    m_FormGuildStatusDialog = Insert<MenuGvGBtlFormGuildStatusDialog>();
    m_FormOugiDialog = Insert<MenuGvGBtlFormOugiDialog>();
    m_FormOugiDuringDialog = Insert<MenuGvGBtlFormOugiDuringDialog>();
    m_FormOugiDuringEnemyDialog = Insert<MenuGvGBtlFormOugiDuringEnemyDialog>();
    m_FormOugiDuringInfoDialog = Insert<MenuGvGBtlFormOugiDuringInfoDialog>();
    m_FormRecoveryDialog = Insert<MenuGvGBtlFormRecoveryDialog>();
    m_FormMission = Insert<MenuGvGBtlFormMission>();
    m_FormEntry = Insert<MenuGvGBtlFormEntryEffect>();
    m_FormBattleFrontResult = Insert<MenuGvGBtlFormBattleFrontResult>();
    m_FormBattleResult = Insert<MenuGvGBtlFormBattleResult>();
    m_FormGoreiCount = Insert<MenuGvGBtlFormFrontGoreiCount>();
    m_FormRoot = Insert<MenuGvGBtlFormRoot>(MenuGvGBtlFormRoot::Dialogs{m_FormRecoveryDialog, m_FormOugiDialog,
                                                                        m_FormGuildStatusDialog, m_FormOugiDuringDialog,
                                                                        m_FormOugiDuringEnemyDialog});
    m_FormOpening = Insert<MenuGvGBtlFormOpening>();
    m_FormRootOugiDuringIcon = Insert<MenuGvGBtlFormRootOugiDuringIcon>(m_FormOugiDuringInfoDialog);
    m_FormRootEffect = FormCreate<MenuGvGBtlFormRooEffect>();
    m_FormRootEffect->Initialize((*m_Res)[MenuGvGBtlRes::LayoutHeader_TC]);
}

void Menu::StartQuestTutorial() {
    if (!State::IsPvE()) return;
    const bool isFirst = TheState().GvGTransitionState() == Transition::FIRST;
    if (isFirst && GameBattle::m_PvEClass <= GameBattle::EnPvEClass::上級)
        GameTuto::Instance()->ForceStartReq(GameTuto::eTutoDef::STEP_TUTO_FLAG016 + int32_t(GameBattle::m_PvEClass));
    if (isFirst) MenuPvEBtlTutorial::CreateInstance();  // also without a lesson: equipment counts in none of these wars
    auto* tutorial = MenuPvEBtlTutorial::Instance.Get();
    if (!tutorial) return;
    tutorial->SetForm(m_FormRoot, m_FormOugiDialog, m_FormRecoveryDialog);
    tutorial->AllButtonDisable();
    if (isFirst) tutorial->StartTutorial();
}

void Menu::JobExec() {
    auto& state = TheState();
    m_FormErrorHandler->Update();
    if (Handler::NeedExit()) {
        if (SceneHome::IsTransition()) return;
        Handler::SetNeedExit(false);
        m_Exit = true;
        SceneHome::Transition(Tab::SCENE_GVG_TOP);
        state.SetGvGTransitionState(Transition::FIRST);
        return;
    }
    state.UpdateChanceTime();
    if (m_Res) m_Res->Update();
    auto* connection = MenuGvGBtlCom::WSCmdMan();
    if (connection && connection->IsInitialized()) {
        if (!Handler::IsErrorOccurred()) Queue().Update();
    } else if (!Handler::IsErrorOccurred() &&
               (Handler::State() == Handler::eState::NONE || Handler::State() == Handler::eState::DONE)) {
        state.SetGvGGetInfoState(State::eGvGGetInfoState::ERROR_OTHER);
        StartRuntimeErrorHandle({"NONE", -1, ComMes(common_GuildBattleCutOff)});
    }
    if (State::IsOffline()) GvGBtlOfflineCmdManager::Instance()->Update();
    NetWSCmdLogManager::UpdateLog();
    if (m_FormRoot) m_FormRoot->Update();
    if (m_FormOugiDuringInfoDialog) m_FormOugiDuringInfoDialog->Update();
}

void Menu::ForceUpdate() {
    NotifyUpdateWarSituationAll();
    NotifyUpdatePlayer();
    NotifyUpdateUnit();
}

void Menu::Destroy() {
    MenuBase::Destroy();
    if (m_Instance != this) return;
    m_Instance = nullptr;
    if (m_Exit) SpinePool::Prefab::ResetRegulateParam();
    GvGEffectManager::DestroyInstance();
    AdvBgEffectManager::Destroy("GVGTOP");
    if (auto* chat = MenuGvGChat::Instance()) chat->SetSendMsgCallBack(nullptr);
}

void MenuGvGBtlStack::ComInsert() {
    auto* state = GvGBtlStateContext::Instance();
    GameSound::Instance()->PlayBgm(state && state->gvgEventType == 2 ? eBgm::GVG_WAR_BATTLE : eBgm::BTL_GVG_COMMON);
}
void MenuGvGBtlStack::MenuInsert() {
    MenuCreate<MenuGvGChat>(MenuType::GVG_CHAT);
    MenuCreate<MenuGvGBtl>();
}

// --- The strike

void Menu::Send(GameNetWSCmdBase&& command) {
    if (auto* connection = MenuGvGBtlCom::WSCmdMan()) connection->Send(command);
}

bool Menu::WaitToBattleTransit() { return !m_Res || !ModSpine::IsLoading(); }

void Menu::RequestStartBattle() {
    using Battle = GameBattle;
    auto& state = TheState();
    Queue().Uninitialize();
    state.SetGvGTransitionState(Transition::BTL);
    if (state.UnitData1.size() < 2 || state.UnitData2.size() < 2 || state.UnitData3.size() < 2)
        return StartRuntimeErrorHandle({"STRIKE_BEGIN", -1, ""});  // nobody could fight, and nothing be reported
    if (!State::IsOffline()) GameManager::AwakeSleepForGVGTask = &Menu::AwakeSleepInBattle;
    Battle::SetUnitParamBeforeGvGBattle(state.UnitData1, state.UnitData2, state.UnitData3);
    Battle::m_GvGBattleEndAction = &Menu::SendStrikeEnd;
    Battle::SetBossFakeAppearance(std::exchange(state.BossFakeAppearance, -1));
    Battle::SetKachikomiOugiFg(std::exchange(state.BossCounterAttack, false));
    Battle::SetKachikomiOugiInfo(std::exchange(state.KachikomiOugiID, 0), std::exchange(state.KachikomiOugiLevel, 0));
    Battle::SetParamBeforeGvGBattle(state.BgTexNo(), nullptr, false);

    const auto &own = state.GuildBtlInfoOwner(), &enemy = state.GuildBtlInfoEnemy();
    state.EnemyGuildPointBeforeBattle = enemy.Point();
    state.OwnerChainCountBeforeBattle = own.ChainCount();
    auto* avatar = Avatar();
    int32_t leader = State::IsPvE() && avatar ? avatar->m_OwnerChara->GetMasterParam(ParamChara::DATA_ID)
                                              : state.GuildInfoOwner().mCharaId;
    Battle::SetBossCharaMasterId(leader, state.GuildInfoEnemy().mCharaId);
    Battle::SetGvGBackWaterFormationValue(state.GetBackWaterFormationEffectValue(true),
                                          state.GetBackWaterFormationEffectValue(false));
    Battle::SetParamBeforeGvGBattleDisputePoint(own.Point(), own.PointMax(), enemy.Point(), enemy.PointMax());
    Battle::SetParamBeforeGvGBattle2({.ownGuild = state.GuildInfoOwner().Name,
                                      .enemyGuild = state.GuildInfoEnemy().Name,
                                      .ownEmblem = state.GuildInfoOwner().EmblemNo,
                                      .enemyEmblem = state.GuildInfoEnemy().EmblemNo,
                                      .ownRestUnit = own.DefenseUnitCount(),
                                      .enemyRestUnit = enemy.DefenseUnitCount(),
                                      .restTime = std::max(static_cast<int32_t>(state.RestTime().TotalSeconds()), 0),
                                      .enemyPost = GuildData::PostName(own.EnemyPost),
                                      .enemyName = own.EnemyName,
                                      .heatGauge = state.PlayerBtlInfoOwner.HeatGaugePoint(),
                                      .chainCount = own.ChainCount(),
                                      .chainPer = std::max(own.ChainRate(), 100),
                                      .pvE = State::IsPvE()});

    using Raid = Battle::eGvGKachikomiType;
    enum { DEFENDERS_DOWN = 1, BY_OUGI };
    Raid raid = Raid::NONE;
    if (state.m_AttackType == State::EnAttackType::eCrisisBegin) {
        if (State::m_CrisisType == DEFENDERS_DOWN) raid = Raid::CHANCE;
        if (State::m_CrisisType == BY_OUGI)
            raid = state.IsChanceTime(EnGvGGuild::Owner) ? Raid::CHANCE_OUGI : Raid::OUGI;
    }
    Battle::SetGvGKachikomiType(raid);
    if (state.m_TotalMobCount < 1) state.m_TotalMobCount = enemy.DefenseUnitCount();
    state.ForceStopRecoveryLoopSe();
    State::GvGBattleFrontState = Front::戦闘中;
    SceneHome::Transition(Tab::BATTLE_SCENE);
    Queue().AllClear();
    state.m_TutorialBattleNo++;
}

namespace {
using Team = BtlCalcResultData::TeamData;
GvG::sSendUnitInfo UnitResult(int64_t id, int32_t now, int32_t gained) { return {ToText(id), now, gained}; }

// Tells how the strike ended, and that nobody needs to watch over it any longer.
void SendResult(GvG::STRIKE_END::ParamaterSend result) {
    GameBattle::m_GvGBattleEndAction = nullptr;
    if (TheState().m_AttackType != State::EnAttackType::eStrikeBegin) return;
    GameManager::AwakeSleepForGVGTask = nullptr;
    Menu::Send(NetWSCmd<GvG::STRIKE_END>([&](auto& send) {
        static_cast<GvG::ParamaterSendCommon&>(result) = send;
        send = std::move(result);
    }));
}
}  // namespace

void Menu::SendStrikeEnd() {
    if (!GameBattle::m_ResultData) return SendForceLoseStrikeEnd();
    auto& state = TheState();
    GvG::STRIKE_END::ParamaterSend send;
    const auto& teams = GameBattle::m_ResultData->m_TeamData;
    for (const Team& team : teams) {
        auto& units = send.RESULT_UNIT_HP.emplace_back().UNIT_POS;
        for (const auto& unit : team.m_UnitData)
            if (unit.m_Id >= 0) units.push_back(UnitResult(unit.m_Id, unit.m_HpEnd, unit.m_HpEnd - unit.m_HpStart));
        send.TEAM_KILL_UNIT_NUM.push_back({team.m_KillNum});
        send.TEAM_TOTAL_DAMAGE.push_back({team.m_TotalDamage});
        send.TEAM_MAX_DAMAGE.push_back({team.m_MaxDamage});
        send.HEAT_GAUGE.push_back({team.m_HeatGauge, team.m_HeatActionNum});
        send.BATTLE_ATTACK.push_back({team.m_AttackNum});
        send.SKILL_ATTACK.push_back({team.m_SkillAttackNum});
    }
    if (State::IsPvE() && state.UnitData1.size() > ENEMY) {  // a quest goes its course however the fight went
        auto& units = send.RESULT_UNIT_HP[ENEMY].UNIT_POS;
        units.clear();
        for (const auto& unit : state.UnitData1[ENEMY].UNIT_POS) units.push_back(UnitResult(unit.ID, 0, -unit.HP_NOW));
        send.TEAM_KILL_UNIT_NUM[OWN].NUM = static_cast<int32_t>(units.size());
    }
    state.m_ResultKillUnitNum = send.TEAM_KILL_UNIT_NUM[OWN].NUM;
    state.m_ResultGetChainCount = teams[OWN].m_HeatActionNum + teams[OWN].m_AttackNum + teams[OWN].m_SkillAttackNum;
    SendResult(std::move(send));
}

void Menu::SendForceLoseStrikeEnd() {
    const auto* fight = SceneBtl::CalcMain();
    const auto teams = fight ? fight->m_ResultData.m_TeamData : BtlCalcResultData().m_TeamData;
    GvG::STRIKE_END::ParamaterSend send;
    send.IS_FORCE_LOSE = true;
    for (int32_t side : {OWN, ENEMY}) {
        auto& units = send.RESULT_UNIT_HP.emplace_back().UNIT_POS;
        const Team& team = teams[side];
        for (const auto& unit : team.m_UnitData)
            if (unit.m_Id >= 0)
                units.push_back(side == OWN ? UnitResult(unit.m_Id, 0, -unit.m_HpStart)
                                            : UnitResult(unit.m_Id, unit.m_HpStart, 0));
        send.TEAM_KILL_UNIT_NUM.emplace_back();
        send.TEAM_TOTAL_DAMAGE.emplace_back();
        send.TEAM_MAX_DAMAGE.emplace_back();
        send.HEAT_GAUGE.push_back({team.m_StartHeatGauge, 0});
        send.BATTLE_ATTACK.emplace_back();
        send.SKILL_ATTACK.emplace_back();
    }
    TheState().m_ResultKillUnitNum = TheState().m_ResultGetChainCount = 0;
    SendResult(std::move(send));
}

void Menu::AwakeSleepInBattle(float sleepTime) {
    if (State::IsOffline() || sleepTime < static_cast<float>(GameDefine::GvgBackgroundDisconnectSec())) return;
    SendForceLoseStrikeEnd();
    if (auto* battle = SceneBtl::CalcMain()) battle->SetRetireAfterPause();
    StartRuntimeErrorHandle({.mStatusCode = 18000});
    GameManager::AwakeSleepForGVGTask = nullptr;
}

namespace {
void Leave(Tab tab) {
    Queue().Uninitialize();
    TheState().SetGvGTransitionState(Transition::FINISH);
    if (auto* menu = Menu::Instance()) menu->SetExit(true);
    SceneHome::ResetPrevList();
    SceneHome::Transition(tab);
}
}  // namespace
void Menu::RequestStartResult() {
    Leave(Tab::SCENE_GVG_TOP);
    TheState().SetGvGTransitionState(Transition::FIRST);
}
void Menu::RequestTransitionTitleScene() { Leave(Tab::TITLE_SCENE); }

// --- What stands on the screen

void Menu::NotifyEnableLayout(bool flag) {
    if (m_Res)
        for (auto* panels : {&m_Res->m_UnitAttack, &m_Res->m_UnitDefense})
            for (auto& panel : *panels)
                if (panel.spine) panel.spine->SetActiveFg(flag);
    if (m_FormRoot) m_FormRoot->LayoutEnable(flag);
    if (m_FormStage) m_FormStage->Enable(flag);
}
void Menu::NotifySetAttackButtonLabelStart(int32_t label) {
    if (m_FormRoot) m_FormRoot->SetAttackButtonLabelStart(label);
}
void Menu::NotifyButtonDisable() {
    if (m_FormRoot) m_FormRoot->ButtonDisable();
}
void Menu::NotifyUpdateWarSituationAll() {
    if (m_FormRoot) m_FormRoot->NotifyUpdateWarSituation();
}
void Menu::NotifyUpdatePlayer() {
    if (m_FormRoot) m_FormRoot->NotifyUpdatePlayer();
}
void Menu::NotifyUpdateUnit() {
    for (auto* forms : {&m_FormUnitAttackList, &m_FormUnitDefenseList})
        for (auto& form : *forms) form->NotifyUpdate();
}
void Menu::NotifyResetRecovery(int32_t type) {
    if (m_FormRoot) m_FormRoot->NotifyResetRecovery(type);
}
void Menu::ResetRecovery() {
    if (m_FormRoot) m_FormRoot->ResetRecovery(Corps::ALL);
}
void Menu::NotifyUpdateBG() {
    if (m_FormStage) m_FormStage->UpdateBG();
}
void Menu::NotifyOpenOugiDialog() {
    if (m_FormOugiDialog) m_FormOugiDialog->Open();
}
void Menu::NotifyUpdateOugiIcon() {
    if (!m_FormRootOugiDuringIcon || !m_FormRoot) return;
    m_FormRootOugiDuringIcon->UpdateOugiIcon();
    m_FormRoot->UpdateBPCost();
}
void Menu::NotifyExitChanceTimeOwner() {
    if (m_FormRoot) m_FormRoot->ExitChanceTimeProc(OWN);
}
void Menu::NotifyExitChanceTimeEnemy() {
    if (m_FormRoot) m_FormRoot->ExitChanceTimeProc(ENEMY);
}
bool Menu::IsUnitDiplayHPZero(int32_t corpType) {
    if (corpType != Corps::ATTACK && corpType != Corps::DEFENCE) return true;
    return std::ranges::all_of(corpType == Corps::ATTACK ? m_FormUnitAttackList : m_FormUnitDefenseList,
                               [](auto& form) { return form->IsDiplayHPZero(); });
}
bool Menu::NotifyCheckOwnerKachikomi() { return m_FormKachikomiEffect && m_FormKachikomiEffect->IsSelf(); }

// --- Presentations

void Menu::NotifyStartOpening() {
    if (m_FormOpening) m_FormOpening->StartEffect();
}
bool Menu::NotifyUpdateOpening() { return !m_FormOpening || m_FormOpening->Update(); }
void Menu::NotifyStartAttack(int32_t guild, int64_t attacker, int64_t target, int32_t /*chain*/, int32_t points,
                             int32_t defeated, int32_t /*defeatedDefender*/, bool isDefenseSuccess) {
    if (m_FormAttackEffect)
        m_FormAttackEffect->StartAttack(guild, attacker, target, points, defeated, isDefenseSuccess);
}
bool Menu::NotifyUpdateAttack() { return !m_FormAttackEffect || m_FormAttackEffect->UpdateAttack(); }
void Menu::NotifyStartMobAttack() {
    if (m_FormStage) m_FormStage->MobAttack();
}
void Menu::NotifyStartKachikomi(int32_t guild, int64_t player, int32_t chara, int32_t damage, bool isOwner) {
    if (m_FormKachikomiEffect) m_FormKachikomiEffect->StartEffect(guild, player, chara, damage, isOwner, false);
}
bool Menu::NotifyUpdateKachikomi() { return !m_FormKachikomiEffect || m_FormKachikomiEffect->UpdateEffect(); }
void Menu::NotifyStartOugiAttackEffect(int32_t guild, int64_t player, int32_t chara, int32_t points, bool isOwner) {
    if (m_FormKachikomiEffect) m_FormKachikomiEffect->StartEffect(guild, player, chara, points, isOwner, true);
}
void Menu::NotifyStartOugi(int32_t guild, int64_t player, int32_t chara, int32_t ougi, int32_t level, bool isOwner,
                           int32_t variation) {
    if (m_FormOugiEffect) m_FormOugiEffect->StartEffect(guild, player, chara, ougi, level, isOwner, variation);
}
bool Menu::NotifyUpdateOugi() { return !m_FormOugiEffect || m_FormOugiEffect->UpdateEffect(); }
void Menu::NotifyStartBattleEffect() {
    if (!m_FormStage) return;
    m_FormStage->StartBattleStartEffect();
    if (m_FormRoot) m_FormRoot->MenuExit();
    if (m_FormMission) m_FormMission->MenuExit();
}
bool Menu::NotifyUpdateStartBattleEffect() { return !m_FormStage || m_FormStage->UpdateBattleStartEffect(); }
void Menu::NotifyStartBattleResult() {
    if (m_FormBattleResult) m_FormBattleResult->StartResult();
}
bool Menu::NotifyUpdateBattleResult() { return !m_FormBattleResult || m_FormBattleResult->UpdateResult(); }
void Menu::NotifyStartMobUpdateEffect(int32_t mobCount) {
    if (m_FormStage) m_FormStage->StartMobUpdateEffect(mobCount);
}
bool Menu::NotifyUpdateMobUpdateEffect() { return !m_FormStage || m_FormStage->UpdateMobUpdateEffect(); }
void Menu::NotifyStartEntry(int32_t guild, int64_t player, int32_t chara, int32_t post) {
    if (m_FormEntry) m_FormEntry->StartEffect(guild, player, chara, post);
}
bool Menu::NotifyUpdateEntry() { return !m_FormEntry || m_FormEntry->UpdateEffect(); }
void Menu::NotifyStartGoreiCount(int32_t guild, int64_t user, int32_t count) {
    if (m_FormGoreiCount) m_FormGoreiCount->Start(guild, user, count);
}
bool Menu::NotifyUpdateGoreiCount() { return !m_FormGoreiCount || m_FormGoreiCount->Update(); }
void Menu::NotifyStartFrontEndResult(int32_t result) {
    if (m_FormBattleFrontResult) m_FormBattleFrontResult->StartResult(result);
}
bool Menu::NotifyUpdateFrontEndResult() { return !m_FormBattleFrontResult || m_FormBattleFrontResult->UpdateResult(); }

// --- The enemy's boss

void Menu::NotifyStartBossAppear(int32_t /*type*/) {
    if (m_FormStage) m_FormStage->StartBossAppear();
}
bool Menu::NotifyUpdateBossAppear() { return true; }
void Menu::NotifyStartBossDisAppear() {
    if (m_FormStage) m_FormStage->StartBossDisAppear();
}
bool Menu::NotifyUpdateBossDisAppear() { return true; }
void Menu::NotifySetBossIdleFace(const std::string& face) {
    if (m_FormStage) m_FormStage->SetBossIdleFace(face);
}
void Menu::NotifyPlayBossIntimidation() {
    if (m_FormStage) m_FormStage->PlayBossIntimidation();
}
void Menu::NotifyPlayBossNormalDamage(float startDelay) {
    if (m_FormStage) m_FormStage->PlayBossNormalDamage(startDelay);
}

// --- Short effects

void Menu::NotifyStartOugiEffect(int32_t ougiId) {
    if (m_FormRootEffect) m_FormRootEffect->StartOugiEffect(ougiId);
}
void Menu::NotifyStartBPRecoverEffect() {
    if (m_FormRootEffect) m_FormRootEffect->StartBPRecoveryEffect();
}
void Menu::NotifyStartHGRecoverEffect() {
    if (m_FormRootEffect) m_FormRootEffect->StartHGRecoveryEffect();
}
void Menu::NotifyStartHeatAttackEffect() {
    if (m_FormRootEffect) m_FormRootEffect->StartHeatAttackEffect();
}
void Menu::NotifyEndHeatAttackEffect() {
    if (m_FormRootEffect) m_FormRootEffect->EndHeatAttackEffect();
}
void Menu::NotifyReStartHeatGaugeEffect() {
    if (m_FormRoot) m_FormRoot->ReStartHeatGaugeEffect();
}
void Menu::NotifyStartGaugeDamageEffect(int32_t guild) {
    if (m_FormRootEffect) m_FormRootEffect->StartGaugeDamage(guild);
}

void Menu::SkipEffect() {
    if (!Queue().IsSkippableCurrent()) return;
    Queue().ClearEvent();
    auto skip = [](auto& form) {
        if (form) form->Skip();
    };
    skip(m_FormStage), skip(m_FormAttackEffect), skip(m_FormKachikomiEffect);
    skip(m_FormGoreiCount), skip(m_FormEntry), skip(m_FormOugiEffect);
}

// The other members' battle screens get it over the battle's own connection.
void Menu::OnSendChatMsg(const MenuGvGChat::sCallbackParam& param) {
    constexpr int16_t GVG = 2, TACTICS = 8;
    if (param.m_MsgType != GVG && param.m_MsgType != TACTICS) return;
    auto& state = TheState();
    const auto& list = param.m_Post.data.guildList;
    auto sent = std::ranges::find(list, param.m_SendMsgId, [](auto& message) { return message.id; });
    const bool isFound = sent != list.end();
    Send(NetWSCmd<GvG::SEND_BOARD_COMMENT>([&](auto& send) {
        send.SEQUENCE_ID = ToText(param.m_SendMsgId);
        send.MESSAGE = param.m_Msg;
        send.MSG_TYPE = param.m_MsgType;
        send.CARD_MASTER_ID = isFound ? sent->mCharaId : 1;
        send.SEND_DATE = isFound ? DateTimeExtension::ToStringJsonParamFormat(
                                       sent->sendDate.ToUtc() + GameUpdate::Instance()->Clock()->ServerTimeZoneOffset())
                                 : "2000-01-01 00:00:00";
        send.STAMP_ID = param.m_StampId;
        send.IS_RECOVERY = state.UseRecoveryComment;
    }));
    if (std::exchange(state.UseRecoveryComment, 0) != 1) return;
    state.IsEnableRecoveryComment = false;
    MenuGvGChat::Instance()->SetDispGvGCostHuki(false);
}
