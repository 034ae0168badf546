#include "features/gvg/core/GuildWar.h"

#include <algorithm>
#include <numeric>

#include "battle/core/BtlMasterEnums.h"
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
bool IsHurt(const sUnitStatus& attacker) { return attacker.IS_ATTACKER > 0 && attacker.HP_NOW < attacker.HP_MAX; }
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
      m_Kind(plan.kind),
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
        m_Sides[side].worth = from.worth;
        sGuildStatus& status = m_Sides[side].status;
        status.CHAIN_RATE = 100;
        status.RANK = from.rank;
        status.POINT = from.point;
        status.POINT_MAX = from.pointMax;
        status.GOREI_COUNT = from.goreiCount;
        status.USER_COUNT = static_cast<int32_t>(from.members.size()) + (side == OWN);
        status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(side);
        if (EarnsOrders(side)) status.GOREI_COUNTER = m_Rules.goreiCountUp;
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
        int32_t hp = unit.hp > 0 ? unit.hp : m_Rules.Hp(unit.chara, unit.level);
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

int32_t GuildWar::CalcCost(bool isAttacker) const {
    int32_t cost = 0;
    for (const sUnitStatus& unit : m_Sides[OWN].players[0].UNIT_STATUS)
        if ((unit.IS_ATTACKER > 0) == isAttacker) cost += m_Rules.NeedBp(CharaOf(unit));
    return cost;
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
    using Eff = eOugiEffType;
    constexpr int32_t LASTING[] = {
        Eff::BTL_PARAM_ATK, Eff::BTL_PARAM_DEF, Eff::KACHIKOMI_ATK, Eff::POINT_UP, Eff::BTL_POINT_UP,
        Eff::BTL_PARAM_ATK_DEF, Eff::BASE_DEF_IN_CHANCE_TIME, Eff::COERCION, Eff::BTL_PARAM_ATK_DEF_SPD, Eff::DRAW_IN,
        Eff::COMBO_UP, Eff::BTL_PARAM_ATK2, Eff::BTL_PARAM_DEF2, Eff::BTL_PARAM_ATK_DEF2, Eff::BTL_PARAM_DEF_DOWN,
        // nobody has these yet
        4, 10, 15, 17, 18, 19, 23};
    auto ougi = m_Rules.Ougi(ability);
    return ougi && std::ranges::count(LASTING, ougi->effectType);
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

std::vector<sOugiDuring> GuildWar::OugiFor(int32_t side, const sPlayerStatus& player) const {
    auto list = m_Sides[side].ougi;
    std::erase_if(list, [&](const sOugiDuring& ougi) {
        const auto art = m_Rules.Ougi(ougi.ABILITY_ID);
        return ougi.GetTimeLimitSeconds() < m_Rules.Now() / 1000 ||
               (art && !art->isForAll && ougi.USER_ID != player.USER_ID);
    });
    return list;
}

ReplyList<sOugiDuringGuildList> GuildWar::OugiInEffect(int32_t first) {
    DropEndedOugi();
    return {{m_Sides[first].ougi}, {m_Sides[1 - first].ougi}};
}

sRepairInfo GuildWar::Repair() const {
    const sPlayerStatus& user = m_Sides[OWN].players[0];
    return {user.REPAIR_AT_OFFENSE > 0, user.REPAIR_AT_DEFENSE > 0, user.REPAIR_AT_OFFENSE, user.REPAIR_AT_DEFENSE};
}

// What happens to both guilds.

void GuildWar::TakePoints(int32_t attacker, int32_t points, eWarLoss how) {
    // A special move says what it takes.
    if (how != eWarLoss::OUGI) points = points * m_Sides[attacker].status.CHAIN_RATE / 100;
    points = points * m_Sides[attacker].worth[how] / 100;
    m_Sides[attacker].status.POINT_GET = points;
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
    const int32_t before = std::exchange(guild.CHAIN_COUNT, guild.CHAIN_COUNT + hits);
    for (auto [count, rate] : m_Rules.chainRates)
        if (before < count && guild.CHAIN_COUNT >= count) {
            guild.CHAIN_RATE = rate;
            guild.IS_POINT_UP = 1;
            auto& log = AddLog(GET_LOG::eType::POINT_UP, side);
            log.COMBO_COUNT = guild.CHAIN_COUNT;
            log.ACHIEVEMENT = rate - 100;
        }
    if (!EarnsOrders(side)) return;
    guild.GOREI_COUNTER -= hits;
    if (guild.GOREI_COUNTER >= 1) return;
    guild.GOREI_COUNTER += m_Rules.goreiCountUp;
    ++guild.GOREI_COUNT;
    guild.IS_GET_GOREI = 1;
    AddLog(GET_LOG::eType::ORDER_GOT, side);
}
int32_t GuildWar::Damage(int32_t points) const { return m_Kind == eWarKind::PRACTICE ? points / 2 : points; }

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
        for (const sOugiDuring& ougi : OugiFor(team, side.Current()))
            guild.OUGI.push_back({ougi.ABILITY_ID, static_cast<int32_t>(ougi.LEVEL)});
        recv->SET_UNIT_DATA_3.push_back(std::move(guild));
    }
    return recv;
}

War::Answer GuildWar::Receive(const STRIKE_END::ParamaterSend& send) {
    Side &own = m_Sides[OWN], &enemy = m_Sides[ENEMY];
    sPlayerStatus& user = own.Current();
    enemy.current = std::exchange(m_Rival, {}).value_or(enemy.current);
    const int32_t defeated = At(send.TEAM_KILL_UNIT_NUM, 0).NUM;
    int32_t& left = enemy.status.DEFENSE_UNIT_COUNT;
    if (defeated > left)
        LogWarning("guild war: " + ToText(defeated) + " defeated of " + ToText(left) + " defending units");
    left = std::max(0, left - defeated);
    TakeResult(user, At(send.RESULT_UNIT_HP, 0), ATTACKER_ID);
    TakeResult(enemy.Current(), At(send.RESULT_UNIT_HP, 1), DEFENDER_ID);
    user.BP_COST = CalcAttackCost();
    user.HT_POINT = At(send.HEAT_GAUGE, 0).POINT;
    user.HG_NOW = std::min(user.HG_NOW + m_Rules.strikeHeat, user.HG_MAX);
    return EndStrike(OWN, Damage(m_AttackDamageToEnemy),
                     At(send.BATTLE_ATTACK, 0).COUNT + At(send.SKILL_ATTACK, 0).COUNT, defeated);
}

// What any strike brings, once it is known who fell.
War::Answer GuildWar::EndStrike(int32_t side, int32_t points, int32_t hits, int32_t defeated) {
    sGuildStatus& guild = m_Sides[side].status;
    guild.DEFEATED_COUNT = defeated;
    guild.DEFEATED_COUNT_TOTAL += defeated;
    CountHits(side, hits);
    TakePoints(side, points, eWarLoss::STRIKE);
    SplitPoints(side, hits);
    LogAttack(GET_LOG::eType::ATTACK, side);
    StartChanceTime(side);
    if (side == OWN) SetChance(m_Raids);

    auto recv = Make<STRIKE_END>();
    recv->em = "成功";
    recv->GUILD_LIST = Guilds(side);
    recv->RIVAL_POST = GetPost(m_Sides[1 - side].Current().USER_ID);
    m_Sides[OWN].current = 0;
    guild.IS_GET_GOREI = guild.IS_POINT_UP = 0;
    return recv;
}

War::Answer GuildWar::Receive(const BEGIN_ATTACK_CRISIS::ParamaterSend&) {
    const auto& chances = m_Sides[OWN].status.CRISIS;
    SetChance(chances.empty() ? 0 : std::max(0, chances[0].COUNT - 1));
    sPlayerStatus& user = m_Sides[OWN].Current();
    user.HG_NOW = std::min(user.HG_NOW + m_Rules.raidHeat, user.HG_MAX);
    user.BP_COST = CalcAttackCost();
    user.BP_NOW -= user.BP_COST;
    return Raid(OWN, 0, Damage(m_AttackDamageToBoss));
}

War::Answer GuildWar::Receive(const USE_ABILITY::ParamaterSend& send) {
    return UseOugi(OWN, 0, send.ABILITY_ID, GetOugiLevel(send.ABILITY_ID));
}

War::Answer GuildWar::UseOugi(int32_t side, size_t who, int32_t ability, int32_t level, bool isMission) {
    Side &user = m_Sides[side], &other = m_Sides[1 - side];
    user.current = who;
    const int64_t userId = user.Current().USER_ID;
    const auto ougi = m_Rules.Ougi(ability);
    const bool isOrder = ougi && ougi->order > 0, isPlayer = side == OWN && who == 0,
               isBattle = m_Kind == eWarKind::BATTLE;
    if (isOrder) {
        user.status.GOREI_COUNT = std::max(0, user.status.GOREI_COUNT - (isBattle ? ougi->needPoint : 1));
    } else if (ougi) {
        const sOugi* own = isPlayer ? FindOugi(ability) : nullptr;
        user.Current().HG_NOW = std::max(0, user.Current().HG_NOW - (own ? own->HG : ougi->needPoint));
    }
    if (IsOugiDuring(ability)) {
        int64_t now = m_Rules.Now() / 1000 * 1000;
        user.ougi.push_back({ability, now + OUGI_TIME, now, user.guildId, userId, isOrder ? 1 : std::max(level, 1),
                             user.status.GOREI_COUNT, isOrder ? 2 : 1});
    }

    using LogType = GET_LOG::eType;
    auto& log = AddLog(isMission ? LogType::MISSION : isOrder ? LogType::ORDER : LogType::OUGI, side);
    log.USER_ID = userId;
    log.ESOTERIC_ID = ability;
    log.ESOTERIC_LEVEL = std::max(level, 1);

    auto recv = Make<USE_ABILITY>(false);
    recv->USER_ID = userId;
    recv->ABILITY_ID = ability;
    recv->ABILITY_LEVEL = level;
    recv->USER_COUNT = user.status.USER_COUNT;
    recv->DEFENSE_UNIT_COUNT = user.status.DEFENSE_UNIT_COUNT;
    recv->BONUS_TYPE = eWarBonus::NONE;
    if (!isBattle) {
        const bool isOwn = side == OWN && (who == 0 || isMission);
        recv->POINT_GET = isOwn ? 0 : side == OWN ? 754 : 1984;
        recv->BONUS_POINT = isOwn ? 876543 : 543;
    }
    if (ougi && ougi->isRaid && (isBattle || isPlayer)) {
        constexpr int32_t IN_PRACTICE = 98765;
        TakePoints(side,
                   isBattle                    ? ougi->values[static_cast<size_t>(std::clamp(level, 1, 10) - 1)]
                   : m_Kind == eWarKind::QUEST ? other.status.POINT
                                               : IN_PRACTICE,
                   eWarLoss::OUGI);
        recv->POINT_GET = log.POINT = user.status.POINT_GET;
    }
    recv->POINT_LIST = {{user.guildId, user.status.POINT}, {other.guildId, other.status.POINT}};
    recv->VARIATION = isOrder ? 2 : isMission ? 3 : 1;
    recv->HG_NOW = user.Current().HG_NOW;
    recv->GOREI_COUNT = user.status.GOREI_COUNT;
    recv->ABILITY_LIST_DURING_ALL = OugiInEffect(side);
    m_Sides[OWN].current = 0;
    return recv;
}

War::Answer GuildWar::Receive(const GET_UNIT_INFO::ParamaterSend&) {
    auto recv = Make<GET_UNIT_INFO>();
    recv->PLAYER_STATE_LIST = {PlayerState(OWN)};
    return recv;
}

War::Answer GuildWar::Receive(const GET_ABILITY_INFO::ParamaterSend&) {
    auto recv = Make<GET_ABILITY_INFO>(false);
    for (int32_t side : {OWN, ENEMY})
        std::ranges::copy(OugiFor(side, m_Sides[OWN].players[0]), std::back_inserter(recv->ABILITY_LIST_DURING));
    recv->ABILITY_LIST = m_OugiList;
    std::map<int32_t, int32_t> orders;
    for (const auto& line : m_Log)
        if (line.TYPE == GET_LOG::eType::ORDER && line.GUILD_ID == m_Sides[OWN].guildId) ++orders[line.ESOTERIC_ID];
    for (auto [order, count] : orders) recv->USED_ABILITY_LIST.push_back({order, 2, count});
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
    std::map<int64_t, int32_t> earned;
    for (const auto& line : m_Log) earned[line.USER_ID] += line.POINT;
    for (Side& side : m_Sides) {
        GET_SENKYOU::SENKYOU_DATA& guild = recv->SENKYOU_LIST.emplace_back();
        guild.JOIN_NOW = side.status.USER_COUNT;
        guild.JOIN_ALL = std::max(guild.JOIN_NOW, static_cast<int32_t>(side.players.size()));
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
            GET_SENKYOU::PLAYER told{player.USER_ID, GetPost(player.USER_ID), earned[player.USER_ID]};
            told.STATE_OFFENSE = stateOf(true, player.REPAIR_AT_OFFENSE, guild.OFFENSE_NOW, guild.OFFENSE_ALL);
            told.STATE_DEFENSE = stateOf(false, player.REPAIR_AT_DEFENSE, guild.DEFENSE_NOW, guild.DEFENSE_ALL);
            told.IS_PROXY = IsProxy(player.USER_ID);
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
        if (send.TYPE == OWN)
            m_Sides[OWN].status.CRISIS.clear();
        else
            m_Sides[OWN].players[0].REPAIR_AT_DEFENSE = 0;
    }
    auto recv = Make<GET_RETURN_INFO>(false);
    recv->TYPE = send.TYPE;
    recv->GUILD_LIST = Guilds(OWN);
    if (isKnown) recv->GUILD_LIST[static_cast<size_t>(send.TYPE)].IS_FINISHED_CRISIS = 1;
    recv->REPAIR_LIST = {Repair()};
    return recv;
}

// In a quest time stands still, so nobody would ever have rested.
int64_t GuildWar::RestedAt() const {
    return m_Rules.Now() / 1000 * 1000 + (m_Kind == eWarKind::QUEST ? 0 : RECOVERY_TIME);
}

War::Answer GuildWar::Receive(const RUN_RECOVERY::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    auto recv = Make<RUN_RECOVERY>();
    const int64_t end = RestedAt();
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE) {
        // Who recovers does not defend.
        own.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN) - GetActiveDefenseUnitCount(own.Current());
        recv->REPAIR_AT = own.Current().REPAIR_AT_DEFENSE = end;
    } else if (send.TARGET == EnGvGRecoveryTarget::ATTACK) {
        recv->REPAIR_AT = own.Current().REPAIR_AT_OFFENSE = end;
    }
    recv->USER_ID = own.Current().USER_ID;
    recv->TARGET = send.TARGET;
    recv->IS_REPAIRING = recv->IS_REPAIR_START = 1;
    recv->USER_COUNT = own.status.USER_COUNT;
    recv->DEFENSE_UNIT_COUNT = own.status.DEFENSE_UNIT_COUNT;
    return recv;
}

namespace {
void TellPlayer(auto& recv, GuildWar::Side& side, const sPlayerStatus& state, int32_t target) {
    recv.USER_ID = side.Current().USER_ID;
    recv.TARGET = target;
    recv.USER_COUNT = side.status.USER_COUNT;
    recv.DEFENSE_UNIT_COUNT = side.status.DEFENSE_UNIT_COUNT;
    recv.PLAYER_STATE_LIST = {state};
}
}  // namespace

War::Answer GuildWar::Receive(const GET_COMPLETE_RECOVERY::ParamaterSend& send) {
    sPlayerStatus& player = m_Sides[OWN].players[0];
    // Who asks again because the answer was lost has recovered already.
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE && std::exchange(player.REPAIR_AT_DEFENSE, 0) > 0)
        return Recover(OWN, 0);
    if (send.TARGET == EnGvGRecoveryTarget::ATTACK && std::exchange(player.REPAIR_AT_OFFENSE, 0) > 0) {
        Heal(player, true);
        int32_t bp = ToInt(m_Rules.recoveryRate * static_cast<float>(player.BP_MAX) + 0.5f);
        player.BP_NOW = std::min(player.BP_NOW + bp, m_Kind == eWarKind::BATTLE ? MOST_BP : player.BP_MAX);
    }
    return TellRecovered(OWN, send.TARGET);
}
War::Answer GuildWar::TellRecovered(int32_t side, int32_t target) {
    auto recv = Make<GET_COMPLETE_RECOVERY>();
    recv->IS_REPAIR_FINISHED = recv->IS_REPAIR_FINISH = 1;
    TellPlayer(*recv, m_Sides[side], PlayerState(side), target);
    m_Sides[OWN].current = 0;
    return recv;
}

War::Answer GuildWar::Receive(const GET_STOP_RECOVERY::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    if (send.TARGET == EnGvGRecoveryTarget::DEFENCE) {
        own.Current().REPAIR_AT_DEFENSE = 0;
        own.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN);
    } else if (send.TARGET == EnGvGRecoveryTarget::ATTACK) {
        own.Current().REPAIR_AT_OFFENSE = 0;
    }
    auto recv = Make<GET_STOP_RECOVERY>();
    recv->IS_REPAIR_STOP = 1;
    TellPlayer(*recv, own, PlayerState(OWN), send.TARGET);
    return recv;
}

War::Answer GuildWar::Receive(const RUN_REVIVAL_WITH_BP::ParamaterSend& send) {
    Side& own = m_Sides[OWN];
    sPlayerStatus& user = own.players[0];
    // The screen shows the cost worked out in the same way.
    int32_t cost =
        ToInt((static_cast<float>(CalcCost(true)) + 0.5f) * (static_cast<float>(m_Rules.revivalPercent) * 0.01f));
    if (user.BP_NOW >= cost && std::ranges::any_of(user.UNIT_STATUS, IsHurt)) {  // not for a second touch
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

War::Answer GuildWar::Strike(int32_t side, size_t who, size_t target, int32_t damage, int32_t points, int32_t hits) {
    m_Sides[side].current = who;
    m_Sides[1 - side].current = target;
    int32_t defeated = 0;
    for (sUnitStatus& unit : m_Sides[1 - side].Current().UNIT_STATUS) {
        if (!IsLiving(unit, false)) continue;
        unit.HP_NOW = std::max(0, unit.HP_NOW - damage);
        defeated += unit.HP_NOW == 0;
    }
    return EndOthersStrike(side, points, hits, defeated);
}

War::Answer GuildWar::Strike(int32_t side, const WarStrike& strike) {
    sPlayerStatus &from = m_Sides[side].players[strike.who], &to = m_Sides[1 - side].players[strike.target];
    m_Sides[side].current = strike.who;
    m_Sides[1 - side].current = strike.target;
    int32_t defeated = 0;
    for (sUnitStatus& unit : to.UNIT_STATUS) {
        if (!IsLiving(unit, false)) continue;
        const bool falls = defeated < strike.defeats;
        unit.HP_NOW = falls ? 0 : std::max(1, unit.HP_NOW - unit.HP_MAX / 5);
        defeated += falls;
    }
    for (sUnitStatus& unit : from.UNIT_STATUS)
        if (strike.isBeaten && unit.IS_ATTACKER > 0) unit.HP_NOW = 0;
    const Answer answer = EndOthersStrike(side, strike.points, strike.hits, defeated);
    Heal(from, true);  // until his next turn
    return answer;
}

War::Answer GuildWar::EndOthersStrike(int32_t side, int32_t points, int32_t hits, int32_t defeated) {
    Side& to = m_Sides[1 - side];
    to.status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(1 - side);
    if (side == ENEMY && to.current == 0 && !HasLiving<false>(to.Current()))
        to.Current().REPAIR_AT_DEFENSE = RestedAt();
    return EndStrike(side, points, hits, defeated);
}

War::Answer GuildWar::Raid(int32_t side, size_t who, int32_t points) {
    m_Sides[side].current = who;
    TakePoints(side, points, eWarLoss::RAID);
    LogAttack(GET_LOG::eType::RAID, side);
    auto recv = Make<BEGIN_ATTACK_CRISIS>();
    recv->GUILD_LIST = Guilds(side);
    m_Sides[OWN].current = 0;
    return recv;
}

War::Answer GuildWar::Join(int32_t side, size_t who) {
    const int64_t userId = m_Sides[side].players[who].USER_ID;
    ++m_Sides[side].status.USER_COUNT;
    AddLog(GET_LOG::eType::JOIN, side).USER_ID = userId;
    auto recv = Make<GET_JOIN>();
    recv->USER_ID = userId;
    recv->POST = GetPost(userId);
    return recv;
}

War::Answer GuildWar::Recover(int32_t side, size_t who) {
    m_Sides[side].current = who;
    Heal(m_Sides[side].Current(), false);
    m_Sides[side].status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(side);
    return TellRecovered(side, EnGvGRecoveryTarget::DEFENCE);
}

bool GuildWar::IsProxy(int64_t userId) const { return std::ranges::find(m_Proxies, userId) != m_Proxies.end(); }
bool GuildWar::CanDefend(int32_t side, size_t who) const {
    const sPlayerStatus& player = m_Sides[side].players[who];
    return player.REPAIR_AT_DEFENSE == 0 && HasLiving<false>(player);
}

War::Answer GuildWar::Act(int32_t action) {
    switch (action) {
        case eWarAction::ENEMY_STRIKES_USER: {
            if (!CanDefend(OWN, 0)) return {};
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
        case eWarAction::FRIEND_RAIDS: {
            const int32_t side = action == eWarAction::ENEMY_RAIDS ? ENEMY : OWN;
            auto who = Draw(side, ATTACKS);
            return who ? Raid(side, *who, 103) : Answer();
        }
        case eWarAction::ENEMY_USES_OUGI:
        case eWarAction::FRIEND_USES_OUGI: {
            const int32_t side = action == eWarAction::ENEMY_USES_OUGI ? ENEMY : OWN;
            auto who = Draw(side, ATTACKS);
            return who ? UseOugi(side, *who, side == ENEMY ? ENEMY_OUGI : FRIEND_OUGI, 0) : Answer();
        }
    }
    return {};
}

War::Answer GuildWar::CompleteMission(int32_t side, size_t who, int32_t bonus) {
    if (side == ENEMY || who > 0) m_Sides[ENEMY].current = 0;
    who = std::min(who, m_Sides[side].players.size() - 1);
    if (side == OWN) {
        sPlayerStatus& user = m_Sides[OWN].players[0];
        const bool isAll = bonus == eWarBonus::EVERYTHING;
        if (isAll || bonus == eWarBonus::COST) user.BP_NOW = std::max(user.BP_NOW, user.BP_MAX);
        if (isAll || bonus == eWarBonus::HEAT) user.HG_NOW = user.HG_MAX;
        if (isAll || bonus == eWarBonus::UNITS) {
            Heal(user, true), Heal(user, false);
            user.REPAIR_AT_OFFENSE = user.REPAIR_AT_DEFENSE = 0;
            m_Sides[OWN].status.DEFENSE_UNIT_COUNT = GetActiveDefenseUnitCount(OWN);
        }
    }
    const Answer answer = UseOugi(side, who, m_Rules.missionOugi, 1, true);
    static_cast<USE_ABILITY::ParamaterRecv&>(*answer).BONUS_TYPE = bonus;
    return answer;
}
}  // namespace GvG
