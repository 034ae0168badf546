#include "features/gvg/core/GuildWar.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Log.h"
#include "engine/base/Number.h"

namespace GvG {
namespace {
using War = GuildWar;
constexpr int64_t CHANCE_TIME = 60000, RECOVERY_TIME = 10000, OUGI_TIME = 30000;
constexpr int32_t ATTACKER_ID = 789000, DEFENDER_ID = 987000;  // with these a strike's units begin
constexpr int32_t ENEMY_OUGI = 18, FRIEND_OUGI = 23;

bool IsLiving(const sUnitStatus& unit, bool isAttacker) {
    return (unit.IS_ATTACKER > 0) == isAttacker && unit.HP_NOW > 0;
}
template <bool IsAttacker>
bool HasLiving(const sPlayerStatus& player) {
    return std::ranges::any_of(player.UNIT_STATUS, [](auto& unit) { return IsLiving(unit, IsAttacker); });
}
void Heal(sPlayerStatus& player, bool isAttacker) {
    for (sUnitStatus& unit : player.UNIT_STATUS)
        if ((unit.IS_ATTACKER > 0) == isAttacker) unit.HP_NOW = unit.HP_MAX;
}
// One entry of the lists that a strike's end brings for each team; the least when a team lacks.
template <class T>
T At(const std::vector<T>& list, size_t team) {
    return team < list.size() ? list[team] : T();
}
void TakeResult(sPlayerStatus& player, const sSendResultUnitHp& result, int32_t firstId) {
    for (const sSendUnitInfo& unit : result.UNIT_POS) {
        int64_t index = ParseLong(unit.ID, -1) - firstId;
        if (index >= 0 && index < std::ssize(player.UNIT_STATUS))
            player.UNIT_STATUS[static_cast<size_t>(index)].HP_NOW = std::max(0, unit.HP_NOW);
    }
}
}  // namespace

GuildWar::GuildWar(WarRules rules, const WarPlan& plan)
    : m_AttackDamageToEnemy(plan.damageToEnemy),
      m_AttackDamageToBoss(plan.damageToBoss),
      m_Rules(std::move(rules)),
      m_IsQuest(plan.isQuest),
      m_Raids(plan.raids) {
    for (const WarUnit& unit : plan.units)
        if (unit.card > 0) m_CharaOfCard.emplace_back(unit.card, unit.chara);
    AddPlayer(OWN, plan.userId, plan.units, 1);
    if (plan.post > 0) m_Posts[plan.userId] = plan.post;
    int64_t userId = plan.userId;
    for (int32_t side : {OWN, ENEMY}) {
        const WarSide& from = plan.sides[static_cast<size_t>(side)];
        for (const WarMember& member : from.members) {
            AddPlayer(side, member.userId ? member.userId : ++userId, member.units, side == ENEMY ? plan.enemyHp : 1);
            const int64_t id = m_Sides[side].players.back().USER_ID;
            if (member.post > 0) m_Posts[id] = member.post;
            if (member.isProxy) m_Proxies.push_back(id);
        }
        if (m_Sides[side].players.empty()) m_Sides[side].players.emplace_back();
        m_Sides[side].guildId = from.guildId;
        m_Sides[side].strike = from.strike;
        sGuildStatus& status = m_Sides[side].status;
        status.CHAIN_RATE = 100;
        status.RANK = from.rank;
        status.POINT = from.point;
        status.POINT_MAX = from.pointMax;
        status.GOREI_COUNT = from.goreiCount;
        status.USER_COUNT = static_cast<int32_t>(from.members.size()) + (side == OWN);
        status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(side);
        if (side == OWN || from.strike) status.GOREI_COUNTER = m_Rules.goreiCountUp;
    }
    sPlayerStatus& user = m_Sides[OWN].players[0];
    user.BP_NOW = user.BP_MAX = plan.bp;
    user.HG_NOW = user.HG_MAX = 100;
    user.BP_COST = user.BP_COST_RECOVERY = CalcAttackCost();
    CreateOugiList();
}

void GuildWar::AddPlayer(int32_t side, int64_t userId, const std::vector<WarUnit>& units, float hpShare) {
    sPlayerStatus player;
    player.USER_ID = userId;
    for (const WarUnit& unit : units) {
        int32_t hp = m_Rules.Hp(unit.chara, unit.level);
        int32_t now = hpShare == 1 ? hp : ToInt(static_cast<float>(hp) * hpShare);
        player.UNIT_STATUS.push_back(
            {unit.card > 0 ? unit.card : -1, unit.card > 0 ? -1 : unit.chara, hp, now, unit.isAttacker, unit.level});
    }
    m_Sides[side].players.push_back(std::move(player));
}

void GuildWar::CreateOugiList() {
    auto add = [&](int32_t ability, int32_t level) {
        if (auto ougi = ability > 0 ? m_Rules.Ougi(ability) : std::nullopt)
            m_OugiList.push_back({ability, ougi->needPoint, level, 0});
    };
    add(1, 5);
    add(13, 1);
    for (int32_t order : {1, 3, 4}) add(m_Rules.OrderOugi(order), 1);
}

int32_t GuildWar::CharaOf(const sUnitStatus& unit) const {
    if (unit.USER_CARD_ID < 1) return std::max(0, unit.MASTER_ID);
    auto found = std::ranges::find(m_CharaOfCard, unit.USER_CARD_ID, &std::pair<int64_t, int32_t>::first);
    return found == m_CharaOfCard.end() ? 0 : found->second;
}

int32_t GuildWar::CalcAttackCost() const {
    int32_t cost = 0;
    for (const sUnitStatus& unit : m_Sides[OWN].players[0].UNIT_STATUS)
        if (IsLiving(unit, true)) cost += m_Rules.NeedBp(CharaOf(unit));
    return cost;
}

const sOugi* GuildWar::FindOugi(int32_t ability) const {
    auto found = std::ranges::find(m_OugiList, ability, &sOugi::ABILITY_ID);
    return found == m_OugiList.end() ? nullptr : &*found;
}
int32_t GuildWar::GetOugiLevel(int32_t ability) const {
    const sOugi* ougi = FindOugi(ability);
    return ougi ? ougi->LEVEL : 1;
}

bool GuildWar::IsOugiDuring(int32_t ability) const {
    constexpr int32_t LASTING[] = {1, 2, 3, 4, 5, 6, 10, 11, 12, 14, 15, 16, 17, 18, 19, 22, 23, 24, 28, 29, 30, 42};
    auto ougi = m_Rules.Ougi(ability);
    return ougi && std::ranges::binary_search(LASTING, ougi->effectType);
}

int32_t GuildWar::GetActiveDefenseUnitCount(const sPlayerStatus& player) {
    return static_cast<int32_t>(
        std::ranges::count_if(player.UNIT_STATUS, [](auto& unit) { return IsLiving(unit, false); }));
}

int32_t GuildWar::GetActiveDefenseUnitCount(int32_t side) const {
    int32_t count = 0;
    for (const sPlayerStatus& player : m_Sides[side].players) count += GetActiveDefenseUnitCount(player);
    return count;
}

int32_t GuildWar::GetPlayerUnitHp(int32_t no) const {
    const auto& units = m_Sides[OWN].players[0].UNIT_STATUS;
    return no >= 0 && no < std::ssize(units) ? units[static_cast<size_t>(no)].HP_NOW : 0;
}

void GuildWar::SetPlayerUnitHp(int32_t no, int32_t hp) {
    auto& units = m_Sides[OWN].players[0].UNIT_STATUS;
    if (no >= 0 && no < std::ssize(units)) units[static_cast<size_t>(no)].HP_NOW = hp;
}

int32_t GuildWar::GetSide(int64_t userId) const {
    for (int32_t side : {OWN, ENEMY})
        if (std::ranges::find(m_Sides[side].players, userId, &sPlayerStatus::USER_ID) != m_Sides[side].players.end())
            return side;
    return -1;
}

int32_t GuildWar::GetPost(int64_t userId) const {
    if (auto told = m_Posts.find(userId); told != m_Posts.end()) return told->second;
    int32_t side = GetSide(userId);
    if (side < 0) return 0;
    const auto& players = m_Sides[side].players;
    return static_cast<int32_t>(std::ranges::find(players, userId, &sPlayerStatus::USER_ID) - players.begin()) + 1;
}

// Parts of answers.

template <class Command>
std::shared_ptr<typename Command::ParamaterRecv> GuildWar::Make(bool hasAchieve) {
    auto recv = std::make_shared<typename Command::ParamaterRecv>();
    recv->command = Command::COMMAND;
    // Values are told apart by this time: of two answers in one millisecond the second would be dropped.
    m_LastServerTime = std::max(m_LastServerTime + 1, m_Rules.ServerTime());
    recv->SERVER_TIME = m_LastServerTime;
    if (hasAchieve) {
        recv->ACHIEVE.assign(2, {std::vector<sAchieveProgressCount>(3)});
        recv->ACHIEVE_TIME.resize(3);
    }
    return recv;
}

sPlayerStatus GuildWar::PlayerState(int32_t side) {
    sPlayerStatus player = m_Sides[side].Current();
    for (sUnitStatus& unit : player.UNIT_STATUS) unit.LEVEL = 0;
    return player;
}

AttackResults GuildWar::Guilds(int32_t first) {
    AttackResults guilds;
    for (int32_t side : {first, 1 - first}) {
        sAttackResultGuild& guild = guilds.emplace_back();
        static_cast<sGuildStatus&>(guild) = m_Sides[side].status;
        guild.CHAIN_RATE = 0;
        if (first == ENEMY)
            guild.CRISIS.clear();
        else if (side == ENEMY)
            guild.CRISIS.assign(1, {});
        guild.PLAYER_STATE_LIST.push_back(PlayerState(side));
    }
    return guilds;
}

void GuildWar::DropEndedOugi() {
    int64_t now = m_Rules.Now() / 1000;
    for (Side& side : m_Sides)
        std::erase_if(side.ougi, [&](const sOugiDuring& ougi) { return ougi.GetTimeLimitSeconds() < now; });
}

ReplyList<sOugiDuringGuildList> GuildWar::OugiInEffect(int32_t first) {
    DropEndedOugi();
    return {{m_Sides[first].ougi}, {m_Sides[1 - first].ougi}};
}

sRepairInfo GuildWar::Repair() const { return {m_IsReparingOffense, m_IsReparingDefense, 0, 0}; }

// What happens to both guilds.

void GuildWar::TakePoints(int32_t attacker, int32_t points) {
    m_Sides[attacker].status.POINT_GET = points;
    m_Earned[m_Sides[attacker].Current().USER_ID] += points;
    int32_t& left = m_Sides[1 - attacker].status.POINT;
    left = std::max(0, left - points);
}

GET_LOG::LOG_DATA& GuildWar::AddLog(int32_t type, int32_t side) {
    GET_LOG::LOG_DATA& log = m_Log.emplace_back();
    log.TYPE = type;
    log.GUILD_ID = m_Sides[side].guildId;
    log.CREATED_AT = m_Rules.Now();
    return log;
}

void GuildWar::LogAttack(int32_t type, int32_t attacker) {
    Side& from = m_Sides[attacker];
    GET_LOG::LOG_DATA& log = AddLog(type, attacker);
    log.USER_ID = from.Current().USER_ID;
    log.POINT = from.status.POINT_GET;
    if (type != GET_LOG::eType::ATTACK) return;
    log.USER_ID_RIVAL = m_Sides[1 - attacker].Current().USER_ID;
    log.COUNT_DEFEAT = from.status.DEFEATED_COUNT;
    log.COMBO_COUNT = from.status.CHAIN_COUNT;
}

void GuildWar::CountHits(int32_t side, int32_t hits) {
    sGuildStatus& guild = m_Sides[side].status;
    guild.CHAIN_COUNT += hits;
    if (side == ENEMY && !m_Sides[side].strike) return;  // in quests and tutorials it earns no orders
    guild.GOREI_COUNTER -= hits;
    if (guild.GOREI_COUNTER >= 1) return;
    guild.GOREI_COUNTER += m_Rules.goreiCountUp;
    ++guild.GOREI_COUNT;
    guild.IS_GET_GOREI = 1;
}

// What a strike's points were earned with; the sum stays.
void GuildWar::SplitPoints(int32_t side, int32_t hits) {
    constexpr int32_t UNITS = 5, HITS = 20;
    sGuildStatus& guild = m_Sides[side].status;
    const int32_t part = guild.POINT_GET / 100, defeated = std::min(guild.DEFEATED_COUNT, UNITS);
    guild.POINT_GET_DEFEAT = 5 * part * defeated;
    guild.POINT_GET_DEFEAT_ALL = defeated == UNITS ? 10 * part : 0;
    guild.POINT_GET_ABILITY = m_Sides[side].ougi.empty() ? 0 : 5 * part;
    guild.POINT_GET_CHAIN = std::min(hits, HITS) * part;
    guild.POINT_GET_BASE = guild.POINT_GET - guild.POINT_GET_DEFEAT - guild.POINT_GET_DEFEAT_ALL -
                           guild.POINT_GET_ABILITY - guild.POINT_GET_CHAIN;
}

void GuildWar::StartChanceTime(int32_t side) {
    if (GetActiveDefenseUnitCount(1 - side) > 0) return;
    m_Sides[side].status.CRISIS_LIMIT_TIME = m_Rules.Now() / 1000 * 1000 + CHANCE_TIME;
    AddLog(GET_LOG::eType::CHANCE_TIME, side);
}

void GuildWar::SetChance(int32_t count) {
    const sPlayerStatus& user = m_Sides[OWN].players[0];
    m_Sides[OWN].status.CRISIS = {{user.USER_ID, count, user.HG_NOW}};
}

void GuildWar::HealDefenders(int32_t side) {
    for (sPlayerStatus& player : m_Sides[side].players) Heal(player, false);
    m_Sides[side].status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(side);
}

// The player's commands.

War::Answer GuildWar::Receive(const STRIKE_BEGIN::ParamaterSend&) {
    Side &own = m_Sides[OWN], &enemy = m_Sides[ENEMY];
    auto recv = Make<STRIKE_BEGIN>();
    own.current = 0;
    auto target = std::ranges::find_if(enemy.players, HasLiving<false>);
    if (target == enemy.players.end()) {
        // Both guilds' state without a fight: the screen goes over to the chance time, and nothing is paid.
        if (own.status.CRISIS_LIMIT_TIME < 1) StartChanceTime(OWN);
        recv->GUILD_LIST = Guilds(OWN);
        return recv;
    }
    m_Rival = enemy.current = static_cast<size_t>(target - enemy.players.begin());
    own.Current().BP_COST = CalcAttackCost();
    own.Current().BP_NOW -= own.Current().BP_COST;

    recv->em = "成功";
    recv->GUILD_LIST = Guilds(OWN);
    recv->RIVAL_POST = GetPost(enemy.Current().USER_ID);
    recv->REPAIR_LIST.resize(1);
    DropEndedOugi();
    for (int32_t team : {0, 1}) {
        Side& side = m_Sides[team];
        sUnitData1 units{team, {}};
        const auto& all = side.Current().UNIT_STATUS;
        for (size_t i = 0; i < all.size(); ++i)
            if ((all[i].IS_ATTACKER > 0) == (team == 0))
                units.UNIT_POS.push_back({(team ? DEFENDER_ID : ATTACKER_ID) + static_cast<int32_t>(i),
                                          CharaOf(all[i]),
                                          all[i].LEVEL,
                                          0,
                                          0,
                                          all[i].HP_NOW,
                                          {},
                                          {}});
        sUnitSkillInfo skills{.HEAT = 1, .HEAT2 = 1, .SKILL_ATk = 1, .LEADER = 1, .OUGI = team == 0};
        recv->SET_UNIT_DATA_2.push_back({team, std::vector<sUnitSkillInfo>(units.UNIT_POS.size(), skills)});
        recv->SET_UNIT_DATA_1.push_back(std::move(units));
        sUnitData3 guild{team, side.status.RANK, 0, side.status.USER_COUNT, {}};
        for (const sOugiDuring& ougi : side.ougi)
            guild.OUGI.push_back({ougi.ABILITY_ID, static_cast<int32_t>(ougi.LEVEL)});
        recv->SET_UNIT_DATA_3.push_back(std::move(guild));
    }
    return recv;
}

War::Answer GuildWar::Receive(const STRIKE_END::ParamaterSend& send) {
    Side &own = m_Sides[OWN], &enemy = m_Sides[ENEMY];
    enemy.current = std::exchange(m_Rival, {}).value_or(enemy.current);
    const int32_t hits = At(send.BATTLE_ATTACK, 0).COUNT + At(send.SKILL_ATTACK, 0).COUNT;
    CountHits(OWN, hits);
    own.Current().HT_POINT = At(send.HEAT_GAUGE, 0).POINT;
    TakePoints(OWN, m_IsQuest ? m_AttackDamageToEnemy : m_AttackDamageToEnemy / 2);
    int32_t defeated = own.status.DEFEATED_COUNT = At(send.TEAM_KILL_UNIT_NUM, 0).NUM;
    SplitPoints(OWN, hits);
    int32_t& left = enemy.status.DEFENSE_UNIT_COUNT;
    if (defeated > left)
        LogWarning("guild war: " + ToText(defeated) + " defeated of " + ToText(left) + " defending units");
    left = std::max(0, left - defeated);
    TakeResult(own.Current(), At(send.RESULT_UNIT_HP, 0), ATTACKER_ID);
    TakeResult(enemy.Current(), At(send.RESULT_UNIT_HP, 1), DEFENDER_ID);
    own.Current().BP_COST = CalcAttackCost();
    LogAttack(GET_LOG::eType::ATTACK, OWN);
    StartChanceTime(OWN);
    SetChance(m_Raids);

    auto recv = Make<STRIKE_END>();
    recv->em = "成功";
    recv->GUILD_LIST = Guilds(OWN);
    recv->RIVAL_POST = GetPost(enemy.Current().USER_ID);
    own.status.IS_GET_GOREI = 0;
    return recv;
}

War::Answer GuildWar::Receive(const BEGIN_ATTACK_CRISIS::ParamaterSend&) {
    const auto& chances = m_Sides[OWN].status.CRISIS;
    SetChance(chances.empty() ? 0 : std::max(0, chances[0].COUNT - 1));
    TakePoints(OWN, m_IsQuest ? m_AttackDamageToBoss : m_AttackDamageToBoss / 2);
    LogAttack(GET_LOG::eType::RAID, OWN);
    sPlayerStatus& user = m_Sides[OWN].Current();
    user.BP_COST = CalcAttackCost();
    user.BP_NOW -= user.BP_COST;
    auto recv = Make<BEGIN_ATTACK_CRISIS>();
    recv->GUILD_LIST = Guilds(OWN);
    return recv;
}

War::Answer GuildWar::Receive(const USE_ABILITY::ParamaterSend& send) {
    return UseOugi(OWN, send.ABILITY_ID, m_Sides[OWN].players[0].USER_ID, false, true);
}

War::Answer GuildWar::UseOugi(int32_t side, int32_t ability, int64_t userId, bool isMission, bool isPlayer) {
    Side &user = m_Sides[side], &other = m_Sides[1 - side];
    auto ougi = m_Rules.Ougi(ability);
    const sOugi* own = isPlayer ? FindOugi(ability) : nullptr;
    bool isOrder = ougi && ougi->order > 0;
    if (isOrder)
        user.status.GOREI_COUNT = std::max(0, user.status.GOREI_COUNT - 1);
    else if (ougi)
        user.Current().HG_NOW = std::max(0, user.Current().HG_NOW - (own ? own->HG : ougi->needPoint));
    if (IsOugiDuring(ability)) {
        int64_t now = m_Rules.Now() / 1000 * 1000;
        user.ougi.push_back({ability, now + OUGI_TIME, now, user.guildId, userId, isOrder ? 1 : GetOugiLevel(ability),
                             user.status.GOREI_COUNT, isOrder ? 2 : 1});
    }

    using LogType = GET_LOG::eType;
    auto& log = AddLog(isMission ? LogType::MISSION : isOrder ? LogType::ORDER : LogType::OUGI, side);
    log.USER_ID = userId;
    log.ESOTERIC_ID = ability;
    log.ESOTERIC_LEVEL = GetOugiLevel(ability);

    auto recv = Make<USE_ABILITY>(false);
    recv->USER_ID = userId;
    recv->ABILITY_ID = ability;
    recv->USER_COUNT = user.status.USER_COUNT;
    recv->DEFENSE_UNIT_COUNT = user.status.DEFENSE_UNIT_COUNT;
    recv->BONUS_TYPE = 1;
    if (isPlayer) {
        recv->ABILITY_LEVEL = GetOugiLevel(ability);
        recv->BONUS_POINT = 876543;
        if (ougi && ougi->isRaid) {
            recv->POINT_GET = m_IsQuest ? other.status.POINT : 98765;
            other.status.POINT = std::max(0, other.status.POINT - recv->POINT_GET);
        }
    } else {
        recv->POINT_GET = side == OWN ? 754 : 1984;
        recv->BONUS_POINT = 543;
    }
    recv->POINT_LIST = {{user.guildId, user.status.POINT}, {other.guildId, other.status.POINT}};
    recv->VARIATION = isOrder ? 2 : isMission ? 3 : 1;
    recv->HG_NOW = user.Current().HG_NOW;
    recv->GOREI_COUNT = user.status.GOREI_COUNT;
    recv->ABILITY_LIST_DURING_ALL = OugiInEffect(side);
    return recv;
}

War::Answer GuildWar::Receive(const GET_UNIT_INFO::ParamaterSend&) {
    auto recv = Make<GET_UNIT_INFO>();
    recv->PLAYER_STATE_LIST = {PlayerState(OWN)};
    return recv;
}

War::Answer GuildWar::Receive(const GET_ABILITY_INFO::ParamaterSend&) {
    auto recv = Make<GET_ABILITY_INFO>(false);
    for (const auto& guild : OugiInEffect(OWN))
        recv->ABILITY_LIST_DURING.insert(recv->ABILITY_LIST_DURING.end(), guild.GUILD_LIST.begin(),
                                         guild.GUILD_LIST.end());
    recv->ABILITY_LIST = m_OugiList;
    return recv;
}

War::Answer GuildWar::Receive(const GET_INFO::ParamaterSend&) {
    auto recv = Make<GET_INFO>();
    recv->GUILD_LIST = Guilds(OWN);
    recv->REPAIR_LIST = {Repair()};
    return recv;
}

War::Answer GuildWar::Receive(const GET_LOG::ParamaterSend&) {
    auto recv = Make<GET_LOG>(false);
    recv->LOG_LIST = m_Log;
    return recv;
}

War::Answer GuildWar::Receive(const GET_SENKYOU::ParamaterSend&) {
    using State = GET_SENKYOU::eState;
    auto recv = Make<GET_SENKYOU>(false);
    for (Side& side : m_Sides) {
        GET_SENKYOU::SENKYOU_DATA& guild = recv->SENKYOU_LIST.emplace_back();
        guild.JOIN_NOW = guild.JOIN_ALL = side.status.USER_COUNT;
        for (const sPlayerStatus& player : side.players) {
            auto stateOf = [&](bool isAttacker, int64_t repairAt, int32_t& now, int32_t& all) -> int32_t {
                int32_t living = 0, units = 0;
                for (const sUnitStatus& unit : player.UNIT_STATUS) {
                    units += (unit.IS_ATTACKER > 0) == isAttacker;
                    living += IsLiving(unit, isAttacker);
                }
                now += living, all += units;
                return repairAt > 0      ? State::RECOVERS
                       : living == units ? State::READY
                       : living          ? State::SOME_DOWN
                                         : State::ALL_DOWN;
            };
            GET_SENKYOU::PLAYER told{player.USER_ID, GetPost(player.USER_ID), m_Earned[player.USER_ID]};
            told.STATE_OFFENSE = stateOf(true, player.REPAIR_AT_OFFENSE, guild.OFFENSE_NOW, guild.OFFENSE_ALL);
            told.STATE_DEFENSE = stateOf(false, player.REPAIR_AT_DEFENSE, guild.DEFENSE_NOW, guild.DEFENSE_ALL);
            told.IS_PROXY = std::ranges::find(m_Proxies, player.USER_ID) != m_Proxies.end();
            guild.PLAYER_LIST.push_back(told);
        }
    }
    return recv;
}

War::Answer GuildWar::Receive(const GET_RETURN_INFO::ParamaterSend& send) {
    bool isKnown = send.TYPE == OWN || send.TYPE == ENEMY;
    // A chance time ends once, however often that is asked.
    if (isKnown && std::exchange(m_Sides[send.TYPE].status.CRISIS_LIMIT_TIME, 0) > 0) {
        HealDefenders(1 - send.TYPE);
        if (send.TYPE == OWN) {
            m_Sides[OWN].status.CRISIS.clear();
        } else {
            m_Sides[OWN].players[0].REPAIR_AT_DEFENSE = 0;
            m_IsReparingDefense = false;
        }
    }
    auto recv = Make<GET_RETURN_INFO>(false);
    recv->TYPE = send.TYPE;
    recv->GUILD_LIST = Guilds(OWN);
    if (isKnown) recv->GUILD_LIST[static_cast<size_t>(send.TYPE)].IS_FINISHED_CRISIS = 1;
    recv->REPAIR_LIST = {Repair()};
    return recv;
}

War::Answer GuildWar::Receive(const RUN_RECOVERY::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    auto recv = Make<RUN_RECOVERY>();
    int64_t end = m_Rules.Now() / 1000 * 1000 + RECOVERY_TIME;
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE) {
        // Who recovers does not defend.
        own.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN) - GetActiveDefenseUnitCount(own.Current());
        recv->REPAIR_AT = own.Current().REPAIR_AT_DEFENSE = end;
        m_IsReparingDefense = true;
    } else if (send.TARGET == EnGvGRecoveryTarget::ATTACK) {
        recv->REPAIR_AT = own.Current().REPAIR_AT_OFFENSE = end;
        m_IsReparingOffense = true;
    }
    recv->USER_ID = own.Current().USER_ID;
    recv->TARGET = send.TARGET;
    recv->IS_REPAIRING = recv->IS_REPAIR_START = 1;
    recv->USER_COUNT = own.status.USER_COUNT;
    recv->DEFENSE_UNIT_COUNT = own.status.DEFENSE_UNIT_COUNT;
    return recv;
}

namespace {
void TellPlayer(auto& recv, GuildWar::Side& own, const sPlayerStatus& state, int32_t target) {
    recv.USER_ID = own.Current().USER_ID;
    recv.TARGET = target;
    recv.USER_COUNT = own.status.USER_COUNT;
    recv.DEFENSE_UNIT_COUNT = own.status.DEFENSE_UNIT_COUNT;
    recv.PLAYER_STATE_LIST = {state};
}
}  // namespace

War::Answer GuildWar::Receive(const GET_COMPLETE_RECOVERY::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    sPlayerStatus& player = own.Current();
    // Who asks again because the answer was lost has recovered already.
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE && std::exchange(m_IsReparingDefense, false)) {
        Heal(player, false);
        player.REPAIR_AT_DEFENSE = 0;
        own.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN);
    } else if (send.TARGET == EnGvGRecoveryTarget::ATTACK && std::exchange(m_IsReparingOffense, false)) {
        Heal(player, true);
        player.REPAIR_AT_OFFENSE = 0;
        int32_t bp = ToInt(m_Rules.recoveryRate * static_cast<float>(player.BP_MAX) + 0.5f);
        player.BP_NOW = std::min(player.BP_NOW + bp, player.BP_MAX);
    }
    auto recv = Make<GET_COMPLETE_RECOVERY>();
    recv->IS_REPAIR_FINISHED = recv->IS_REPAIR_FINISH = 1;
    TellPlayer(*recv, own, PlayerState(OWN), send.TARGET);
    return recv;
}

War::Answer GuildWar::Receive(const GET_STOP_RECOVERY::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE) {
        own.Current().REPAIR_AT_DEFENSE = 0;
        m_IsReparingDefense = false;
        own.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN);
    } else if (send.TARGET == EnGvGRecoveryTarget::ATTACK) {
        own.Current().REPAIR_AT_OFFENSE = 0;
        m_IsReparingOffense = false;
    }
    auto recv = Make<GET_STOP_RECOVERY>();
    recv->IS_REPAIR_STOP = 1;
    TellPlayer(*recv, own, PlayerState(OWN), send.TARGET);
    return recv;
}

War::Answer GuildWar::Receive(const RUN_REVIVAL_WITH_BP::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    sPlayerStatus& user = own.players[0];
    int32_t all = 0;
    for (const sUnitStatus& unit : user.UNIT_STATUS)
        if (unit.IS_ATTACKER > 0) all += m_Rules.NeedBp(CharaOf(unit));
    // The screen shows the cost worked out in the same way.
    int32_t cost = ToInt((static_cast<float>(all) + 0.5f) * (static_cast<float>(m_Rules.revivalPercent) * 0.01f));
    if (user.BP_NOW >= cost) {
        user.BP_NOW -= cost;
        Heal(user, true);
        own.current = 0;
    }
    auto recv = Make<RUN_REVIVAL_WITH_BP>();
    TellPlayer(*recv, own, PlayerState(OWN), send.TARGET);
    return recv;
}

// What the other members do.

std::optional<size_t> GuildWar::Draw(int32_t side, eTask task) {
    std::vector<size_t> able;
    for (size_t i = side == OWN; i < m_Sides[side].players.size(); ++i) {
        if (side == ENEMY && task == DEFENDS && m_Rival == i) continue;
        const sPlayerStatus& player = m_Sides[side].players[i];
        if (task == ATTACKS ? HasLiving<true>(player) : HasLiving<false>(player)) able.push_back(i);
    }
    if (able.empty()) return {};
    return able[static_cast<size_t>(m_Rules.Random(static_cast<int32_t>(able.size())))];
}

War::Answer GuildWar::Strike(int32_t attacker, size_t who, size_t target, int32_t damage, int32_t points,
                             int32_t chain) {
    Side &from = m_Sides[attacker], &to = m_Sides[1 - attacker];
    from.current = who;
    to.current = target;
    int32_t defeated = 0;
    for (sUnitStatus& unit : to.Current().UNIT_STATUS) {
        if (!IsLiving(unit, false)) continue;
        if (from.strike) damage = ToInt(static_cast<float>(unit.HP_MAX) * from.strike->share) + 1;
        unit.HP_NOW = std::max(0, unit.HP_NOW - damage);
        defeated += unit.HP_NOW == 0;
    }
    to.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(1 - attacker);
    TakePoints(attacker, from.strike ? from.strike->points : points);
    from.status.DEFEATED_COUNT = defeated;
    CountHits(attacker, chain);
    if (attacker == OWN) {
        SetChance(m_Raids);
    } else if (target == 0 && !HasLiving<false>(to.Current())) {
        to.Current().REPAIR_AT_DEFENSE = m_Rules.Now() / 1000 * 1000 + RECOVERY_TIME;
        m_IsReparingDefense = true;
    }
    LogAttack(GET_LOG::eType::ATTACK, attacker);
    StartChanceTime(attacker);

    auto recv = Make<STRIKE_END>();
    recv->em = "成功";
    recv->GUILD_LIST = Guilds(attacker);
    recv->RIVAL_POST = GetPost(to.Current().USER_ID);
    m_Sides[OWN].current = 0;
    from.status.IS_GET_GOREI = 0;
    return recv;
}

War::Answer GuildWar::Raid(int32_t side) {
    auto who = Draw(side, ATTACKS);
    if (!who) return {};
    m_Sides[side].current = *who;
    TakePoints(side, m_Sides[side].strike ? m_Sides[side].strike->points : 103);
    LogAttack(GET_LOG::eType::RAID, side);
    auto recv = Make<BEGIN_ATTACK_CRISIS>();
    recv->GUILD_LIST = Guilds(side);
    m_Sides[OWN].current = 0;
    return recv;
}

War::Answer GuildWar::Act(int32_t action) {
    switch (action) {
        case eWarAction::ENEMY_STRIKES_USER: {
            if (m_IsReparingDefense || !HasLiving<false>(m_Sides[OWN].players[0])) return {};
            auto who = Draw(ENEMY, ATTACKS);
            return who ? Strike(ENEMY, *who, 0, 1000, 312, 27) : Answer();
        }
        case eWarAction::ENEMY_STRIKES_FRIEND: {
            auto target = Draw(OWN, DEFENDS);
            auto who = target ? Draw(ENEMY, ATTACKS) : std::nullopt;
            return who ? Strike(ENEMY, *who, *target, 3000, 287, 13) : Answer();
        }
        case eWarAction::FRIEND_STRIKES: {
            if (GetActiveDefenseUnitCount(ENEMY) == 0) return {};
            auto who = Draw(OWN, ATTACKS);
            auto target = who ? Draw(ENEMY, DEFENDS) : std::nullopt;
            return target ? Strike(OWN, *who, *target, 3000, 135, 18) : Answer();
        }
        case eWarAction::ENEMY_RAIDS:
            return Raid(ENEMY);
        case eWarAction::FRIEND_RAIDS:
            return Raid(OWN);
        case eWarAction::ENEMY_USES_OUGI:
        case eWarAction::FRIEND_USES_OUGI: {
            int32_t side = action == eWarAction::ENEMY_USES_OUGI ? ENEMY : OWN;
            auto who = Draw(side, ATTACKS);
            if (!who) return {};
            m_Sides[side].current = *who;
            auto recv =
                UseOugi(side, side == ENEMY ? ENEMY_OUGI : FRIEND_OUGI, m_Sides[side].Current().USER_ID, false, false);
            m_Sides[OWN].current = 0;
            return recv;
        }
    }
    return {};
}

War::Answer GuildWar::CompleteMission(int32_t side, size_t who) {
    if (side == ENEMY || who > 0) m_Sides[ENEMY].current = 0;
    who = std::min(who, m_Sides[side].players.size() - 1);
    return UseOugi(side, m_Rules.missionOugi, m_Sides[side].players[who].USER_ID, true, side == OWN);
}
}  // namespace GvG
