/*
 * Builds the reports sent when a battle is over and takes in their replies. The CreateAccess
 * methods read the finished fight from SceneBtl's BtlCalcMain, fill the command's keys and attach
 * a handler that stores what was granted in the battle's settings, GameBattle and the caches.
 * BtlComEndAccess picks its command by the kind of battle, while raids and the tower have classes
 * of their own. The two classes for battles between players only build the command and share
 * AddBattle. The player's own data is renewed through ApplyReply.
 */
#include <cmath>

#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/net/BtlComAccess.h"
#include "battle/net/BtlNetPvPEndAccess.h"
#include "battle/net/BtlResultStatus.h"
#include "battle/net/BtlTowerEventResult.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/events/NetTowerCache.h"
#include "features/raid/NetRaidCache.h"
#include "features/ranking/NetRankingCache.h"
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "net/commands/Arena.h"
#include "net/commands/Challenge.h"
#include "scenes/SusDataMain.h"

namespace {
using Int = GameBattle::eQuestInt;
using Long = GameBattle::eQuestLong;
constexpr int32_t UNITS = BtlCalcDefine::UNIT_NUM;
// A reference and not a copy, so each use sees the values of the current quest.
auto& Longs = GameBattle::m_QuestListLong;

// Anything but a win is sent as 1, also a battle that has no result yet.
int16_t SentResult(const BtlCalcSetting& setting) { return setting.m_Result == eBattleResult::WIN ? 0 : 1; }

// Every enemy of the battle's set-up, whatever became of it.
template <class Keys>
void AddEnemies(const BtlCalcMain& calc, Keys& keys) {
    // Waves are counted from 1, and a wave without enemies still takes its number.
    int16_t wave = 0;
    for (auto& row : calc.m_BattleMain->m_TeamMain[eTeamNo::ENEMY]->m_UnitData) {
        ++wave;
        for (auto& slot : row)
            if (slot->GetParam(BtlCalcUnitData::DATA_ID, true) >= 1) {
                // The two lists run in parallel: entry n of one belongs to entry n of the other.
                // The unit number is the one the server gave at the start, not the index of the
                // slot.
                keys.waveNos.push_back(wave);
                keys.unitNos.push_back(static_cast<int16_t>(slot->m_ServerUnitNo));
            }
    }
}

// Goes from the card to its owner data, its master data and then the person, as the bond is kept
// by person and not by card. A row is skipped when a link of that chain is missing.
template <class List>
void OverwriteBonds(const List& rows) {
    for (auto& row : rows) {
        const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(row.userCharaId);
        const OwnerChara* owned = card ? card->POwnerChara() : nullptr;
        ParamChara* chara = owned ? owned->GetMasterParam() : nullptr;
        if (ParamPerson* person = chara ? chara->GetPerson() : nullptr)
            person->SetKizunaPointOverwrite(row.bondLevel, row.bondPoint, false);
    }
}

// The -1 stands for no quest, and the flag must fall with it so that nobody offers the old one.
void ClearNextQuest() {
    GameBattle::SetQuestParam(true, "", -1, 0, 0, 0, "", "", {});
    GameBattle::m_NextQuestFg = false;
}
}  // namespace

// --- Quests

namespace {
using End = NetQuestEndQuestBattle;

End::Keys QuestKeys(const BtlCalcMain& calc) {
    auto& battle = *calc.m_BattleMain;
    auto& setting = *battle.m_Setting;
    End::Keys keys;
    keys.userQuestId = Longs[Long::USER_QUEST_ID];
    keys.battleResult = SentResult(setting);
    // The numbered fields are reached through a table of pointers, here and below, so its order
    // must match the index of the source.
    int16_t* flags[] = {&keys.attainFlg1, &keys.attainFlg2, &keys.attainFlg3};
    for (size_t i = 0; i < std::size(flags); ++i) {
        // A mission already cleared before this fight is sent as cleared again, even if it was
        // missed this time.
        const auto& mission = battle.m_MissionMain.m_Data[i];
        *flags[i] = mission.m_ClearFg || mission.m_StartClearFg;
    }
    AddEnemies(calc, keys);
    keys.continueCount = battle.m_ContinueNum;
    int32_t* seconds[] = {&keys.durationWave1, &keys.durationWave2, &keys.durationWave3,
                          &keys.durationWave4, &keys.durationWave5, &keys.durationWave6,
                          &keys.durationWave7, &keys.durationWave8, &keys.durationWave9};
    for (size_t i = 0; i < std::size(seconds); ++i) *seconds[i] = ToInt(setting.m_AggregateWaveSec[i]);
    // Runs over all recorded waves, also those past the ninth that have no field above. Fractions
    // are dropped wave by wave: 10.9, 20.9 and 3.5 seconds make 33.
    for (float wave : setting.m_AggregateWaveSec) keys.totalDuration += ToInt(wave);
    int64_t* damages[] = {&keys.totalDamage1, &keys.totalDamage2, &keys.totalDamage3, &keys.totalDamage4,
                          &keys.totalDamage5};
    for (size_t i = 0; i < std::size(damages); ++i) *damages[i] = setting.m_AggregateDamage[i];
    // The helper's place in the team. That unit is not the player's own card, so when it is the
    // MVP the field keeps its default, as it does when no MVP was found (a negative position) or
    // the place is empty. A negative card id is sent as 0.
    constexpr int32_t HELPER = 4;
    if (calc.m_MvpUnitPos >= 0 && calc.m_MvpUnitPos < HELPER)
        if (auto* unit =
                battle.m_TeamMain[eTeamNo::PLAYER]->m_UnitMain[static_cast<size_t>(calc.m_MvpUnitPos)]->m_UnitData)
            keys.mvpUserCharacterId = std::max<int64_t>(unit->m_DbId, 0);
    return keys;
}

// A refused report changes nothing on the server: the title offers the fight again. One that came with the news of new
// data was taken.
struct QuestEnd : Access<End> {
    using Access::Access;
    // Acts only on a reply that really came, which is told by its seq, and whose code is not "0".
    // The status passed in is left as it is.
    void HandleOwnError(int32_t&) override {
        const auto& reply = static_cast<End&>(*m_NetAccess).data;
        const bool refused = !reply.seq.empty() && reply.sc != "0";
        if (refused) SusDataMain::ContSusDataConvertNew(nullptr, nullptr, &reply);
    }
};

void TakeNextQuest(const End::DecodeData& reply) {
    // The flag reads the other way round: a value other than 0 means that no quest follows, and 0
    // brings the next one in the fields beside it.
    if (reply.nextBattleFlg) {
        ClearNextQuest();
    } else {
        GameBattle::SetQuestParam(true, reply.questNextName, reply.userQuestNextId, reply.nextSallyType,
                                  reply.nextSallyItemId, reply.nextCost, "", "", {});
        GameBattle::m_NextQuestFg = true;
    }
    GameBattle::m_NextQuestReq = false;
    GameBattle::m_NextWaitUnlockFlg = reply.nextWaitUnlockFlg == 1;
    // A helper for the next quest is looked for only if this fight had one. Otherwise, or with an
    // empty list, the null passed on stands for no helper.
    const RsvUnitList* helper = Longs[Long::RESERVE_USER_ID] >= 1 ? StrongestHelper(reply.rsvUnitList) : nullptr;
    GameBattle::SetFriendParam(helper, true);
}

void TakeUnlocks(const End::DecodeData& reply) {
    constexpr int32_t STORY = 1, ULTIMATE = 8;
    const auto unlocks = [&](int32_t type) {
        return std::ranges::any_of(reply.questTypeUnlockList, [&](auto& row) { return row.questType == type; });
    };
    // Only the first area of the list is announced. Without one, -1 and an empty name are passed.
    const bool area = !reply.areaUnlockList.empty();
    GameBattle::SetParamAfterBattle(eBattleResult::WIN, area ? reply.areaUnlockList[0].areaId : -1, unlocks(STORY),
                                    unlocks(ULTIMATE), area ? reply.areaUnlockList[0].areaName : std::string());
    // A new list is made even when the reply grants nothing, so rewards of an earlier battle do
    // not stay.
    auto rewards = std::make_shared<std::vector<GameBattle::AchieveRewardList>>();
    for (auto& row : reply.achieveRewardList)
        rewards->push_back({static_cast<int16_t>(row.mFolderId), row.kind, row.value, row.count, row.levelMax,
                            row.level, row.awaken, row.transcends});
    GameBattle::SetAchieveRewardList(rewards);
}

// Takes in the reply to a quest's report. If the battle is gone by then, nothing of the reply is
// used, not even the player's data.
void TakeQuest(End& command) {
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return;
    const End::DecodeData& reply = command.data;
    auto& setting = *calc->m_BattleMain->m_Setting;
    auto& status = *setting.m_ResultStatus;
    if (auto* cache = NetRankingCache::Instance()) cache->m_eventArrivalRewardList = reply.eventArrivalRewardList;
    status.SetRewards(reply);
    // Works on the cards the player held so far, since ApplyReply comes later.
    OverwriteBonds(reply.charaExpList);
    GameParam::SetKizunaLevelUpListAccess(reply.charaBondList);
    status.SetQuestUnlockList(reply.questTypeUnlockList, reply.partUnlockFlg);
    TakeNextQuest(reply);
    status.m_GetFunds = reply.acquireFunds, status.m_GetPlayerExp = reply.playerExp;
    // With status 1 neither flag is set, with 0 only the first, and with another value such as 2
    // both: the request is due, but the player can follow nobody else.
    status.m_ReserveFriendReq = reply.reserveUnitStatus != 1;
    status.m_UserFollowMaxFg = reply.reserveUnitStatus != 1 && reply.reserveUnitStatus != 0;
    status.m_AppReviewFlg = reply.reviewRequestFlg == 1;
    ApplyReply(reply);
    // Decided by the fight's own result, so unlocks in the reply to a lost battle are ignored.
    if (setting.m_Result == eBattleResult::WIN) TakeUnlocks(reply);
    setting.m_ResultPlayerExpUpFg = reply.playerExpUpFlg, setting.m_ResultKizunaExpUpFg = reply.bondPointUpFlg;
    setting.m_ResultFundUpFg = reply.fundsUpFlg, setting.m_ResultRewardCountUpFg = reply.rewardCountUpFlg;
    setting.m_ResultRewardRateUpFg = reply.rewardRateUpFlg, setting.m_ResultEventCharaUpFg = reply.eventCharaAddFlg;
    status.m_EventCirclingPointBefore = reply.circleBonusPointBefore;
    status.m_EventCirclingPointAdd = reply.circleBonusPoint;
    setting.VipPointUpFlg = reply.vipBondPointUpFlg, setting.VipPlayerExpUpFlg = reply.vipPlayerExpUpFlg;
    setting.VipRewardCountUpFlg = reply.vipRewardCountUpFlg, setting.VipUseStaminaDownFlg = reply.vipUseStaminaDownFlg;
}

// --- A series of fights whose units keep their wounds

Ptr<GameNetStepBase> EndArena(const BtlCalcMain& calc) {
    using Command = NetArenaEndArenaBattle;
    Command::Keys keys{.eventId = GameBattle::m_QuestListInt[Int::EVENT_ID],
                       .battleResult = SentResult(*calc.m_BattleMain->m_Setting)};
    // Empty places are left out, so each HP value needs its position beside it. There is no check
    // on HP, so the fallen are listed too. The comma keeps both additions under the one condition;
    // as two statements they would need braces.
    for (auto& unit : calc.m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_UnitMain)
        if (unit->m_UnitData)
            keys.pos.push_back(static_cast<int16_t>(unit->m_SetPosNo)), keys.hpResult.push_back(unit->GetHpNow());
    return New<Access<Command>>(keys, [](Command& command) { ApplyReply(command.data); });
}

// --- The dungeon

Ptr<GameNetStepBase> EndDungeon(const BtlCalcMain& calc) {
    using Command = NetChallengeEndChalBattle;
    auto& team = *calc.m_BattleMain->m_TeamMain[eTeamNo::PLAYER];
    Command::Keys keys;
    keys.battleResult = SentResult(*calc.m_BattleMain->m_Setting);
    keys.haGauge = ToInt(team.m_HeatGaugeNow);
    // As in the arena, but the units are named by card id instead of by position.
    for (auto& unit : team.m_UnitMain)
        if (unit->m_UnitData) keys.ucharaId.push_back(unit->m_UnitData->m_DbId), keys.hp.push_back(unit->GetHpNow());
    // Stores everything in GameBattle and does not ask for the BtlCalcMain, so the reply counts
    // even if the scene has ended meanwhile.
    return New<Access<Command>>(keys, [](Command& command) {
        GameBattle::m_DungeonEndType = static_cast<GameBattle::eDungeonEndType>(command.data.chalClearFlg);
        GameBattle::m_DungeonRewardList = std::make_shared<std::vector<RewardList>>(command.data.rewardList);
        GameBattle::m_DungeonClearRewardList = std::make_shared<std::vector<RewardList>>(command.data.clearRewardList);
        ApplyReply(command.data);
    });
}
}  // namespace

Ptr<GameNetStepBase> BtlComEndAccess::CreateAccess() {
    auto* calc = SceneBtl::CalcMain();
    // An empty access makes the job complete at once, so leaving the battle early does not block
    // whoever waits for it.
    if (!calc) return {};
    const int32_t kind = GameBattle::m_QuestListInt[Int::BATTLE_KIND];
    if (kind == eBattleKind::DUNGEON) return EndDungeon(*calc);
    if (kind == eBattleKind::ARENA) return EndArena(*calc);
    // Reached by quests alone, as the dungeon and the arena have returned above.
    if (calc->m_BattleMain->m_Setting->m_Result == eBattleResult::WIN) SusDataMain::ContSusDataReport();
    return New<QuestEnd>(QuestKeys(*calc), TakeQuest);
}

// --- Raids

Ptr<GameNetStepBase> BtlComRaidEndAccess::CreateAccess() {
    using Command = NetRaidEndAttackRaid;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return {};
    // Starts at the full value, so a boss without a valid position counts as unhurt. The server
    // gets the damage and not the rest: a boss that began with 750 and has 500 left yields 250.
    int64_t left = calc->m_RaidBossStartHp;
    if (calc->m_RaidBossUnitPos >= 0 && calc->m_RaidBossUnitPos < UNITS)
        left = calc->m_BattleMain->m_TeamMain[eTeamNo::ENEMY]
                   ->m_UnitMain[static_cast<size_t>(calc->m_RaidBossUnitPos)]
                   ->GetHpNow();
    // Never negative, even if the boss ends with more HP than it had at the start.
    const int64_t damage = std::max<int64_t>(calc->m_RaidBossStartHp - left, 0);
    return New<Access<Command>>(Command::Keys{GameBattle::m_UserRaidId, GameBattle::m_fingRaidUserId, damage},
                                [](Command& command) {
                                    ApplyReply(command.data);
                                    if (auto* cache = NetRaidCache::Instance()) cache->Renew(command.data);
                                });
}

// --- The tower

Ptr<GameNetStepBase> BtlComTowerEndAccess::CreateAccess() {
    using Command = NetQuestEndTowerBattle;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return {};
    const auto& setting = *calc->m_BattleMain->m_Setting;
    Command::Keys keys;
    keys.userQuestId = Longs[Long::USER_QUEST_ID];
    keys.battleResult = SentResult(setting);
    keys.corpsNo = static_cast<int16_t>(GameUser::m_SelectTowerCorpsNo);
    AddEnemies(*calc, keys);
    int32_t* seconds[] = {&keys.durationWave1, &keys.durationWave2, &keys.durationWave3, &keys.durationWave4,
                          &keys.durationWave5};
    int64_t* damages[] = {&keys.totalDamageWave1, &keys.totalDamageWave2, &keys.totalDamageWave3,
                          &keys.totalDamageWave4, &keys.totalDamageWave5};
    int16_t* alive[] = {&keys.aliveNumWave1, &keys.aliveNumWave2, &keys.aliveNumWave3, &keys.aliveNumWave4,
                        &keys.aliveNumWave5};
    // The command has fields for five waves, and later ones are not sent. The damage is summed by
    // wave here, while QuestKeys sends m_AggregateDamage.
    for (size_t i = 0; i < std::size(seconds); ++i) {
        *seconds[i] = ToInt(setting.m_AggregateWaveSec[i]);
        *damages[i] = setting.m_AggregateWaveDamage[i];
        *alive[i] = static_cast<int16_t>(setting.m_WaveAliveUnitCount[i]);
    }
    return New<Access<Command>>(keys, [](Command& command) {
        // Fetched again instead of captured, as the battle may have ended between the request and
        // its reply.
        auto* fight = SceneBtl::CalcMain();
        if (!fight) return;
        const auto& reply = command.data;
        OverwriteBonds(reply.charaExpList);
        // The tower leads to no next quest, so a quest and a helper kept from before are dropped.
        ClearNextQuest();
        GameBattle::m_NextQuestReq = false;
        GameBattle::SetFriendParam(nullptr, false);
        auto& kept = *fight->m_BattleMain->m_Setting;
        kept.m_ResultStatus->m_GetFunds = reply.acquireFunds, kept.m_ResultStatus->m_GetPlayerExp = reply.playerExp;
        ApplyReply(reply);
        if (auto* cache = NetTowerCache::Instance()) cache->Renew(reply);
        // The values are given by position, so their order must follow the members of
        // BtlTowerEventResult.
        kept.m_TowerEvent = std::make_shared<BtlTowerEventResult>(BtlTowerEventResult{
            reply.scoreList, reply.bestScore, reply.totalScore, reply.difficulty, reply.charaExpList,
            reply.eventArrivalRewardList, reply.eventFirstArrivalRewardList, reply.firstArrivalInfo});
    });
}

// --- Battles between players

namespace {
// In percent of the HP at the start; halves go to the even number, and whoever still stands has at least one.
int32_t HpRate(const BtlCalcResultData::UnitData& unit) {
    // A negative id marks an empty place, and the check on the starting HP keeps the division
    // below from dividing by zero.
    if (unit.m_Id < 0 || unit.m_HpStart <= 0) return 0;
    const int32_t rate =
        ToInt(std::nearbyint(static_cast<float>(unit.m_HpEnd) / static_cast<float>(unit.m_HpStart) * 100));
    // With 1 of 1000 HP left the rate rounds to 0 and becomes 1, while 25 gives 2.5 and so 2, and
    // 35 gives 3.5 and so 4.
    return rate == 0 && unit.m_HpEnd != 0 ? 1 : rate;
}

// The caller names COUNT, and the three tables take their size from it, so the same code serves
// teams of four and of five.
template <size_t COUNT, class Keys>
void AddBattle(const BtlCalcSetting& setting, Keys& keys, std::array<int64_t*, COUNT> damages,
               std::array<int32_t*, COUNT> own, std::array<int32_t*, COUNT> other) {
    // Stands in when no result was recorded. It is static because the reference below must stay
    // valid through the loop.
    static const BtlCalcResultData none;
    const auto& teams = (GameBattle::m_ResultData ? *GameBattle::m_ResultData : none).m_TeamData;
    keys.battleResult = SentResult(setting);
    for (size_t i = 0; i < COUNT; ++i) {
        const auto& opponent = teams[eTeamNo::ENEMY].m_UnitData[i];
        // Here the fallen opponents are sent by index from 0, unlike the server's unit numbers in
        // AddEnemies.
        if (opponent.m_Id >= 0 && opponent.m_HpEnd <= 0) keys.unitNos.push_back(static_cast<int16_t>(i));
        *damages[i] = setting.m_AggregateDamage[i];
        *own[i] = HpRate(teams[eTeamNo::PLAYER].m_UnitData[i]), *other[i] = HpRate(opponent);
    }
}
}  // namespace

// Unlike the CreateAccess methods, this one makes its command even without a battle. The keys
// whose source is missing then keep their defaults.
Ptr<GameNetPostBase> BtlNetPvPEndAccess::CreateNetPostBase() {
    NetPvpEndPvpBattle::Keys k;
    auto* calc = SceneBtl::CalcMain();
    if (calc)
        AddBattle<4>(*calc->m_BattleMain->m_Setting, k,
                     {&k.totalDamage1, &k.totalDamage2, &k.totalDamage3, &k.totalDamage4},
                     {&k.unitHpRate1, &k.unitHpRate2, &k.unitHpRate3, &k.unitHpRate4},
                     {&k.opHpRate1, &k.opHpRate2, &k.opHpRate3, &k.opHpRate4});
    if (GameBattle::PvPBattleResultData) k.atkNum = GameBattle::PvPBattleResultData->chain;
    if (GameBattle::m_ResultData) k.totalHANum = GameBattle::m_ResultData->m_TeamData[eTeamNo::PLAYER].m_HeatActionNum;
    if (auto& battle = GameBattle::PvPBattleData; battle && battle->data) k.userId = battle->data->enemyUserId;
    return New<NetPvpEndPvpBattle>(k);
}

// Five units a side instead of four, and the opponent comes from ScoutArenaBattleData.
Ptr<GameNetPostBase> BtlNetScoutArenaEndAccess::CreateNetPostBase() {
    NetScoutArenaEndBattle::Keys k;
    if (auto* calc = SceneBtl::CalcMain())
        AddBattle<5>(*calc->m_BattleMain->m_Setting, k,
                     {&k.totalDamage1, &k.totalDamage2, &k.totalDamage3, &k.totalDamage4, &k.totalDamage5},
                     {&k.unitHpRate1, &k.unitHpRate2, &k.unitHpRate3, &k.unitHpRate4, &k.unitHpRate5},
                     {&k.opHpRate1, &k.opHpRate2, &k.opHpRate3, &k.opHpRate4, &k.opHpRate5});
    if (auto& battle = GameBattle::ScoutArenaBattleData; battle && battle->data) k.opUserId = battle->data->enemyUserId;
    return New<NetScoutArenaEndBattle>(k);
}
