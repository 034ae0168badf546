#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/calc/BtlCalcUnitDataUtil.h"
#include "battle/net/BtlComAccess.h"
#include "battle/scene/SceneBtl.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerTown.h"
#include "data/player/TowerBoost.h"
#include "engine/base/Number.h"
#include "features/dispatch/DispatchStack.h"
#include "features/events/NetTowerCache.h"
#include "net/ApplyReply.h"
#include "net/CommandCom.h"
#include "net/Refusal.h"
#include "net/commands/Area.h"
#include "net/commands/Challenge.h"
#include "net/commands/Common.h"
#include "net/commands/Quest.h"
#include "net/commands/Raid.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SusDataMain.h"
#include "story/GameTuto.h"

namespace {
using Int = GameBattle::eQuestInt;
using Long = GameBattle::eQuestLong;
using Failed = BtlComAccess::eStartFailedType;
constexpr int32_t UNITS = BtlCalcDefine::UNIT_NUM;
auto& Ints = GameBattle::m_QuestListInt;
auto& Longs = GameBattle::m_QuestListLong;

bool IsPlaying(std::initializer_list<GameTuto::eTutoDef> tutorials) {
    auto* tuto = GameTuto::Instance();
    return tuto && std::ranges::any_of(tutorials, [&](auto id) { return tuto->ChkPlayId(id); });
}

// --- The enemies, by wave. What no battle has is left out: more than ten waves, places outside the row.

// How the start replies of the kinds differ.
struct Kind {
    bool background = true, music = true;
    bool inOrder = false;  // units stand as they are listed, whatever their number
    bool boss = true;
};

template <class Unit>
void SetEnemy(BtlCalcMain& calc, int32_t wave, int32_t pos, const Unit& unit, int32_t level, bool boss) {
    if (pos < 0 || pos >= UNITS) return;
    auto& battle = *calc.m_BattleMain;
    auto& slot = *battle.m_TeamMain[eTeamNo::ENEMY]->m_UnitData[static_cast<size_t>(wave)][static_cast<size_t>(pos)];
    slot.SetServerUnitNo(unit.unitNo);
    slot.SetUnitData(eCharaMasterType::ENEMY, -1, unit.mCharaId, level, 0, 0, unit.hpCorrection, -1, unit.charaName, 0);
    if (boss) slot.SetUnitBossFg(battle.m_EnemyBossUnitPosFg[wave][pos] = true);
    slot.SetUnitSpineId(unit.spineId);
}

template <class Wave>
void SetWave(BtlCalcMain& calc, int32_t i, const Wave& wave, Kind kind) {
    const auto at = static_cast<size_t>(i);
    if (kind.background && wave.battleFieldNo >= 1) calc.m_WaveBgTexNo[at] = wave.battleFieldNo;
    if constexpr (requires { wave.bgEffect; }) calc.m_WaveBgEffectName[at] = wave.bgEffect;
    calc.m_EventScriptName[at] = wave.beforeDramaId;
    calc.m_WaveCaptionNo[at] = ParseInt(wave.afterDramaId, -1);
    if (kind.music) calc.m_WaveBgmNo[at] = wave.bgmId;
    if constexpr (requires { wave.dropItemGroupId; })
        calc.m_BattleMain->m_Setting->SetWaveBtlItemGroupId(i, wave.dropItemGroupId);
    calc.m_BattleMain->m_WinCondList.push_back({wave.winCond, wave.winCondNum});
    calc.m_WaveEnemyBaseLavel[at] = wave.baseLv;
    if constexpr (requires { wave.bossLv; }) calc.m_WaveEnemyBossLavel[at] = wave.bossLv;
}

template <class Waves>
int32_t SetWaves(BtlCalcMain& calc, const Waves& list, Kind kind) {
    const int32_t waves = std::min(static_cast<int32_t>(list.size()), BtlCalcMain::WAVE_NUM);
    calc.m_BattleMain->m_WinCondList.clear();
    calc.m_EventScriptName.fill({});  // the quest before may have had more waves
    for (int32_t i = 0; i < waves; ++i) {
        const auto& wave = list[static_cast<size_t>(i)];
        SetWave(calc, i, wave, kind);
        int32_t place = 0;
        for (const auto& unit : wave.cpuUnitList)
            SetEnemy(calc, i, kind.inOrder ? place++ : unit.unitNo - 1, unit, unit.level, kind.boss && unit.bossFlg);
    }
    return waves;
}

// Before the units are made, since it makes them stronger.
void SetGuildRank(BtlCalcMain& calc, int32_t rank) {
    auto& battle = *calc.m_BattleMain;
    battle.m_Setting->m_GuildLevel = battle.m_TeamMain[eTeamNo::PLAYER]->m_GuildRank = rank;
}

template <class Reply>
void SetOwnCards(BtlCalcMain& calc, const Reply& reply, int32_t count, bool tower = false) {
    int64_t cards[] = {reply.userCharaId1, reply.userCharaId2, reply.userCharaId3, reply.userCharaId4,
                       reply.userCharaId5};
    for (int32_t pos = 0; pos < count; ++pos) {
        TowerBoost boost(tower, GameUser::GetOwnerCharaFromDbIdOrNull(cards[pos]));
        BtlCalcUnitDataUtil::SetUnitData(&calc, eTeamNo::PLAYER, pos, cards[pos], 0, 0);
    }
}

void ClearUnits(BtlCalcMain& calc) {
    for (auto& team : calc.m_BattleMain->m_TeamMain)
        for (auto& row : team->m_UnitData)
            for (auto& slot : row) slot->SetClear();
}

// --- Quests and the tower, whose replies are nearly the same

void SetHelper(BtlCalcMain& calc, const ReplyList<UserCharaList>& helper) {
    constexpr int32_t HELPER = 4;
    UserCharaList lent;  // a card like others: nothing of the last helper's stays in his place
    lent.mCharaId = Ints[Int::NPC_CHARA_ID], lent.level = Ints[Int::NPC_CHARA_LEVEL];
    lent.normalSkillList = BtlCalcUnitDataUtil::CreateUserCharaSkillList(1, 1, 1, 1, 1, 1, 1, 1, 0);
    const UserCharaList* comes = lent.mCharaId >= 1 ? &lent : helper.empty() ? nullptr : &helper[0];
    calc.m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_FriendUnitPosNo = comes ? HELPER : -1;
    BtlCalcUnitDataUtil::SetUnitDataForHelper(&calc, eTeamNo::PLAYER, HELPER, comes);
}

template <class Reply>
void SetQuestParam(BtlCalcMain& calc, const Reply& reply, bool quest) {
    auto& setting = *calc.m_BattleMain->m_Setting;
    ClearUnits(calc);
    SetGuildRank(calc, reply.guildRank);
    if (quest && Ints[Int::RETURN_SCENE] == GameBattle::eReturnScene::CIRCLING_EVENT)
        setting.m_CirclingEnemyLevel = reply.circleLevel, setting.m_CirclingEnemyHp = reply.circleHpRate;
    const int32_t waves = SetWaves(calc, reply.cpuCorpsList, {});
    SetOwnCards(calc, reply, quest ? 4 : 5, !quest);
    if (quest) SetHelper(calc, reply.reserveUnitData);
    setting.InitWaveData(waves, 1);
    setting.m_LimitSec = static_cast<float>(reply.limitTime);
    setting.m_DropItemList.clear();
    for (const auto& chest : reply.chestList)
        setting.m_DropItemList.push_back(
            {{chest.goldCount, chest.silberCount, chest.copperCount}, chest.waveNo, chest.unitNo});
    setting.InitBtlItem();
    setting.InitWaveResult();
    setting.SetQuestName(reply.folderName, reply.questName);
    const int32_t missions[][3] = {{reply.attainKind1, reply.attainVal1, reply.attainFlg1},
                                   {reply.attainKind2, reply.attainVal2, reply.attainFlg2},
                                   {reply.attainKind3, reply.attainVal3, reply.attainFlg3}};
    for (int32_t i = 0; i < 3; ++i) {
        const auto [kind, value, achieved] = missions[i];
        setting.m_CompMissionList[static_cast<size_t>(i)].SetMissionId(kind, value, achieved != 0);
        calc.m_BattleMain->m_MissionMain.SetMissionId(i, kind, value, achieved != 0);
    }
}

// --- Going on with a battle that was cut off

using Common = NetCommonGetCommonList;

template <class Reply, class Set>
Ptr<GameNetStepBase> Resume(const std::shared_ptr<Reply>& saved, Set set) {
    return New<Access<Common>>(Common::Keys{1, 1, 1, 1, 1}, [saved, set](Common& command) {
        if (command.data.userCharaList.empty())  // nobody could go on
            return GameSceneBase::SetErrorPage(GameNetErrorCode::ERR_DATA_LESS, "");
        ApplyReply(command.data);
        GameUser::SetUserEventCharaList(std::make_shared<std::vector<EventCharaList>>(command.data.eventCharaList));
        GameUser::SetKizunaParamFromOwnerChara();
        if (auto* calc = SceneBtl::CalcMain(); calc && saved) set(*calc, *saved);
        SusDataMain::ContSusDataConvertNew(&command.data);
    });
}

// --- Refusals: those that its command claims

int32_t RefusalOf(const BtlComAccess& job) { return job.m_NetAccess->m_NetAccess->ResultCode(); }
int32_t QuestRefusal(const BtlComAccess& job) {
    const int32_t code = RefusalOf(job);
    if (code == eRefusal::USED_UP || code == eRefusal::NEW_DAY) return Failed::LIMIT_OVER;
    return code == eRefusal::COST_CHANGED ? Failed::COST_FAILED : Failed::OTHER;
}
}  // namespace

// --- Quest

namespace {
// What is begun can go on from the title.
void KeepFight(const NetQuestStartQuestBattle& command) {
    using Tuto = GameTuto::eTutoDef;
    auto* calc = SceneBtl::CalcMain();
    if (calc && !calc->m_Tuto.ChkTutoShinan() && !IsPlaying({Tuto::STEP_TUTO_FLAG001, Tuto::STEP_TUTO_FLAG002}) &&
        Ints[Int::RETURN_SCENE] != GameBattle::eReturnScene::CIRCLING_EVENT)
        SusDataMain::ContSusDataSaveQuest(command.ResultText());
}

struct QuestStart : Access<NetQuestStartQuestBattle> {
    using Access::Access;
    void HandleOwnError(int32_t& status) override {
        Access::HandleOwnError(status);
        const auto& command = static_cast<NetQuestStartQuestBattle&>(*m_NetAccess);
        if (command.data.sc == "0") KeepFight(command);  // paid for, only the news of new data came with it
    }
};
}  // namespace

Ptr<GameNetStepBase> BtlComStartAccess::CreateAccess() {
    using Start = NetQuestStartQuestBattle;
    if (GameBattle::m_SuspensionFg)
        return Resume(SusDataMain::m_NetStartQuest,
                      [](BtlCalcMain& calc, auto& reply) { SetQuestParam(calc, reply, true); });
    using Tuto = GameTuto::eTutoDef;
    auto* calc = SceneBtl::CalcMain();
    const bool alone =
        (calc && calc->m_Tuto.ChkTutoForced()) || IsPlaying({Tuto::STEP_TUTO_FLAG001, Tuto::STEP_TUTO_FLAG002});
    Start::Keys keys;
    keys.userQuestId = Longs[Long::USER_QUEST_ID];
    keys.reserveUnitUserId = alone ? 0 : GameBattle::GetFriendParam(false).m_ReserveUserId;
    if (Ints[Int::RETRY_QUEST_NUM] >= 1) keys.reserveUnitUserId = GameBattle::GetFriendParam(true).m_ReserveUserId;
    keys.corpsNo = static_cast<int16_t>(Ints[Int::CORPS_NO]);
    keys.retry = static_cast<int16_t>(GameBattle::m_RetryFg);
    keys.skipFlg = Ints[Int::THEATER_SKIP_FG] ? 1 : GameBattle::m_TheaterSkipFg ? 2 : 0;
    keys.cost = GameBattle::GetQuestParam(false).m_QuestCost;
    return New<QuestStart>(keys, [](Start& command) {
        auto* fight = SceneBtl::CalcMain();
        if (!fight) return;
        SetQuestParam(*fight, command.data, true);
        ApplyReply(command.data);
        KeepFight(command);
    });
}
bool BtlComStartAccess::TakeStatus(int32_t) {
    m_StartFaildType = QuestRefusal(*this);
    return true;
}

// --- Tower

Ptr<GameNetStepBase> BtlComTowerStartAccess::CreateAccess() {
    using Start = NetQuestStartTowerBattle;
    Start::Keys keys;
    keys.userQuestId = Longs[Long::USER_QUEST_ID];
    keys.corpsNo = static_cast<int16_t>(Ints[Int::CORPS_NO]);
    keys.skipFlg = 1;
    keys.cost = GameBattle::GetQuestParam(false).m_QuestCost;
    return New<Access<Start>>(keys, [](Start& command) {
        if (auto* calc = SceneBtl::CalcMain()) SetQuestParam(*calc, command.data, false);
        ApplyReply(command.data);
        if (auto* cache = NetTowerCache::Instance()) cache->Renew(command.data);
    });
}
bool BtlComTowerStartAccess::TakeStatus(int32_t) {
    m_StartFaildType = QuestRefusal(*this);
    return true;
}

// --- Raid: one wave, whose boss keeps the wounds of earlier attacks

Ptr<GameNetStepBase> BtlComRaidStartAccess::CreateAccess() {
    using Start = NetRaidStartAttackRaid;
    const Start::Keys keys{GameBattle::m_UserRaidId, GameBattle::m_fingRaidUserId,
                           static_cast<int16_t>(Ints[Int::CORPS_NO])};
    const auto take = [](Start& command) {
        auto* calc = SceneBtl::CalcMain();
        if (!calc) return;
        const auto& reply = command.data;
        auto& battle = *calc->m_BattleMain;
        SetGuildRank(*calc, reply.guildRank);
        battle.m_WinCondList.clear();
        const int32_t waves = std::min(static_cast<int32_t>(reply.cpuCorpsList.size()), BtlCalcMain::WAVE_NUM);
        for (int32_t i = 0; i < waves; ++i) {
            const auto& wave = reply.cpuCorpsList[static_cast<size_t>(i)];
            SetWave(*calc, i, wave, {});
            calc->m_WaveBgTexNo[static_cast<size_t>(i)] = wave.battleFieldNo;
            int32_t bossLevel = 0;
            for (const auto& unit : wave.cpuUnitList)
                if (unit.bossFlg) bossLevel = unit.level;
            for (const auto& unit : wave.cpuUnitList) {
                if (unit.bossFlg) {
                    calc->m_RaidBossUnitPos = unit.unitNo - 1;
                    calc->m_RaidBossMaxHp = reply.bossHp;
                    calc->m_RaidBossStartHp = reply.bossHp - reply.bossDamage;
                }
                SetEnemy(*calc, i, unit.unitNo - 1, unit, unit.bossFlg || bossLevel < 1 ? unit.level : bossLevel,
                         unit.bossFlg);
            }
        }
        const std::pair<int64_t, int32_t> cards[] = {{reply.userCharaId1, reply.damageUpRate1},
                                                     {reply.userCharaId2, reply.damageUpRate2},
                                                     {reply.userCharaId3, reply.damageUpRate3},
                                                     {reply.userCharaId4, reply.damageUpRate4},
                                                     {reply.userCharaId5, reply.damageUpRate5}};
        int32_t pos = 0;
        for (auto [card, damageUp] : cards)
            BtlCalcUnitDataUtil::SetUnitData(calc, eTeamNo::PLAYER, pos++, card, damageUp, 0);
        battle.m_TeamMain[eTeamNo::PLAYER]->m_FriendUnitPosNo = -1;
        auto& setting = *battle.m_Setting;
        setting.InitWaveData(1, 1);
        setting.m_LimitSec = static_cast<float>(reply.limitTime);
        setting.m_QuestName1 = reply.questName;
    };
    return New<Access<Start>>(keys, take);
}
bool BtlComRaidStartAccess::TakeStatus(int32_t) {
    m_StartFaildType = RefusalOf(*this) == eRefusal::BOSS_GONE ? 1 : 2;
    return true;
}

// --- Troubles of an area, and the dungeon

namespace {
template <class Reply>
void EndSetUp(BtlCalcMain& calc, const Reply& reply, int32_t waves) {
    auto& setting = *calc.m_BattleMain->m_Setting;
    setting.InitWaveData(waves, 1);
    setting.InitBtlItem();
    setting.InitWaveResult();
    setting.SetQuestName(waves ? reply.cpuCorpsList[0].cpuCorpsName : std::string(), {});
}

void SetTroubleParam(BtlCalcMain& calc, const NetAreaStartTroubleBattle::DecodeData& reply) {
    const int32_t waves = SetWaves(calc, reply.cpuCorpsList, {.music = false, .inOrder = true, .boss = false});
    SetOwnCards(calc, reply, UNITS);
    EndSetUp(calc, reply, waves);
}

void SetDungeonParam(BtlCalcMain& calc, const NetChallengeStartChalBattle::DecodeData& reply) {
    const Kind kind{.background = false, .music = false, .inOrder = true, .boss = false};
    const int32_t waves = SetWaves(calc, reply.cpuCorpsList, kind);
    auto& cards = GameBattle::m_BtlDungeonCorps;
    for (int32_t pos = 0; pos < std::min(static_cast<int32_t>(cards.size()), UNITS); ++pos) {
        auto entry = std::ranges::find(reply.corpsList, pos + 1, &NetChallengeStartChalBattle::sCorpsList::pos);
        const int64_t card = cards[static_cast<size_t>(pos)];
        const auto* owned = GameUser::GetOwnerCharaFromDbIdOrNull(card);
        if (owned && entry != reply.corpsList.end())
            BtlCalcUnitDataUtil::SetUnitDataCore(
                calc.m_BattleMain->m_TeamMain[eTeamNo::PLAYER]->m_UnitData[0][static_cast<size_t>(pos)].get(), owned,
                entry->hp, 0, 0, false);
    }
    calc.m_DungeonHeatGauge = reply.haGauge;
    EndSetUp(calc, reply, waves);
}
}  // namespace

Ptr<GameNetStepBase> BtlComTroubleStartAccess::CreateAccess() {
    using Start = NetAreaStartTroubleBattle;
    if (GameBattle::m_SuspensionFg) return Resume(SusDataMain::m_NetStartTrouble, SetTroubleParam);
    const auto& parties = GameUser::Town().m_DispatchCorp;
    const auto no = static_cast<size_t>(Ints[Int::CORPS_NO]);
    Start::Keys keys;
    if (no < parties.size() && parties[no]) keys.areaId = static_cast<int16_t>(parties[no]->areaId);
    return New<Access<Start>>(keys, [](Start& command) {
        if (auto* calc = SceneBtl::CalcMain()) SetTroubleParam(*calc, command.data);
    });
}
bool BtlComTroubleStartAccess::TakeStatus(int32_t) {
    m_StartFaildType = 1;
    DispatchStack::BattleReturn = false;
    return true;
}

Ptr<GameNetStepBase> BtlComDungeonStartAccess::CreateAccess() {
    using Start = NetChallengeStartChalBattle;
    if (GameBattle::m_SuspensionFg) return Resume(SusDataMain::m_NetStartDungeon, SetDungeonParam);
    return New<Access<Start>>(Start::Keys{GameBattle::m_BtlDungeonCorps}, [](Start& command) {
        if (auto* calc = SceneBtl::CalcMain()) SetDungeonParam(*calc, command.data);
    });
}
bool BtlComDungeonStartAccess::TakeStatus(int32_t) {
    m_StartFaildType = 1;
    DispatchStack::BattleReturn = false;
    return true;
}
