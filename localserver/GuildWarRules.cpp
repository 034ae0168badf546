// The battle between two guilds: the player's orders come over its own connection, and both guilds' other members act
// beside him. The day's record (WarDay) keeps the points, so that a battle goes on where it stood.
#include <algorithm>

#include "engine/base/Number.h"
#include "features/gvg/core/GuildWar.h"
#include "localserver/AchieveRules.h"
#include "localserver/GuildState.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

namespace {
using namespace GvG;
using Line = ServerRules::Line;
using Answer = GuildWar::Answer;
constexpr int32_t OWN = GuildWar::OWN, ENEMY = GuildWar::ENEMY;
constexpr int32_t TOO_FEW_BP = -20101, NO_CHANCE = -20104, OTHER_SESSION = -10104, NOT_HELD = -11000, IS_OVER = -11001;

// Points, in parts of what a guild has at first
constexpr int32_t PART = WarDay::POINTS / 10000, STRIKE = 200 * PART, DEFEATED = 300 * PART, RAID = 2000 * PART,
                  FRIENDS_STRIKE = 150 * PART, ENEMYS_STRIKE = 270 * PART;
constexpr double MOVE_SEC = 6;
constexpr int32_t MISSION_OUGI = 12;

int64_t Milliseconds(DateTime at) { return at.ToUtc().ToUnix() * 1000; }

// What both guilds try to do first. Its progress is the server's to count.
struct Mission {
    int64_t begin = 0, end = 0;
    int32_t kind = 0, goal = 0, progress[2] = {};
    bool IsOpen(int64_t now) const { return now >= begin && now <= end && std::max(progress[0], progress[1]) < goal; }
};

struct Battle {
    Battle(GameServer& game, const Json& day);
    // What was due earlier happens at its time.
    DateTime Now() const { return at.value_or(server.Now()); }

    GameServer& server;
    const int64_t no;
    const DateTime end;
    const Json told;  // what had happened when the server began
    std::optional<DateTime> at;
    GuildWar war;
    DateTime moved;  // until then the other members have acted
    std::array<Mission, 3> missions;
    std::weak_ptr<ServerSocket> line;
    int32_t moves = 0, visits = 0, hits[2] = {};
    bool isHelped = false;  // once a battle the others answer his call for help
};
using BattlePtr = std::shared_ptr<Battle>;

// --- Who fights

WarRules Rules(const Battle& battle) {
    GameServer& server = battle.server;
    WarRules rules;
    rules.Hp = [&server](int32_t chara, int32_t level) {
        const auto hp = static_cast<float>(server.Table("m_character_int").Find(chara)["HP"]);
        const auto add = static_cast<float>(server.Table("m_character_level_up_int").Find(level)["ADD"]);
        return ToInt(hp * add / 10000 + hp);
    };
    rules.NeedBp = [&server](int32_t chara) { return server.Table("m_character_int").Find(chara)["COST"]; };
    rules.Ougi = [&server](int32_t id) -> std::optional<WarOugi> {
        const auto row = server.Table("m_secret_int").Find(id);
        if (!row || id == 0) return {};
        return WarOugi{row["TYPE"], row["POINT_1"], row["IS_ORDER"], row["PRODUCTION"] == 1};
    };
    rules.OrderOugi = [&server](int32_t order) {
        for (auto row : server.Table("m_secret_int"))
            if (row["IS_ORDER"] == order) return row["ID"];
        return 0;
    };
    auto dice = std::make_shared<Dice>("guild war");
    rules.Random = [dice](int32_t count) { return static_cast<int32_t>(dice->Roll(count)); };
    rules.Now = [&battle] { return Milliseconds(battle.Now()); };
    rules.ServerTime = [&server] { return Milliseconds(server.Now()); };
    rules.missionOugi = MISSION_OUGI;
    return rules;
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
                                 static_cast<int32_t>((*card)["level"].AsLong()), place <= 5, id});
        }
    return units;
}

// The deck's special moves: who has the same one adds to its level.
std::vector<sOugi> PlayersMoves(GameServer& server, const std::vector<WarUnit>& units) {
    constexpr int64_t HIGHEST = 5;
    std::map<int32_t, int64_t> levels;
    const Json cards = Belongings::Get(server, "userCharaList");
    for (auto& unit : units) {
        auto card =
            std::ranges::find_if(cards.Items(), [&](auto& one) { return one["userCharaId"].AsLong() == unit.card; });
        const int64_t level = (*card)["normalSkillList"]["secretSkillLv"].AsLong();
        int64_t& sum = levels[server.Table("m_character_int").Find(unit.chara)["OUGI"]];
        sum = sum == 0 ? std::max<int64_t>(level, 1) : std::min(sum + level, HIGHEST);
    }
    std::vector<sOugi> moves;
    for (auto [id, level] : levels)
        if (auto row = server.Table("m_secret_int").Find(id); row && id > 0)
            moves.push_back({id, row[("POINT_" + ToText(level)).c_str()], static_cast<int32_t>(level), 0});
    return moves;
}

// A guild with those who fight for it. They are as strong as a player bears who strikes one after the other: instead of
// characters that cost more than his, others of theirs come.
WarSide Side(GameServer& server, int64_t guildId, int64_t points, size_t count, int32_t level, int32_t cost) {
    constexpr int64_t DAY_MINUTES = 24 * 60;  // who has not come for so long does not enter himself
    const Json guild = GuildState::Guild(server, guildId);
    WarSide side;
    side.guildId = guildId;
    side.rank = static_cast<int32_t>(guild["guildRank"].AsLong());
    side.point = static_cast<int32_t>(points);
    side.pointMax = static_cast<int32_t>(WarDay::POINTS);
    side.goreiCount = static_cast<int32_t>(WarDay::Orders(server, guildId));
    std::vector<int32_t> others;
    for (auto row : server.Table("m_character_int"))
        if (row["BOOK_NO"] > 0 && row["COST"] <= cost) others.push_back(row["ID"]);
    for (auto& person : People::Members(server, guildId)) {
        if (side.members.size() == count) break;
        WarMember& member = side.members.emplace_back();
        member.userId = person["userId"].AsLong();
        member.post = static_cast<int32_t>(person["post"].AsLong());
        member.isProxy = person["minutesAgo"].AsLong() > DAY_MINUTES;
        for (bool attacks : {true, false})
            for (auto& unit : person["corps"].Items()) {
                auto chara = static_cast<int32_t>(unit["mCharaId"].AsLong());
                const auto fits = [&](int32_t one) {
                    return server.Table("m_character_int").Find(one)["COST"] <= cost &&
                           std::ranges::none_of(member.units, [&](const WarUnit& other) {
                               return other.chara == one && other.isAttacker == attacks;
                           });
                };
                for (size_t i = 0; i < others.size() && !fits(chara); ++i)
                    chara = others[(static_cast<size_t>(member.userId) + i) % others.size()];
                member.units.push_back({chara, level, attacks});
            }
    }
    return side;
}

WarPlan Plan(GameServer& server, const Json& day) {
    WarPlan plan;
    plan.userId = server.UserId();
    plan.post = static_cast<int32_t>(GuildState::Own(server)["post"].AsLong());
    plan.units = PlayersUnits(server);
    plan.bp = static_cast<int32_t>(Belongings::Figure(server, "bpMax"));
    int32_t levels = 0, cost = 0;
    for (auto& unit : plan.units) {
        levels += unit.level;
        if (unit.isAttacker) cost = std::max(cost, server.Table("m_character_int").Find(unit.chara)["COST"]);
    }
    const int32_t level = std::max(1, levels / (2 * std::max(1, static_cast<int32_t>(plan.units.size()))));
    plan.sides[OWN] = Side(server, GuildState::OwnGuild(server), day["own"].AsLong(), 3, level, cost);
    plan.sides[ENEMY] = Side(server, day["enemy"].AsLong(), day["rival"].AsLong(), 4, level, cost);
    plan.sides[OWN].strike = {0.34f, FRIENDS_STRIKE};
    plan.sides[ENEMY].strike = {0.34f, ENEMYS_STRIKE};
    plan.damageToBoss = 2 * RAID;
    plan.raids = 2;
    return plan;
}

DateTime Time(const Json& day, const char* which) { return DateTime::Parse(day[which].AsText()).value_or(DateTime()); }

Battle::Battle(GameServer& game, const Json& day)
    : server(game),
      no(day["no"].AsLong()),
      end(Time(day, "end")),
      told(day["log"]),
      war(Rules(*this), Plan(game, day)),
      moved(game.Now()) {
    const auto own = PlayersMoves(server, PlayersUnits(server));
    war.m_OugiList.insert(war.m_OugiList.begin(), own.begin(), own.end());
    constexpr int64_t FIRST = 90000, LASTS = 180000, APART = 360000;
    for (int64_t i = 0; i < std::ssize(missions); i++) {
        auto row = server.Table("m_gvg_round_effect_int").Find(WarDay::Task(day, i + 1));
        const int64_t begin = Milliseconds(Time(day, "start")) + FIRST + i * APART;
        missions[static_cast<size_t>(i)] = {begin, begin + LASTS, row["KIND"], row["GOAL"]};
    }
}

BattlePtr Find(GameServer& server) {
    const Json day = WarDay::Current(server);
    if (!day) return nullptr;
    auto& held = server.Held("guild war");
    auto battle = std::static_pointer_cast<Battle>(held);
    if (!battle || battle->no != day["no"].AsLong())
        held = battle = std::make_shared<Battle>(server, WarDay::Standing(server));
    return battle;
}

// --- What is said

// Every message tells how far the missions are, of the guild that it is about first.
void Tell(Battle& battle, ParamaterRecvCommon& recv, int32_t first = OWN) {
    auto line = battle.line.lock();
    if (!line) return;
    recv.ACHIEVE_TIME.clear();
    recv.ACHIEVE.assign(2, {});
    for (const Mission& mission : battle.missions) {
        recv.ACHIEVE_TIME.push_back({mission.begin, mission.end});
        for (int32_t side : {OWN, ENEMY})
            recv.ACHIEVE[static_cast<size_t>(side == first ? 0 : 1)].COUNT_LIST.push_back({mission.progress[side]});
    }
    JsonWriter writer;
    WriteJson(writer, recv.Type(), &recv);
    battle.server.Tell(line, recv.command, writer.Result());
}
// It names no command: whatever the player wants, that is how it is.
void Refuse(const Line& line, int32_t code, const char* why) {
    line->Send(R"({"sc":)" + ToText(code) + R"(,"em":")" + why + R"("})");
}

bool IsHeld(GameServer& server) { return WarDay::Phase(server, WarDay::Current(server)) == WarDay::BATTLE; }
void Keep(const Battle& battle) {
    Json log = battle.told ? battle.told : Json::MakeArray();
    for (auto& line : battle.war.Log())
        log.Add(GuildState::Object({{"exeDt", DateTime::FromUnix(line.CREATED_AT / 1000).ToLocal().ToText()},
                                    {"type", int64_t(line.TYPE)},
                                    {"guildId", line.GUILD_ID},
                                    {"userId", line.USER_ID},
                                    {"enemyUserId", line.USER_ID_RIVAL},
                                    {"combo", int64_t(line.COMBO_COUNT)},
                                    {"defeat", int64_t(line.COUNT_DEFEAT)},
                                    {"point", int64_t(line.POINT)},
                                    {"secretSkillId", int64_t(line.ESOTERIC_ID)},
                                    {"secretSkillLevel", int64_t(line.ESOTERIC_LEVEL)}}));
    WarDay::Fought(battle.server, battle.war.m_Sides[OWN].status.POINT, battle.war.m_Sides[ENEMY].status.POINT,
                   std::move(log));
}

bool IsChanceOver(const Battle& battle, int32_t side) {
    return battle.war.m_Sides[side].status.CRISIS_LIMIT_TIME <= Milliseconds(battle.Now());
}

// What a guild has just done counts for the mission that runs. Who is first gets what it promises.
void Count(Battle& battle, int32_t side, const sGuildStatus& done) {
    enum { CHAIN = 2, HITS, DOWN, POINTS = 7 };
    for (Mission& mission : battle.missions) {
        if (!mission.IsOpen(Milliseconds(battle.Now()))) continue;
        const int32_t hits = std::max(done.CHAIN_COUNT - std::exchange(battle.hits[side], done.CHAIN_COUNT), 0);
        mission.progress[side] += mission.kind == CHAIN || mission.kind == HITS ? hits
                                  : mission.kind == DOWN                        ? done.DEFEATED_COUNT
                                  : mission.kind == POINTS                      ? done.POINT_GET
                                                                                : 1;
        if (mission.progress[side] < mission.goal) continue;
        const Answer reward = battle.war.CompleteMission(side, 0);
        Tell(battle, *reward, side);
    }
}

// The next of the other members acts.
void Move(Battle& battle) {
    // Also while the player is too busy to ask.
    for (int32_t side : {OWN, ENEMY})
        if (IsChanceOver(battle, side)) battle.war.Receive(GET_RETURN_INFO::ParamaterSend{{}, side});
    static constexpr eWarAction TURNS[] = {eWarAction::FRIEND_STRIKES, eWarAction::ENEMY_STRIKES_FRIEND,
                                           eWarAction::FRIEND_STRIKES, eWarAction::ENEMY_STRIKES_USER};
    auto action = TURNS[static_cast<size_t>(battle.moves++) % std::size(TURNS)];
    const int32_t side = action == eWarAction::FRIEND_STRIKES ? OWN : ENEMY;
    if (battle.war.m_Sides[side].status.CRISIS_LIMIT_TIME > 0)
        action = side == OWN ? eWarAction::FRIEND_RAIDS : eWarAction::ENEMY_RAIDS;
    const Answer answer = battle.war.Act(action);
    if (!answer) return;
    Tell(battle, *answer, side);
    Count(battle, side, battle.war.m_Sides[side].status);
}
// They act as time passes, whether the player looks or not.
void CatchUp(Battle& battle) {
    const DateTime until = std::min(battle.server.Now(), battle.end);
    const auto& sides = battle.war.m_Sides;
    bool any = false;
    for (DateTime next; (next = battle.moved.AddSeconds(MOVE_SEC)) <= until; any = true) {
        if (sides[OWN].status.POINT < 1 || sides[ENEMY].status.POINT < 1) break;
        battle.at = battle.moved = next;
        Move(battle);
    }
    battle.at.reset();
    if (any) Keep(battle);
}
void LookAgain(const BattlePtr& battle, int32_t visit) {
    constexpr double OFTEN_SEC = 0.25;
    battle->server.After(OFTEN_SEC, [visit, held = std::weak_ptr(battle)] {
        auto same = held.lock();
        if (!same || same->visits != visit) return;
        CatchUp(*same);
        LookAgain(same, visit);
    });
}

// --- The player's orders

template <class Command>
Answer Ask(Battle& battle) {
    return battle.war.Receive(typename Command::ParamaterSend());
}
std::shared_ptr<GET_INFO::ParamaterRecv> Info(Battle& battle) {
    auto info = std::static_pointer_cast<GET_INFO::ParamaterRecv>(Ask<GET_INFO>(battle));
    info->IS_RECOVERY = battle.isHelped;
    return info;
}

// How a strike ends can no longer be told once its line is lost, so it costs nothing.
void GiveUpStrike(Battle& battle) {
    auto& player = battle.war.m_Sides[OWN].players[0];
    if (std::exchange(battle.war.m_Rival, {})) player.BP_NOW += player.BP_COST;
}

void Welcome(GameServer& server, const Line& line) {
    const std::string& path = line->Path();
    auto battle = Find(server);
    if (path.substr(path.rfind('/') + 1) != server.State()["sid"].AsText()) {
        Refuse(line, OTHER_SESSION, "ほかの端末でログインしました。");
        return line->Close();
    }
    if (!battle) {
        Refuse(line, NOT_HELD, "連合戦は開催されていません。");
        return line->Close();
    }
    CatchUp(*battle);
    GiveUpStrike(*battle);  // the new line may come before the old one's end is seen
    battle->line = line;
    GET_INFO_SYSTEM::ParamaterRecv rules;
    rules.command = GET_INFO_SYSTEM::COMMAND;
    rules.RECOVERY_RATE = 20;
    rules.GET_GOREI_COUNT = 750;
    rules.RATE_ATTACK_COST = rules.RATE_RECOVERY_OFFENSE = rules.RATE_RECOVERY_DEFENSE = 100;
    Tell(*battle, rules);
    auto info = Info(*battle);
    info->IS_FIRST_JOIN = battle->visits++ == 0;
    if (info->IS_FIRST_JOIN) Achievements::Count(server, "guildBattle");
    Tell(*battle, *info);
    LookAgain(battle, battle->visits);
}
void Leave(GameServer& server, const Line& line) {
    auto battle = Find(server);
    if (!battle || battle->line.lock() != line) return;
    battle->visits++;
    GiveUpStrike(*battle);
}

template <class Command>
using Send = typename Command::ParamaterSend;

// What a command needs beyond the war's own rules; a refusal's code or 0. What has been told already counts no more.
constexpr int32_t IS_TOLD = 1;
template <class Command>
int32_t Prepare(Battle&, Send<Command>&) {
    return 0;
}
template <>
int32_t Prepare<STRIKE_BEGIN>(Battle& battle, Send<STRIKE_BEGIN>&) {
    GiveUpStrike(battle);  // he never heard that the last one was granted
    return battle.war.m_Sides[OWN].players[0].BP_NOW < battle.war.CalcAttackCost() ? TOO_FEW_BP : 0;
}
template <>
int32_t Prepare<BEGIN_ATTACK_CRISIS>(Battle& battle, Send<BEGIN_ATTACK_CRISIS>&) {
    const auto& own = battle.war.m_Sides[OWN].status;
    if (IsChanceOver(battle, OWN) || own.CRISIS.empty() || own.CRISIS[0].COUNT < 1) return NO_CHANCE;
    return battle.war.m_Sides[OWN].players[0].BP_NOW < battle.war.CalcAttackCost() ? TOO_FEW_BP : 0;
}
// Whoever goes back to defend pays for it, once.
template <>
int32_t Prepare<GET_COMPLETE_RECOVERY>(Battle& battle, Send<GET_COMPLETE_RECOVERY>& send) {
    const bool defends = send.TARGET == EnGvGRecoveryTarget::DEFENCE;
    if (!defends || !battle.war.m_IsReparingDefense) return 0;
    int32_t cost = 0;
    for (auto& unit : PlayersUnits(battle.server))
        if (!unit.isAttacker) cost += battle.server.Table("m_character_int").Find(unit.chara)["COST"];
    auto& player = battle.war.m_Sides[OWN].players[0];
    if (player.BP_NOW < cost) return TOO_FEW_BP;
    player.BP_NOW -= cost;
    return 0;
}
// Counted is who really fell.
template <>
int32_t Prepare<STRIKE_END>(Battle& battle, Send<STRIKE_END>& send) {
    if (!battle.war.m_Rival) return IS_TOLD;
    int32_t defeated = 0;
    if (send.RESULT_UNIT_HP.size() > ENEMY && !send.IS_FORCE_LOSE)
        for (auto& unit : send.RESULT_UNIT_HP[ENEMY].UNIT_POS) defeated += unit.HP_NOW <= 0 && unit.HP_ZOUGEN < 0;
    send.TEAM_KILL_UNIT_NUM = {{defeated}};
    battle.war.m_AttackDamageToEnemy = defeated == 0 ? 0 : 2 * (STRIKE + defeated * DEFEATED);
    return 0;
}

template <class Command>
void Obey(GameServer& server, const Line& line, const Json& message) {
    auto battle = Find(server);
    if (!battle || !IsHeld(server)) return Refuse(line, IS_OVER, "この連合戦は終了しました。");
    Send<Command> send;
    ReadJson(message.ToText(), send, Command::COMMAND);
    const int32_t why = Prepare<Command>(*battle, send);
    if (why == IS_TOLD) return;
    if (why != 0) return Refuse(line, why, why == TOO_FEW_BP ? "コストが足りません。" : "いまは襲撃できません。");
    battle->war.m_Sides[OWN].current = 0;
    const Answer answer = battle->war.Receive(send);
    Tell(*battle, *answer);
    if (std::is_same_v<Command, USE_ABILITY>) Tell(*battle, *Ask<GET_UNIT_INFO>(*battle));
    if (std::is_same_v<Command, STRIKE_END>) Count(*battle, OWN, battle->war.m_Sides[OWN].status);
    Keep(*battle);
}

void EndChance(GameServer& server, const Line& line, const Json& message) {
    auto battle = Find(server);
    const auto side = static_cast<int32_t>(message["TYPE"].AsLong());
    if (!battle || !IsHeld(server) || (side != OWN && side != ENEMY) || IsChanceOver(*battle, side))
        return Obey<GET_RETURN_INFO>(server, line, message);
    // The player's clock is ahead. He asks again.
    auto answer = std::static_pointer_cast<GET_RETURN_INFO::ParamaterRecv>(
        battle->war.Receive(GET_RETURN_INFO::ParamaterSend{{}, GuildWar::NOBODY}));
    answer->TYPE = side;
    Tell(*battle, *answer);
}

// --- Questions that the war itself does not know

void TellInfo(GameServer& server, const Line& line, const Json&) {
    if (auto battle = Find(server)) return Tell(*battle, *Info(*battle));
    Refuse(line, NOT_HELD, "連合戦は開催されていません。");
}

template <class Recv>
void Stamp(const Battle& battle, Recv& recv, const char* command, const ParamaterRecvCommon& info) {
    recv.command = command;
    recv.SERVER_TIME = info.SERVER_TIME;
    recv.USER_ID = battle.war.m_Sides[OWN].players[0].USER_ID;
}
void TellInfoSmall(GameServer& server, const Line&, const Json&) {
    auto battle = Find(server);
    if (!battle) return;
    auto info = Info(*battle);
    GET_INFO_SMALL::ParamaterRecv small;
    Stamp(*battle, small, GET_INFO_SMALL::COMMAND, *info);
    small.GUILD_LIST_SMALL = info->GUILD_LIST;
    small.REPAIR_LIST = info->REPAIR_LIST;
    Tell(*battle, small);
}
void TellDate(GameServer& server, const Line&, const Json& message) {
    auto battle = Find(server);
    if (!battle) return;
    GET_INFO_DATE::ParamaterRecv date;
    Stamp(*battle, date, GET_INFO_DATE::COMMAND, *Info(*battle));
    date.CLIENT_TIME = message["CLIENT_TIME"].AsLong();
    date.SERVER_TIME_NOW = server.Now().ToUtc().ToUnix() * 1000;
    Tell(*battle, date);
}
void PassComment(GameServer& server, const Line&, const Json& message) {
    auto battle = Find(server);
    if (!battle) return;
    SEND_BOARD_COMMENT::ParamaterRecv comment;
    Stamp(*battle, comment, SEND_BOARD_COMMENT::COMMAND, *Info(*battle));
    auto& player = battle->war.m_Sides[OWN].players[0];
    if (message["IS_RECOVERY"].AsLong() > 0 && !std::exchange(battle->isHelped, true))
        player.BP_NOW = std::min(player.BP_NOW + player.BP_MAX / 2, player.BP_MAX);
    comment.SEQUENCE_ID = ParseLong(message["SEQUENCE_ID"].AsText(), 0);
    comment.MESSAGE = message["MESSAGE"].AsText();
    comment.MSG_TYPE = static_cast<int32_t>(message["MSG_TYPE"].AsLong());
    comment.CARD_MASTER_ID = static_cast<int32_t>(message["CARD_MASTER_ID"].AsLong());
    comment.SEND_DATE = DateTime::Parse(message["SEND_DATE"].AsText()).value_or(server.Now());
    comment.STAMP_ID = static_cast<int32_t>(message["STAMP_ID"].AsLong());
    comment.BP_NOW = player.BP_NOW;
    Tell(*battle, comment);
}
void TellPoints(GameServer& server, const Line&, const Json&) {
    auto battle = Find(server);
    if (!battle) return;
    USE_BP_RECOVERY_ITEM::ParamaterRecv points;
    Stamp(*battle, points, USE_BP_RECOVERY_ITEM::COMMAND, *Info(*battle));
    points.BP_NOW = battle->war.m_Sides[OWN].players[0].BP_NOW;
    points.BP_MAX = battle->war.m_Sides[OWN].players[0].BP_MAX;
    Tell(*battle, points);
}
void UseItem(GameServer& server, ServerCall& call) {
    constexpr int32_t NO_ITEM = -20102;
    constexpr std::pair<int64_t, int32_t> ITEMS[] = {{26, 10}, {27, 30}, {28, 50}, {30, 100}};  // percent
    const int64_t item = call.Number("itemId");
    auto known = std::ranges::find(ITEMS, item, &std::pair<int64_t, int32_t>::first);
    auto battle = Find(server);
    if (!battle || known == std::end(ITEMS) || Belongings::Items(server, item) < 1) return call.Refuse(NO_ITEM);
    Belongings::AddItems(server, item, -1);
    auto& player = battle->war.m_Sides[OWN].players[0];
    player.BP_NOW = std::min(player.BP_NOW + player.BP_MAX * known->second / 100, player.BP_MAX);
}

// For play scripts: how a battle stands.
void SetPoint(GameServer& server, const Line&, const Json& message) {
    auto battle = Find(server);
    if (!battle) return;
    DEBUG_SET_CLAN_POINT::ParamaterRecv told;
    Stamp(*battle, told, DEBUG_SET_CLAN_POINT::COMMAND, *Info(*battle));
    for (auto& side : battle->war.m_Sides) {
        if (side.guildId == message["GUILD_ID"].AsLong())
            side.status.POINT = static_cast<int32_t>(message["POINT"].AsLong());
        told.POINT_LIST.push_back({side.guildId, side.status.POINT});
    }
    Tell(*battle, told);
    Keep(*battle);
}
}  // namespace

void WarDay::LetOthersFight(GameServer& server) {
    if (!Current(server)["log"]) return;
    if (auto battle = Find(server)) CatchUp(*battle);
}

void GuildWarRules(ServerRules& rules) {
    rules.Answer({{"/Dispute/useDisputeUserResource", UseItem}});
    rules.Listen("/gvg/", {.opened = Welcome,
                           .said = {{"GET_INFO", TellInfo},
                                    {"GET_INFO_SMALL", TellInfoSmall},
                                    {"GET_INFO_DATE", TellDate},
                                    {"GET_UNIT_INFO", Obey<GET_UNIT_INFO>},
                                    {"GET_ABILITY_INFO", Obey<GET_ABILITY_INFO>},
                                    {"GET_LOG", Obey<GET_LOG>},
                                    {"GET_SENKYOU", Obey<GET_SENKYOU>},
                                    {"GET_RETURN_INFO", EndChance},
                                    {"STRIKE_BEGIN", Obey<STRIKE_BEGIN>},
                                    {"STRIKE_END", Obey<STRIKE_END>},
                                    {"BEGIN_ATTACK_CRISIS", Obey<BEGIN_ATTACK_CRISIS>},
                                    {"USE_ABILITY", Obey<USE_ABILITY>},
                                    {"RUN_RECOVERY", Obey<RUN_RECOVERY>},
                                    {"GET_COMPLETE_RECOVERY", Obey<GET_COMPLETE_RECOVERY>},
                                    {"GET_STOP_RECOVERY", Obey<GET_STOP_RECOVERY>},
                                    {"RUN_REVIVAL_WITH_BP", Obey<RUN_REVIVAL_WITH_BP>},
                                    {"USE_BP_RECOVERY_ITEM", TellPoints},
                                    {"SEND_BOARD_COMMENT", PassComment},
                                    {"DEBUG_SET_CLAN_POINT", SetPoint}},
                           .closed = Leave});
}
