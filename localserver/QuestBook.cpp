#include "localserver/QuestBook.h"

#include <algorithm>
#include <array>

#include "engine/base/Number.h"
#include "localserver/Belongings.h"
#include "localserver/JsonValues.h"
#include "localserver/QuestRules.h"
#include "localserver/ShopRules.h"

using namespace JsonValues;

namespace {
constexpr int64_t HARD = 10000;  // a quest's numbers in the second difficulty are that much higher
constexpr int64_t HARDER = 22;   // and so are the levels

Json With(Json object, const Json& more) {
    for (size_t i = 0; i < more.Count(); ++i) object.Set(more.Key(i), more.Items()[i]);
    return object;
}

int64_t LevelOf(const Json& quest, int64_t difficulty) {
    return std::max<int64_t>(quest["level"].AsLong(), 1) + difficulty * HARDER;
}

struct Count {
    const char *unread, *total, *open;
};
Count CountOf(int64_t kind) {
    switch (kind) {
        case QuestBook::CHARA:
            return {"characterUnread", "characterCount", "characterUnlockFlg"};
        case QuestBook::WEEKDAY:
            return {"eventUnread", "eventCount", "eventUnlockFlg"};
        case QuestBook::SUB:
            return {"subUnread", "subCount", "subUnlockFlg"};
        case QuestBook::PVE:
            return {"pveUnread", "pveCount", "subUnlockFlg"};
        case QuestBook::ULTIMATE:
            return {"ultimateUnread", "ultimateCount", nullptr};  // its notice comes with the quest that opens it
        case QuestBook::ORIGINAL:
            return {"originalUnread", "originalCount", "originalUnlockFlg"};
        case QuestBook::GOLD:
            return {"goldUnread", "goldCount", "goldUnlockFlg"};
        default:
            return {"storyUnread", "storyCount", "storyUnlockFlg"};
    }
}

// Whether the player had a card of that person, and gave it away: he knows him all the same.
bool WasMet(GameServer& server, int32_t person) {
    const auto& characters = server.Table("m_character_int");
    return std::ranges::any_of(server.State()[Belongings::GONE].Items(),
                               [&](auto& one) { return characters.Find(one.AsLong())["PERSON"] == person; });
}
// Since when the player has known somebody, whichever of his cards it was; empty: he does not.
std::string MetAt(GameServer& server, const Json& cards, int64_t chara) {
    const auto& characters = server.Table("m_character_int");
    const int32_t person = characters.Find(chara)["PERSON"];
    std::string met;
    for (auto& card : cards.Items()) {
        if (characters.Find(card["mCharaId"].AsLong())["PERSON"] != person) continue;
        const std::string at = card["acquisitionDt"] ? card["acquisitionDt"].AsText() : server.Began().ToText();
        if (met.empty() || at < met) met = at;
    }
    return met.empty() && WasMet(server, person) ? server.Began().ToText() : met;
}
}  // namespace

bool QuestBook::IsOfEvent(int64_t userQuestId) const {
    const Json& ofEvents = m_Server.Once("quests of events", [this](GameServer&) {
        Json ids = Json::MakeObject();
        for (const char* list : {"events", "eventScreens", "boards"})
            for (auto& event : m_Book[list].Items())
                for (auto& folder : event["folders"].Items())
                    for (auto& quest : folder["quests"].Items()) ids.Set(ToText(quest["userQuestId"].AsLong()), 1);
        return ids;
    });
    return static_cast<bool>(ofEvents[ToText(userQuestId)]);
}
const char* QuestBook::StateOf(int64_t userQuestId) const { return IsOfEvent(userQuestId) ? "eventQuests" : "quests"; }
Json QuestBook::Done(int64_t userQuestId) const { return m_Server.State()[StateOf(userQuestId)][ToText(userQuestId)]; }
void QuestBook::Note(int64_t id, JsonValues::Values figures) const {
    m_Server.Change(StateOf(id), ToText(id), figures);
}

QuestBook::Place QuestBook::Find(int64_t numbered, const char* number) const {
    const int64_t difficulty = numbered / HARD, id = numbered % HARD;
    const auto in = [&](const Json& folders, int64_t kind) -> Place {
        for (size_t f = 0; f < folders.Count(); ++f) {
            const Json& quests = folders[f]["quests"];
            for (size_t q = 0; q < quests.Count(); ++q)
                if (quests[q][number].AsLong() == id)
                    return {kind, difficulty, folders[f], quests[q], folders[f + 1], q};
        }
        return {};
    };
    for (auto& kind : m_Book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            if (auto found = in(part["folders"], kind["questType"].AsLong())) {
                found.fightsUntil = found.quest["endDt"];  // most have none
                return found;
            }
    for (const char* list : {"events", "eventScreens", "boards"})
        for (auto& event : m_Book[list].Items())
            if (auto found = in(event["folders"], 0)) {
                constexpr int64_t BOARD = 6;
                found.fightsUntil = event["eventEndDt"];
                if (!event["_plain"]) found.eventKind = event["eventKind"] ? event["eventKind"].AsLong() : BOARD;
                return found;
            }
    return {};
}

bool QuestBook::IsDone(const Json& folder, int64_t difficulty) const {
    return std::ranges::all_of(folder["quests"].Items(), [&](auto& quest) {
        return Clears(quest["userQuestId"].AsLong() + difficulty * HARD) > 0;
    });
}

Json QuestBook::Record(const Json& quest, int64_t difficulty, const Json& before) const {
    constexpr int64_t CLEAR_QUEST = 1, FUNDS_PER_LEVEL = 50, TOWER = 7;
    Json record = With(m_Book["defaults"], quest);
    for (const char* ours : {"waves", "level", "boss", "goal", "weather", "drops"}) record.Set(ours, {});
    if (const int64_t lent = quest["_lentLevel"].AsLong(); lent > 0)  // of mCharacterId, who comes along
        record.Set("level", lent + difficulty * HARDER);
    const auto number = [difficulty](const Json& of, const char* key) { return of[key].AsLong() + difficulty * HARD; };
    const int64_t id = number(quest, "userQuestId");
    record.Set("userQuestId", id);
    record.Set("mQuestId", number(quest, "mQuestId"));
    record.Set("waveCount", int64_t(quest["waves"].Count()));
    if (quest["waves"])
        record.Set("acquireFunds", record["acquireFunds"].AsLong() + FUNDS_PER_LEVEL * LevelOf(quest, difficulty));
    SetEnemyTrends(quest, record);
    record.Set("difficulty", difficulty);
    if (!quest["compRewardValue"]) {  // the book for companions who can win there
        constexpr int64_t BOOK = 11, EASY = 20, LEVELS = 20, BOOKS = 3;
        const int64_t harder = (LevelOf(quest, difficulty) - EASY) / LEVELS;
        record.Set("compRewardValue", BOOK + std::clamp<int64_t>(harder, 0, BOOKS - 1));
    }
    if (IsOfEvent(id)) record.Set("endDt", Find(id).fightsUntil);
    if (difficulty > 0) {
        record.Set("recommendForce", record["recommendForce"].AsLong() * 5 / 4);
        record.Set("cost", record["cost"].AsLong() * 3 / 2);
    }
    const auto more = [&](const char* figure, int64_t percent) {
        record.Set(figure, record[figure].AsLong() * (100 + percent) / 100);
    };
    // The tower's points are no stamina.
    if (record["sallyType"].AsLong() != 1 && (!IsOfEvent(id) || Find(id).eventKind != TOWER))
        more("cost", -VipPass::Effect(m_Server, VipPass::STAMINA));
    // What a lesson demands is free, however often it takes him.
    constexpr int64_t WITH_FIGHT[] = {1, 4, 14};
    if (std::ranges::any_of(WITH_FIGHT, [this](int64_t lesson) { return IsTutorialOpen(m_Server, lesson); }))
        record.Set("cost", 0);
    more("acquireFunds", VipPass::Effect(m_Server, VipPass::QUEST_REWARD));
    const Json done = Done(id);
    for (const char* figure : {"readStatus", "clearCount", "attainFlg1", "attainFlg2", "attainFlg3"})
        record.Set(figure, done[figure].AsLong());
    // A limited quest can be won so often; lost ones do not count.
    record.Set("sallyCount", record["clearCount"]);
    const bool story = record["battleFlg"].AsLong() == 1;
    const bool all = std::ranges::all_of(
        GOALS, [&](auto& goal) { return record[goal.kind].AsLong() == 0 || done[goal.flag].AsLong() == 1; });
    record.Set("compFlg", int64_t(done["clearCount"].AsLong() > 0 && (story || all)));
    const bool open = !before || Clears(number(before, "userQuestId")) > 0;
    record.Set("sallyFlg", int64_t(open));
    if (done["unlocked"].AsLong() == 1) record.Set("unlockFlg", 1);
    if (!open) {
        record.Set("cKind1", CLEAR_QUEST);
        record.Set("cId1", number(before, "mQuestId"));
        record.Set("cVal1", 1);
    }
    return record;
}

Json QuestBook::Folder(const Json& folder, int64_t difficulty) const {
    Json record = Json::MakeObject(), quests = Json::MakeArray();
    for (size_t i = 0; i < folder.Count(); ++i)
        if (folder.Key(i) != "quests" && folder.Key(i) != "free" && folder.Key(i) != "reward")
            record.Set(folder.Key(i), folder.Items()[i]);
    int64_t fights = 0, clears = 0, comps = 0, unread = 0;
    std::vector<Json> list;
    const Json& all = folder["quests"];
    for (size_t i = 0; i < all.Count(); ++i) {
        const bool free = i == 0 || folder["free"].AsLong() == 1;
        Json quest = Record(all[i], difficulty, free ? Json() : all[i - 1]);
        if (quest["sallyFlg"].AsLong() == 0) {
            // "after story 3 of chapter 2"; the other kinds have hundreds of their own and name the quest, where the
            // game can tell it.
            constexpr int64_t CONDITIONS[] = {1, 0, 2, 3, 4, 0, 7, 0, 11, 0}, RAID = 971, OF_EVENT = 7;
            const int64_t chapter = folder["mFolderId"].AsLong();
            quest.Set("cKind1", chapter == RAID ? OF_EVENT : CONDITIONS[chapter / 100 % 10]);
            quest.Set("cVal1", chapter * 100 + static_cast<int64_t>(i));
        }
        fights += quest["battleFlg"].AsLong() != 1;
        clears += quest["clearCount"].AsLong() > 0;
        comps += quest["compFlg"].AsLong();
        unread += quest["sallyFlg"].AsLong() == 1 && quest["readStatus"].AsLong() == 0;
        list.push_back(quest);
    }
    std::ranges::reverse(list);  // the newest one first
    for (auto& quest : list) quests.Add(std::move(quest));
    const bool first = folder["mFolderId"].AsLong() == 1;  // the client adds its first two quests by itself
    record.Set("countTotal", fights);
    record.Set("clearCount", clears);
    record.Set("compCount", first ? std::max<int64_t>(comps - std::min<int64_t>(clears, 2), 0) : comps);
    const Json opened = m_Server.State()["folders"][ToText(folder["mFolderId"].AsLong())];
    const bool free = !folder["unlockFlg"] || Clears(folder["_opensWith"].AsLong()) > 0;
    if (free || opened) record.Set("unlockFlg", opened ? 2 : 1);
    record.Set("unreadCount", record["unlockFlg"].AsLong() > 0 ? unread : 0);
    record.Set("uQstList", std::move(quests));
    return record;
}

// The tree of a kind. Chapters of a story come one after the other, the newest one first; its second difficulty opens
// with the end of the first chapter.
void QuestBook::ShowTree(Json& reply, int64_t questType) const {
    const Count names = CountOf(questType);
    const Json cards = questType == CHARA ? Belongings::Get(m_Server, "userCharaList") : Json();
    const auto isOver = [&](const Json& quest) { return m_Server.HasPassed(quest["endDt"]); };  // most have no end
    std::vector<Json> difficulties;
    int64_t unread = 0;  // the difficulties count together
    for (auto& kind : m_Book["kinds"].Items()) {
        if (kind["questType"].AsLong() != questType) continue;
        const bool chapters = kind["chapters"].AsLong() == 1;
        for (int64_t difficulty = 0; difficulty <= kind["hard"].AsLong(); ++difficulty) {
            if (difficulty > 0 && !IsDone(kind["parts"][0]["folders"][0], 0)) break;
            Json parts = Json::MakeArray();
            int64_t total = 0;
            bool reached = true;
            for (auto& part : kind["parts"].Items()) {
                std::vector<Json> list;
                for (auto& folder : part["folders"].Items()) {
                    if (chapters && !reached) break;
                    if (std::ranges::all_of(folder["quests"].Items(), isOver)) continue;
                    const std::string met =
                        questType == CHARA ? MetAt(m_Server, cards, folder["backImgId"].AsLong()) : "";
                    if (questType == CHARA && met.empty()) continue;
                    list.push_back(Folder(folder, difficulty));
                    if (questType == CHARA) list.back().Set("createDt", met);
                    unread += list.back()["unreadCount"].AsLong();
                    total += static_cast<int64_t>(folder["quests"].Count());
                    reached = IsDone(folder, difficulty);
                }
                if (list.empty()) continue;
                if (chapters) std::ranges::reverse(list);
                Json folders = Json::MakeArray();
                for (auto& folder : list) folders.Add(std::move(folder));
                parts.Add(
                    Object({{"mPartId", part["mPartId"]}, {"partName", part["partName"]}, {"uQstFldList", folders}}));
            }
            difficulties.push_back(Object({{"difficulty", difficulty}, {names.total, total}, {"uQstPrtList", parts}}));
        }
    }
    Json list = Json::MakeArray();
    for (auto& difficulty : difficulties) {
        difficulty.Set(names.unread, unread);
        list.Add(std::move(difficulty));
    }
    reply.Set("uQstDffList", std::move(list));
    if (names.open) reply.Set(names.open, 1);
}

// The enemies: for each wave their cards. `boss` of the last wave lead them, and `goal` says what wins it besides a
// victory over all: a rule of the fight, and its seconds.
Json QuestBook::Waves(const Place& place) const {
    constexpr int64_t CAPTIONS = 20;  // the words a wave begins with; those behind them say its rule
    const Json& field = place.quest["_field"] ? place.quest["_field"] : place.folder["_field"];
    Json waves = Json::MakeArray();
    const Json& cards = place.quest["waves"];
    const int64_t level = place.Level();
    for (size_t w = 0; w < cards.Count(); ++w) {
        const bool last = w + 1 == cards.Count();
        const int64_t leaders = last ? place.quest["boss"].AsLong() : 0;
        const Json goal = last ? place.quest["goal"] : Json();
        const int64_t rule = goal[0].AsLong();
        Json units = Json::MakeArray();
        for (size_t u = 0; u < cards[w].Count(); ++u) {
            const bool leads = int64_t(u) < leaders;
            const Json& enemy = m_Book["enemies"][ToText(cards[w][u].AsLong())];
            units.Add(Object({{"unitNo", int64_t(u + 1)},
                              {"mCharaId", cards[w][u]},
                              {"level", level + int64_t(w) + (leads ? 2 : 0)},
                              {"hpCorrection", 0},
                              {"bossFlg", int64_t(leads)},
                              {"charaName", enemy["name"]},
                              {"spineId", enemy["spineId"]}}));
        }
        waves.Add(Object({{"waveNo", int64_t(w + 1)},
                          {"cpuCorpsName", "霧の一味"},
                          {"battleFieldNo", field},
                          {"beforeDramaId", last ? place.quest["_lastWaveDramaId"].AsText() : ""},
                          {"afterDramaId", rule > 0 ? ToText(CAPTIONS + rule) : ""},
                          {"bgmId", last ? 2 : 1},
                          {"dropItemGroupId", std::min<int64_t>(int64_t(w), 2)},
                          {"winCond", rule},
                          {"winCondNum", goal[1].AsLong()},
                          {"baseLv", level + int64_t(w)},
                          {"bossLv", leaders > 0 ? level + int64_t(w) + 2 : 0},
                          {"bgEffect", place.quest["weather"].AsText()},
                          {"cpuUnitList", units}}));
    }
    return waves;
}

void QuestBook::SetEnemyTrends(const Json& quest, Json& record) const {
    constexpr int64_t TYPES = 5;
    const auto& enemies = m_Server.Table("m_enemy_chara_int");
    const auto type = [&](const Json& enemy) {
        return std::clamp<int64_t>(enemies.Find(enemy.AsLong())["TYPE"], 0, TYPES);
    };
    const Json& waves = quest["waves"];
    std::array<int64_t, TYPES + 1> met{};
    for (auto& wave : waves.Items())
        for (auto& enemy : wave.Items()) ++met[size_t(type(enemy))];
    int64_t next = waves.Count() == 0 ? 0 : type(waves[waves.Count() - 1][0]);
    for (int64_t place = 1; place <= 3; ++place) {
        const bool boss = place == 1 && quest["boss"].AsLong() > 0;
        record.Set("enemyTrend" + ToText(place), next + (boss ? TYPES : 0));
        met[0] = met[size_t(next)] = 0;
        const auto most = std::ranges::max_element(met);
        next = *most > 0 ? most - met.begin() : 0;
    }
}

int64_t QuestBook::Place::Level() const { return LevelOf(quest, difficulty); }
int64_t QuestBook::Place::Tickets() const { return eventKind > 0 && quest["sallyItemId"] ? quest["cost"].AsLong() : 1; }
Json QuestBook::Quest(const Place& place) const { return place ? Record(place.quest, place.difficulty) : Json(); }
Json QuestBook::FoldersOfBoard(int64_t eventId) const {
    Json folders = Json::MakeArray();
    for (auto& event : m_Book["boards"].Items())
        if (event["eventId"].AsLong() == eventId)
            for (auto& folder : event["folders"].Items()) folders.Add(Folder(folder));
    return folders;
}
bool QuestBook::IsLocked(const Place& place) const {
    const Json folder = Folder(place.folder, place.difficulty), quest = Quest(place);
    return folder["unlockFlg"].AsLong() == 0 || quest["unlockFlg"].AsLong() == 0;
}
int64_t QuestBook::Chapter() const {
    constexpr int64_t QUESTS = 10, LAST = 4;  // quests are numbered by it
    const int64_t next = NextStory();
    return next > 0 ? std::max<int64_t>(next / QUESTS, 1) : LAST;
}
bool QuestBook::Open(int64_t folder) const {
    Json opened = m_Server.State()["folders"] ? m_Server.State()["folders"] : Json::MakeObject();
    if (opened[ToText(folder)]) return false;
    opened.Set(ToText(folder), 1);
    m_Server.Keep("folders", std::move(opened));
    return true;
}
int64_t QuestBook::NextStory() const {
    for (auto& part : m_Book["kinds"][0]["parts"].Items())
        for (auto& folder : part["folders"].Items())
            for (auto& quest : folder["quests"].Items())
                if (const int64_t id = quest["userQuestId"].AsLong(); Clears(id) == 0) return id;
    return 0;
}
Json QuestBook::ThatOpen(int64_t chara) const {
    const auto& characters = m_Server.Table("m_character_int");
    const auto person = [&](const Json& id) { return characters.Find(id.AsLong())["PERSON"]; };
    const Json cards = Belongings::Get(m_Server, "userCharaList");
    Json list = Json::MakeArray();
    if (WasMet(m_Server, person(chara))) return list;
    for (auto& card : cards.Items())  // another card of his has opened them
        if (card["mCharaId"].AsLong() != chara && person(card["mCharaId"]) == person(chara)) return list;
    for (auto& kind : m_Book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items())
                if (kind["questType"].AsLong() == CHARA && person(folder["backImgId"]) == person(chara))
                    list.Add(Object({{"questType", CHARA}}));
    return list;
}
