// Who takes the messages of a guild battle: each checks it, changes the battle's state, adds lines to its log and hands
// what is to be seen to the queue of events.
#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameUser.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GameNetWSCmdManager.h"
#include "features/gvg/GvGBtlEvents.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "features/gvg/battle/MenuGvGBtlCom.h"
#include "features/gvg/battle/MenuGvGBtlFormStage.h"
#include "framework/util/MessageBank.h"
#include "story/GameTuto.h"

namespace {
using namespace GvG;
using State = GvGBtlStateContext;
using Info = State::eGvGGetInfoState;
using Log = NetWSCmdLogManager;
using Team = GvGChatLayoutForm::eTeam;
constexpr int32_t OWNER = State::eGuild::OWNER, ENEMY = State::eGuild::ENEMY, NOBODY = State::eGuild::NUM;
constexpr int32_t TO_LOG = EnNetWSCmdLogType::バッファに追加, AS_TEXT = EnNetWSCmdLogType::文字列取得;
constexpr int32_t LAST_STAGE = 4, DEFENCE = OwnerGvGCorps::eCorpType::DEFENCE;

State& TheState() { return *State::Instance(); }
GvGBtlEventQueue& Queue() { return *GvGBtlEventQueue::Instance(); }
bool IsUser(int64_t id) { return id == GameUser::UserId(); }
bool IsBlocked() { return MenuGvGBtlCom::WSCmdMan() && MenuGvGBtlCom::WSCmdMan()->Block(); }
bool IsSide(int32_t guild) { return guild == OWNER || guild == ENEMY; }
DateTime LocalTime(int64_t ms) { return DateTime::FromUnix(ms / 1000).ToLocal(); }
bool PlaysCorpsTutorial() {
    auto* tutorial = GameTuto::Instance();
    return tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012);
}

std::string NameOf(int64_t userId) {
    auto* player = TheState().GetPlayerInfo(userId);
    return player ? player->Name : "";
}
std::string GuildName(int32_t guild) { return IsSide(guild) ? TheState().GuildInfoList[guild].Name : ""; }
int32_t TeamOf(int32_t guild) { return guild == ENEMY ? Team::ENEMY : Team::ALLY; }

void GoToStage(int32_t stage, int64_t time) {
    if (stage != TheState().m_CurrentBgNo) TheState().SetNextBgNo(stage, time);
}

bool IsOver(int32_t code) { return code == EnStatusCode::抗争終了 || code == EnStatusCode::抗争未開催; }

void SetPointError() {
    GameBattle::PointInfo error;
    error.IsError = true;
    State::PointInfo = GameBattle::m_GvGPointInfo = error;
}

void ShowError(const ParamaterRecvCommon& recv, const std::string& command) {
    TheState().SetGvGGetInfoState(Info::ERROR_OTHER);
    MenuGvGBtlFormErrorHandler::StartRuntimeErrorHandle({command, recv.sc, recv.em});
}

// The first step of every receiver: whether it may go on. `guild`: whose counts stand first in the missions' progress.
bool TakeCommon(const ParamaterRecvCommon& recv, const std::string& command, int32_t guild) {
    auto& state = TheState();
    if (command == COMMON_ONLY::COMMAND) {
        SetPointError();
        if (recv.sc == EnStatusCode::チャンスタイム外のカチコミ攻撃) return true;
        if (recv.sc == EnStatusCode::バトルポイント不足 || IsOver(recv.sc))
            state.StatusCode = recv.sc;
        else
            ShowError(recv, command);
        state.GvGEndFlag |= IsOver(recv.sc);
        return true;
    }
    if (recv.sc < 0) {
        // Whatever refuses a strike, the screen takes the next order again.
        if (command == STRIKE_BEGIN::COMMAND) {
            State::m_GoBattle = false;
            if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyUpdatePlayer();
        }
        SetPointError();
        if (IsOver(recv.sc))
            state.GvGEndFlag = true;
        else
            ShowError(recv, command);
    }
    if (command == GET_INFO_DATE::COMMAND) return recv.sc >= 0;
    if (IsSide(guild) && !State::IsOffline())
        for (size_t i = 0; i < state.MissionInfoList.size(); i++) {
            auto count = [&](int32_t side) {
                auto at = static_cast<size_t>(side);
                return at < recv.ACHIEVE.size() && i < recv.ACHIEVE[at].COUNT_LIST.size()
                           ? std::optional(recv.ACHIEVE[at].COUNT_LIST[i].COUNT)
                           : std::nullopt;
            };
            auto& mission = state.MissionInfoList[i];
            if (i < recv.ACHIEVE_TIME.size())
                mission.BeginTime = recv.ACHIEVE_TIME[i].BEGIN, mission.EndTime = recv.ACHIEVE_TIME[i].END;
            mission.OwnerProgress = count(guild).value_or(mission.OwnerProgress);
            mission.EnemyProgress = count(1 - guild).value_or(mission.EnemyProgress);
        }
    if (recv.sc < 0) return false;
    if (IsUser(recv.USER_ID) && command == STRIKE_BEGIN::COMMAND)
        MenuGvGBtl::Send(NetWSCmd<GET_INFO_DATE>([](auto& send) { send.CLIENT_TIME = State::GetClientTimeUTCms(); }));
    return true;
}

template <class Command>
class Receiver : public NetWSCmd<Command> {
protected:
    const auto& Recv() const { return *this->m_ParamRecv; }
    bool Take(int32_t guild) const { return TakeCommon(Recv(), Command::COMMAND, guild); }
    int64_t Now() const { return Recv().SERVER_TIME; }
    int64_t LogTime() const { return Recv().SERVER_TIME / 1000; }
};

// --- Information and status

class NetWSCmd_COMMON_ONLY_Receiver : public Receiver<COMMON_ONLY> {
    void OnRecv() override { Take(NOBODY); }
};

void SetGorei(const AttackResults& ownFirst, int64_t time) {
    for (int32_t guild : {OWNER, ENEMY}) {
        auto& info = TheState().GuildBtlInfoList[guild];
        info.SetGoreiCount(guild, ownFirst[static_cast<size_t>(guild)].GOREI_COUNT, time);
        info.SetGoreiCounter(guild, ownFirst[static_cast<size_t>(guild)].GOREI_COUNTER, time);
    }
}
// Orders that a guild has just earned; `first` is the side of the first entry.
void PushGoreiEvents(const AttackResults& guilds, int32_t first) {
    for (int32_t i : {0, 1}) {
        auto& guild = guilds[static_cast<size_t>(i)];
        if (guild.IS_GET_GOREI > 0 && guild.PLAYER_STATE())
            Queue().PushEvent(New<GvGBtlEventGoreiCount>(i == 0 ? first : 1 - first, guild.PLAYER_STATE()->USER_ID,
                                                         guild.CHAIN_COUNT));
    }
}
void TakeRepair(const std::vector<sRepairInfo>& list) {
    auto& player = TheState().PlayerBtlInfoOwner;
    const auto& repair = list[0];
    player.UnitRecoveryInfoAttack.RecoveryEndTime = repair.REPAIR_AT_OFFENSE;
    player.UnitRecoveryInfoAttack.IsRecovery = repair.IS_REPAIRING_OFFENSE > 0;
    player.UnitRecoveryInfoDefense.RecoveryEndTime = repair.REPAIR_AT_DEFENSE;
    player.UnitRecoveryInfoDefense.IsRecovery = repair.IS_REPAIRING_DEFENSE > 0;
}
// The player's defenders are down.
void StartDefenceRecovery(int64_t end, const sAttackResultGuild& own, int64_t time) {
    auto& recovery = TheState().PlayerBtlInfoOwner.UnitRecoveryInfoDefense;
    recovery.IsRecovery = true;
    recovery.RequestWaitMargine = 0;
    recovery.RecoveryEndTime = end;
    Queue().PushEvent(New<GvGBtlEventStartRecoveryOwner>(DEFENCE, end, own.USER_COUNT, own.DEFENSE_UNIT_COUNT, time));
}

class NetWSCmd_GET_INFO_Receiver : public Receiver<GET_INFO> {
    void OnRecv() override {
        auto& state = TheState();
        if (!Take(OWNER))
            return state.SetGvGGetInfoState(IsOver(Recv().sc) ? Info::ERROR_ALREADY_CLOSED : Info::ERROR_OTHER);
        const auto& guilds = Recv().GUILD_LIST;
        const auto& player = *guilds[0].PLAYER_STATE();
        state.InitUnitStatus(player.UNIT_STATUS, Now());
        for (int32_t guild : {OWNER, ENEMY}) {
            const auto& info = guilds[static_cast<size_t>(guild)];
            state.InitializeGuildBtlInfo(guild, info, Now());
            if (info.CRISIS_LIMIT_TIME > 0) state.AddChanceTime(guild, LocalTime(info.CRISIS_LIMIT_TIME));
        }
        state.PlayerBtlInfoOwner.m_FirstJoin = Recv().IS_FIRST_JOIN;
        SetGorei(guilds, Now());
        PushGoreiEvents(guilds, OWNER);
        state.DefeatEnemyCountTotal = guilds[0].DEFEATED_COUNT_TOTAL;
        if (!PlaysCorpsTutorial()) state.SetupMissionInfo(Recv().ACHIEVE_TIME);
        TakeRepair(Recv().REPAIR_LIST);
        state.PlayerBtlInfoOwner.SetHG(OWNER, player.HG_NOW, Now());
        state.PlayerBackwaterFormationValue = Recv().BACKWATER_FORMATION_VALUE_PLAYER;
        state.EnemyBackWaterFormationValue = Recv().BACKWATER_FORMATION_VALUE_RIVAL;
        state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZED);
        state.IsEnableRecoveryComment = Recv().IS_RECOVERY == 0;
    }
};

class NetWSCmd_GET_INFO_SMALL_Receiver : public Receiver<GET_INFO_SMALL> {
    void OnRecv() override {
        if (!Take(OWNER)) return;
        auto& state = TheState();
        State::m_IsLoading = false;
        const auto& guilds = Recv().GUILD_LIST_SMALL;
        const auto& own = guilds[0];
        for (int32_t guild : {OWNER, ENEMY}) state.SetGuildStatus(guild, guilds[static_cast<size_t>(guild)], Now());
        state.UpdatePlayerStatus(OWNER, *own.PLAYER_STATE(), Now());
        for (int32_t guild : {OWNER, ENEMY})
            if (int64_t limit = guilds[static_cast<size_t>(guild)].CRISIS_LIMIT_TIME; limit > 0) {
                state.AddChanceTime(guild, LocalTime(limit));
                if (guild == OWNER) state.SetNextBgNo(LAST_STAGE, Now());
            }
        SetGorei(guilds, Now());
        PushGoreiEvents(guilds, OWNER);
        Queue().PushEvent(New<GvGBtlEventMobUpdate>(guilds[1].DEFENSE_UNIT_COUNT));
        state.PlayerBtlInfoOwner.SetHG(OWNER, own.PLAYER_STATE()->HG_NOW, Now());
        if (!IsAllDefenderDefeated(own)) {
            if (auto* menu = MenuGvGBtl::Instance()) menu->NotifyUpdateUnit();
        } else if (!state.PlayerBtlInfoOwner.UnitRecoveryInfoDefense.IsRecovery) {
            StartDefenceRecovery(Recv().REPAIR_LIST[0].REPAIR_AT_DEFENSE, own, Now());
        }
    }
};

class NetWSCmd_GET_INFO_DATE_Receiver : public Receiver<GET_INFO_DATE> {
    void OnRecv() override {
        Take(OWNER);
        if (Recv().SERVER_TIME_NOW <= 0) return;  // an error that tells no time
        int64_t now = State::GetClientTimeUTCms();
        int64_t server = Recv().SERVER_TIME_NOW + (now - Recv().CLIENT_TIME) / 2;
        State::m_ClientTimeDiff =
            GameClock::UpdateClientTimeDiff(State::m_DiffSecList, static_cast<double>(server - now) / 1000);
    }
};

class NetWSCmd_GET_INFO_SYSTEM_Receiver : public Receiver<GET_INFO_SYSTEM> {
    void OnRecv() override {
        if (IsBlocked()) return;
        if (!Take(OWNER))
            return TheState().SetGvGGetInfoState(IsOver(Recv().sc) ? Info::ERROR_ALREADY_CLOSED : Info::ERROR_OTHER);
        const auto& recv = Recv();
        State::m_SystemRecoveryRate = static_cast<float>(recv.RECOVERY_RATE) / 100;
        State::m_SystemGoreiCountUpValue = recv.GET_GOREI_COUNT;
        if (recv.COMBO_RATE.IsPresent())
            State::m_SystemComboRateTable.assign(recv.COMBO_RATE.begin(), recv.COMBO_RATE.end());
        for (auto [rate, value] : {std::pair{&State::m_SystemRateAttackCost, recv.RATE_ATTACK_COST},
                                   {&State::m_SystemRateRecoveryOffense, recv.RATE_RECOVERY_OFFENSE},
                                   {&State::m_SystemRateRecoveryDefense, recv.RATE_RECOVERY_DEFENSE}})
            if (value > 0) *rate = value;
    }
};

class NetWSCmd_GET_JOIN_Receiver : public Receiver<GET_JOIN> {
    void CreateLog() override {
        Log::CreateEntryLog(LogTime(), TeamOf(TheState().GetGuild(Recv().USER_ID)), NameOf(Recv().USER_ID), TO_LOG);
    }
    void OnRecv() override {
        if (Recv().sc >= 0) CreateLog();
        int32_t guild = TheState().GetGuild(Recv().USER_ID);
        if (!IsBlocked() && Take(guild) && !PlaysCorpsTutorial())
            Queue().PushEvent(New<GvGBtlEventEntry>(guild, Recv().USER_ID, Recv().POST));
    }
};

class NetWSCmd_GET_UNIT_INFO_Receiver : public Receiver<GET_UNIT_INFO> {
    void OnRecv() override {
        if (!IsBlocked() && Take(NOBODY))
            Queue().PushEvent(New<GvGBtlEventUpdateOwnerInfo>(Recv().PLAYER_STATE_LIST[0], Now()));
    }
};

class NetWSCmd_GET_SENKYOU_Receiver : public Receiver<GET_SENKYOU> {
    void OnRecv() override {
        if (!IsBlocked() && Take(NOBODY)) TheState().m_SenkyouParam = m_ParamRecv;
    }
};

class NetWSCmd_GET_LOG_Receiver : public Receiver<GET_LOG> {
    using Data = GvG::GET_LOG::LOG_DATA;
    using Type = GvG::GET_LOG::eType;
    static std::string TextOf(const Data& log, int32_t team) {
        int64_t time = log.CREATED_AT / 1000;
        std::string user = NameOf(log.USER_ID);
        std::string guild = team == Team::ENEMY ? GuildName(ENEMY) : team == Team::ALLY ? GuildName(OWNER) : "";
        switch (log.TYPE) {
            case Type::ATTACK:
                return Log::CreateAttackLog(time, team, user, NameOf(log.USER_ID_RIVAL), log.COUNT_DEFEAT, log.POINT,
                                            log.COMBO_COUNT, AS_TEXT);
            case Type::OUGI:
                return Log::CreateUseOugiLog(time, team, user, log.ESOTERIC_ID, log.ESOTERIC_LEVEL, AS_TEXT);
            case Type::ORDER:
                return Log::CreateUseGoreiLog(time, team, user, log.ESOTERIC_ID, AS_TEXT);
            case Type::MISSION:
                return Log::CreateMissionCompleteLog(time, team, guild, log.ESOTERIC_ID, AS_TEXT);
            case Type::CHANCE_TIME:
                return Log::CreateChanteTimeStartLog(time, team, guild, AS_TEXT);
            case Type::RAID:
                return Log::CreateKachikomiLog(time, team, user, log.POINT, AS_TEXT);
            case Type::JOIN:
                return Log::CreateEntryLog(time, team, user, AS_TEXT);
            case Type::MISSION_BEGINS: {
                auto* effect = GameParam::GetGvGRoundEffect(log.G_MISSION_ID);
                std::string body = effect ? MessageBank::AddMessageSubstitution(effect->m_Name, {log.ACHIEVEMENT}) : "";
                return Log::CreateMissionStartLog(time, team, body, AS_TEXT);
            }
            case Type::ORDER_GOT:
                return Log::CreateGetGoreiCountLog(time, team, guild, 0, AS_TEXT);
            case Type::POINT_UP:
                return Log::CreateGetPointUpLog(time, team, guild, log.COMBO_COUNT, AS_TEXT);
            default:
                return {};
        }
    }
    void OnRecv() override {
        auto* chat = MenuGvGChat::Instance();
        if (!chat || !Take(NOBODY)) return;
        auto& state = TheState();
        auto logs = Recv().LOG_LIST;
        for (const auto& mission : state.MissionInfoList) {
            int32_t id = mission.MissionParam ? mission.MissionParam->GetParam(0) : 0;
            if (id < 2 || mission.BeginTime / 1000 >= State::GetNowUnixTime()) continue;
            Data& log = logs.emplace_back();
            log.TYPE = Type::MISSION_BEGINS;
            log.G_MISSION_ID = id;
            log.CREATED_AT = mission.BeginTime;
            log.ACHIEVEMENT = mission.MissionTargetValue;
        }
        std::ranges::stable_sort(logs, {}, &Data::CREATED_AT);
        std::vector<StLogInfo> lines;
        for (const Data& log : logs) {
            int32_t guild = NOBODY;
            if (log.USER_ID >= 1)
                guild = state.GetGuild(log.USER_ID);
            else if (log.GUILD_ID >= 1)
                for (int32_t side : {ENEMY, OWNER})
                    if (state.GuildInfoList[side].GuildId == log.GUILD_ID) guild = side;
            int32_t team = guild == OWNER ? Team::ALLY : guild == ENEMY ? Team::ENEMY : Team::NONE;
            lines.push_back({TextOf(log, team), team});
        }
        chat->AddGvGBattleLogInfoList(lines);
    }
};

// --- Attacks. The attacker's guild comes first.

int64_t PlayerOf(const sAttackResultGuild& guild) { return guild.PLAYER_STATE()->USER_ID; }

AttackResults OwnFirst(const AttackResults& guilds, int32_t attacker) {
    return attacker == OWNER ? guilds : AttackResults{guilds[1], guilds[0]};
}

void LogStrike(const AttackResults& guilds, int64_t time) {
    const auto &from = guilds[0], &to = guilds[1];
    int32_t guild = TheState().GetGuild(PlayerOf(from)), team = TeamOf(guild);
    if (guild == OWNER && IsUser(PlayerOf(from))) return;
    Log::CreateAttackLog(time, team, NameOf(PlayerOf(from)), NameOf(PlayerOf(to)), from.DEFEATED_COUNT, from.POINT_GET,
                         from.CHAIN_COUNT, TO_LOG);
    if (from.CRISIS_LIMIT_TIME > 0) Log::CreateChanteTimeStartLog(time, team, GuildName(guild), TO_LOG);
    if (to.CRISIS_LIMIT_TIME > 0 && IsSide(guild))
        Log::CreateChanteTimeStartLog(time, TeamOf(1 - guild), GuildName(1 - guild), TO_LOG);
    if (from.IS_GET_GOREI > 0) Log::CreateGetGoreiCountLog(time, team, GuildName(guild), from.CHAIN_COUNT, TO_LOG);
    if (from.IS_POINT_UP > 0) Log::CreateGetPointUpLog(time, team, GuildName(guild), from.CHAIN_COUNT, TO_LOG);
}

void TakeChancesAndStage(const AttackResults& guilds, int32_t attacker, int64_t time) {
    if (!IsSide(attacker)) return;
    for (int32_t i : {0, 1})
        if (int64_t limit = guilds[static_cast<size_t>(i)].CRISIS_LIMIT_TIME; limit > 0)
            TheState().AddChanceTime(i == 0 ? attacker : 1 - attacker, LocalTime(limit));
    if (attacker == OWNER) GoToStage(MenuGvGBtlFormStage::StageOf(guilds[1].DEFENSE_UNIT_COUNT), time);
}

// Another member's strike, on the player or on somebody else.
void ShowStrike(const AttackResults& guilds, int32_t attacker, int64_t time) {
    const auto &from = guilds[0], &to = guilds[1];
    if (!IsUser(PlayerOf(to))) {
        Queue().PushEvent(New<GvGBtlEventAttack>(attacker, from, to, time));
        return;
    }
    bool isDefended = std::ranges::none_of(from.PLAYER_STATE()->UNIT_STATUS,
                                           [](auto& unit) { return unit.IS_ATTACKER > 0 && unit.HP_NOW > 0; });
    if (GameNetWSCmdBase::IsAllDefenderDefeated(to))
        StartDefenceRecovery(to.PLAYER_STATE()->REPAIR_AT_DEFENSE, to, time);
    Queue().PushFrontEvent(New<GvGBtlEventAttackToOwner>(to, from, GameUser::UserId(), isDefended, time));
}

class NetWSCmd_BEGIN_ATTACK_Receiver : public Receiver<BEGIN_ATTACK> {
    void OnRecv() override {
        const auto& guilds = Recv().GUILD_LIST;
        if (Recv().sc >= 0) LogStrike(guilds, LogTime());
        if (IsBlocked() || (State::m_IsLoading && !State::IsOffline())) return;
        int32_t attacker = Recv().sc >= 0 ? TheState().GetGuild(PlayerOf(guilds[0])) : NOBODY;
        if (!Take(attacker)) return;
        TakeChancesAndStage(guilds, attacker, Now());
        if (IsSide(attacker)) {
            SetGorei(OwnFirst(guilds, attacker), Now());
            PushGoreiEvents(guilds, attacker);
        }
        if (!IsUser(PlayerOf(guilds[0]))) ShowStrike(guilds, attacker, Now());
    }
};

void UpdateHeader() {
    if (auto* header = GvGBtlInBattleContext::Instance()) header->NotifyUpdateWarSituation();
}

class NetWSCmd_BEGIN_ATTACK_CRISIS_Receiver : public Receiver<BEGIN_ATTACK_CRISIS> {
    void OnRecv() override {
        const auto& guilds = Recv().GUILD_LIST;
        if (Recv().sc < 0) {
            if (!IsBlocked()) Take(NOBODY);
            return;
        }
        auto& state = TheState();
        int64_t player = PlayerOf(guilds[0]);
        int32_t attacker = state.GetGuild(player);
        Log::CreateKachikomiLog(LogTime(), TeamOf(attacker), NameOf(player), guilds[0].POINT_GET, TO_LOG);
        if (IsBlocked()) {
            if (!IsSide(attacker)) return;
            state.GuildBtlInfoList[1 - attacker].SetPoint(1 - attacker, guilds[1].POINT, Now());
            return UpdateHeader();
        }
        if (!Take(attacker)) return;
        if (IsSide(attacker)) {
            SetGorei(OwnFirst(guilds, attacker), Now());
            PushGoreiEvents(guilds, attacker);
        }
        auto event = New<GvGBtlEventKachikomi>(attacker, player, guilds[0], guilds[1], Now());
        if (IsUser(player)) {
            state.PlayerBtlInfoOwner.SetBP(OWNER, guilds[0].PLAYER_STATE()->BP_NOW, Now());
            Queue().SkipEvent();
            Queue().PushFrontEvent(event);
        } else {
            Queue().PushEvent(event);
        }
        for (auto& guild : guilds)
            for (auto& status : guild.PLAYER_STATE_LIST)
                if (IsUser(status.USER_ID)) {
                    Queue().PushEvent(New<GvGBtlEventRecoveryHG>(status.HG_NOW, status.HG_MAX, Now()));
                    return;
                }
    }
};

// The answer to the player's own order.
class NetWSCmd_STRIKE_BEGIN_Receiver : public Receiver<STRIKE_BEGIN> {
    void OnRecv() override {
        if (IsBlocked() || State::m_IsLoading || !Take(NOBODY)) return;
        const auto& guilds = Recv().GUILD_LIST;
        const auto &own = guilds[0], &enemy = guilds[1];
        if (!IsUser(PlayerOf(own))) return;
        if (own.CRISIS_LIMIT_TIME > 0 || enemy.CRISIS_LIMIT_TIME > 0) return StartChanceTime(own, enemy);

        auto& state = TheState();
        State::m_CrisisType = own.CRISIS_TYPE;
        State::PointInfo.reset();
        GameBattle::m_GvGPointInfo.reset();
        state.BeginAttackMySelf = true;
        Queue().SkipEvent();
        Queue().PushFrontEvent(New<GvGBtlEventStrikeBeginOwner>());
        state.BossFakeAppearance = -1;
        state.UnitData1 = Recv().SET_UNIT_DATA_1;
        state.UnitData2 = Recv().SET_UNIT_DATA_2;
        state.UnitData3 = Recv().SET_UNIT_DATA_3;
        state.GuildBtlInfoOwner().EnemyPost = Recv().RIVAL_POST;
        state.GuildBtlInfoOwner().EnemyName = NameOf(PlayerOf(enemy));
        state.GuildBtlInfoOwner().SetGuildRank(OWNER, std::max(own.RANK, 1), Now());
        state.GuildBtlInfoEnemy().SetGuildRank(ENEMY, std::max(enemy.RANK, 1), Now());
        state.m_AttackType = State::EnAttackType::eStrikeBegin;
    }
    void StartChanceTime(const sAttackResultGuild& own, const sAttackResultGuild& enemy) {
        auto& state = TheState();
        State::m_GoBattle = false;
        state.SetGuildStatus(OWNER, own, Now());
        state.SetGuildStatus(ENEMY, enemy, Now());
        state.UpdatePlayerStatus(OWNER, *own.PLAYER_STATE(), Now());
        Queue().PushFrontEvent(New<GvGBtlEventChanceTimeStartWithNoBattle>());
        if (own.CRISIS_LIMIT_TIME > 0) {
            state.AddChanceTime(OWNER, LocalTime(own.CRISIS_LIMIT_TIME));
            Queue().PushFrontEvent(New<GvGBtlEventMobUpdate>(0));
            state.SetNextBgNo(LAST_STAGE, Now());
        }
        if (enemy.CRISIS_LIMIT_TIME < 1) return;
        state.AddChanceTime(ENEMY, LocalTime(enemy.CRISIS_LIMIT_TIME));
        if (IsAllDefenderDefeated(own) && !state.PlayerBtlInfoOwner.UnitRecoveryInfoDefense.IsRecovery &&
            !Recv().REPAIR_LIST.empty())
            StartDefenceRecovery(Recv().REPAIR_LIST[0].REPAIR_AT_DEFENSE, own, Now());
    }
};

class NetWSCmd_STRIKE_END_Receiver : public Receiver<STRIKE_END> {
    void OnRecv() override {
        const auto& guilds = Recv().GUILD_LIST;
        if (Recv().sc < 0) {
            Take(NOBODY);
            return;
        }
        auto& state = TheState();
        int32_t attacker = state.GetGuild(PlayerOf(guilds[0]));
        bool isOwn = IsUser(PlayerOf(guilds[0]));
        LogStrike(guilds, LogTime());
        if (State::m_IsLoading && !State::IsOffline()) return;
        if (IsBlocked()) {
            const auto sides = OwnFirst(guilds, attacker);
            if (NetWSCmdUpdateTime::Accept(NetWSCmdUpdateTime::eStamp::SetParamBeforeGvGBattleDisputePoint, 0, Now()))
                GameBattle::SetParamBeforeGvGBattleDisputePoint(sides[0].POINT, state.GuildBtlInfoOwner().PointMax(),
                                                                sides[1].POINT, state.GuildBtlInfoEnemy().PointMax());
            if (!isOwn) {
                if (IsSide(attacker))
                    for (int32_t guild : {OWNER, ENEMY})
                        state.SetGuildStatus(guild, sides[static_cast<size_t>(guild)], Now());
                return UpdateHeader();
            }
        }
        if (!Take(attacker)) return;
        TakeChancesAndStage(guilds, attacker, Now());
        if (IsSide(attacker)) PushGoreiEvents(guilds, attacker);
        if (!isOwn) return ShowStrike(guilds, attacker, Now());

        const auto& own = guilds[0];
        State::PointInfo = GameBattle::m_GvGPointInfo = GameBattle::PointInfo{false,
                                                                              own.POINT_GET,
                                                                              own.POINT_GET_BASE,
                                                                              own.POINT_GET_DEFEAT,
                                                                              own.POINT_GET_DEFEAT_ALL,
                                                                              own.POINT_GET_ABILITY,
                                                                              own.POINT_GET_CHAIN,
                                                                              own.CHAIN_COUNT,
                                                                              own.BONUS_CHAIN};
        GameBattle::m_GvGDefeatNum = own.DEFEATED_COUNT;
        state.SetGuildStatus(OWNER, own, Now());
        state.UpdatePlayerStatus(OWNER, *own.PLAYER_STATE(), Now());
        state.SetGuildStatus(ENEMY, guilds[1], Now());
    }
};

// --- Special moves, recovery, items

class NetWSCmd_USE_ABILITY_Receiver : public Receiver<USE_ABILITY> {
    void CreateLog() override {
        const auto& recv = Recv();
        int32_t guild = TheState().GetGuild(recv.USER_ID), team = TeamOf(guild);
        std::string user = NameOf(recv.USER_ID);
        if (recv.VARIATION == MenuGvGBtl::eOugiVariation::奥義 && GameParam::IsKachikomiOugi(recv.ABILITY_ID))
            Log::CreateKachikomiLog(LogTime(), team, user, recv.POINT_GET, TO_LOG);
        else if (recv.VARIATION == MenuGvGBtl::eOugiVariation::奥義)
            Log::CreateUseOugiLog(LogTime(), team, user, recv.ABILITY_ID, recv.ABILITY_LEVEL, TO_LOG);
        else if (recv.VARIATION == MenuGvGBtl::eOugiVariation::号令)
            Log::CreateUseGoreiLog(LogTime(), team, user, recv.ABILITY_ID, TO_LOG);
        else if (recv.VARIATION == MenuGvGBtl::eOugiVariation::お題達成)
            Log::CreateMissionCompleteLog(LogTime(), team, GuildName(guild), recv.ABILITY_ID, TO_LOG);
    }
    void OnRecv() override {
        constexpr int32_t OLD_RAID_OUGI = 110;
        const auto& recv = Recv();
        auto& state = TheState();
        if (recv.sc >= 0) CreateLog();
        if (IsBlocked()) return TakePointsWhileAway();
        int32_t guild = recv.sc >= 0 ? state.GetGuild(recv.USER_ID) : NOBODY;
        if (!Take(guild)) return;
        if (!PlaysCorpsTutorial() && recv.ABILITY_LIST_DURING_ALL.size() >= 2 && IsSide(guild)) TakeDuring(guild);
        if (guild == OWNER) {
            state.GuildBtlInfoOwner().SetGoreiCount(OWNER, recv.GOREI_COUNT, Now());
            if (GameParam::IsGoureiOugi(recv.ABILITY_ID))
                for (auto& ougi : state.PlayerBtlInfoOwner.UsableOugiList)
                    if (ougi.ABILITY_ID == recv.ABILITY_ID) ougi.COUNT = std::max(0, ougi.COUNT - 1);
            Queue().PushFrontEvent(New<GvGBtlEventUpdateOugiIcon>());
        }
        bool isRaid = recv.ABILITY_ID == OLD_RAID_OUGI || GameParam::IsKachikomiOugi(recv.ABILITY_ID);
        bool isMission = recv.VARIATION == MenuGvGBtl::eOugiVariation::お題達成;
        auto raid = [&] {
            return New<GvGBtlEventKachikomiOugi>(guild, recv.USER_ID, recv.POINT_GET,
                                                 GvGPoints(recv.POINT_LIST.begin(), recv.POINT_LIST.end()), Now());
        };
        auto ougi = [&] { return New<GvGBtlEventOugi>(guild, recv); };
        if (IsUser(recv.USER_ID) && !isMission) {
            Queue().SkipEvent();
            state.PlayerBtlInfoOwner.SetHG(OWNER, recv.HG_NOW, Now());
            isRaid ? Queue().PushFrontEvent(raid()) : Queue().PushFrontEvent(ougi());
            return;
        }
        if (isRaid && !IsUser(recv.USER_ID))
            Queue().PushFrontEvent(raid());
        else
            Queue().PushEvent(ougi());
        if (isMission && guild == OWNER && recv.BONUS_TYPE != EnMissionCompleteBonusType::なし)
            Queue().PushEvent(New<GvGBtlEventMissionComplete>(recv.BONUS_TYPE));
    }
    void TakePointsWhileAway() {
        const auto& recv = Recv();
        if (recv.sc < 0 || !GameParam::IsKachikomiOugi(recv.ABILITY_ID)) return;
        for (auto& entry : recv.POINT_LIST)
            for (int32_t guild : {OWNER, ENEMY})
                if (entry.GUILD_ID == TheState().GuildInfoList[guild].GuildId)
                    TheState().GuildBtlInfoList[guild].SetPoint(guild, entry.POINT, Now());
        UpdateHeader();
    }
    // What lasts now, of the acting member's guild first.
    void TakeDuring(int32_t guild) {
        auto &own = TheState().GuildBtlInfoOwner(), &enemy = TheState().GuildBtlInfoEnemy();
        const auto& all = Recv().ABILITY_LIST_DURING_ALL;
        const auto& ofOwn = all[static_cast<size_t>(guild == OWNER ? 0 : 1)].GUILD_LIST;
        const auto& ofEnemy = all[static_cast<size_t>(guild == OWNER ? 1 : 0)].GUILD_LIST;
        const auto toAll = [](auto& ougi) { return GameParam::IsToAllGuildMembers(ougi.ABILITY_ID); };
        own.OugiDuringListToGuild.clear();
        enemy.OugiDuringListToGuild.clear();
        std::ranges::copy_if(ofOwn, std::back_inserter(own.OugiDuringListToGuild), toAll);
        std::ranges::copy_if(ofEnemy, std::back_inserter(enemy.OugiDuringListToGuild), toAll);
        if (!IsUser(Recv().USER_ID)) return;
        own.OugiDuringListToPT.clear();
        std::ranges::copy_if(ofOwn, std::back_inserter(own.OugiDuringListToPT),
                             [&](auto& ougi) { return !toAll(ougi) && IsUser(ougi.USER_ID); });
    }
};

class NetWSCmd_GET_ABILITY_INFO_Receiver : public Receiver<GET_ABILITY_INFO> {
    void OnRecv() override {
        if (IsBlocked() || !Take(OWNER)) return;
        auto& state = TheState();
        if (!PlaysCorpsTutorial()) {
            auto &own = state.GuildBtlInfoOwner(), &enemy = state.GuildBtlInfoEnemy();
            own.OugiDuringListToPT.clear();
            own.OugiDuringListToGuild.clear();
            enemy.OugiDuringListToGuild.clear();
            for (auto& ougi : Recv().ABILITY_LIST_DURING) {
                const bool toAll = GameParam::IsToAllGuildMembers(ougi.ABILITY_ID);
                if (ougi.GUILD_ID == state.GuildInfoOwner().GuildId)
                    (toAll ? own.OugiDuringListToGuild : own.OugiDuringListToPT).push_back(ougi);
                else if (ougi.GUILD_ID == state.GuildInfoEnemy().GuildId && toAll)
                    enemy.OugiDuringListToGuild.push_back(ougi);
            }
            for (auto& used : Recv().USED_ABILITY_LIST) {
                auto* ougi = GameParam::GetOugiFromDataIdOrNull(used.ABILITY_ID);
                if (!ougi || used.COUNT < 1) continue;
                int32_t limit = ougi->GetParam(ParamOugi::eParam::USE_LIMIT_COUNT);
                for (auto& usable : state.PlayerBtlInfoOwner.UsableOugiList)
                    if (usable.ABILITY_ID == used.ABILITY_ID)
                        usable.COUNT = std::max((limit ? limit : 999) - used.COUNT, 0);
            }
        }
        if (state.InterimDispOugiDialog)
            Queue().PushFrontEvent(New<GvGBtlEventOpenOugiDialog>());
        else
            Queue().PushFrontEvent(New<GvGBtlEventUpdateOugiIcon>());
    }
};

class NetWSCmd_RUN_RECOVERY_Receiver : public Receiver<RUN_RECOVERY> {
    void OnRecv() override {
        const auto& recv = Recv();
        int32_t guild = TheState().GetGuild(recv.USER_ID);
        if (IsBlocked() || State::m_IsLoading || !Take(guild)) return;
        if (!IsUser(recv.USER_ID))
            Queue().PushEvent(
                New<GvGBtlEventStartRecoveryOther>(guild, recv.USER_COUNT, recv.DEFENSE_UNIT_COUNT, Now()));
        else if (recv.IS_REPAIR_START > 0 || recv.IS_REPAIRING > 0)
            Queue().PushEvent(New<GvGBtlEventStartRecoveryOwner>(recv.TARGET, recv.REPAIR_AT, recv.USER_COUNT,
                                                                 recv.DEFENSE_UNIT_COUNT, Now()));
    }
};

class NetWSCmd_GET_STOP_RECOVERY_Receiver : public Receiver<GET_STOP_RECOVERY> {
    void OnRecv() override {
        const auto& recv = Recv();
        int32_t guild = TheState().GetGuild(recv.USER_ID), users = recv.USER_COUNT, units = recv.DEFENSE_UNIT_COUNT;
        if (IsBlocked() || !Take(guild)) return;
        if (!IsUser(recv.USER_ID)) {
            if (!TheState().IsChanceTime(EnGvGGuild::Enemy))
                Queue().PushEvent(New<GvGBtlEventCancelRecoveryOther>(guild, users, units, Now()));
        } else if (recv.IS_REPAIR_STOP > 0) {
            Queue().PushEvent(New<GvGBtlEventCancelRecoveryOwner>(recv.TARGET, users, units, Now()));
        } else if (!recv.PLAYER_STATE_LIST[0].UNIT_STATUS.empty()) {  // it had finished before
            Queue().PushEvent(
                New<GvGBtlEventEndRecoveryOwner>(recv.TARGET, recv.PLAYER_STATE_LIST[0], users, units, Now()));
        }
    }
};

class NetWSCmd_GET_COMPLETE_RECOVERY_Receiver : public Receiver<GET_COMPLETE_RECOVERY> {
    void OnRecv() override {
        const auto& recv = Recv();
        if (State::m_IsLoading) return;
        if (recv.sc < 0) {
            if (!IsBlocked()) Take(NOBODY);
            return;
        }
        const auto& player = recv.PLAYER_STATE_LIST[0];
        int32_t guild = TheState().GetGuild(player.USER_ID), users = recv.USER_COUNT, units = recv.DEFENSE_UNIT_COUNT;
        if (IsBlocked()) {
            if (!IsSide(guild)) return;
            TheState().GuildBtlInfoList[guild].SetUserCount(guild, users, Now());
            TheState().GuildBtlInfoList[guild].SetDefenseUnitCount(guild, units, Now());
            return UpdateHeader();
        }
        if (!Take(guild)) return;
        if (!IsUser(player.USER_ID)) {
            if (!TheState().IsChanceTime(EnGvGGuild::Enemy))
                Queue().PushEvent(New<GvGBtlEventEndRecoveryOther>(guild, users, units, Now()));
        } else if (recv.IS_REPAIR_FINISH > 0) {
            Queue().PushEvent(New<GvGBtlEventEndRecoveryOwner>(recv.TARGET, player, users, units, Now()));
        } else if (recv.IS_REPAIRING > 0) {
            Queue().PushEvent(New<GvGBtlEventWaitRecoveryOwner>(recv.TARGET));
        }
    }
};

class NetWSCmd_RUN_REVIVAL_WITH_BP_Receiver : public Receiver<RUN_REVIVAL_WITH_BP> {
    void OnRecv() override {
        const auto& recv = Recv();
        int32_t guild = TheState().GetGuild(recv.USER_ID), users = recv.USER_COUNT, units = recv.DEFENSE_UNIT_COUNT;
        if (IsBlocked() || State::m_IsLoading || !Take(guild)) return;
        if (!IsUser(recv.USER_ID)) {
            Queue().PushEvent(New<GvGBtlEventEndRecoveryOther>(guild, users, units, Now()));
            return;
        }
        auto player = std::ranges::find(recv.PLAYER_STATE_LIST, recv.USER_ID, &sPlayerStatus::USER_ID);
        if (player != recv.PLAYER_STATE_LIST.end())
            Queue().PushEvent(New<GvGBtlEventEndRecoveryOwnerWithBP>(recv.TARGET, *player, users, units, Now()));
    }
};

class NetWSCmd_USE_BP_RECOVERY_ITEM_Receiver : public Receiver<USE_BP_RECOVERY_ITEM> {
    void OnRecv() override {
        if (!IsBlocked() && Take(OWNER))
            Queue().PushEvent(New<GvGBtlEventUseBPRecoveryItem>(Recv().BP_NOW, Recv().BP_MAX, Now()));
    }
};

class NetWSCmd_USE_BP_RECOVERY_STONE_Receiver : public Receiver<USE_BP_RECOVERY_STONE> {
    void OnRecv() override {
        if (!IsBlocked() && Take(TheState().GetGuild(Recv().USER_ID)))
            Queue().PushEvent(New<GvGBtlEventUseBPRecoveryStone>(Recv()));
    }
};

// A chance time is over.
class NetWSCmd_GET_RETURN_INFO_Receiver : public Receiver<GET_RETURN_INFO> {
    void OnRecv() override {
        const auto& recv = Recv();
        auto& state = TheState();
        int32_t side = recv.TYPE;
        if (IsBlocked()) {
            if (IsSide(side)) Queue().PushEvent(New<GvGBtlEventWaitGetReturnInfo>(side));
            return;
        }
        if (!Take(OWNER)) return;
        const auto &own = recv.GUILD_LIST[0], &enemy = recv.GUILD_LIST[1];
        state.PlayerBackwaterFormationValue = recv.BACKWATER_FORMATION_VALUE_PLAYER;
        state.EnemyBackWaterFormationValue = recv.BACKWATER_FORMATION_VALUE_RIVAL;
        if (IsSide(side) && recv.GUILD_LIST[static_cast<size_t>(side)].IS_FINISHED_CRISIS == 0) {
            Queue().PushFrontEvent(New<GvGBtlEventWaitGetReturnInfo>(side));
            return;
        }
        state.RemoveChanceTime(side);
        if (side == OWNER) {
            int32_t stage = MenuGvGBtlFormStage::StageOf(enemy.DEFENSE_UNIT_COUNT);
            if (stage < 3)
                Queue().PushEvent(New<GvGBtlEventBossDisAppear>());
            else if (stage == 3)
                Queue().PushFrontEvent(New<GvGBtlEventBossAppear>(EnBossAppearType::至近));
            GoToStage(stage, Now());
        }
        Queue().PushEvent(New<GvGBtlEventChanceEnd>(side, own, enemy, Now()));
    }
};

class NetWSCmd_SEND_BOARD_COMMENT_Receiver : public Receiver<SEND_BOARD_COMMENT> {
    void OnRecv() override {
        enum { CHAT = 2, TACTICS = 8 };
        const auto& recv = Recv();
        if (!Take(TheState().GetGuild(recv.USER_ID))) return;
        if (IsUser(recv.USER_ID)) {
            TheState().PlayerBtlInfoOwner.SetBP(OWNER, recv.BP_NOW, Now());
            Queue().PushEvent(New<GvGBtlEventUpdateDisp>());
            return;
        }
        auto* chat = MenuGvGChat::Instance();
        if (!chat || (recv.MSG_TYPE != CHAT && recv.MSG_TYPE != TACTICS)) return;
        MenuGvGChat::Message message;
        message.id = recv.SEQUENCE_ID;
        message.sendDate = recv.SEND_DATE;
        message.mCharaId = recv.CARD_MASTER_ID;
        message.userId = recv.USER_ID;
        message.userName = NameOf(recv.USER_ID);
        message.msg = recv.MESSAGE;
        message.stampId = recv.STAMP_ID;
        message.newFlg = 1;
        chat->AddGvGChatData(message, recv.MSG_TYPE == TACTICS);
    }
};

// --- For developers

template <class Command>
class Plain : public Receiver<Command> {
    void OnRecv() override {
        if (!IsBlocked()) this->Take(NOBODY);
    }
};

class NetWSCmd_DEBUG_SET_CLAN_POINT_Receiver : public Receiver<DEBUG_SET_CLAN_POINT> {
    void OnRecv() override {
        if (IsBlocked() || !Take(NOBODY)) return;
        for (auto& entry : Recv().POINT_LIST)
            for (int32_t guild : {OWNER, ENEMY})
                if (entry.GUILD_ID == TheState().GuildInfoList[guild].GuildId)
                    TheState().GuildBtlInfoList[guild].SetPoint(guild, entry.POINT, Now());
        Queue().PushFrontEvent(New<GvGBtlEventUpdateGuildDisp>());
    }
};

class NetWSCmd_DEBUG_GET_ABILITY_INFO_Receiver : public Receiver<DEBUG_GET_ABILITY_INFO> {
    void OnRecv() override {
        if (IsBlocked() || !Take(NOBODY)) return;
        auto& own = TheState().GuildBtlInfoOwner();
        own.OugiDuringListToGuild.clear();
        own.OugiDuringListToPT.clear();
        for (auto& ougi : Recv().ABILITY_LIST_DURING)
            (GameParam::IsToAllGuildMembers(ougi.ABILITY_ID) ? own.OugiDuringListToGuild : own.OugiDuringListToPT)
                .push_back(ougi);
    }
};

class NetWSCmd_DEBUG_GET_INFO_Receiver : public Receiver<DEBUG_GET_INFO> {
    void OnRecv() override {
        if (IsBlocked()) return;
        auto& state = TheState();
        if (Take(NOBODY)) {
            const auto& guilds = Recv().GUILD_LIST;
            for (int32_t guild : {OWNER, ENEMY})
                state.InitializeGuildBtlInfo(guild, guilds[static_cast<size_t>(guild)], Now());
            state.PlayerBtlInfoOwner.m_FirstJoin = Recv().IS_FIRST_JOIN;
            SetGorei(guilds, Now());
            if (!PlaysCorpsTutorial()) state.SetupMissionInfo(Recv().ACHIEVE_TIME);
            TakeRepair(Recv().REPAIR_LIST);
            state.PlayerBtlInfoOwner.SetHG(OWNER, guilds[0].PLAYER_STATE()->HG_NOW, Now());
            state.SetGvGGetInfoState(Info::BTL_INFO_INITIALIZED);
            Queue().PushFrontEvent(New<GvGBtlEventUpdateGuildDisp>());
        } else {
            state.SetGvGGetInfoState(IsOver(Recv().sc) ? Info::ERROR_ALREADY_CLOSED : Info::ERROR_OTHER);
        }
        if (auto* menu = MenuGvGBtl::Instance()) menu->ForceUpdate();
    }
};

template <class... R>
auto Receivers() {
    return std::map<std::string, std::shared_ptr<GameNetWSCmdBase>>{{R::COMMAND, std::make_shared<R>()}...};
}
}  // namespace

std::map<std::string, std::shared_ptr<GameNetWSCmdBase>> NetWSCmdReceiverList::All() {
    return Receivers<
        NetWSCmd_STRIKE_END_Receiver, NetWSCmd_STRIKE_BEGIN_Receiver, NetWSCmd_BEGIN_ATTACK_Receiver,
        NetWSCmd_BEGIN_ATTACK_CRISIS_Receiver, NetWSCmd_GET_ABILITY_INFO_Receiver,
        NetWSCmd_GET_COMPLETE_RECOVERY_Receiver, NetWSCmd_GET_INFO_Receiver, NetWSCmd_GET_INFO_SYSTEM_Receiver,
        NetWSCmd_GET_STOP_RECOVERY_Receiver, NetWSCmd_GET_UNIT_INFO_Receiver, NetWSCmd_RUN_RECOVERY_Receiver,
        NetWSCmd_RUN_REVIVAL_WITH_BP_Receiver, NetWSCmd_SEND_BOARD_COMMENT_Receiver, NetWSCmd_USE_ABILITY_Receiver,
        NetWSCmd_USE_BP_RECOVERY_ITEM_Receiver, NetWSCmd_USE_BP_RECOVERY_STONE_Receiver,
        NetWSCmd_GET_RETURN_INFO_Receiver, NetWSCmd_GET_SENKYOU_Receiver, NetWSCmd_GET_LOG_Receiver,
        Plain<DEBUG_ESOTERIC_POINT>, Plain<DEBUG_ESOTERIC_POINT_MAX>, Plain<DEBUG_BATTLE_POINT_MAX>,
        Plain<DEBUG_RECOVERY_TIME_END>, NetWSCmd_DEBUG_GET_INFO_Receiver, Plain<DEBUG_SET_ESOTERIC>,
        NetWSCmd_DEBUG_GET_ABILITY_INFO_Receiver, Plain<DEBUG_ESOTERIC_END>, Plain<DEBUG_SET_ACHIEVE_COUNT>,
        NetWSCmd_DEBUG_SET_CLAN_POINT_Receiver, Plain<DEBUG_COMBO>, Plain<DEBUG_SET_REMAINING_UNIT>,
        Plain<DEBUG_JUDGE_COUNT>, NetWSCmd_COMMON_ONLY_Receiver, NetWSCmd_GET_JOIN_Receiver,
        NetWSCmd_GET_INFO_DATE_Receiver, NetWSCmd_GET_INFO_SMALL_Receiver>();
}
