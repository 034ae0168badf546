#include "features/gvg/GvGBtlStateContext.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/chat/MenuGvGChat.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGEffectManager.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/org/GvGOrgWindows.h"
#include "framework/util/MessageBank.h"

namespace {
using Corps = OwnerGvGCorps::eCorpType;
using Stamp = NetWSCmdUpdateTime::eStamp;
using State = GvGBtlStateContext;

constexpr State::ComboRate COMBO_RATES[] = {
    {100, 1},    {500, 5},    {1000, 10},  {1500, 15},  {2000, 20},  {2500, 25},  {3000, 30},
    {3500, 40},  {4000, 50},  {4500, 60},  {5000, 70},  {5500, 80},  {6000, 90},  {6500, 105},
    {7000, 120}, {7500, 135}, {8000, 150}, {8500, 165}, {9000, 180}, {9500, 195}, {10000, 210}};

void SetMaster(State::UnitInfo& unit, const ParamChara& chara) {
    unit.m_UnitMasterId = chara.GetParam(ParamChara::DATA_ID);
    unit.m_UnitType = chara.GetParam(ParamChara::TYPE);
    unit.m_UnitTextureNo = chara.GetParam(ParamChara::TEXTURE_NO);
    unit.BP = chara.GetParam(ParamChara::NEED_BP);
    chara.GetSpineName(unit.m_UnitAssetName, unit.m_UnitPrefabName);
}

bool InEffect(const GvG::sOugiDuring& ougi) { return State::GetNowUnixTime() < ougi.TIME_LIMIT / 1000; }

int32_t WithRate(int32_t cost, int32_t percent) {
    return ToInt((static_cast<float>(cost) + 0.5f) * (static_cast<float>(percent) * 0.01f));
}
}  // namespace

void NetWSCmdUpdateTime::Reset() { m_Time = {}; }

bool NetWSCmdUpdateTime::Accept(int32_t stamp, int32_t guild, int64_t serverTime) {
    if (guild < 0 || guild > 1 || m_Time[stamp][guild] >= serverTime) return false;
    m_Time[stamp][guild] = serverTime;
    return true;
}

// --- A visit

State* State::CreateInstance() {
    if (!m_Instance) m_Instance = New<State>();
    return m_Instance;
}

void State::Initialize(EnGvGSetType type) {
    ForceStopRecoveryLoopSe();
    static_cast<GvGBtlVisit&>(*this) = {};
    m_GvGSetType = type;
    m_PvENetReq = type == EnGvGSetType::SetPvE;
    m_TutorialFlag = false;
    m_GvGAuxControl = EnGvGAuxControl::None;
    m_GvGBtlFState = EnGvGBtlFState::Idle;
    m_ClientTimeDiff = {};
    m_DiffSecList.clear();
    m_SystemComboRateTable.assign(std::begin(COMBO_RATES), std::end(COMBO_RATES));
    NetWSCmdUpdateTime::Reset();
}

void State::SetupUnitInfoList() {
    auto* corps = GameUser::GvGCorps().Corps();
    UnitInfoListOwner.clear();
    PlayerBtlInfoOwner.UsableOugiList.clear();
    if (!corps) return;
    if (!IsOffline()) SetupOugiList(GameUser::GvGCorps().ActiveDataNo());
    for (auto type : {Corps::ATTACK, Corps::DEFENCE})
        for (int64_t id : corps->GetUnitDbIdListForGvG(type)) AddUnit(id, type);
}

void State::AddUnit(int64_t dbId, int32_t corpType) {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbId);
    if (!card) return;
    auto& unit = UnitInfoListOwner.emplace_back();
    unit.m_UnitDbId = dbId;
    unit.CorpType = corpType;
    SetMaster(unit, *card->m_OwnerChara->GetMasterParam());
    unit.HPMax = card->m_OwnerChara->GetParamAddLevel(ParamChara::HP, card->m_OwnerChara->Level(), -1, -1, true, true);
}

void State::SetupFixUnitInfoList(std::span<const GvGBtlReplayContext::CpuUnit> units) {
    UnitInfoListOwner.clear();
    for (const auto& one : units) {
        auto* chara = GameParam::GetCharaFromDataIdOrNull(one.mCharaId);
        if (!chara) continue;
        auto& unit = UnitInfoListOwner.emplace_back();
        SetMaster(unit, *chara);
        unit.CorpType = one.unitNo < 6 ? Corps::ATTACK : Corps::DEFENCE;
        unit.HPMax = chara->GetParamAddLevel(ParamChara::HP, one.level, 0, 0);
    }
}

// The special moves of the deck's characters, then all orders.
void State::SetupOugiList(int32_t corpsNo) {
    auto moves = MenuGvGOrgOugiList::CreateOugiList(corpsNo);
    std::ranges::move(MenuGvGOrgOugiList::CreateGoreiList(), std::back_inserter(moves));
    for (auto& move : moves)
        if (auto* ougi = GameParam::GetOugiFromDataIdOrNull(move.m_OugiId)) {
            int32_t limit = ougi->GetParam(ParamOugi::eParam::USE_LIMIT_COUNT);
            PlayerBtlInfoOwner.UsableOugiList.push_back(
                {move.m_OugiId, ougi->GetParamNeedPoint(move.m_OugiLevel), move.m_OugiLevel, limit ? limit : 999});
        }
}

void State::InitializeGuildInfo(int32_t guild, std::span<const DisputeMemberList> memberList) {
    auto& members = GuildInfoList[guild].PlayerInfoList;
    members.clear();
    for (const auto& member : memberList)
        members.push_back(
            {member.userId, member.userName, member.leaderCharaList.mCharaId, static_cast<int16_t>(member.postType)});
    if (guild != eGuild::OWNER) return;
    auto own = std::ranges::find(members, GameUser::UserId(), &PlayerInfo::UserID);
    PlayerInfoOwner = own == members.end() ? std::nullopt : std::optional(*own);
}

void State::InitializeGuildBtlInfo(int32_t guild, const GvG::sAttackResultGuild& initInfo, int64_t serverTime) {
    SetGuildStatus(guild, initInfo, serverTime);
    if (auto* player = initInfo.PLAYER_STATE(); player && guild == eGuild::OWNER)
        UpdatePlayerStatus(guild, *player, serverTime);
}

void State::SetupMissionInfo(std::span<const GvG::sAchieveTime> achiveTimeList) {
    for (const auto& effect : RoundEffectList) {
        int32_t slot = effect.Num - 1;
        if (effect.ID <= 0 || slot < 0 || slot >= MISSION_NUM || slot >= std::ssize(achiveTimeList)) continue;
        auto& mission = MissionInfoList[slot];
        mission.MissionParam = GameParam::GetGvGRoundEffect(effect.ID);
        mission.MissionNo = effect.ID;
        mission.BeginTime = achiveTimeList[slot].BEGIN, mission.EndTime = achiveTimeList[slot].END;
        mission.MissionTargetValue = effect.Value;
    }
}

void State::InitUnitStatus(std::span<const GvG::sUnitStatus> list, int64_t serverTime) {
    if (!NetWSCmdUpdateTime::Accept(Stamp::UpdateUnitStatus, 0, serverTime)) return;
    for (const auto& status : list)
        if (auto* unit = FindUnit(status)) unit->BeforeHP = unit->HP = status.HP_NOW, unit->HPMax = status.HP_MAX;
}

void State::InitGuildPoint() {
    for (int32_t guild : {0, 1}) {
        m_CurrentGuildPoint[guild] = GuildBtlInfoList[guild].Point();
        m_BeforeGuildPoint[guild] = 0;
        m_CurrentChainCount[guild] = GuildBtlInfoList[guild].ChainCount();
    }
}

bool State::IsPlayingGvG() {
    return m_Instance && m_Instance->m_GvGTransitionState != eGvGTransitionState::FIRST &&
           m_Instance->m_GvGTransitionState != eGvGTransitionState::FINISH;
}

// --- The battle's clock

DateTime State::GetNow() { return IsPvE() ? m_OfflineTime : DateTime::Now() + m_ClientTimeDiff; }
int64_t State::GetNowUnixTime() { return GetNow().ToUtc().ToUnix(); }
int64_t State::GetClientTimeUTCms() {
    return static_cast<int64_t>((DateTime::UtcNow() - DateTime::FromUnix(0)).TotalMilliseconds());
}

// --- Guilds, player, units

void State::GuildBtlInfo::SetGoreiCount(int32_t guild, int32_t value, int64_t serverTime) {
    if (!NetWSCmdUpdateTime::Accept(Stamp::S_GoreiCount, guild, serverTime)) return;
    m_BeforeGoreiCount = m_GoreiCount;
    m_GoreiCount = value;
}

void State::GuildBtlInfo::SetDefenseUnitCount(int32_t guild, int32_t value, int64_t serverTime) {
    if (NetWSCmdUpdateTime::Accept(Stamp::S_DefenseUnitCount, guild, serverTime))
        m_DefenseUnitCount = std::max(value, 0);
}

void State::SetGuildStatus(int32_t guild, const GvG::sGuildAndPlayerStatus& status, int64_t serverTime) {
    auto& info = GuildBtlInfoList[guild];
    info.SetChainCount(guild, status.CHAIN_COUNT, serverTime);
    info.SetChainRate(guild, status.CHAIN_RATE, serverTime);
    info.SetGoreiCount(guild, status.GOREI_COUNT, serverTime);
    info.SetGoreiCounter(guild, status.GOREI_COUNTER, serverTime);
    info.SetPoint(guild, status.POINT, serverTime);
    info.SetUserCount(guild, status.USER_COUNT, serverTime);
    info.SetDefenseUnitCount(guild, status.DEFENSE_UNIT_COUNT, serverTime);
    info.SetDefeatedCount(guild, status.DEFEATED_COUNT, serverTime);
    info.SetGuildRank(guild, std::max(status.RANK, 1), serverTime);
    info.SetPointMax(guild, status.POINT_MAX < 1 ? 6000000 : status.POINT_MAX, serverTime);
    if (guild != eGuild::OWNER) return;
    auto own = std::ranges::find(status.CRISIS, GameUser::UserId(), &GvG::sPlayerChanceStatus::USER_ID);
    if (own == status.CRISIS.end()) return;
    PlayerBtlInfoOwner.SetChanceAttackRestCount(0, own->COUNT, serverTime);
    PlayerBtlInfoOwner.SetHG(0, own->HG_NOW, serverTime);
}

void State::UpdatePlayerStatus(int32_t guild, const GvG::sPlayerStatus& status, int64_t serverTime) {
    if (guild == eGuild::ENEMY) return;
    auto& player = PlayerBtlInfoOwner;
    player.SetBP(guild, status.BP_NOW, serverTime);
    player.SetBPMax(guild, status.BP_MAX, serverTime);
    player.SetHG(guild, status.HG_NOW, serverTime);
    player.SetHGMax(guild, status.HG_MAX, serverTime);
    player.SetHeatGaugePoint(guild, status.HT_POINT, serverTime);
    player.SetAttackCost(guild, status.BP_COST, serverTime);
    player.SetRecoveryCost(guild, status.BP_COST_RECOVERY, serverTime);
    UpdateUnitStatus(0, status.UNIT_STATUS, serverTime);
    auto* chat = MenuGvGChat::Instance();
    if (player.BP() < player.BPMax() || !chat) return;
    chat->SetDispGvGCostHuki(false);
    UseRecoveryComment = 0;
}

std::vector<State::UnitInfo*> State::Units(int32_t corpType) {
    std::vector<UnitInfo*> units;
    for (auto& unit : UnitInfoListOwner)
        if (corpType == Corps::ALL || unit.CorpType == corpType) units.push_back(&unit);
    return units;
}

State::UnitInfo* State::FindUnit(const GvG::sUnitStatus& status) {
    auto found = std::ranges::find_if(UnitInfoListOwner, [&](const UnitInfo& unit) {
        return unit.m_UnitDbId >= 1 ? unit.m_UnitDbId == status.USER_CARD_ID
                                    : unit.m_UnitMasterId > 0 && unit.m_UnitMasterId == status.MASTER_ID &&
                                          (unit.CorpType == eCorpType::ATTACK) == (status.IS_ATTACKER > 0);
    });
    return found == UnitInfoListOwner.end() ? nullptr : &*found;
}

void State::UpdateUnitStatus(int32_t target, std::span<const GvG::sUnitStatus> list, int64_t serverTime) {
    if (!NetWSCmdUpdateTime::Accept(Stamp::UpdateUnitStatus, 0, serverTime)) return;
    for (const auto& status : list)
        if (target == 0 || (target == 1 && status.IS_ATTACKER == 1) || (target == 2 && status.IS_ATTACKER == 0))
            UpdateOneUnitStatus(status);
}

void State::UpdateOneUnitStatus(const GvG::sUnitStatus& status) {
    auto* unit = FindUnit(status);
    if (!unit) return;
    if (auto* effects = GvGEffectManager::Instance(); effects && !effects->isUseBtl && unit->HP < status.HP_NOW) {
        auto corps = Units(unit->CorpType);
        auto effect = New<GvGRecoveryEffectObj>();
        effect->Set(static_cast<int32_t>(std::ranges::find(corps, unit) - corps.begin()), unit->CorpType, unit->HP);
        effects->Add(effect);
    }
    unit->BeforeHP = unit->HP;
    unit->HP = status.HP_NOW;
    unit->HPMax = status.HP_MAX;
}

bool State::IsDefeatUnit(int32_t corpType) {
    auto units = Units(corpType);
    return !units.empty() && std::ranges::all_of(units, [](auto* unit) { return unit->HP <= 0; });
}

void State::RecoveryUnitLocal(int32_t corpType) {
    for (auto* unit : Units(corpType)) unit->HP = unit->HPMax;
}

namespace {
bool AnyHurt(const std::vector<State::UnitInfo*>& units) {
    return std::ranges::any_of(units, [](auto* unit) { return unit->HP < unit->HPMax; });
}
}  // namespace

bool State::IsAttackerFullHp() { return !AnyHurt(Units(Corps::ATTACK)); }

bool State::IsEnableRecoverAtk() {
    const auto& player = PlayerBtlInfoOwner;
    return !player.UnitRecoveryInfoAttack.IsRecovery && (AnyHurt(Units(Corps::ATTACK)) || player.BP() < player.BPMax());
}

bool State::IsEnableRecoverDef() {
    return !PlayerBtlInfoOwner.UnitRecoveryInfoDefense.IsRecovery && AnyHurt(Units(Corps::DEFENCE));
}

int32_t State::GetBaseCost(int32_t type, int32_t unitCondition) {
    int32_t cost = 0;
    if (type == EnGvGRevivalCostType::Defender) {
        for (auto* unit : Units(Corps::DEFENCE)) cost += unit->BP;
    } else if (type == EnGvGRevivalCostType::Attacker) {
        for (auto* unit : Units(Corps::ATTACK))
            if (unitCondition == EnGvGUnitCondition::全ユニットの合計 ||
                (unitCondition == EnGvGUnitCondition::生存 && unit->HP >= 1) ||
                (unitCondition == EnGvGUnitCondition::ライフゼロ && unit->HP <= 0))
                cost += unit->BP;
    }
    return cost;
}

int32_t State::GetAttackCost() {
    return WithRate(GetBaseCost(EnGvGRevivalCostType::Attacker, EnGvGUnitCondition::生存), m_SystemRateAttackCost);
}

int32_t State::GetRevivalCost(int32_t type) {
    int32_t cost = GetBaseCost(type, EnGvGUnitCondition::全ユニットの合計);
    if (type == EnGvGRevivalCostType::Attacker) return WithRate(cost, m_SystemRateRecoveryOffense);
    if (type == EnGvGRevivalCostType::Defender) return WithRate(cost, m_SystemRateRecoveryDefense);
    return cost;
}

int32_t State::GetOugiAdvantageAttack() const {
    int32_t sum = 0;
    for (const auto& info : GuildBtlInfoList[0].OugiDuringMargeListToGuild)
        if (info.ougi.ABILITY_ID == 84 || info.ougi.ABILITY_ID == 82)
            sum += static_cast<int32_t>(info.ougi.LEVEL) * info.margeCount;
    return sum;
}

int32_t State::GetGuild(int64_t userID) const {
    for (int32_t guild : {0, 1})
        if (std::ranges::any_of(GuildInfoList[guild].PlayerInfoList,
                                [&](auto& player) { return player.UserID == userID; }))
            return guild;
    return eGuild::NUM;
}

int64_t State::GetUserID(int32_t guild, int32_t no) const {
    if (guild < 0 || guild > 1 || no < 0 || no >= std::ssize(GuildInfoList[guild].PlayerInfoList)) return -1;
    return GuildInfoList[guild].PlayerInfoList[no].UserID;
}

const State::PlayerInfo* State::GetPlayerInfo(int64_t userID) const {
    for (const auto& guild : GuildInfoList)
        for (const auto& player : guild.PlayerInfoList)
            if (player.UserID == userID) return &player;
    return nullptr;
}

int32_t State::GetCharaID(int64_t userID) const {
    auto* player = GetPlayerInfo(userID);
    return player ? player->CharaMasterID : 1;
}

// --- Special moves and orders

bool State::IsOugiDuring(std::span<const GvG::sOugiDuring> list, int32_t id) {
    return std::ranges::any_of(list, [&](const auto& ougi) {
        return ougi.USER_ID == GameUser::UserId() && ougi.ABILITY_ID == id && InEffect(ougi);
    });
}

bool State::IsGoureiDuring(std::span<const GvG::sOugiDuring> list, int32_t id) {
    return GameParam::IsGoureiOugi(id) &&
           std::ranges::any_of(list, [&](const auto& ougi) { return ougi.ABILITY_ID == id && InEffect(ougi); });
}

bool State::IsOugiDuring(int32_t id) const {
    const auto& own = GuildBtlInfoList[0];
    return IsOugiDuring(own.OugiDuringListToPT, id) || IsOugiDuring(own.OugiDuringListToGuild, id);
}

bool State::IsGoureiDuring(int32_t id) const { return IsGoureiDuring(GuildBtlInfoList[0].OugiDuringListToGuild, id); }

bool State::CoercedByEnemy() const {
    return std::ranges::any_of(GuildBtlInfoList[1].OugiDuringMargeListToGuild,
                               [](const auto& info) { return info.ougi.ABILITY_ID == COERCION_GOUREI_ID; });
}

eOugiEnableState State::IsEnableKachikomiOugi(int32_t id) {
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(id);
    if (!ougi || ougi->GetParam(ParamOugi::eParam::EFFECT_TYPE) != eOugiEffType::GVG_SCORE)
        return eOugiEnableState::Enable;
    if (IsDefeatUnit(Corps::ATTACK)) return eOugiEnableState::AttackTeamAllDead;
    if (PlayerBtlInfoOwner.UnitRecoveryInfoAttack.IsRecovery) return eOugiEnableState::UnderTreatment;
    if (IsChanceTime(EnGvGGuild::Enemy)) return eOugiEnableState::EnemyChanceTime;
    return id == BOSS_KACHIKOMI_ID && CoercedByEnemy() ? eOugiEnableState::EnemyDuringCoercionGourei
                                                       : eOugiEnableState::Enable;
}

eOugiEnableState State::IsEnableOugi(const GvG::sOugi& ougi) {
    const auto &own = GuildBtlInfoList[0], &enemy = GuildBtlInfoList[1];
    int32_t id = ougi.ABILITY_ID;
    if (GameParam::IsGoureiOugi(id)) {
        auto* order = GameParam::GetOugiFromDataId(id);
        if (IsGoureiDuring(id)) return eOugiEnableState::DuringGourei;
        if (own.GoreiCount() < 1 || (!IsOffline() && ougi.COUNT < 1)) return eOugiEnableState::LimitCountGourei;
        if (own.GoreiCount() < order->GetParamNeedPoint(ougi.LEVEL)) return eOugiEnableState::NotEnoughGoureiPoint;
        if (id == COERCION_GOUREI_ID && CoercedByEnemy()) return eOugiEnableState::EnemyDuringCoercionGourei;
        int32_t unlocked = UnlockOrderNum;
        if (IsOffline()) {
            auto* offline = GvGBtlOfflineManager::Instance();
            unlocked = offline && offline->War() ? static_cast<int32_t>(offline->War()->m_OugiList.size()) : 0;
        }
        if (unlocked < order->GetParam(ParamOugi::eParam::IS_GOUREI)) return eOugiEnableState::NotOpenGourei;
        return eOugiEnableState::Enable;
    }
    auto share = [](const GuildBtlInfo& guild) {
        return guild.PointMax() ? static_cast<float>(guild.Point()) / static_cast<float>(guild.PointMax()) : 0;
    };
    if (PlayerBtlInfoOwner.HG() < ougi.HG) return eOugiEnableState::NotEnoughOugiPoint;
    if (GameParam::IsDisadvantageTypeOugi(id) && share(own) >= share(enemy))
        return eOugiEnableState::NotDisadvantageState;
    return IsOugiDuring(id) ? eOugiEnableState::DuringOugi : IsEnableKachikomiOugi(id);
}

std::string State::GetRankEffectText() const {
    if (RankEffectList.empty()) return GameMessage::GetUiMes(ui_BuffNotActive);
    std::string text;
    for (const auto& effect : RankEffectList)
        if (auto* ougi = GameParam::GetOugiFromDataIdOrNull(effect.secretId))
            text += (RankEffectList.size() == 1 ? ougi->GetContent2Lines(effect.secretLevel)
                                                : ougi->GetContent(effect.secretLevel)) +
                    "\n";
    return text;
}

// --- Chance times

GvGBtlChanceTimeInfo::GvGBtlChanceTimeInfo(int32_t guild, DateTime limit)
    : m_GvGGuild(guild), m_ChanceTimeLimit(limit), m_ChanceTimeSpan(limit - State::GetNow()) {}

bool GvGBtlChanceTimeInfo::Update() {
    m_ChanceTimeSpan = m_ChanceTimeLimit - State::GetNow();
    if (m_ChanceTimeSpan > TimeSpan()) return false;
    constexpr double ANSWER_SEC = 10;
    if (const DateTime now = State::GetNow(); (now - m_Reported).TotalSeconds() > ANSWER_SEC) {
        m_Reported = now;
        MenuGvGBtl::Send(NetWSCmd<GvG::GET_RETURN_INFO>([this](auto& send) { send.TYPE = m_GvGGuild; }));
    }
    return true;
}

const GvGBtlChanceTimeInfo* State::ChanceTime(int32_t guild) const {
    auto found = std::ranges::find(m_ChanceTimeInfo, guild, &GvGBtlChanceTimeInfo::m_GvGGuild);
    return found == m_ChanceTimeInfo.end() ? nullptr : &*found;
}
void State::AddChanceTime(int32_t guild, DateTime limit) {
    if (!IsChanceTime(guild)) m_ChanceTimeInfo.emplace_back(guild, limit);
}
void State::UpdateChanceTime() {
    for (auto& chance : m_ChanceTimeInfo) chance.Update();
}
void State::RemoveChanceTime(int32_t guild) {
    std::erase_if(m_ChanceTimeInfo, [&](const auto& chance) { return chance.m_GvGGuild == guild; });
}
TimeSpan State::GetChanceTimeSpan(int32_t guild) const {
    auto* chance = ChanceTime(guild);
    return chance ? chance->m_ChanceTimeSpan : TimeSpan();
}
DateTime State::GetChaceTimeLimit(int32_t guild) const {
    auto* chance = ChanceTime(guild);
    return chance ? chance->m_ChanceTimeLimit : DateTime();
}

// --- Missions, the end

int32_t State::CompMissionIndex() const {
    for (int32_t slot = MISSION_NUM - 1; slot >= 0; slot--) {
        const auto& mission = MissionInfoList[slot];
        if (std::max(mission.OwnerProgress, mission.EnemyProgress) >= mission.MissionTargetValue) return slot;
    }
    return -1;
}

std::string State::GetMissionBody(int32_t currentIdx) const {
    if (currentIdx < 0 || currentIdx >= MISSION_NUM) return {};
    const auto& mission = MissionInfoList[currentIdx];
    auto* effect = GameParam::GetGvGRoundEffect(mission.MissionNo);
    return effect ? MessageBank::AddMessageSubstitution(effect->m_Name, {mission.MissionTargetValue}) : "";
}

TimeSpan State::RestTime() {
    ToBtlTimeSpan = GvGEndTime - GetNow();
    if (IsPvE()) ToBtlTimeSpan = ToBtlTimeSpan - BattleTimeSpan;
    return ToBtlTimeSpan;
}

bool State::IsGameOver() {
    bool isTimeOver = RestTime() <= TimeSpan();
    return (!IsOffline() && (GuildBtlInfoList[0].Point() < 1 || GuildBtlInfoList[1].Point() <= 0)) || isTimeOver ||
           GvGEndFlag;
}

// --- The front

void State::CheckStartProceedBG() {
    if (!IsProceedBG() && m_CurrentBgNo != m_NextBgNo && !m_GoBattle) m_StepProceedBG = EnStepProceedBG::Initialize;
}

void State::SetNextBgNo(int32_t no, int64_t serverTime) {
    if (NetWSCmdUpdateTime::Accept(Stamp::SetNextBgNo, 0, serverTime)) m_NextBgNo = no;
}

int32_t State::BgTexNo() const {
    static constexpr int32_t textures[] = {200201, 200202, 200203, 200204, 200005};
    return textures[std::clamp(m_CurrentBgNo, 0, 4)];
}

int32_t State::GetBackWaterFormationEffectValue(bool isPlayer) const {
    return std::clamp(isPlayer ? PlayerBackwaterFormationValue : EnemyBackWaterFormationValue, 0, 4);
}

// --- Gauges

void State::SetGuildPoint(int32_t guild, int64_t point) {
    auto &current = m_CurrentGuildPoint[guild], &before = m_BeforeGuildPoint[guild];
    if (point > current) return;  // a late, older value
    before = current;
    current = point;
    m_GuildPointUpdateList.push_back({guild, current, before, GuildBtlInfoList[guild].PointMax()});
}

void State::StartRecoveryLoopSe() {
    if (PlayingRecoveryLoopSe == -1) PlayingRecoveryLoopSe = GameSound::Instance()->PlaySeSysLoop(eSeSys::GVG_RECOVER);
}
void State::StopRecoveryLoopSe() {
    if (!IsPlayingRecoverySeAttacker && !IsPlayingRecoverySeDefender) ForceStopRecoveryLoopSe();
}
void State::ForceStopRecoveryLoopSe() {
    if (PlayingRecoveryLoopSe == -1) return;
    GameSound::Instance()->StopSeSysLoop(PlayingRecoveryLoopSe);
    PlayingRecoveryLoopSe = -1;
    IsPlayingRecoverySeAttacker = IsPlayingRecoverySeDefender = false;
}
