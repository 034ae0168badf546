#include <algorithm>

#include "data/RewardKind.h"
#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/Favourites.h"
#include "localserver/FriendRules.h"
#include "localserver/Moves.h"
#include "localserver/QuestBook.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"

// The dice event. Its board and what lies on it stand in content/server/rules/board.json, its fights in the book of
// quests; where the player is, and what he has done on this lap, in State()["board"].
namespace {
using Call = ServerCall;
using namespace JsonValues;
constexpr int64_t KIND = 6, CURRENT = 99;
enum eStatus : int64_t { DICE_WAIT = 1, SQUARE_SELECT, QUEST_WAIT };
enum eItem : int64_t { DICE_1 = 222, DICE_6 = 227, DOUBLE_DICE, DRINK };
constexpr int64_t FULL = 100, BONUS_MINUTES = 10, BOOST_MINUTES = 30, POINTS = 12;

Json Book(GameServer& server) { return server.Sample("/rules/board"); }

void Keep(GameServer& server, Json board) { server.Keep("board", std::move(board)); }
Json Board(GameServer& server) {
    if (server.State()["board"]) return server.State()["board"];
    const Json book = Book(server);
    Json board = Json::MakeObject();
    for (auto [name, value] :
         {std::pair{"status", int64_t(DICE_WAIT)}, {"square", int64_t(1)}, {"prologue", int64_t(2)}})
        board.Set(name, value);
    board.Set("used", Json::MakeArray());
    for (auto& gift : book["welcome"].Items()) Belongings::AddReward(server, gift);
    Keep(server, board);
    return board;
}
bool IsRunning(GameServer& server, const Json& end) { return end.AsText() > server.Now().ToText(); }
Dice Fate(GameServer& server, const Json& board, const char* of) {
    return EventDice(server,
                     std::string(of) + ToText(board["throws"].AsLong()) + "/" + ToText(board["circle"].AsLong()));
}

const Json& Square(const Json& book, int64_t id) {
    for (auto& square : book["squares"].Items())
        if (square["squareId"].AsLong() == id) return square;
    return book["nothing"];
}
bool IsUsed(const Json& board, int64_t id) {
    return std::ranges::any_of(board["used"].Items(), [&](auto& used) { return used["squareId"].AsLong() == id; });
}
// A square's fight or find is used up until the next lap.
void Use(Json& board) {
    Json used = board["used"];
    Json one = Object({{"squareId", board["square"]}});
    used.Add(std::move(one));
    board.Set("used", std::move(used)), board.Set("status", DICE_WAIT), board.Set("quest", 0);
}

// --- What the game is told

// The stamina that a throw takes grows with the laps.
int64_t Cost(const Json& board) { return std::min<int64_t>(1 + board["circle"].AsLong(), 5); }

Json Event(GameServer& server, Json& board) {
    const Json book = Book(server);
    Json event = book["event"];
    event.Set("eventKind", KIND), event.Set("circleMapList", book["squares"]);
    for (auto [key, from] : {std::pair{"circle", "circle"},
                             {"circleStatus", "status"},
                             {"circleSquareId", "square"},
                             {"circleSquareIdBefore", "before"},
                             {"circleDice1", "dice1"},
                             {"circleDice2", "dice2"},
                             {"circleUserQuestId", "quest"},
                             {"circleSquareImageId", "picture"},
                             {"circleBonusPoint", "points"},
                             {"circleBonusFlg", "bonusBegins"},
                             {"prologueFlg", "prologue"}})
        event.Set(key, board[from].AsLong());
    for (auto [key, from] : {std::pair{"circleBonusEndDt", "bonusEnd"}, {"circleBoostEndDt", "boostEnd"}})
        if (board[from]) event.Set(key, board[from]);
    if (IsRunning(server, board["chanceEnd"])) event.Set("chanceFlg", 1), event.Set("chanceEndDt", board["chanceEnd"]);
    event.Set("circleCost", Cost(board)), event.Set("circleSelectSquareList", board["used"]);
    event.Set("circleGoalRewardList", board["goal"] ? board["goal"] : Json::MakeArray());
    event.Set("uQstFldList", QuestBook(server).FoldersOfBoard(event["eventId"].AsLong()));
    Achievements::Tell(server, event, Achievements::BOARD);
    board.Set("bonusBegins", 0);
    return event;
}

void List(GameServer& server, Call& call) {
    const int64_t kind = call.Number("eventKind");
    if (kind != KIND && kind != CURRENT) return;
    if (server.HasPassed(Book(server)["event"]["endDt"]))
        return kind == KIND ? call.Refuse(eRefusal::EVENT_GONE) : void();
    Json board = Board(server), events = Json::MakeArray();
    for (auto& other : (*call.reply)["userQuestOpList"].Items())
        if (kind == CURRENT && other["eventKind"].AsLong() != KIND) events.Add(other);
    events.Add(Event(server, board));
    call.Set({{"userQuestOpList", std::move(events)}, {"rsvUnitList", Helpers(server)}});
    // Stories and rewards of a lap are told once.
    board.Set("prologue", 1), board.Set("goal", Json::MakeArray());
    Keep(server, std::move(board));
}

// --- The throw. The game offers none when the fights are over; who stands at the board then may go on.

void Throw(GameServer& server, Call& call) {
    Json board = Board(server);
    const int64_t item = call.Number("itemId"), cost = Cost(board);
    if (board["status"].AsLong() != DICE_WAIT) return call.Forged();
    if (item != 0 && (item < DICE_1 || item > DOUBLE_DICE)) return call.Forged();
    if (!(item == 0 ? Price{Price::STAMINA, cost} : Price::Items(item)).Pay(server)) return call.Forged();
    board.Set("throws", board["throws"].AsLong() + 1);
    Dice dice = Fate(server, board, "throw");
    const int64_t first = item >= DICE_1 && item <= DICE_6 ? item - DICE_1 + 1 : dice.Roll(1, 6);
    board.Set("dice1", first), board.Set("dice2", item == DOUBLE_DICE ? dice.Roll(1, 6) : int64_t(0));
    board.Set("status", SQUARE_SELECT);
    call.Set({{"circleDice1", board["dice1"]}, {"circleDice2", board["dice2"]}});
    Keep(server, std::move(board));
    Achievements::Count(server, "dice");
    Achievements::Tell(server, *call.reply, Achievements::BOARD);
}

// The piece's way has to hang together, and to end where a way may end.
bool Walks(const Json& book, Json& board, std::vector<int64_t> way) {
    constexpr int64_t GOAL = 1;
    if (way.size() > 1 && way.back() == GOAL && way[way.size() - 2] == GOAL) way.pop_back();
    const int64_t pips = board["dice1"].AsLong() + board["dice2"].AsLong();
    int64_t now = board["square"].AsLong(), before = board["before"].AsLong();
    const auto ways = [&] {
        std::vector<int64_t> next;
        for (const char* side : {"upSquareId", "rightSquareId", "downSquareId", "leftSquareId"})
            if (const int64_t id = Square(book, now)[side].AsLong(); id > 0 && id != before) next.push_back(id);
        return next;
    };
    for (int64_t id : way) {
        const auto next = ways();
        if (std::ranges::find(next, id) == next.end()) return false;
        before = now, now = id;
    }
    const auto walked = static_cast<int64_t>(way.size());
    if (walked > pips || (walked < pips && (walked == 0 || now != GOAL) && !ways().empty())) return false;
    board.Set("square", now), board.Set("before", before);
    return true;
}

void Walk(GameServer& server, Call& call) {
    const Json book = Book(server);
    Json board = Board(server);
    if (board["status"].AsLong() != SQUARE_SELECT || !Walks(book, board, call.Numbers("squareId")))
        return call.Forged();
    const int64_t id = board["square"].AsLong();
    const Json& square = Square(book, id);
    Json quests = square["_quests"];
    board.Set("status", DICE_WAIT);
    if (quests.Count() > 0 && !IsUsed(board, id)) {
        const int64_t quest = Fate(server, board, "square").Pick(quests).AsLong();
        board.Set("status", QUEST_WAIT), board.Set("quest", quest);
        const Json record = QuestBook(server).Quest(quest);
        for (size_t i = 0; i < call.reply->Count(); ++i)  // what this reply has of it
            if (auto& value = record[call.reply->Key(i)]) call.Set(std::string(call.reply->Key(i)), Json(value));
        board.Set("picture", square["_found"] ? square["_found"] : square["squareImageId"]);
    }
    for (auto [key, from] : {std::pair{"circleStatus", "status"},
                             {"circleSquareId", "square"},
                             {"circleSquareIdBefore", "before"},
                             {"circleUserQuestId", "quest"}})
        call.Set(key, board[from].AsLong());
    call.Set("rsvUnitList", Helpers(server));
    Achievements::Tell(server, *call.reply, Achievements::BOARD);
    Keep(server, std::move(board));
}

// --- What it brings

void AddPoints(GameServer& server, Json& board, int64_t points) {
    if (IsRunning(server, board["bonusEnd"])) return;
    const int64_t now = board["points"].AsLong() + points;
    board.Set("points", now < FULL ? now : 0);
    if (now < FULL) return;
    board.Set("bonusEnd", server.Now().AddMinutes(BONUS_MINUTES).ToText());
    board.Set("bonusBegins", 1);
}

void Settle(GameServer& server, Call& call) {
    const Json book = Book(server);
    Json board = Board(server);
    const int64_t quest = call.Number("userQuestId");
    const Json& find = book["finds"][ToText(quest)];
    if (!find) return;  // of another event
    if (board["status"].AsLong() != QUEST_WAIT || board["quest"].AsLong() != quest) return call.Forged();
    int64_t times = 1;
    for (const char* doubled : {"bonusEnd", "boostEnd"}) times *= IsRunning(server, board[doubled]) ? 2 : 1;
    call.Set("circleBonusPointBefore", board["points"].AsLong());
    Json rewards = Json::MakeArray();
    if (find["kind"]) {
        Json& reward = rewards.Add(find);
        reward.Set("count", find["count"].AsLong() * times), reward.Set("eventCharaFlg", int64_t(times > 1));
        Belongings::AddReward(server, reward);
        if (reward["value"].AsLong() == book["event"]["itemId1"].AsLong())
            Contest::Earn(server, "event 6", reward["count"].AsLong());
    }
    Use(board);
    AddPoints(server, board, POINTS);
    // Now and then the lottery is generous for the rest of the day.
    if (Fate(server, board, "chance").Percent(book["chance"].AsLong())) {
        board.Set("chanceEnd", server.Now().Date().AddDays(1).ToText());
        call.Set({{"chanceFlg", 1}, {"chanceEndDt", board["chanceEnd"]}});
    }
    call.Set("rewardList", std::move(rewards));
    call.Set("circleMsgId", find["_message"]), call.Set("circleResultImageId", find["_picture"]);
    call.Set("circleBonusPoint", board["points"].AsLong());
    Json events = Json::MakeArray();
    events.Add(Event(server, board));
    call.Set("userQuestOpList", std::move(events));
    Keep(server, std::move(board));
}

// Each lap's opponents are stronger than those of the one before.
void Begin(GameServer& server, Call& call) {
    constexpr int64_t LEVELS = 2, PERCENT = 5, HARDEST = 20;
    const Json board = Board(server);
    if (board["status"].AsLong() != QUEST_WAIT || board["quest"].AsLong() != call.Number("userQuestId")) return;
    const int64_t lap = std::min(board["circle"].AsLong(), HARDEST);
    Json waves = Json::MakeArray();
    for (auto& wave : (*call.reply)["cpuCorpsList"].Items())
        if (Json& raised = waves.Add(wave); wave["bossLv"].AsLong() > 0)  // what stands below the boss
            raised.Set("bossLv", wave["bossLv"].AsLong() + lap * LEVELS);
    call.Set(
        {{"circleLevel", lap * LEVELS}, {"circleHpRate", 100 + lap * PERCENT}, {"cpuCorpsList", std::move(waves)}});
}
void Fought(GameServer& server, Call& call) {
    Json board = Board(server);
    if (call.Number("battleResult") != 0 || board["status"].AsLong() != QUEST_WAIT ||
        board["quest"].AsLong() != call.Number("userQuestId"))
        return;
    constexpr int64_t GOAL = 1;
    const Favourites more = Favourites::OfTeam(server, Favourites::BOARD, *call.reply);
    AddPoints(server, board, 2 * POINTS + more.first);
    Json rewards = (*call.reply)["rewardList"] ? (*call.reply)["rewardList"] : Json::MakeArray();
    for (auto [count, favoured] : {std::pair{int64_t{1}, 0}, {more.second, 1}}) {
        if (count < 1) continue;
        Json& charm = rewards.Add(Json::MakeObject());
        charm.Set("kind", eRewardKind::ITEM), charm.Set("value", Book(server)["event"]["itemId1"]);
        charm.Set("count", count), charm.Set("chestKind", 2), charm.Set("eventCharaFlg", favoured);
        Belongings::AddReward(server, charm);
    }
    call.Set("rewardList", std::move(rewards));
    Use(board);
    if (board["square"].AsLong() == GOAL) {
        const int64_t lap = board["circle"].AsLong() + 1;
        Json goal = Json::MakeArray();
        const Json book = Book(server);
        for (auto& arrival : book["event"]["circleArrivalList"].Items())
            if (arrival["circle"].AsLong() == lap)
                for (auto& reward : arrival["circleRewardList"].Items()) {
                    goal.Add(reward).Set("circle", lap);
                    Belongings::AddReward(server, reward);
                }
        Achievements::Count(server, "lap");
        board.Set("circle", lap), board.Set("used", Json::MakeArray()), board.Set("goal", std::move(goal));
    }
    Keep(server, std::move(board));
}

void RunAway(GameServer& server, Call& call) {
    Json board = Board(server);
    if (board["status"].AsLong() != QUEST_WAIT) return call.Forged();
    Use(board);
    Keep(server, std::move(board));
}

void DrinkUp(GameServer& server, Call& call) {
    if (call.Number("itemId") != DRINK || !Price::Items(DRINK).Pay(server)) return call.Forged();
    Json board = Board(server);
    board.Set("boostEnd", server.Now().AddMinutes(BOOST_MINUTES).ToText());
    call.Set("circleBoostEndDt", board["boostEnd"]);
    Keep(server, std::move(board));
}
}  // namespace

void BoardRules(ServerRules& rules) {
    rules.OfEvents({"board"});
    rules.Answer({{"/Quest/shakeCirclDice", Throw},
                  {"/Quest/selectCirclSquare", Walk},
                  {"/Quest/useCirclBoost", DrinkUp},
                  {"/Quest/cancelCirclBattle", RunAway}});
    rules.After("/Quest/getQuestOpList", List);
    rules.After("/Quest/clearQuestOp", Settle);
    rules.After("/Quest/startQuestBattle", Begin);
    rules.After("/Quest/endQuestBattle", Fought);
}
