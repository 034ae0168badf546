#include "battle/GameBattle.h"

#include <charconv>

#include "battle/GameBattleData.h"
#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlCalcReplayCont.h"
#include "battle/core/BtlCalcResultData.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/PvPParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerEquip.h"
#include "data/player/OwnerGvGCorps.h"
#include "features/events/ImageName.h"
#include "features/events/MenuEventStack.h"
#include "features/guild/GuildData.h"
#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "features/gvg/core/GvGUnitData.h"
#include "scenes/SusDataMain.h"

namespace {
using Int = GameBattleTypes::eQuestInt;
using Long = GameBattleTypes::eQuestLong;
auto& Ints = GameBattle::m_QuestListInt;

void WriteReward(int32_t first, const GameBattle::Reward& reward) {
    Ints[first] = reward.kind, Ints[first + 1] = reward.value, Ints[first + 2] = reward.count;
}
void ClearQuestRecord(int64_t userQuestId = -1) {
    GameBattle::SetQuestParam(false, "", userQuestId, 0, 0, 0, "", "", {});
}

const BtlCalcResultData::TeamData& PlayerResult() {
    static const BtlCalcResultData none;
    return (GameBattle::m_ResultData ? *GameBattle::m_ResultData : none).m_TeamData[eTeamNo::PLAYER];
}
int32_t PlayerChain() {
    const auto& team = PlayerResult();
    return team.m_AttackNum + team.m_SkillAttackNum + team.m_HeatActionNum;
}
}  // namespace

void GameBattle::SetParamClear() {
    m_QuestListLong.fill(-1);
    m_QuestListInt.fill(-1);
    Ints[Int::CORPS_NO] = Ints[Int::RETRY_QUEST_NUM] = 0;
    m_NextQuestListInt.fill(-1);
    m_IsPvE = m_BtlAutoRepeatFg = false;
    m_RaidBattleResult = eBattleResult::NONE;
    PvPBattleData.reset();
    ScoutArenaBattleData.reset();
}

void GameBattle::SetParamFriendClear() {
    auto& unit = GetFriendParam(false);
    std::string name = std::move(unit.m_FriendName);
    unit = {};
    unit.m_FriendName = std::move(name);
}

void GameBattle::SetQuestParam(bool next, const std::string& name, int64_t userQuestId, int32_t sallyType,
                               int32_t sallyItemId, int32_t cost, const std::string& dramaBefore,
                               const std::string& dramaAfter, DateTime endDate) {
    GetQuestParam(next) = {endDate, name, dramaBefore, dramaAfter, userQuestId, sallyType, sallyItemId, cost};
}

void GameBattle::SetParamFriend(const std::string& name, int32_t charaId, int32_t level, int32_t skillLevel,
                                int32_t power, int32_t toku, int32_t userType, int32_t leaderAbilityLevel) {
    auto& unit = GetFriendParam(false);
    unit.m_FriendName = name;
    unit.m_CharaId = charaId;
    unit.m_CharaLevel = level;
    unit.m_SkillLevel = skillLevel;
    unit.m_LeaderAbilityLevel = leaderAbilityLevel;
    unit.m_Power = power;
    unit.m_Toku = toku;
    unit.m_FriendFg = userType == 1 || userType == 3;
    unit.m_GuildFg = userType == 2 || userType == 3;
}

void GameBattle::SetFriendParam(const RsvUnitList* from, bool next) {
    auto& unit = GetFriendParam(next);
    if (!from) {
        unit.m_ReserveUserId = 0;
        return;
    }
    const auto& chara = from->charaList;
    unit.m_FriendName = from->playerName;
    unit.m_ReserveUserId = from->userId;
    unit.m_CharaId = chara.mCharaId;
    unit.m_CharaLevel = chara.level;
    unit.m_SkillLevel = chara.normalSkillList.heatActionSkillLv;
    unit.m_LeaderAbilityLevel = chara.normalSkillList.leaderAbilityLv;
    unit.m_Toku = unit.m_GuildFg = unit.m_FriendFg = 0;
    const auto* master = GameParam::GetCharaFromDataIdOrNull(chara.mCharaId);
    unit.m_Power = master ? master->GetBattlePower(*from) : 0;
}

void GameBattle::SetParamNpc(int32_t charaId, int32_t level) {
    Ints[Int::NPC_CHARA_ID] = charaId, Ints[Int::NPC_CHARA_LEVEL] = level;
}
void GameBattle::SetCompRewardParam(int32_t kind, int32_t value, int32_t count) {
    WriteReward(Int::COMP_REWARD_KIND, {kind, value, count});
}
void GameBattle::SetClearRewardParam(int32_t kind, int32_t value, int32_t count) {
    WriteReward(Int::CLEAR_REWARD_KIND, {kind, value, count});
}

void GameBattle::SetParamAfterBattle(eBattleResult result, int32_t areaId, bool mainQuestUnlocked,
                                     bool ultimateUnlocked, const std::string& areaName) {
    m_BattleResult = result;
    m_AreaUnlockId = static_cast<int16_t>(areaId);
    m_MainQuestUnlockFg = mainQuestUnlocked;
    m_UltimateUnlockFg = ultimateUnlocked;
    m_AreaUnlockName = areaName;
}

void GameBattle::SetParamAfterPvPBattle(eBattleResult result) {
    PvPBattleResultData = std::make_shared<PvPBattleResultDataClass>();
    PvPBattleResultData->result = result;
    PvPBattleResultData->chain = PlayerChain();
}

void GameBattle::SetParamAfterScoutArenaBattle(eBattleResult result) {
    ScoutArenaBattleResultData = std::make_shared<ScoutArenaBattleResultDataClass>();
    ScoutArenaBattleResultData->result = result;
}

void GameBattle::SetParamAfterAIGvGBattle() {
    const auto& team = PlayerResult();
    AIGvGBattleResultData =
        AIGvGBattleResultDataClass{team.m_TotalDamage / GVG_BONUS_COEFFICIENT, team.m_KillNum, PlayerChain()};
    if (!m_GvGAIBattle) return;  // the guild battle tells of its strikes itself
    SetParamGvGResult(team.m_KillNum);
    m_GvGPointInfo = PointInfo{.ChainCount = PlayerChain()};
}

// Holds the rewards themselves, so that a caller may give the very list that is held.
void GameBattle::SetAchieveRewardList(std::shared_ptr<std::vector<AchieveRewardList>> list) {
    m_AchieveRewardList = list ? std::make_shared<std::vector<AchieveRewardList>>(*list) : nullptr;
}
void GameBattle::AchieveRewardListClear() {
    if (m_AchieveRewardList) m_AchieveRewardList->clear();
}

void GameBattle::SetPvEQuestData(int32_t questMasterId, int64_t userQuestId, const std::string& /*questName*/,
                                 int32_t corpsNo, bool skip, int32_t cost) {
    m_PvEQuestMasterId = questMasterId;
    m_PvEUserQuestId = userQuestId;
    m_PvECorpsNo = static_cast<int16_t>(corpsNo);
    m_PvEEventSkip = skip;
    m_PvECost = cost;
    m_PvEClass = static_cast<EnPvEClass>(questMasterId);
    if (auto* answers = GvGBtlOfflineCmdManager::Instance()) answers->Clear();
    GvGBtlEventQueue::Instance()->AllClear();
    MenuGvGBtlFormErrorHandler::Clear();
}

void GameBattle::SetPvEStartInfo(const std::string& folderName, const std::string& questName, int32_t corpsUseType,
                                 int32_t kind1, int32_t value1, int32_t kind2, int32_t value2, int32_t kind3,
                                 int32_t value3, int32_t flag1, int32_t flag2, int32_t flag3) {
    m_PvEForderName = folderName, m_PvEQuestName = questName, m_PvECorpsUseType = corpsUseType;
    m_PvEAttainKind1 = kind1, m_PvEAttainVal1 = value1, m_PvEAttainFlg1 = flag1;
    m_PvEAttainKind2 = kind2, m_PvEAttainVal2 = value2, m_PvEAttainFlg2 = flag2;
    m_PvEAttainKind3 = kind3, m_PvEAttainVal3 = value3, m_PvEAttainFlg3 = flag3;
}

void GameBattle::SetPvEDrama(const std::string& before, const std::string& after) {
    m_PvEBeforeDramaID = before, m_PvEAfterDramaID = after;
}

void GameBattle::SetPvEReward(int32_t clearKind, int32_t clearValue, int32_t clearCount, int32_t compKind,
                              int32_t compValue, int32_t compCount) {
    m_PvEClRewardKind = clearKind, m_PvEClRewardValue = clearValue, m_PvEClRewardCount = clearCount;
    m_PvECompRewardKind = compKind, m_PvECompRewardValue = compValue, m_PvECompRewardCount = compCount;
}

void GameBattle::EndRequest() {
    if (void (*end)() = m_GvGBattleEndAction) end();
}

// --- Suspended battles

std::string GameBattle::GetSuspensionText() {
    std::string text = "GameBattle[";
    for (int64_t value : m_QuestListLong) text += std::to_string(value) + ",";
    for (int32_t value : m_QuestListInt) text += std::to_string(value) + ",";
    return text + "]";
}

bool GameBattle::SetSuspensionText(const std::string& text) {
    constexpr std::string_view tag = "GameBattle[";
    size_t at = text.rfind(tag);
    if (at == std::string::npos) return false;
    at += tag.size();
    std::array<int64_t, int32_t{Long::NUM} + Int::NUM> values;
    for (int64_t& value : values) {
        size_t comma = text.find(',', at);
        if (comma == std::string::npos) return false;
        auto [end, error] = std::from_chars(text.data() + at, text.data() + comma, value);
        if (error != std::errc() || end != text.data() + comma) return false;
        at = comma + 1;
    }
    // These act as indexes and kinds later on.
    const std::array<int32_t, 3> ranges[] = {{Int::CORPS_NO, -1, OwnerGvGCorps::CORPS_LIST_MAX - 1},
                                             {Int::BATTLE_KIND, -1, eBattleKind::NUM - 1},
                                             {Int::QUEST_TYPE, -1, 255},
                                             {Int::RETURN_SCENE, -1, eReturnScene::NUM - 1},
                                             {Int::EVENT_TYPE, -1, MenuEventStack::eEventType::CURRENT}};
    for (auto [item, min, max] : ranges)
        if (values[Long::NUM + item] < min || values[Long::NUM + item] > max) return false;
    for (size_t i = Long::NUM; i < values.size(); i++)
        if (values[i] != static_cast<int32_t>(values[i])) return false;
    std::copy_n(values.begin(), Long::NUM, m_QuestListLong.begin());
    for (size_t i = 0; i < Int::NUM; i++) m_QuestListInt[i] = static_cast<int32_t>(values[Long::NUM + i]);
    return true;
}

void GameBattle::DeleteSuspendedBattle() { SusDataMain::ContSusDataDelete(); }

// --- Launches

void GameBattle::SetParamBeforeBattle(int64_t userQuestId, int32_t folderId, int32_t questId, int64_t reserveUserId,
                                      int32_t corpsNo, int32_t theaterSkip, eReturnScene returnScene,
                                      const std::string& theaterId, int32_t questType, int32_t partId,
                                      const Reward& clear, const Reward& comp, int32_t clearCount,
                                      int32_t continueCount) {
    SetParamClear();
    m_QuestListLong = std::array{userQuestId, reserveUserId};
    Ints[Int::CORPS_NO] = corpsNo;
    Ints[Int::FOLDER_ID] = folderId;
    Ints[Int::QUEST_ID] = questId;
    Ints[Int::QUEST_PART_ID] = partId;
    WriteReward(Int::COMP_REWARD_KIND, comp);
    WriteReward(Int::CLEAR_REWARD_KIND, clear);
    Ints[Int::THEATER_SKIP_FG] = theaterSkip;
    Ints[Int::BATTLE_KIND] = eBattleKind::QUEST;
    Ints[Int::QUEST_TYPE] = questType;
    Ints[Int::RETURN_SCENE] = returnScene;
    Ints[Int::CLEAR_COUNT] = clearCount;
    Ints[Int::EVENT_TYPE] = MenuEventStack::m_EventType;
    Ints[Int::CONTINUE_COUNT] = continueCount;
    m_TheaterId = theaterId;
    m_BattleResult = eBattleResult::NONE;
    m_MainQuestUnlockFg = m_UltimateUnlockFg = false;
    AchieveRewardListClear();
    if (reserveUserId < 0)
        SetParamFriendClear();
    else
        GetFriendParam(false).m_ReserveUserId = reserveUserId;
    ClearQuestRecord(userQuestId);
    m_QuestRestNum = 0;
}

void GameBattle::SetParamBeforeNextBattle(int64_t userQuestId, int32_t questId, int32_t theaterSkip,
                                          const Reward& clear, const Reward& comp) {
    m_BattleResult = eBattleResult::NONE;
    m_QuestListLong[Long::USER_QUEST_ID] = userQuestId;
    // Who comes along is the next quest's affair, too: 0 is nobody.
    if (m_NextQuestListInt[Int::NPC_CHARA_ID] >= 0) GetFriendParam(false).m_ReserveUserId = 0;
    m_QuestListLong[Long::RESERVE_USER_ID] = GetFriendParam(false).m_ReserveUserId;
    SetParamNpc(m_NextQuestListInt[Int::NPC_CHARA_ID], m_NextQuestListInt[Int::NPC_CHARA_LEVEL]);
    Ints[Int::QUEST_ID] = questId;
    Ints[Int::RETRY_QUEST_NUM] = 0;
    Ints[Int::THEATER_SKIP_FG] = theaterSkip;
    WriteReward(Int::COMP_REWARD_KIND, comp);
    WriteReward(Int::CLEAR_REWARD_KIND, clear);
    GetQuestParam(false) = GetQuestParam(true);
}

void GameBattle::SetParamBeforeArenaBattle(int32_t eventId) {
    SetParamClear();
    Ints[Int::EVENT_ID] = eventId;
    Ints[Int::BATTLE_KIND] = eBattleKind::ARENA;
}

void GameBattle::SetParamBeforeRaidBattle2(const RaidBossList& boss, int32_t corpsNo) {
    SetParamClear();
    Ints[Int::CORPS_NO] = corpsNo;
    Ints[Int::BATTLE_KIND] = eBattleKind::RAID;
    m_UserRaidId = boss.userRaidDtlId;
    m_fingRaidUserId = boss.findUserId;
    m_QuestName = boss.questName;
    m_RaidRarity = boss.rarity;
    m_RaidLevel = boss.bossLevel;
    m_RaidBackImageName = ImageNameExtension::Name(ImageName::Raid::eFormat::BossHeader, boss.backImageId);
    SetParamFriendClear();
    ClearQuestRecord();
}

void GameBattle::SetParamBeforeDispatchBattle(int32_t corpsNo) {
    SetParamClear();
    Ints[Int::CORPS_NO] = corpsNo;
    Ints[Int::BATTLE_KIND] = eBattleKind::DISPATCH;
    m_BattleResult = eBattleResult::NONE;
    ClearQuestRecord();
    SetParamFriendClear();
}

void GameBattle::SetParamBeforeDungeonBattle(const std::vector<int64_t>& charaIds) {
    SetParamClear();
    Ints[Int::CORPS_NO] = -1;
    Ints[Int::BATTLE_KIND] = eBattleKind::DUNGEON;
    m_BtlDungeonCorps = charaIds;
    m_BattleResult = eBattleResult::NONE;
    ClearQuestRecord();
}

void GameBattle::SetParamBeforePvPBattle(std::shared_ptr<PvPBattleDataClass> battle) {
    SetParamClear();
    PvPBattleData = std::move(battle);
    Ints[Int::BATTLE_KIND] = eBattleKind::PvP;
    Ints[Int::RETURN_SCENE] = eReturnScene::PVP_RESULT;
    SetParamFriendClear();
}

void GameBattle::SetParamBeforePvPAIBattle(int32_t pvpLevel) {
    auto battle = std::make_shared<PvPBattleDataClass>();
    battle->isAIMode = true;
    auto& data = battle->aiBtlData.emplace();
    if (auto* time = GameParam::GetPvPConst(ePvPConstType::BATTLE_TIME))
        data.limitTime = time->GetParam(ParamPvPConst::PARAM);
    data.userName = GameUser::UserName();
    auto& decks = GameUser::PvpCorps();
    using Type = GameOwnerPvpCorps::PvpDeckType;
    const auto& attack = decks.CorpsList()[Type::RAID].CorpsList()[GameUser::m_SelectPvpRaidCorpsNo];
    const auto& defence = decks.CorpsList()[Type::INTERCEPT].CorpsList()[GameUser::m_SelectPvpInterCeptCorpsNo];
    data.corpName = attack.m_CorpsName;
    data.atkCorpList.assign(attack.m_CharaDbId.begin(), attack.m_CharaDbId.begin() + decks.CORPS_UNIT_MAX);
    data.defCorpList.assign(defence.m_CharaDbId.begin(), defence.m_CharaDbId.begin() + decks.CORPS_UNIT_MAX);
    const auto& tiers = GameParam::ParamPvPSeasonTierBuf();
    if (pvpLevel >= 1 && pvpLevel <= static_cast<int32_t>(tiers.size())) {
        data.atkBonus = tiers[pvpLevel - 1].m_ChainBonusBaseAtk;
        data.defBonus = tiers[pvpLevel - 1].m_ChainBonusBaseDef;
    }
    SetParamBeforePvPBattle(std::move(battle));
}

void GameBattle::SetParamBeforeTowerBattle(int64_t userQuestId, int32_t folderId, int32_t questId, int32_t corpsNo) {
    SetParamClear();
    m_QuestListLong[Long::USER_QUEST_ID] = userQuestId;
    Ints[Int::FOLDER_ID] = folderId;
    Ints[Int::QUEST_ID] = questId;
    Ints[Int::CORPS_NO] = corpsNo;
    Ints[Int::BATTLE_KIND] = eBattleKind::TOWER;
    Ints[Int::EVENT_TYPE] = MenuEventStack::eEventType::TOWER;
    m_BattleResult = eBattleResult::NONE;
    ClearQuestRecord();
    SetParamFriendClear();
}

void GameBattle::SetParamBeforeScoutArenaBattle(std::shared_ptr<ScoutArenaBattleDataClass> battle) {
    SetParamClear();
    ScoutArenaBattleData = std::move(battle);
    Ints[Int::BATTLE_KIND] = eBattleKind::SCOUT_ARENA;
    Ints[Int::RETURN_SCENE] = eReturnScene::SCOUT_ARENA_RESULT;
    SetParamFriendClear();
}

// --- Guild battles

void GameBattle::SetUnitParamBeforeGvGBattle(std::vector<sUnitData1> data1, std::vector<sUnitData2> data2,
                                             std::vector<sUnitData3> data3) {
    SetParamClear();
    m_GvGUnitData1 = std::make_shared<std::vector<sUnitData1>>(std::move(data1));
    m_GvGUnitData2 = std::make_shared<std::vector<sUnitData2>>(std::move(data2));
    m_GvGUnitData3 = std::make_shared<std::vector<sUnitData3>>(std::move(data3));
}

void GameBattle::SetParamBeforeGvGBattle(int32_t bgNo, std::shared_ptr<BtlCalcReplayData> replay, bool offline) {
    SetParamClear();
    Ints[Int::BATTLE_KIND] = eBattleKind::GVG;
    m_UserRaidId = m_fingRaidUserId = -1;
    m_BgNo = bgNo;
    if (replay) m_ReplayData = std::move(replay);
    m_GvGAIBattle = offline;
}

void GameBattle::SetResultParamBeforeGvGLog(int32_t randSeed, int32_t result) {
    if (!m_ReplayData) m_ReplayData = std::make_shared<BtlCalcReplayData>();
    m_ReplayData->m_RandSeed = randSeed;
    m_GvGReplayBattleResult = result;
}

void GameBattle::SetParamBeforeGvGLog(int32_t randSeed, std::span<const int32_t> log, std::span<const int32_t> units) {
    using Log = BtlCalcReplayData;
    SetResultParamBeforeGvGLog(randSeed, Log::eReplayResultType::TURN_OVER);
    m_GvGUnitData1 = nullptr;  // those of an earlier strike would come first
    for (size_t row = 0; row < std::min<size_t>(log.size() / Log::eLogItem::NUM, Log::BATTLE_LOG_MAX); row++) {
        auto& entry = m_ReplayData->m_BattleLogData[row];
        std::ranges::copy(log.subspan(row * entry.size(), entry.size()), entry.begin());
        if (entry[Log::eLogItem::ACTION_TYPE] == Log::eReplayActionType::FINISH)
            m_GvGReplayBattleResult = entry[Log::eLogItem::SKILL_ID];
    }
    for (auto& team : m_ReplayData->m_UnitData)
        for (auto& unit : team) {
            if (units.size() < unit.size()) return;
            std::ranges::copy(units.first(unit.size()), unit.begin());
            units = units.subspan(unit.size());
        }
}

void GameBattle::SetParamBeforeGvGBattle2(const GvGHeader& header) {
    m_GvGGuildNameOf = header.ownGuild, m_GvGGuildNameDf = header.enemyGuild;
    m_GvGGuildEmblemIdOf = header.ownEmblem, m_GvGGuildEmblemIdDf = header.enemyEmblem;
    m_GvGGuildRestUnitOf = header.ownRestUnit, m_GvGGuildRestUnitDf = header.enemyRestUnit;
    m_GvGRestTime = header.restTime;
    m_GvGSetDateTime = DateTime::Now();
    m_GvGDfPlayerPost = header.enemyPost, m_GvGDfPlayerName = header.enemyName;
    m_IsPvE = header.pvE;
    m_GvGBattleStyle = header.style;
    m_GvGHeatGaugeOf = header.heatGauge, m_GvGChainCount = header.chainCount, m_GvGChainPer = header.chainPer;
    m_IsAIBattle = header.againstComputer;
}

void GameBattle::SetParamBeforeGvGBattle3(int32_t ownRank, int32_t enemyRank, std::vector<DuringOugi> own,
                                          std::vector<DuringOugi> enemy, const PointInfo& points) {
    m_GvGGuildRankOf = ownRank, m_GvGGuildRankDf = enemyRank;
    m_GvGOugiListOf = std::move(own), m_GvGOugiListDf = std::move(enemy);
    m_GvGPointInfo = points;
}

void GameBattle::SetParamBeforeGvGBattleDisputePoint(int32_t own, int32_t ownMax, int32_t enemy, int32_t enemyMax) {
    m_GvGGuildScoreOf = own, m_GvGGuildScoreOfMax = ownMax, m_GvGGuildScoreDf = enemy, m_GvGGuildScoreDfMax = enemyMax;
}
void GameBattle::SetBossCharaMasterId(int32_t own, int32_t enemy) {
    m_GvGBossCharaMasterIDOf = own, m_GvGBossCharaMasterIDDf = enemy;
}
void GameBattle::SetGvGBackWaterFormationValue(int32_t own, int32_t enemy) {
    m_GvGPlayerBackwaterFormationValue = own, m_GvGEnemyBackWaterFormationValue = enemy;
}

namespace {
sUnitInfo MakeGvGUnit(const OwnerChara& chara) {
    sUnitInfo unit{
        static_cast<int32_t>(chara.DbId()),
        chara.DataID(),
        chara.Level(),
        chara.AwakeNum(),
        chara.LimitBreakNum(),
        chara.GetParamAddLevel(ParamChara::HP, chara.Level(), chara.AwakeNum(), chara.LimitBreakNum(), false, false),
        std::vector<sEquipInfo>(3),
        {}};
    for (int32_t slot = 0; slot < 3; slot++)
        if (const auto* equip = chara.GetOwnerEquipParam(slot))
            unit.EQUIP[slot] = {equip->GetParam(OwnerEquip::DATA_ID),
                                equip->GetParam(OwnerEquip::LEVEL),
                                equip->GetParam(OwnerEquip::ABILITY_LVL),
                                equip->GetParam(OwnerEquip::POTENTIAL_ABILITY1),
                                equip->GetParam(OwnerEquip::POTENTIAL_ABILITY2),
                                equip->GetParam(OwnerEquip::POTENTIAL_ABILITY3)};
    for (const auto& support : chara.m_SupportCharaList)
        unit.SUPPORT_CHARACTER.push_back({support.mCharaId, support.awaken, support.transcends, support.level});
    return unit;
}

sUnitSkillInfo MakeGvGSkill(const OwnerChara& chara) {
    auto skill = [&](int32_t kind, bool ex) { return chara.GetCurrentSkillLevel(kind, 0, ex); };
    auto ability = [&](int32_t index, bool ex) { return chara.GetCurrentAbilityLevel(index, ex); };
    using Kind = eSkillKind;
    sUnitSkillInfo info{skill(Kind::HEAT, false),
                        skill(Kind::HEAT_B, false),
                        skill(Kind::SKILL_ATTACK, false),
                        skill(Kind::LEADER, false),
                        skill(Kind::OUGI, false),
                        ability(0, false),
                        ability(1, false),
                        ability(2, false),
                        skill(Kind::HEAT, true),
                        skill(Kind::HEAT_B, true),
                        skill(Kind::SKILL_ATTACK, true),
                        skill(Kind::LEADER, true),
                        skill(Kind::OUGI, true),
                        ability(0, true),
                        ability(1, true),
                        ability(2, true)};
    if (chara.UseLearnSkill()) {
        info.LEARN_CHARA_ID = chara.LearnSkillCharaDataId();
        info.LEARN_SKILL_ATK_ID = chara.GetCurrentSkillId(Kind::SKILL_ATTACK_LEARN);
        info.LEARN_SKILL_ATK_LV = chara.GetCurrentSkillLevel(Kind::SKILL_ATTACK_LEARN);
    }
    return info;
}
}  // namespace

void GameBattle::SetParamBeforeGvGAIBattle() {
    SetParamClear();
    SetParamFriendClear();
    Ints[Int::BATTLE_KIND] = eBattleKind::GVG;
    GvGBtlStateContext::CreateInstance()->Initialize(GvGBtlStateContext::EnGvGSetType::SetGvG);
    GvGBtlStateContext::m_SoloPlayFlag = true;
    GvGBtlStateContext::m_TutorialFlag = false;

    SetParamBeforeGvGBattle2({.ownGuild = GameUser::GuildName(),
                              .enemyGuild = GameUser::GuildName(),
                              .ownEmblem = 1,
                              .enemyEmblem = 2,
                              .ownRestUnit = 100,
                              .enemyRestUnit = 100,
                              .restTime = 72000,
                              .enemyPost = GuildData::PostName(GameUser::GuildPost()),
                              .enemyName = GameUser::UserName(),
                              .style = eGvGStyle::RUSH,
                              .chainPer = 100,
                              .againstComputer = true});
    SetParamBeforeGvGBattleDisputePoint(0, 0, 0, 0);

    auto& decks = GameUser::GvGCorps();
    int32_t deckNo = GameUser::GvGAIBattleCorpsNo() >= 0 ? GameUser::GvGAIBattleCorpsNo() : decks.ActiveDataNo();
    const auto& ids = decks.GetCorps(deckNo)->CharaDbId();
    std::vector<sUnitData1> units(2);
    std::vector<sUnitData2> skills(2);
    std::vector<sUnitData3> guilds(2);
    for (int32_t team = 0; team < 2; team++) {
        units[team].TEAM_NO = skills[team].TEAM_NO = guilds[team].TEAM_NO = team;
        guilds[team].GUILD_RANK = 1;
        guilds[team].MEMBER_NUM = 100;
        for (int32_t pos = 0; pos < OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE; pos++) {
            int64_t id = ids[team * OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE + pos];
            const auto* card = id >= 1 ? GameUser::GetOwnerCharaFromDbIdOrNull(id) : nullptr;
            if (!card) continue;
            units[team].UNIT_POS.push_back(MakeGvGUnit(*card->POwnerChara()));
            skills[team].UNIT_POS.push_back(MakeGvGSkill(*card->POwnerChara()));
        }
    }
    int32_t boss = GameUser::GetOwnerCharaFromDbId(GameUser::UserCharaId())->POwnerChara()->DataID();
    SetBossCharaMasterId(boss, boss);
    m_GvGFakeAppearanceID = -1;
    SetUnitParamBeforeGvGBattle(std::move(units), std::move(skills), std::move(guilds));
    SetParamBeforeGvGBattle(200201, nullptr, true);
}
