#include "features/gvg/battle/MenuPvEBtlTutorial.h"

#include "battle/GameBattle.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/GvGBtlDialogs.h"
#include "features/gvg/battle/MenuGvGBtlFormRoot.h"
#include "game/GameManager.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"

namespace {
using Tutorial = MenuPvEBtlTutorial;
using State = GvGBtlStateContext;
using S = EnGvGBtlFState;
using T = TutoCommandStepList::eTutoCommandStepDef;
using Aux = EnGvGAuxControl;
constexpr int32_t READY = 0, ANY = -1, ATTACK = 0, OUGI_LIST = 1, RECOVERY = 2, RAID = 7;

GvG::GuildWar& War() { return *GvGBtlOfflineManager::Instance()->War(); }
int32_t EnemyPoints() { return War().m_Sides[GvG::GuildWar::ENEMY].status.POINT; }
void Next() { GameTuto::Instance()->SetStepScriptNext(); }
void Hold() { GameTuto::Instance()->SetDisableNext(true); }
void Release() { GameTuto::Instance()->SetDisableNext(false); }

// The player's points for special moves.
void SetHeat(int32_t now, int32_t max) {
    auto& status = War().m_Sides[GvG::GuildWar::OWN].players[0];
    status.HG_NOW = now, status.HG_MAX = max;
    auto& player = State::Instance()->PlayerBtlInfoOwner;
    player.SetHGMax(0, max, State::GetClientTimeUTCms());
    player.SetHG(0, now, State::GetClientTimeUTCms());
}
void HalveAttackers() {
    for (auto* unit : State::Instance()->Units(OwnerGvGCorps::eCorpType::ATTACK)) unit->HP -= unit->HP / 2;
    if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyUpdateUnit();
}
void FriendStrikes() {
    GvGBtlOfflineCmdManager::CreateInstance();
    if (auto answer = War().Act(GvG::eWarAction::FRIEND_STRIKES))
        GvGBtlOfflineCmdManager::Instance()->Push(std::move(answer));
}
// He may have lost the last strike, and must be able to go on.
void Revive() {
    using Corps = OwnerGvGCorps::eCorpType;
    auto& state = *State::Instance();
    if (!state.IsDefeatUnit(Corps::ATTACK) && state.PlayerBtlInfoOwner.BP() >= state.PlayerBtlInfoOwner.AttackCost())
        return;
    auto& player = War().m_Sides[GvG::GuildWar::OWN].players[0];
    player.BP_NOW = player.BP_MAX + state.GetRevivalCost(EnGvGRevivalCostType::Attacker);
    MenuGvGBtl::Send(NetWSCmd<GvG::RUN_REVIVAL_WITH_BP>([](auto& send) { send.TARGET = Corps::ATTACK; }));
}

// What several of them do
void Begin(Tutorial& t) { Release(), Next(), t.AllButtonDisable(); }
void OnlyAttack(Tutorial& t) { Revive(), t.m_FormRoot->ButtonEnable(ATTACK); }
void ToStrike(Tutorial& t) { Next(), Hold(), t.AllButtonDisable(); }
void IsBack(Tutorial& t) { t.AllButtonDisable(); }
void GoOn(Tutorial&) { Next(); }
void GoOnAfterStrike(Tutorial&) { Release(), Next(); }
void OnlyOugiList(Tutorial& t) { t.m_FormRoot->ButtonEnable(OUGI_LIST), t.m_FormOugiDialog->AllDisable(); }
void OnlyOugi(Tutorial& t) { t.m_FormOugiDialog->CellOugiButtonEnable(); }
void TellResult(Tutorial&) { Next(), State::m_GvGAuxControl = Aux::WaitExit; }
void End(Tutorial&) { State::m_GvGAuxControl = Aux::None; }
void HeatUp(Tutorial& t, int32_t now, int32_t max) { SetHeat(now, max), t.m_FormRoot->NotifyUpdateWarSituation(); }

// Attack, recovery and the raid on the boss
constexpr Tutorial::Step FIRST[] = {
    {READY, ANY, Begin},
    {T::STEP_PVE_BTLF_BATTLE_00_START, ANY, OnlyAttack},
    {T::STEP_PVE_BTLF_BATTLE_00_START, S::GoBattle, ToStrike},
    {ANY, S::Idle, [](Tutorial& t) { HalveAttackers(), t.AllButtonDisable(); }},
    {T::STEP_PVE_BTLF_BATTLE_00_RETURN, S::BattleResultEnd, GoOnAfterStrike},
    {T::STEP_PVE_BTLF_WAIT_RECOVERY_BUTTON, ANY, [](Tutorial& t) { t.m_FormRoot->ButtonEnable(RECOVERY); }},
    {T::STEP_PVE_BTLF_WAIT_RECOVERY_BUTTON, S::OpenRecoveryDialog, GoOn},
    {T::STEP_PVE_BTLF_WAIT_RECOVERY_OFFENSE_BUTTON, ANY,
     [](Tutorial& t) { t.m_FormRecoveryDialog->ButtonEnable(), State::m_GvGAuxControl = Aux::YesOnly; }},
    {T::STEP_PVE_BTLF_WAIT_RECOVERY_OFFENSE_BUTTON, S::RecoveryOffenseButtonPush, GoOn},
    {T::STEP_PVE_BTLF_WAIT_RECOVERY_OFFENSE_CONFIRM, S::RecoveryOffenseExecute,
     [](Tutorial& t) { Next(), t.m_FormRoot->ButtonDisable(); }},
    {T::STEP_PVE_BTLF_BATTLE_02_START, ANY, OnlyAttack},
    {T::STEP_PVE_BTLF_BATTLE_02_START, S::GoBattle, [](Tutorial&) { Next(), Hold(); }},
    {ANY, S::Idle, IsBack},
    {T::STEP_PVE_BTLF_BATTLE_02_RETURN, S::BossAttackStart, GoOnAfterStrike},
    {T::STEP_PVE_BTLF_BOSS_ATTACK_START, ANY,
     [](Tutorial& t) { Revive(), War().m_AttackDamageToBoss = 2 * EnemyPoints(), t.m_FormRoot->ButtonEnable(RAID); }},
    {T::STEP_PVE_BTLF_BOSS_ATTACK_START, S::GoBossAttack,
     [](Tutorial& t) { Next(), State::m_GvGAuxControl = Aux::WaitBattleFrontResult, t.m_FormRoot->ButtonDisable(); }},
    {T::STEP_PVE_BTLF_BOSS_ATTACK_RETURN, S::ReturnBossAttack, GoOn},
    {T::STEP_PVE_BTLF_BATTLE_FRONT_RESULT_START, ANY, TellResult},
    {T::STEP_PVE_BTLF_EXIT, ANY, End}};

// Special moves
constexpr Tutorial::Step SECOND[] = {
    {READY, ANY, Begin},
    {T::STEP_PVE2_BTLF_BATTLE00_START, ANY, OnlyAttack},
    {T::STEP_PVE2_BTLF_BATTLE00_START, S::GoBattle, ToStrike},
    {ANY, S::Idle, [](Tutorial& t) { HeatUp(t, 25, 100), t.AllButtonDisable(); }},
    {T::STEP_PVE2_BTLF_BATTLE00_RETURN, S::BattleResultEnd, GoOnAfterStrike},
    {T::STEP_PVE2_BTLF_OUGI_LIST_START, ANY, OnlyOugiList},
    {T::STEP_PVE2_BTLF_OUGI_LIST_START, S::OugiListButtonPush, GoOn},
    {T::STEP_PVE2_BTLF_OUGI_LIST_SELECT, ANY, OnlyOugi},
    {T::STEP_PVE2_BTLF_OUGI_LIST_SELECT, S::OugiExecute, [](Tutorial& t) { t.m_FormRoot->ButtonDisable(), Next(); }},
    {T::STEP_PVE2_BTLF_WAIT_OUGI_EXECUTE_END, S::OugiExecuteEnd, GoOn},
    {T::STEP_PVE2_BTLF_BATTLE01_START, ANY, OnlyAttack},
    {T::STEP_PVE2_BTLF_BATTLE01_START, S::GoBattle, ToStrike},
    {ANY, S::Idle, IsBack},
    {T::STEP_PVE2_BTLF_BATTLE01_RETURN, S::BattleResultEnd, GoOnAfterStrike},
    {T::STEP_PVE2_BTLF_OUGI_POINT_CHARGE, ANY, [](Tutorial& t) { Next(), HeatUp(t, 200, 200), Revive(); }},
    {T::STEP_PVE2_BTLF_OUGI_LIST_START_02, ANY, OnlyOugiList},
    {T::STEP_PVE2_BTLF_OUGI_LIST_START_02, S::OugiListButtonPush,
     [](Tutorial& t) {  // another move would not end the battle, and nothing could be done any more
         War().m_AttackDamageToBoss = EnemyPoints();
         t.m_FormOugiDialog->CellOugiButtonEnable(true);
         Next();
     }},
    {T::STEP_PVE2_BTLF_OUGI_LIST_SELECT_02, S::OugiExecute,
     [](Tutorial& t) { t.m_FormRoot->ButtonDisable(), Next(), State::m_GvGAuxControl = Aux::WaitBattleFrontResult; }},
    {T::STEP_PVE2_BTLF_WAIT_OUGI_EXECUTE_END_02, S::ReturnBossAttack, GoOn},
    {T::STEP_PVE_BTLF_BATTLE_FRONT_RESULT_START, ANY, TellResult},
    {T::STEP_PVE_BTLF_EXIT, ANY, End}};

// A friend's strike, and orders
constexpr Tutorial::Step THIRD[] = {
    {READY, ANY, [](Tutorial& t) { Begin(t), State::m_GvGBtlFState = S::Idle, State::m_GvGAuxControl = Aux::None; }},
    {T::STEP_PVE3_BTLF_FRIEND_ATTACK_START, ANY, [](Tutorial&) { FriendStrikes(), Next(); }},
    {T::STEP_PVE3_BTLF_FRIEND_ATTACK_WAIT, S::BattleResultEnd, GoOn},
    {T::STEP_PVE3_BTLF_BATTLE00_START, ANY, OnlyAttack},
    {T::STEP_PVE3_BTLF_BATTLE00_START, S::GoBattle, ToStrike},
    {ANY, S::Idle, IsBack},
    {T::STEP_PVE3_BTLF_BATTLE00_RETURN, S::BattleResultEnd, GoOnAfterStrike},
    {T::STEP_PVE3_BTLF_OUGI_LIST_START, ANY, OnlyOugiList},
    {T::STEP_PVE3_BTLF_OUGI_LIST_START, S::OugiListButtonPush, GoOn},
    {T::STEP_PVE3_BTLF_GOUREI_SELECT, ANY, [](Tutorial& t) { t.m_FormOugiDialog->CellGoureiButtonEnable(); }},
    {T::STEP_PVE3_BTLF_GOUREI_SELECT, S::GoureiExecute, GoOn},
    {T::STEP_PVE3_BTLF_GOUREI_EXECUTE_END, S::OugiExecuteEnd, GoOn},
    {T::STEP_PVE3_BTLF_BATTLE01_START, ANY, OnlyAttack},
    {T::STEP_PVE3_BTLF_BATTLE01_START, S::GoBattle,
     [](Tutorial& t) {
         War().m_AttackDamageToEnemy = EnemyPoints(), State::m_GvGAuxControl = Aux::WaitBattleFrontResult;
         ToStrike(t);
     }},
    {ANY, S::Idle, IsBack},
    {T::STEP_PVE3_BTLF_BATTLE01_RETURN, S::BattleResultEnd, GoOnAfterStrike},
    {T::STEP_PVE_BTLF_BATTLE_FRONT_RESULT_START, ANY, TellResult},
    {T::STEP_PVE_BTLF_EXIT, ANY, End}};

Task Run(Ref<Tutorial> tutorial) {
    while (tutorial && !tutorial->IsEnd()) {
        tutorial->Update();
        co_await NextFrame();
    }
}
}  // namespace

void Tutorial::CreateInstance() {
    std::span<const Step> steps;
    if (GameBattle::m_PvEClass == GameBattle::EnPvEClass::初級) steps = FIRST;
    if (GameBattle::m_PvEClass == GameBattle::EnPvEClass::中級) steps = SECOND;
    if (GameBattle::m_PvEClass == GameBattle::EnPvEClass::上級) steps = THIRD;
    if (auto* state = State::Instance()) state->m_GuildPointUpdateList.clear();
    GameBattle::m_DisableAddParamEffect = true;
    if (Instance || steps.empty()) return;
    Instance = New<Tutorial>();
    Instance->m_Steps = steps;
}

void Tutorial::SetForm(MenuGvGBtlFormRoot* root, MenuGvGBtlFormOugiDialog* ougi,
                       MenuGvGBtlFormRecoveryDialog* recovery) {
    m_FormRoot = root, m_FormOugiDialog = ougi, m_FormRecoveryDialog = recovery;
}

void Tutorial::AllButtonDisable() {
    m_FormRoot->ButtonDisable();
    m_FormRecoveryDialog->ButtonDisable();
}

void Tutorial::StartTutorial() {
    auto& state = *State::Instance();
    if (m_Steps.data() == SECOND) SetHeat(20, 100);
    if (m_Steps.data() == THIRD) {
        constexpr int32_t CHAIN = 727, ORDERS = 3;
        int32_t left = State::m_SystemGoreiCountUpValue - CHAIN;
        auto& own = War().m_Sides[GvG::GuildWar::OWN].status;
        own.GOREI_COUNT = ORDERS, own.CHAIN_COUNT = CHAIN, own.GOREI_COUNTER = left;
        state.GuildBtlInfoOwner().SetChainCount(0, CHAIN, State::GetClientTimeUTCms());
        state.GuildBtlInfoOwner().SetGoreiCounter(0, left, State::GetClientTimeUTCms());
    }
    GameTuto::Instance()->InitPlayStart();
    GameManager::Instance()->StartTask(Run(this));
}

void Tutorial::Update() {
    auto* script = GameTuto::Instance();
    // Its forms are away while a strike is fought.
    if (IsEnd() || !m_FormRoot || !m_FormOugiDialog || !m_FormRecoveryDialog) return;
    const auto& step = m_Steps[m_Step];
    bool isDue =
        step.need == ANY || (step.need == READY ? script->IsReady() : script->GetStepScriptNeedInput() == step.need);
    if (!isDue || (step.state != ANY && step.state != State::m_GvGBtlFState)) return;
    step.act(*this);
    m_Step++;
}
