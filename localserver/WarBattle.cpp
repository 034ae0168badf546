#include "localserver/WarBattle.h"

#include <algorithm>

#include "battle/core/BtlMasterEnums.h"
#include "engine/base/Number.h"
#include "localserver/CardFigures.h"
#include "localserver/ChatRules.h"
#include "localserver/GuildState.h"

using namespace GvG;

namespace {
constexpr int32_t OWN = GuildWar::OWN, ENEMY = GuildWar::ENEMY;
constexpr int32_t MISSION_OUGI = 12, RAID_OUGI = 13, NO_RAIDS = 125;
constexpr double MOVE_SEC = 6;  // both guilds take turns

template <class T>
Json ToJson(const T& record) {
    return Json::Parse(WriteJson(record));
}

// --- Who fights

// With its supports, what it wears and the guild's rank: with less than the fight reckons it would begin it wounded.
int32_t HpOf(GameServer& server, const Json& card) {
    using namespace CardFigures;
    const int32_t hp = Own(server, card, HP) + BySupports(server, card, HP), worn = ByEquip(server, card, HP, hp);
    const int64_t percent = 100 + WarDay::OfRank(server, GuildState::OwnGuild(server), WarDay::HP);
    return ToInt(static_cast<float>(percent) * static_cast<float>(hp + worn) / 100.0f + 0.5f);
}

std::vector<WarUnit> PlayersUnits(GameServer& server) {
    const Json decks = WarDay::Decks(server)[0], cards = Belongings::Get(server, "userCharaList");
    std::vector<WarUnit> units;
    for (auto& deck : decks["corpsList"].Items())
        for (int64_t place = 1; place <= 10 && deck["corpsNo"].AsLong() == decks["activeNo"].AsLong(); ++place) {
            const int64_t id = deck["ucharaId" + ToText(place)].AsLong();
            auto card =
                std::ranges::find_if(cards.Items(), [&](auto& one) { return one["userCharaId"].AsLong() == id; });
            if (id > 0 && card != cards.Items().end())
                units.push_back({static_cast<int32_t>((*card)["mCharaId"].AsLong()),
                                 static_cast<int32_t>((*card)["level"].AsLong()), place <= 5, id, HpOf(server, *card)});
        }
    return units;
}

// The deck's special moves, of each card the one that is switched on: who has the same one adds to its level.
std::vector<sOugi> PlayersMoves(GameServer& server, const std::vector<WarUnit>& units) {
    constexpr int64_t HIGHEST = 5;
    std::map<int32_t, int64_t> levels;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& unit : units) {
        auto card =
            std::ranges::find_if(cards.Items(), [&](auto& one) { return one["userCharaId"].AsLong() == unit.card; });
        const bool second = (*card)["secretSkill2EnableFlg"].AsLong() > 0,
                   extra = !second && (*card)["extraSkillList"]["secretSkillLv"].AsLong() > 0;
        const int64_t told = (*card)["normalSkillList"][second ? "secretSkill2Lv" : "secretSkillLv"].AsLong(),
                      level = std::max<int64_t>(told, 1);
        const auto arts = server.Table(extra ? "m_character_extra_skill_int" : "m_character_int").Find(unit.chara);
        int64_t& sum = levels[arts[second ? "OUGI_2_ID" : "OUGI"]];
        sum = sum == 0 ? level : std::min(sum + level, HIGHEST);
    }
    std::vector<sOugi> moves;
    for (auto [id, level] : levels)
        if (auto row = server.Table("m_secret_int").Find(id); row && id > 0)
            moves.push_back({id, row[("POINT_" + ToText(level)).c_str()], static_cast<int32_t>(level), 0});
    return moves;
}

// The others are as strong as a player bears who strikes one after the other: half as strong as his best cards, whether
// he uses them or not, so that a good deck shows. None of their characters costs more than his.
struct Strength {
    int32_t level = 1, cost = 0;
};
Strength StrengthOfOthers(GameServer& server, const std::vector<WarUnit>& units) {
    constexpr size_t DECK = 10;
    std::vector<int64_t> levels;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& card : cards.Items()) levels.push_back(card["level"].AsLong());
    std::ranges::sort(levels, std::greater());
    levels.resize(DECK);
    int64_t sum = 0;
    for (int64_t level : levels) sum += level;
    Strength others{static_cast<int32_t>(std::max<int64_t>(sum / (2 * DECK), 1))};
    for (auto& unit : units)
        if (unit.isAttacker)
            others.cost = std::max(others.cost, server.Table("m_character_int").Find(unit.chara)["COST"]);
    return others;
}

WarSide Side(GameServer& server, int64_t guildId, int64_t points, size_t most, Strength strength) {
    constexpr int64_t DAY_MINUTES = 24 * 60;  // who has not come for so long does not enter himself
    const Json guild = GuildState::Guild(server, guildId);
    WarSide side;
    side.guildId = guildId;
    side.rank = static_cast<int32_t>(guild["guildRank"].AsLong());
    side.point = static_cast<int32_t>(points);
    side.pointMax = static_cast<int32_t>(WarDay::PointsOf(server, guildId));
    side.goreiCount = static_cast<int32_t>(WarDay::Orders(server, guildId));
    std::vector<int32_t> cheap;
    for (auto row : server.Table("m_character_int"))
        if (row["BOOK_NO"] > 0 && row["COST"] <= strength.cost) cheap.push_back(row["ID"]);
    auto people = People::Members(server, guildId);
    people.resize(std::min(people.size(), most));
    std::ranges::reverse(people);  // those who lead stand at the back
    for (auto& person : people) {
        WarMember& member = side.members.emplace_back();
        member.userId = person["userId"].AsLong();
        member.post = static_cast<int32_t>(person["post"].AsLong());
        member.isProxy = person["minutesAgo"].AsLong() > DAY_MINUTES;
        for (bool attacks : {true, false})
            for (auto& unit : person["corps"].Items()) {
                auto chara = static_cast<int32_t>(unit["mCharaId"].AsLong());
                const auto fits = [&](int32_t one) {
                    return server.Table("m_character_int").Find(one)["COST"] <= strength.cost &&
                           std::ranges::none_of(member.units, [&](const WarUnit& other) {
                               return other.chara == one && other.isAttacker == attacks;
                           });
                };
                for (size_t i = 0; i < cheap.size() && !fits(chara); ++i)
                    chara = cheap[(static_cast<size_t>(member.userId) + i) % cheap.size()];
                member.units.push_back({chara, strength.level, attacks});
            }
    }
    return side;
}

WarPlan Plan(GameServer& server, const Json& day, bool hasPlayer) {
    constexpr size_t MEMBERS = GuildState::MOST_MEMBERS;
    WarPlan plan;
    plan.kind = eWarKind::BATTLE;
    plan.units = PlayersUnits(server);
    const Strength strength = StrengthOfOthers(server, plan.units);
    plan.sides[OWN] = Side(server, WarDay::GuildOf(server, day), day["own"].AsLong(), MEMBERS - 1, strength);
    plan.sides[ENEMY] = Side(server, day["enemy"].AsLong(), day["rival"].AsLong(), MEMBERS, strength);
    for (int32_t side : {OWN, ENEMY}) {
        WarSide &own = plan.sides[static_cast<size_t>(side)], &other = plan.sides[static_cast<size_t>(1 - side)];
        const auto percent = [&](const WarSide& of, WarDay::eOfRank what) {
            return static_cast<int32_t>(WarDay::OfRank(server, of.guildId, what));
        };
        own.worth = {100 - percent(other, WarDay::STRIKES_LESS),
                     100 + percent(own, WarDay::RAIDS) - percent(other, WarDay::RAIDS_LESS),
                     100 - percent(other, WarDay::MOVES_LESS)};
    }
    plan.userId = server.UserId();
    plan.post = static_cast<int32_t>(GuildState::Own(server)["post"].AsLong());
    plan.bp = static_cast<int32_t>(Belongings::Figure(server, "bpMax"));
    if (auto& others = plan.sides[OWN].members; !hasPlayer && !others.empty()) {
        plan.userId = others[0].userId, plan.post = others[0].post, plan.units = others[0].units;
        others.erase(others.begin());
    }
    plan.damageToBoss = WarBattle::RAID;
    return plan;
}
}  // namespace

WarRules WarBattle::Rules(GameServer& server) const {
    WarRules rules;
    rules.Hp = [&server](int32_t chara, int32_t level) {
        const Json card = JsonValues::Object({{"mCharaId", int64_t(chara)}, {"level", int64_t(level)}});
        return CardFigures::Own(server, card, CardFigures::HP);
    };
    rules.NeedBp = [&server](int32_t chara) { return server.Table("m_character_int").Find(chara)["COST"]; };
    rules.Ougi = [&server](int32_t id) -> std::optional<WarOugi> {
        const auto row = server.Table("m_secret_int").Find(id);
        if (!row || id == 0) return {};
        WarOugi ougi{row["TYPE"], row["POINT_1"], row["IS_ORDER"], row["PRODUCTION"] == 1};
        for (size_t i = 0; i < ougi.values.size(); ++i) ougi.values[i] = row[("VALUE_" + ToText(i + 1)).c_str()];
        constexpr int32_t OF_GUILDS[] = {eOugiEffTarget::MY_GUILD_ALL, eOugiEffTarget::MY_GUILD_ATK,
                                         eOugiEffTarget::MY_GUILD_DEF};
        ougi.isForAll = std::ranges::count(OF_GUILDS, row["TARGET"]) > 0;
        return ougi;
    };
    rules.OrderOugi = [&server](int32_t order) {
        for (auto row : server.Table("m_secret_int"))
            if (row["IS_ORDER"] == order) return row["ID"];
        return 0;
    };
    rules.Now = [this] { return NowMs(); };
    rules.ServerTime = [&server] { return server.ToMilliseconds(server.Now()); };
    rules.missionOugi = MISSION_OUGI;
    rules.chainRates.assign(std::begin(CHAIN_RATES), std::end(CHAIN_RATES));
    rules.strikeHeat = 10, rules.raidHeat = 20;
    return rules;
}

WarBattle::WarBattle(GameServer& server, const Json& day, bool hasPlayer)
    : m_War(Rules(server), Plan(server, day, hasPlayer)),
      m_Server(server),
      m_No(day["no"].AsLong()),
      m_Start(WarDay::Time(day, "start")),
      m_End(WarDay::Time(day, "end")),
      m_Moved(m_Start) {
    const auto own = PlayersMoves(server, PlayersUnits(server));
    m_War.m_OugiList.insert(m_War.m_OugiList.begin(), own.begin(), own.end());
    constexpr int64_t LASTS = 180000;
    constexpr int32_t BONUS[] = {eWarBonus::HEAT, eWarBonus::COST, eWarBonus::EVERYTHING};
    for (int64_t i = 0; i < std::ssize(m_Missions); i++) {
        auto row = server.Table("m_gvg_round_effect_int").Find(WarDay::Task(day, i + 1));
        const int64_t begin = m_Server.ToMilliseconds(WarDay::TaskBegins(day, i + 1));
        m_Missions[static_cast<size_t>(i)] = {begin, begin + LASTS, row["KIND"], row["GOAL"], BONUS[i]};
    }
    for (auto& side : m_War.m_Sides)
        side.ougi.push_back({WarDay::RANKS_MOVE, m_Server.ToMilliseconds(m_End), m_Server.ToMilliseconds(m_Start),
                             side.guildId, 0, WarDay::LevelOfRanksMove(server, side.guildId), 0, 1});
    if (day["battle"]) GoOn(day);
    Dice dice("war " + ToText(m_No));
    for (int32_t side : {OWN, ENEMY}) Gather(side, dice);
    if (!day["battle"])  // half of them are there at the start
        for (int32_t side : {OWN, ENEMY})
            m_War.m_Sides[side].status.USER_COUNT -= static_cast<int32_t>((m_Others[side].fighters.size() + 1) / 2);
    // Small guilds are told to win as much as large ones, so they do here, too. Only who is alone meets fewer.
    const bool isAlone = m_Others[OWN].fighters.empty() && Player().USER_ID == server.UserId();
    Dice fate("war points " + ToText(m_No));
    m_Others[OWN].points = static_cast<double>(fate.Roll(60, 70)) * !isAlone;
    m_Others[ENEMY].points = static_cast<double>(fate.Roll(64, 94)) * (isAlone ? 0.3 : 1);
    for (int32_t side : {OWN, ENEMY})
        m_Others[side].points *= 0.0001 * WarDay::POINTS * m_War.m_Sides[side].worth[eWarLoss::STRIKE];
}

// Whoever has entered himself comes and fights; when nobody has, one does.
void WarBattle::Gather(int32_t side, Dice& dice) {
    auto& fighters = m_Others[side].fighters;
    const auto& players = m_War.m_Sides[side].players;
    for (size_t i = side == OWN; i < players.size(); ++i)
        if (!m_War.IsProxy(players[i].USER_ID)) fighters.push_back(i);
    if (fighters.empty() && players.size() > 1) fighters.push_back(players.size() - 1);
    for (size_t i = fighters.size(); i > 1; --i)
        std::swap(fighters[i - 1], fighters[static_cast<size_t>(dice.Roll(static_cast<int64_t>(i)))]);
}
size_t WarBattle::Joined(int32_t side) const {
    const auto away = std::ssize(m_War.m_Sides[side].players) - m_War.m_Sides[side].status.USER_COUNT,
               all = std::ssize(m_Others[side].fighters);
    return static_cast<size_t>(std::clamp<ptrdiff_t>(all - away, 0, all));
}

namespace {
constexpr const char* HELD = "guild war";
}  // namespace
void WarDay::RebuildBattle(GameServer& server) { server.Held(HELD) = nullptr; }
std::shared_ptr<WarBattle> WarBattle::Find(GameServer& server) {
    Json day = WarDay::Current(server);
    if (!day) return nullptr;
    auto& held = server.Held(HELD);
    auto battle = std::static_pointer_cast<WarBattle>(held);
    if (!battle || battle->m_No != day["no"].AsLong() || battle->m_Start != WarDay::Time(day, "start")) {
        held = battle = std::make_shared<WarBattle>(server, day);
        day.Set("proxy", int64_t{!day["came"] && WarDay::IsStoodInFor(server)});
        battle->Decide(day, WarDay::WinsWithoutHim(server, day));
    }
    return battle;
}

// --- What lasts

Json WarBattle::Record() const {
    GET_INFO::ParamaterRecv all;
    GET_LOG::ParamaterRecv log;
    log.LOG_LIST = m_War.m_Log;
    all.IS_RECOVERY = m_IsHelped;
    all.ACHIEVE.resize(2);
    enum eStatus : int64_t { OPEN, DONE, LOST, MISSED };
    Json tasks = Json::MakeArray();
    for (const Mission& mission : m_Missions) {
        for (int32_t side : {OWN, ENEMY})
            all.ACHIEVE[static_cast<size_t>(side)].COUNT_LIST.push_back({mission.progress[side]});
        tasks.Add(int64_t(mission.progress[OWN] >= mission.goal            ? DONE
                          : mission.progress[ENEMY] >= mission.goal        ? LOST
                          : m_Server.ToMilliseconds(m_Moved) > mission.end ? MISSED
                                                                           : OPEN));
    }
    for (const auto& side : m_War.m_Sides) {
        auto& guild = all.GUILD_LIST.emplace_back();
        static_cast<sGuildStatus&>(guild) = side.status;
        guild.PLAYER_STATE_LIST = side.players;
    }
    sPlayerStatus& player = all.GUILD_LIST[OWN].PLAYER_STATE_LIST[0];
    if (m_War.m_Rival) player.BP_NOW += player.BP_COST;  // a strike ends with the server, too
    return JsonValues::Object({{"own", int64_t(m_War.m_Sides[OWN].status.POINT)},
                               {"rival", int64_t(m_War.m_Sides[ENEMY].status.POINT)},
                               {"log", ToJson(log)["LOG_LIST"]},
                               {"tasks", std::move(tasks)},
                               {"battle", ToJson(all)},
                               {"moved", m_Moved.ToText()},
                               {"there", m_There}});
}
void WarBattle::GoOn(const Json& day) {
    GET_INFO::ParamaterRecv all;
    GET_LOG::ParamaterRecv log;
    ReadJson(day["battle"].ToText(), all);
    ReadJson(JsonValues::Object({{"LOG_LIST", day["log"]}}).ToText(), log);
    m_Moved = WarDay::Time(day, "moved");
    m_There = day["there"].AsLong();
    m_IsHelped = all.IS_RECOVERY > 0;
    m_War.m_Log = std::move(log.LOG_LIST);
    m_Counted = m_War.m_Log.size();
    const sPlayerStatus begins = Player();
    for (int32_t side : {OWN, ENEMY}) {
        const auto& guild = all.GUILD_LIST[static_cast<size_t>(side)];
        m_War.m_Sides[side].status = guild;
        m_War.m_Sides[side].players = guild.PLAYER_STATE_LIST;
        m_Hits[side] = guild.CHAIN_COUNT;
        for (size_t i = 0; i < m_Missions.size(); ++i)
            m_Missions[i].progress[side] = all.ACHIEVE[static_cast<size_t>(side)].COUNT_LIST[i].COUNT;
    }
    // Before he comes he may have raised them, and the guide shows him how a deck is made.
    const auto card = [this](auto& unit) { return std::pair(unit.USER_CARD_ID, m_There > 0 ? 0 : unit.HP_MAX); };
    if (std::ranges::equal(begins.UNIT_STATUS, Player().UNIT_STATUS, {}, card, card)) return;
    Player() = begins;
    m_War.m_Sides[OWN].status.DEFENSE_UNIT_COUNT = m_War.GetActiveDefenseUnitCount(OWN);
}

// --- What is said

void WarBattle::Tell(ParamaterRecvCommon& recv, int32_t first) {
    auto line = m_Line.lock();
    if (!line) return;
    // Every message tells how far the missions are, of the guild that it is about first.
    recv.ACHIEVE_TIME.clear();
    recv.ACHIEVE.assign(2, {});
    for (const Mission& mission : m_Missions) {
        recv.ACHIEVE_TIME.push_back({mission.begin, mission.end});
        for (int32_t side : {OWN, ENEMY})
            recv.ACHIEVE[static_cast<size_t>(side == first ? 0 : 1)].COUNT_LIST.push_back({mission.progress[side]});
    }
    JsonWriter writer;
    WriteJson(writer, recv.Type(), &recv);
    m_Server.Tell(line, recv.command, writer.Result());
}
void WarBattle::Tell(const Answer& answer, int32_t first) {
    const auto missions = Count();
    Tell(*answer, first);
    for (const auto& [side, who, bonus] : missions) {
        Tell(*m_War.CompleteMission(side, who, bonus), side);
        if (side == OWN) Tell(*m_War.Receive(GET_UNIT_INFO::ParamaterSend()));
    }
}

size_t WarBattle::Find(int32_t side, int64_t userId) const {
    const auto& players = m_War.m_Sides[side].players;
    const auto found = std::ranges::find(players, userId, &sPlayerStatus::USER_ID);
    return found == players.end() ? 0 : static_cast<size_t>(found - players.begin());
}
// What the missions get of all that has happened since, and who was first to end one.
std::vector<WarBattle::Done> WarBattle::Count() {
    enum eKind { CHAIN = 2, CHAINS, DOWN, WIPE_OUT = 6, POINTS };
    std::vector<Done> done;
    while (m_Counted < m_War.m_Log.size()) {
        const GET_LOG::LOG_DATA deed = m_War.m_Log[m_Counted++];
        const int32_t side = deed.GUILD_ID == m_War.m_Sides[OWN].guildId ? OWN : ENEMY;
        const bool isStrike = deed.TYPE == GET_LOG::eType::ATTACK;
        const int32_t hits = isStrike ? deed.COMBO_COUNT - std::exchange(m_Hits[side], deed.COMBO_COUNT) : 0;
        const auto worth = [&](int32_t kind) {
            switch (kind) {
                case CHAIN:
                    return hits;
                case CHAINS:
                    return int32_t(hits > 0);
                case DOWN:
                    return deed.COUNT_DEFEAT;
                case WIPE_OUT:
                    return int32_t(deed.COUNT_DEFEAT > 0 &&
                                   !m_War.CanDefend(1 - side, Find(1 - side, deed.USER_ID_RIVAL)));
                case POINTS:
                    return deed.POINT;
                default:
                    return 0;
            }
        };
        for (Mission& mission : m_Missions) {
            if (!mission.IsOpen(NowMs())) continue;
            mission.progress[side] += worth(mission.kind);
            if (mission.progress[side] >= mission.goal) done.push_back({side, Find(side, deed.USER_ID), mission.bonus});
        }
    }
    return done;
}

// --- What the others do

bool WarBattle::IsChanceOver(int32_t side) const { return m_War.m_Sides[side].status.CRISIS_LIMIT_TIME <= NowMs(); }
void WarBattle::GiveUpStrike() {
    if (std::exchange(m_War.m_Rival, {})) Player().BP_NOW += Player().BP_COST;
}

void WarBattle::CatchUp() {
    if (MoveUntil(std::min(m_Server.Now(), m_End))) Save();
}
bool WarBattle::MoveUntil(DateTime time) {
    const auto& sides = m_War.m_Sides;
    bool any = false;
    for (DateTime next; (next = m_Moved.AddSeconds(MOVE_SEC)) <= time; any = true) {
        if (sides[OWN].status.POINT < 1 || sides[ENEMY].status.POINT < 1) break;
        m_At = m_Moved = next;
        m_There += !m_Line.expired() && time < next.AddSeconds(60);  // else the machine has slept
        Move();
    }
    m_At.reset();
    return any;
}
// How it would end without the player, whether he looks or not. While he is there it is his to win.
void WarBattle::Decide(const Json& war, bool wins) {
    auto& [own, enemy] = m_Others;
    own.without = own.points, enemy.without = enemy.points;
    // Whoever stands in for the player does what he would; nobody does when he is all of his guild.
    if (war["proxy"].AsLong() > 0 || Player().USER_ID != m_Server.UserId()) own.fighters.push_back(0);
    if (wins) std::swap(own.without, enemy.without);
    // What is left decides, and one of the guilds may have had more at first.
    constexpr double CLEARLY = WarDay::POINTS * 0.1;
    const double lead = static_cast<double>(WarDay::PointsAtFirst(m_Server, war, "own") -
                                            WarDay::PointsAtFirst(m_Server, war, "rival")) +
                        own.without - enemy.without;
    double& loser = (wins ? enemy : own).without;
    loser = std::max(loser - std::max(CLEARLY - (wins ? lead : -lead), 0.0), 0.0);
}
void WarDay::FightItOut(GameServer& server, Json& war, bool wins) {
    WarBattle battle(server, war, war["proxy"].AsLong() > 0);
    battle.Decide(war, wins);
    battle.MoveUntil(battle.m_End);
    const Json record = battle.Record();
    for (const char* key : {"own", "rival", "log", "tasks"}) war.Set(key, record[key]);
}

// The next of them has his turn.
void WarBattle::Move() {
    // Also while the player is too busy to ask.
    for (int32_t side : {OWN, ENEMY})
        if (IsChanceOver(side)) m_War.Receive(GET_RETURN_INFO::ParamaterSend{{}, side});
    constexpr int64_t GATHER = 5;  // turns before the first strike
    const auto move = static_cast<int64_t>((m_Moved - m_Start).TotalSeconds() / MOVE_SEC + 0.5), turn = (move - 1) / 2;
    const auto side = static_cast<int32_t>((move - 1) % 2);
    const auto& fighters = m_Others[side].fighters;
    if (fighters.empty()) return;
    Dice dice("war " + ToText(m_No) + " " + ToText(move));
    if ((turn < GATHER || turn % 2 == 0) && Joined(side) < fighters.size())
        Tell(m_War.Join(side, fighters[Joined(side)]), side);
    if (turn < GATHER || Joined(side) == 0) return;
    if (turn % 7 == 4)
        if (const Answer back = Recover(side)) Tell(back, side);
    const size_t who = fighters[static_cast<size_t>(turn) % Joined(side)];
    if (side == OWN && turn % 12 == 6) Comment(who, dice);
    if (const Answer answer = Act(side, who, turn, dice)) Tell(answer, side);
}

WarBattle::Answer WarBattle::Act(int32_t side, size_t who, int64_t turn, Dice& dice) {
    const bool isChance = m_War.m_Sides[side].status.CRISIS_LIMIT_TIME > 0;
    if (turn % 40 == 25 && !IsInEffect(1 - side, NO_RAIDS)) return m_War.UseOugi(side, who, RAID_OUGI, 1);
    if (turn % 15 == 8)
        if (const Answer order = GiveOrder(side, dice)) return order;
    if (turn % 5 == 3 && !isChance)
        if (const Answer move = UseMove(side, who, dice)) return move;
    const double points = DuePoints(side);
    constexpr double OF_A_RAID = 1.3;
    return isChance ? m_War.Raid(side, who, static_cast<int32_t>(points * OF_A_RAID)) : Strike(side, who, points, dice);
}

// They hurry or take their time, so that they are where they should be. What the player holds is not made up for.
double WarBattle::DuePoints(int32_t side) const {
    constexpr double STRIKES = 75;
    const auto& [fighters, points, without] = m_Others[side];
    const double lasts = (m_End - m_Start).TotalSeconds(), there = static_cast<double>(m_There) * MOVE_SEC / lasts,
                 usual = (points * there + without * (1 - there)) / STRIKES;
    double taken = 0;
    for (const auto& deed : m_War.m_Log) {
        if (deed.GUILD_ID != m_War.m_Sides[side].guildId) continue;
        if (std::ranges::find(fighters, Find(side, deed.USER_ID)) == fighters.end()) continue;
        taken += deed.TYPE == GET_LOG::eType::ATTACK && deed.POINT == 0 ? usual : deed.POINT;
    }
    const double away = (m_Moved - m_Start).TotalSeconds() / lasts - there;
    return std::clamp(points * there + without * away - taken, usual * 0.5, usual * 2);
}

// Those in front are struck first, and now and then the player. Whom he fights is left to him.
WarBattle::Answer WarBattle::Strike(int32_t side, size_t who, double points, Dice& dice) {
    constexpr size_t FRONT = 4;
    const int32_t other = 1 - side;
    std::vector<size_t> able;
    for (size_t i = other == OWN; i < m_War.m_Sides[other].players.size() && able.size() < FRONT; ++i)
        if (m_War.CanDefend(other, i) && !(other == ENEMY && m_War.m_Rival == i)) able.push_back(i);
    const bool atPlayer = other == OWN && dice.Percent(15) && m_War.CanDefend(OWN, 0);
    if (able.empty() && !atPlayer) return {};
    WarStrike strike{.who = who, .hits = static_cast<int32_t>(dice.Roll(12, 30))};
    if (atPlayer) {
        // The stronger his defenders are, the more often they hold.
        double own = 0, theirs = 1;
        const auto& attacker = m_War.m_Sides[side].players[who];
        for (auto& unit : Player().UNIT_STATUS) own += unit.IS_ATTACKER > 0 ? 0 : unit.HP_NOW;
        for (auto& unit : attacker.UNIT_STATUS) theirs += unit.IS_ATTACKER > 0 ? unit.HP_MAX : 0;
        own *= Raised(OWN, Player(), eOugiEffType::BTL_PARAM_DEF);
        theirs *= Raised(side, attacker, eOugiEffType::BTL_PARAM_ATK);
        strike.isBeaten = dice.Percent(static_cast<int64_t>(125 * own / (own + theirs)));
        strike.defeats = strike.isBeaten ? 0 : static_cast<int32_t>(dice.Roll(1, 3));
    } else {
        strike.target = able[static_cast<size_t>(dice.Roll(std::ssize(able)))];
        strike.defeats = static_cast<int32_t>(dice.Roll(3, 5));
    }
    if (!strike.isBeaten) strike.points = static_cast<int32_t>(points * (0.6 + 0.1 * strike.defeats));
    return m_War.Strike(side, strike);
}

// How many times their own attack or defence the arts in effect give somebody's units.
double WarBattle::Raised(int32_t side, const sPlayerStatus& player, int32_t what) const {
    const int32_t all[] = {what, eOugiEffType::BTL_PARAM_ATK_DEF, eOugiEffType::BTL_PARAM_ATK_DEF_SPD};
    double percent = 100;
    for (auto& ougi : m_War.OugiFor(side, player))
        if (const auto row = m_Server.Table("m_secret_int").Find(ougi.ABILITY_ID); std::ranges::count(all, row["TYPE"]))
            percent += row[("VALUE_" + ToText(ougi.LEVEL)).c_str()];
    return percent / 100;
}
bool WarBattle::IsInEffect(int32_t side, int32_t ability) const {
    return std::ranges::any_of(m_War.m_Sides[side].ougi,
                               [&](auto& one) { return one.ABILITY_ID == ability && one.TIME_LIMIT > NowMs(); });
}
// One of his characters' special moves.
WarBattle::Answer WarBattle::UseMove(int32_t side, size_t who, Dice& dice) {
    std::vector<int32_t> moves;
    for (auto& unit : m_War.m_Sides[side].players[who].UNIT_STATUS)
        if (int32_t move = m_Server.Table("m_character_int").Find(unit.MASTER_ID)["OUGI"]; move > 0)
            moves.push_back(move);
    if (moves.empty()) return {};
    return m_War.UseOugi(side, who, moves[static_cast<size_t>(dice.Roll(std::ssize(moves)))],
                         static_cast<int32_t>(dice.Roll(1, 3)));
}
// Who leads gives one that the guild can pay. The player's guild leaves him what it has at first.
WarBattle::Answer WarBattle::GiveOrder(int32_t side, Dice& dice) {
    constexpr int32_t LEFT = 2;
    const auto& guild = m_War.m_Sides[side];
    const auto& fighters = m_Others[side].fighters;
    const auto end = fighters.begin() + static_cast<ptrdiff_t>(Joined(side));
    const auto leads = [&](size_t who) { return m_War.GetPost(guild.players[who].USER_ID) <= GuildState::DEPUTY; };
    const auto who = std::find_if(fighters.begin(), end, leads);
    const int32_t most = guild.status.GOREI_COUNT - (side == OWN ? LEFT : 0);
    std::vector<int32_t> orders;
    for (auto row : m_Server.Table("m_secret_int"))
        if (row["IS_ORDER"] > 0 && row["POINT_1"] <= most && !(side == OWN && row["ID"] == NO_RAIDS) &&
            !IsInEffect(side, row["ID"]))
            orders.push_back(row["ID"]);
    if (who == end || orders.empty()) return {};
    return m_War.UseOugi(side, *who, orders[static_cast<size_t>(dice.Roll(std::ssize(orders)))], 1);
}
// Some who had fallen stand again, unless the front would go back for it.
WarBattle::Answer WarBattle::Recover(int32_t side) {
    constexpr int32_t PLACE = 20, CORPS = 5;
    const int32_t left = m_War.m_Sides[side].status.DEFENSE_UNIT_COUNT;
    if (left < 1 || (left - 1) / PLACE != (left + CORPS - 1) / PLACE) return {};
    for (size_t i = side == OWN; i < m_War.m_Sides[side].players.size(); ++i)
        if (!m_War.CanDefend(side, i) && !(side == ENEMY && m_War.m_Rival == i)) return m_War.Recover(side, i);
    return {};
}
void WarBattle::Comment(size_t who, Dice& dice) {
    const Json lines = m_Server.Sample("/rules/talk")["war"];
    if (!lines) return;
    SEND_BOARD_COMMENT::ParamaterRecv comment;
    comment.command = SEND_BOARD_COMMENT::COMMAND;
    comment.SERVER_TIME = NowMs();
    comment.USER_ID = m_War.m_Sides[OWN].players[who].USER_ID;
    comment.MESSAGE = dice.Pick(lines).AsText();
    comment.MSG_TYPE = 2;
    comment.CARD_MASTER_ID = static_cast<int32_t>(People::Find(m_Server, comment.USER_ID)["chara"].AsLong());
    comment.SEND_DATE = Now();
    if (m_Line.expired()) return;  // nobody hears it
    comment.SEQUENCE_ID = ChatRooms::AddInBattle(m_Server, comment.USER_ID, Now(), comment.MESSAGE);
    Tell(comment);
}
