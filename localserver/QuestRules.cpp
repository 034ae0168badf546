#include "localserver/QuestRules.h"

#include <algorithm>
#include <array>

#include "engine/base/Number.h"
#include "localserver/AchieveRules.h"
#include "localserver/FriendRules.h"
#include "localserver/QuestFinds.h"
#include "localserver/RankingRules.h"
#include "localserver/ServerRules.h"
#include "localserver/ShopRules.h"

// Everything about the player's quests follows from the book content/server/rules/quests.json and from what he has done
// with each: State()["quests"] or, for those that begin anew with the events, ["eventQuests"], by the quest's number.
namespace {
using Call = ServerCall;
enum eKind : int64_t { STORY = 1, CHARA, WEEKDAY, SUB, PVE = 7, ULTIMATE, ORIGINAL, GOLD };
constexpr int64_t HARD = 10000;  // a quest's numbers in the second difficulty are that much higher
constexpr const char* GOALS[] = {"attainFlg1", "attainFlg2", "attainFlg3"};

Json Object(std::initializer_list<std::pair<const char*, Json>> members) {
    Json object = Json::MakeObject();
    for (auto& [name, value] : members) object.Set(name, value);
    return object;
}
Json With(Json object, const Json& more) {
    for (size_t i = 0; i < more.Count(); ++i) object.Set(more.Key(i), more.Items()[i]);
    return object;
}

Json Book(GameServer& server) { return server.Sample("/rules/quests"); }

// What the player has done.
const char* StateOf(GameServer& server, int64_t userQuestId) {
    const Json& ofEvents = server.Once("quests of events", [](GameServer& all) {
        const Json book = Book(all);
        Json ids = Json::MakeObject();
        for (const char* list : {"eventScreens", "boards"})
            for (auto& event : book[list].Items())
                for (auto& folder : event["folders"].Items())
                    for (auto& quest : folder["quests"].Items()) ids.Set(ToText(quest["userQuestId"].AsLong()), 1);
        return ids;
    });
    return ofEvents[ToText(userQuestId)] ? "eventQuests" : "quests";
}
Json Done(GameServer& server, int64_t userQuestId) {
    return server.State()[StateOf(server, userQuestId)][ToText(userQuestId)];
}
int64_t Clears(GameServer& server, int64_t id) { return Done(server, id)["clearCount"].AsLong(); }
void Note(GameServer& server, int64_t id, std::initializer_list<std::pair<const char*, int64_t>> figures) {
    const char* state = StateOf(server, id);
    Json all = server.State()[state] ? server.State()[state] : Json::MakeObject();
    Json one = all[ToText(id)] ? all[ToText(id)] : Json::MakeObject();
    for (auto [name, value] : figures) one.Set(name, value);
    all.Set(ToText(id), std::move(one));
    server.State().Set(state, std::move(all));
    server.Save();
}

// A quest with its surroundings in the book.
struct Place {
    int64_t kind = 0, difficulty = 0;
    Json folder, quest, nextFolder;
    size_t index = 0;
    Json fightsUntil = {};  // of an event
    int64_t eventKind = 0;
    int64_t Id(const Json& one) const { return one["userQuestId"].AsLong() + difficulty * HARD; }
    explicit operator bool() const { return static_cast<bool>(quest); }
};
Place Find(const Json& book, int64_t userQuestId) {
    const int64_t difficulty = userQuestId / HARD, id = userQuestId % HARD;
    const auto in = [&](const Json& folders, int64_t kind) -> Place {
        for (size_t f = 0; f < folders.Count(); ++f) {
            const Json& quests = folders[f]["quests"];
            for (size_t q = 0; q < quests.Count(); ++q)
                if (quests[q]["userQuestId"].AsLong() == id)
                    return {kind, difficulty, folders[f], quests[q], folders[f + 1], q};
        }
        return {};
    };
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            if (auto found = in(part["folders"], kind["questType"].AsLong())) return found;
    for (const char* list : {"events", "eventScreens", "boards"})
        for (auto& event : book[list].Items())
            if (auto found = in(event["folders"], 0)) {
                constexpr int64_t BOARD = 6;
                found.fightsUntil = event["eventEndDt"];
                found.eventKind = event["eventKind"] ? event["eventKind"].AsLong() : BOARD;
                return found;
            }
    return {};
}

bool IsFolderDone(GameServer& server, const Json& folder, int64_t difficulty) {
    return std::ranges::all_of(folder["quests"].Items(), [&](auto& quest) {
        return Clears(server, quest["userQuestId"].AsLong() + difficulty * HARD) > 0;
    });
}

// --- Records of the replies

// Whom the team meets: the leader's type, with a mark if he is a boss, then the two that are met most often.
void SetEnemyTrends(GameServer& server, const Json& quest, Json& record) {
    constexpr int64_t TYPES = 5;
    const auto enemies = server.Table("m_enemy_chara_int");
    const auto type = [&](const Json& enemy) {
        return std::clamp<int64_t>(enemies.Find(enemy.AsLong())["TYPE"], 0, TYPES);
    };
    const Json& waves = quest["waves"];
    std::array<int64_t, TYPES + 1> met{};
    for (auto& wave : waves.Items())
        for (auto& enemy : wave.Items()) ++met[size_t(type(enemy))];
    int64_t next = waves.Count() == 0 ? 0 : type(waves[waves.Count() - 1][0]);
    for (int64_t place = 1; place <= 3; ++place) {
        const bool boss = place == 1 && quest["boss"].AsLong() == 1;
        record.Set("enemyTrend" + ToText(place), next + (boss ? TYPES : 0));
        met[0] = met[size_t(next)] = 0;
        const auto most = std::ranges::max_element(met);
        next = *most > 0 ? most - met.begin() : 0;
    }
}

int64_t LevelOf(const Json& quest, int64_t difficulty) {
    constexpr int64_t HARDER = 22;
    return std::max<int64_t>(quest["level"].AsLong(), 1) + difficulty * HARDER;
}

// `before`: the quest that has to be won first; none: it is open.
Json QuestRecord(GameServer& server, const Json& book, const Json& quest, int64_t difficulty, const Json& before) {
    constexpr int64_t CLEAR_QUEST = 1, FUNDS_PER_LEVEL = 50;
    Json record = With(book["defaults"], quest);
    for (const char* ours : {"waves", "level", "boss", "drops"}) record.Set(ours, {});
    const auto number = [difficulty](const Json& of, const char* key) { return of[key].AsLong() + difficulty * HARD; };
    const int64_t id = number(quest, "userQuestId");
    record.Set("userQuestId", id);
    record.Set("mQuestId", number(quest, "mQuestId"));
    record.Set("waveCount", int64_t(quest["waves"].Count()));
    if (quest["waves"])
        record.Set("acquireFunds", record["acquireFunds"].AsLong() + FUNDS_PER_LEVEL * LevelOf(quest, difficulty));
    SetEnemyTrends(server, quest, record);
    record.Set("difficulty", difficulty);
    if (difficulty > 0) {
        record.Set("recommendForce", record["recommendForce"].AsLong() * 23 / 20);
        record.Set("cost", record["cost"].AsLong() * 3 / 2);
    }
    const auto more = [&](const char* figure, int64_t percent) {
        record.Set(figure, record[figure].AsLong() * (100 + percent) / 100);
    };
    if (record["sallyType"].AsLong() != 1) more("cost", -VipPass::Effect(server, VipPass::STAMINA));
    more("acquireFunds", VipPass::Effect(server, VipPass::QUEST_REWARD));
    const Json done = Done(server, id);
    for (const char* figure : {"readStatus", "clearCount", "sallyCount", "attainFlg1", "attainFlg2", "attainFlg3"})
        record.Set(figure, done[figure].AsLong());
    int64_t reached = 0;
    for (const char* goal : GOALS) reached += done[goal].AsLong();
    const bool story = record["battleFlg"].AsLong() == 1;
    record.Set("compFlg", int64_t(done["clearCount"].AsLong() > 0 && (story || reached == 3)));
    const bool open = !before || Clears(server, number(before, "userQuestId")) > 0;
    record.Set("sallyFlg", int64_t(open));
    if (done["unlocked"].AsLong() == 1) record.Set("unlockFlg", 1);
    if (!open) {
        record.Set("cKind1", CLEAR_QUEST);
        record.Set("cId1", number(before, "mQuestId"));
        record.Set("cVal1", 1);
    }
    return record;
}

// `closed`: why it cannot be opened yet.
Json FolderRecord(GameServer& server, const Json& book, const Json& folder, int64_t difficulty) {
    Json record = Json::MakeObject(), quests = Json::MakeArray();
    for (size_t i = 0; i < folder.Count(); ++i)
        if (folder.Key(i) != "quests" && folder.Key(i) != "free" && folder.Key(i) != "reward" &&
            folder.Key(i) != "refused")
            record.Set(folder.Key(i), folder.Items()[i]);
    int64_t fights = 0, clears = 0, comps = 0, unread = 0;
    std::vector<Json> list;
    const Json& all = folder["quests"];
    for (size_t i = 0; i < all.Count(); ++i) {
        const bool free = i == 0 || folder["free"].AsLong() == 1;
        Json quest = QuestRecord(server, book, all[i], difficulty, free ? Json() : all[i - 1]);
        if (quest["sallyFlg"].AsLong() == 0) {
            // "after story 3 of chapter 2"; the other kinds have hundreds of their own and name the quest, where the
            // game can tell it.
            constexpr int64_t CONDITIONS[] = {1, 0, 2, 3, 4, 0, 7, 0, 11, 0};
            const int64_t chapter = folder["mFolderId"].AsLong();
            quest.Set("cKind1", CONDITIONS[chapter / 100 % 10]);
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
    const Json opened = server.State()["folders"][ToText(folder["mFolderId"].AsLong())];
    if (!folder["unlockFlg"] || opened) record.Set("unlockFlg", opened ? 2 : 1);
    record.Set("unreadCount", record["unlockFlg"].AsLong() > 0 ? unread : 0);
    record.Set("uQstList", std::move(quests));
    return record;
}

struct Count {
    const char *unread, *total, *open;
};
Count CountOf(int64_t kind) {
    switch (kind) {
        case CHARA:
            return {"characterUnread", "characterCount", "characterUnlockFlg"};
        case WEEKDAY:
            return {"eventUnread", "eventCount", "eventUnlockFlg"};
        case SUB:
            return {"subUnread", "subCount", "subUnlockFlg"};
        case PVE:
            return {"pveUnread", "pveCount", "subUnlockFlg"};
        case ULTIMATE:
            return {"ultimateUnread", "ultimateCount", nullptr};  // its notice comes with the quest that opens it
        case ORIGINAL:
            return {"originalUnread", "originalCount", "originalUnlockFlg"};
        case GOLD:
            return {"goldUnread", "goldCount", "goldUnlockFlg"};
        default:
            return {"storyUnread", "storyCount", "storyUnlockFlg"};
    }
}

bool HasMet(GameServer& server, int64_t chara) {
    const Json cards = Belongings::Get(server, "userCharaList");
    return std::ranges::any_of(cards.Items(), [&](auto& card) { return card["mCharaId"].AsLong() == chara; });
}

// The tree of a kind. Chapters of a story come one after the other, the newest one first; its second difficulty opens
// with the end of the first chapter.
void ShowTree(GameServer& server, Json& reply, int64_t questType) {
    const Json book = Book(server);
    const Count names = CountOf(questType);
    std::vector<Json> difficulties;
    int64_t unread = 0;  // the difficulties count together
    for (auto& kind : book["kinds"].Items()) {
        if (kind["questType"].AsLong() != questType) continue;
        const bool chapters = kind["chapters"].AsLong() == 1;
        for (int64_t difficulty = 0; difficulty <= kind["hard"].AsLong(); ++difficulty) {
            if (difficulty > 0 && !IsFolderDone(server, kind["parts"][0]["folders"][0], 0)) break;
            Json parts = Json::MakeArray();
            int64_t total = 0;
            bool reached = true;
            for (auto& part : kind["parts"].Items()) {
                std::vector<Json> list;
                for (auto& folder : part["folders"].Items()) {
                    if (chapters && !reached) break;
                    if (questType == CHARA && !HasMet(server, folder["backImgId"].AsLong())) continue;
                    list.push_back(FolderRecord(server, book, folder, difficulty));
                    unread += list.back()["unreadCount"].AsLong();
                    total += static_cast<int64_t>(folder["quests"].Count());
                    reached = IsFolderDone(server, folder, difficulty);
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

}  // namespace

Json QuestsThatOpen(GameServer& server, int64_t chara) {
    const Json book = Book(server);
    Json list = Json::MakeArray();
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items())
                if (kind["questType"].AsLong() == CHARA && folder["backImgId"].AsLong() == chara)
                    list.Add(Object({{"questType", int64_t(CHARA)}}));
    return list;
}

namespace {
// --- The map

void ListFolders(GameServer& server, Call& call) {
    const int64_t kind = call.Number("questType");
    *call.reply = Json::MakeObject();
    ShowTree(server, *call.reply, kind);
    if (kind == STORY || kind == CHARA) {
        const Json book = Book(server);
        Json added = Json::MakeArray();
        for (auto& one : book["campaign"].Items())
            if (one["questType"].AsLong() == kind) added.Add(one);
        call.Set("qstRewAddList", std::move(added));
    }
    if (call.Number("rsvUnitListFlg") == 1) call.Set("rsvUnitList", Helpers(server));
}

void ListEvents(GameServer& server, Call& call) {
    const Json book = Book(server);
    Json events = Json::MakeArray();
    for (auto& event : book["events"].Items()) {
        Json record = Json::MakeObject(), folders = Json::MakeArray();
        for (size_t i = 0; i < event.Count(); ++i)
            if (event.Key(i) != "folders") record.Set(event.Key(i), event.Items()[i]);
        for (auto& folder : event["folders"].Items()) folders.Add(FolderRecord(server, book, folder, 0));
        record.Set("uQstFldList", std::move(folders));
        events.Add(std::move(record));
    }
    call.Set("eventList", std::move(events));
}

// A key (2) or stones (1) for a folder.
void UnlockFolder(GameServer& server, Call& call) {
    constexpr int32_t CHANGED = -21213, NO_STONES = -20102, NO_ITEMS = -20103;
    const int64_t id = call.Number("mFolderId");
    call.code = CHANGED;
    const Json book = Book(server);
    for (auto& kind : book["kinds"].Items())
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items()) {
                if (folder["mFolderId"].AsLong() != id || !folder["unlockFlg"] || folder["refused"].AsLong() == 1)
                    continue;
                if (call.Number("kind") == 2) {
                    const int64_t item = folder["unlockItemId"].AsLong(), count = folder["unlockItemCount"].AsLong();
                    if (count < 1 || Belongings::Items(server, item) < count) return call.Refuse(NO_ITEMS);
                    Belongings::AddItems(server, item, -count);
                } else {
                    const int64_t price = folder["unlockCount"].AsLong();
                    if (price < 1 || Belongings::Figure(server, "magicStone") < price) return call.Refuse(NO_STONES);
                    Belongings::AddStones(server, -price);
                }
                call.code = 0;
                Json opened = server.State()["folders"] ? server.State()["folders"] : Json::MakeObject();
                opened.Set(ToText(id), 1);
                server.State().Set("folders", std::move(opened));
                server.Save();
                Json tree = Json::MakeObject();
                ShowTree(server, tree, kind["questType"].AsLong());
                call.Set("uQstDffList", tree["uQstDffList"]);
                return;
            }
}

// --- A single quest

void GetQuest(GameServer& server, Call& call) {
    constexpr int32_t UNKNOWN = -21201;
    const Json book = Book(server);
    const Place place = Find(book, call.Number("userQuestId"));
    if (!place) return call.Refuse(UNKNOWN);
    const Json record = QuestRecord(server, book, place.quest, place.difficulty, Json());
    for (size_t i = 0; i < call.reply->Count(); ++i)  // what this reply has of it
        if (auto& value = record[call.reply->Key(i)]) call.Set(std::string(call.reply->Key(i)), Json(value));
    for (const char* more : {"sallyKind", "sallyVal1", "mCharacterId", "level", "backImgId", "reserveUnitUseFlg"})
        if (auto& value = record[more]) call.Set(more, value);
    call.Set("rsvUnitList", Helpers(server));
}
void ReadQuest(GameServer& server, Call& call) {
    for (int64_t id : call.Numbers("userQuestId")) Note(server, id, {{"readStatus", 1}});
}

// What its chests hold, and without a chest what a campaign adds.
Json Finds(GameServer& server, const Json& book, const Place& place) {
    Json finds = Json::MakeArray();
    if (!place.quest["waves"]) return finds;
    finds = QuestFinds::Of(server, place.folder, place.index, LevelOf(place.quest, place.difficulty));
    for (auto& more : book["campaign"].Items())
        if (more["mQuestId"].AsLong() == place.quest["mQuestId"].AsLong())
            finds.Add(Object({{"kind", more["kind"]}, {"value", more["value"]}, {"count", 1}}));
    return finds;
}

// The same thing from two finds is one gain.
Json Gains(const Json& finds) {
    std::map<std::pair<int64_t, int64_t>, int64_t> counts;
    const auto what = [](const Json& find) { return std::pair(find["kind"].AsLong(), find["value"].AsLong()); };
    for (auto& find : finds.Items()) counts[what(find)] += find["count"].AsLong();
    Json gains = Json::MakeArray();
    for (Json find : finds.Items())
        if (const int64_t count = std::exchange(counts[what(find)], 0); count > 0) {
            find.Set("count", count);
            gains.Add(std::move(find));
        }
    return gains;
}

// The enemies: for each wave their cards; the last wave's first one leads them.
Json Waves(const Json& book, const Place& place) {
    const Json& field = place.quest["_field"] ? place.quest["_field"] : place.folder["_field"];
    Json waves = Json::MakeArray();
    const Json& cards = place.quest["waves"];
    const int64_t level = LevelOf(place.quest, place.difficulty);
    for (size_t w = 0; w < cards.Count(); ++w) {
        const bool last = w + 1 == cards.Count(), boss = last && place.quest["boss"].AsLong() == 1;
        Json units = Json::MakeArray();
        for (size_t u = 0; u < cards[w].Count(); ++u) {
            const bool leads = boss && u == 0;
            const Json& enemy = book["enemies"][ToText(cards[w][u].AsLong())];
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
                          {"beforeDramaId", ""},
                          {"afterDramaId", ""},
                          {"bgmId", last ? 2 : 1},
                          {"dropItemGroupId", int64_t(w == 1)},
                          {"winCond", 0},
                          {"winCondNum", 0},
                          {"baseLv", level + int64_t(w)},
                          {"bossLv", boss ? level + int64_t(w) + 2 : 0},
                          {"bgEffect", ""},
                          {"cpuUnitList", units}}));
    }
    return waves;
}

// The chosen corps and helper go.
void StartQuest(GameServer& server, Call& call) {
    constexpr int32_t UNKNOWN = -21201, USED_UP = -21208, NO_ITEMS = -20103, NO_STAMINA = -20602;
    const Json book = Book(server);
    const int64_t id = call.Number("userQuestId"), corps = call.Number("corpsNo"),
                  helper = call.Number("reserveUnitUserId");
    const Place place = Find(book, id);
    if (!place || server.HasPassed(place.fightsUntil)) return call.Refuse(UNKNOWN);
    const Json record = QuestRecord(server, book, place.quest, place.difficulty, Json());
    const int64_t cost = record["cost"].AsLong(), limit = record["sallyLimit"].AsLong();
    if (call.Number("cost") > 0 && !call.Expect("cost", cost)) return;  // the guide's own fights name none
    const bool paysItem = record["sallyType"].AsLong() == 1;
    const int64_t has =
        paysItem ? Belongings::Items(server, record["sallyItemId"].AsLong()) : Belongings::Figure(server, "questPoint");
    if (limit > 0 && record["sallyCount"].AsLong() >= limit)
        call.code = USED_UP;
    else if (has < cost)
        call.code = paysItem ? NO_ITEMS : NO_STAMINA;
    if (call.code != 0) return;
    if (paysItem)
        Belongings::AddItems(server, record["sallyItemId"].AsLong(), -cost);
    else
        Belongings::Add(server, "questPoint", -cost);
    Note(server, id, {{"sallyCount", record["sallyCount"].AsLong() + 1}});

    if (place.quest["waves"]) {
        call.Set("cpuCorpsList", Waves(book, place));
        call.Set("chestList", QuestFinds::Carriers(Finds(server, book, place), place.quest["waves"]));
    }
    call.Set("questName", record["questName"]);
    call.Set("folderName", place.folder["folderName"]);
    for (const char* goal : {"attainKind1", "attainVal1", "attainKind2", "attainVal2", "attainKind3", "attainVal3",
                             "attainFlg1", "attainFlg2", "attainFlg3"})
        call.Set(goal, record[goal]);
    const Json decks = Belongings::Get(server, "corpsDataList");
    Json team = Json::MakeArray();
    for (auto& one : decks[0]["corpsList"].Items())
        if (one["corpsNo"].AsLong() == corps)
            for (int64_t i = 1; i <= 5; ++i) {
                const int64_t member = i < 5 ? one["ucharaId" + ToText(i)].AsLong() : 0;
                call.Set("userCharaId" + ToText(i), member);
                if (member > 0) team.Add(Object({{"userCharaId", member}}));
            }
    server.State().Set("team", std::move(team));
    Json along = Json::MakeArray(), helped;
    const Json helpers = Helpers(server);
    for (auto& unit : helpers.Items())
        if (unit["userId"].AsLong() == helper) {
            along.Add(unit["charaList"]);
            helped = Object({{"unitType", unit["unitType"]}, {"virtues", cost > 0 ? unit["rewardCount"].AsLong() : 0}});
        }
    server.State().Set("helpedBy", std::move(helped));
    call.Set("reserveUnitData", std::move(along));
}

// The card tells how close the character is.
Json GrowTeam(GameServer& server, Call& call) {
    const Json team = (*call.reply)["charaExpList"];
    std::vector<int64_t> ids;
    for (auto& member : team.Items()) ids.push_back(member["userCharaId"].AsLong());
    Json bonds = GrowBonds(server, ids);
    const Json cards = Belongings::Get(server, "userCharaList");
    Json members = Json::MakeArray();
    for (auto& member : team.Items())
        for (auto& card : cards.Items()) {
            if (card["userCharaId"].AsLong() != member["userCharaId"].AsLong()) continue;
            Json& told = members.Add(member);
            told.Set("bondLevel", card["bondLevel"]);
            told.Set("bondPoint", card["bondPoint"]);
        }
    call.Set("charaExpList", std::move(members));
    return bonds;
}
}  // namespace

bool IsTutorialOpen(GameServer& server, int64_t id) {
    const Json open = server.State()["tutorialList"];
    return std::ranges::any_of(open.Items(), [id](auto& entry) { return entry["tutorialId"].AsLong() == id; });
}

bool CloseTutorial(GameServer& server, int64_t id) {
    const bool open = IsTutorialOpen(server, id);
    Json rest = Json::MakeArray();
    for (auto& entry : server.State()["tutorialList"].Items())
        if (entry["tutorialId"].AsLong() != id) rest.Add(entry);
    server.State().Set("tutorialList", std::move(rest));
    return open;
}

Json GrowBonds(GameServer& server, const std::vector<int64_t>& members) {
    constexpr int64_t LEADER = 60, MEMBER = 30, HIGHEST = 4;
    const Json cards = Belongings::Get(server, "userCharaList");
    const int64_t percent = 100 + VipPass::Effect(server, VipPass::BONDS);
    Json bonds = Json::MakeArray();
    for (int64_t id : members)
        for (auto& card : cards.Items()) {
            if (id < 1 || card["userCharaId"].AsLong() != id) continue;
            const int64_t before = std::max<int64_t>(card["bondLevel"].AsLong(), 1), point = card["bondPoint"].AsLong();
            int64_t level = before, now = point + (bonds.Count() == 0 ? LEADER : MEMBER) * percent / 100;
            for (auto need : server.Table("m_bond_level_int"))
                if (need["LEVEL"] == level && level < HIGHEST && now >= need["POINT"]) now -= need["POINT"], ++level;
            Belongings::Change(server, "userCharaList", "userCharaId", id, [&](Json& entry) {
                entry.Set("bondLevel", level);
                entry.Set("bondPoint", now);
            });
            Json& bond = bonds.Add(Json::MakeObject());
            bond.Set("charaGroupNo", server.Table("m_character_int").Find(card["mCharaId"].AsLong())["PERSON"]);
            for (auto [key, value] :
                 {std::pair{"levelBefore", before}, {"levelAfter", level}, {"pointBefore", point}, {"pointAfter", now}})
                bond.Set(key, value);
        }
    return bonds;
}

// A new level brings room for more stamina, and fills it.
void GrowPlayer(GameServer& server, int64_t experience) {
    Belongings::Add(server, "playerExpPoint", experience);
    const auto figure = [&](const char* name) { return Belongings::Figure(server, name); };
    for (auto row : server.Table("m_user_lv_int")) {
        const int64_t level = row["LEVEL"], need = row["EXP"], stamina = row["STAMINA"], cost = row["COST"];
        if (level <= figure("playerLevel") || need > figure("playerExpPoint")) continue;
        Belongings::Add(server, "playerLevel", level - figure("playerLevel"));
        Belongings::Add(server, "questPointMax", stamina - figure("questPointMax"));
        Belongings::Add(server, "bpMax", cost - figure("bpMax"));
        Belongings::Add(server, "questPoint", stamina);
    }
}

namespace {

// What a won quest brings, once each: the reward for the first time, that for all goals, and that of the chapter; and
// what opens then.
void Reward(GameServer& server, Call& call, const Json& book, const Place& place, int64_t id) {
    const Json before = QuestRecord(server, book, place.quest, place.difficulty, Json());
    const bool first = before["clearCount"].AsLong() == 0;
    const bool chapterWasDone = IsFolderDone(server, place.folder, place.difficulty);
    const auto only = [](const Json& record, const char* prefix, bool given) {
        Json list = Json::MakeArray();
        const std::string name = prefix;
        if (given && record[name + "Count"].AsLong() > 0)
            list.Add(Object({{"kind", record[name + "Kind"]},
                             {"value", record[name + "Value"]},
                             {"count", record[name + "Count"]}}));
        return list;
    };
    Note(server, id, {{"clearCount", before["clearCount"].AsLong() + 1}, {"readStatus", 1}});
    Achievements::Count(server, "quest");
    if (place.kind == SUB) Achievements::Count(server, "subQuest");
    for (const char* goal : GOALS)
        if (call.Number(goal, 0) == 1) Note(server, id, {{goal, 1}});
    const Json after = QuestRecord(server, book, place.quest, place.difficulty, Json());
    const bool all = after["compFlg"].AsLong() == 1 && before["compFlg"].AsLong() == 0;
    call.Set("clearRewardList", only(after, "clReward", first));
    // A quest that is only a story has no goals.
    if (after["battleFlg"].AsLong() != 1) call.Set("compRewardList", only(after, "compReward", all));

    const bool chapterDone = !chapterWasDone && IsFolderDone(server, place.folder, place.difficulty);
    Json achieved = Json::MakeArray(), opened = Json::MakeArray();
    if (chapterDone && place.folder["reward"])
        achieved.Add(With(Object({{"mFolderId", place.folder["mFolderId"]}}), place.folder["reward"]));
    if (chapterDone && place.nextFolder && place.kind == STORY) opened.Add(Object({{"questType", STORY}}));
    call.Set("achieveRewardList", std::move(achieved));
    call.Set("questTypeUnlockList", std::move(opened));
    for (const char* list : {"clearRewardList", "compRewardList", "achieveRewardList"})
        for (auto& reward : (*call.reply)[list].Items()) Belongings::AddReward(server, reward);
}

void EndQuest(GameServer& server, Call& call) {
    constexpr int64_t VIRTUE = 5;
    const Json book = Book(server);
    const int64_t id = call.Number("userQuestId");
    const Place place = Find(book, id);
    // A helper whom the player does not follow yet is offered to him.
    const Json helper = server.State()["helpedBy"];
    call.Set("reserveUnitStatus", int64_t(!helper || helper["unitType"].AsLong() != 0));
    call.Set("rsvUnitList", Helpers(server));  // for the next fight
    const bool won = call.Number("battleResult") == 0;
    if (!won || !place) {
        for (const char* list : {"clearRewardList", "compRewardList", "rewardList", "achieveRewardList"})
            call.Set(list, Json::MakeArray());
        return;
    }
    if (auto& team = server.State()["team"]) call.Set("charaExpList", team);
    call.Set("charaBondList", GrowTeam(server, call));
    Reward(server, call, book, place, id);
    Json finds = Finds(server, book, place);
    if (const int64_t virtues = helper["virtues"].AsLong(); virtues > 0)
        finds.Add(Object({{"kind", VIRTUE}, {"value", 0}, {"count", virtues}}));
    call.Set("rewardList", Gains(finds));
    const int64_t funds = QuestRecord(server, book, place.quest, place.difficulty, Json())["acquireFunds"].AsLong();
    call.Set("acquireFunds", funds);
    if (place.eventKind > 0 && !server.HasPassed(place.fightsUntil))
        call.Set("eventArrivalRewardList",
                 Contest::Earn(server, "event " + ToText(place.eventKind), 50 + 10 * place.quest["level"].AsLong()));
    const int64_t more = VipPass::Effect(server, VipPass::EXP);
    call.Set("playerExp", (40 + 10 * place.quest["level"].AsLong()) * (100 + more) / 100);
    call.Set("vipPlayerExpUpFlg", int64_t(more > 0));
    Belongings::Add(server, "funds", funds);
    GrowPlayer(server, (*call.reply)["playerExp"].AsLong());
    for (auto& reward : (*call.reply)["rewardList"].Items()) Belongings::AddReward(server, reward);

    const Json& next = place.folder["quests"][place.index + 1];
    if (!next || With(book["defaults"], next)["battleFlg"].AsLong() == 1) return;
    const Json record = QuestRecord(server, book, next, place.difficulty, Json());
    call.Set("userQuestNextId", record["userQuestId"]);
    call.Set("questNextName", record["questName"]);
    call.Set("nextSallyType", record["sallyType"]);
    call.Set("nextSallyItemId", record["sallyItemId"]);
    call.Set("nextCost", record["cost"]);
    call.Set("nextBattleFlg", 0);
}

// A quest that is only a story.
void ClearQuest(GameServer& server, Call& call) {
    constexpr int32_t UNKNOWN = -21201;
    const Json book = Book(server);
    const int64_t id = call.Number("userQuestId");
    const Place place = Find(book, id);
    if (!place || With(book["defaults"], place.quest)["battleFlg"].AsLong() != 1) return call.Refuse(UNKNOWN);
    Reward(server, call, book, place, id);
    ShowTree(server, *call.reply, place.kind);
    call.Set("rsvUnitList", Helpers(server));
}

void ListRewards(GameServer& server, Call& call) {
    const Json book = Book(server);
    const Place place = Find(book, call.Number("userQuestId"));
    const Json finds = Finds(server, book, place);
    Json list = Json::MakeArray();
    for (auto& find : finds.Items())
        list.Add(Object({{"kind", find["kind"]}, {"value", find["value"]}, {"addFlg", find["chestKind"] ? 0 : 1}}));
    call.Set("questRewardList", place.quest["drops"] ? place.quest["drops"] : std::move(list));
}

// Where materials are found, as far as the story has come.
void ListPlaces(GameServer& server, Call& call) {
    constexpr int64_t ITEM = 1;
    const Json book = Book(server);
    ItemPlaces places;
    for (auto& kind : book["kinds"].Items()) {
        bool reached = kind["questType"].AsLong() != CHARA && kind["questType"].AsLong() != PVE;
        for (auto& part : kind["parts"].Items())
            for (auto& folder : part["folders"].Items()) {
                if (!reached) break;
                for (auto& quest : folder["quests"].Items()) {
                    const Json finds = Finds(server, book, Find(book, quest["userQuestId"].AsLong()));
                    for (auto& find : finds.Items())
                        if (find["kind"].AsLong() == ITEM)
                            places.Add(find["value"].AsLong(), folder["folderName"], quest["questName"]);
                }
                reached = kind["chapters"].AsLong() != 1 || IsFolderDone(server, folder, 0);
            }
    }
    call.Set("itemDtlList", places.List());
}
}  // namespace

Json QuestWaves(GameServer& server, int64_t userQuestId) {
    const Json book = Book(server);
    return Waves(book, Find(book, userQuestId));
}
Json QuestRecord(GameServer& server, int64_t userQuestId) {
    const Json book = Book(server);
    const Place place = Find(book, userQuestId);
    return place ? QuestRecord(server, book, place.quest, place.difficulty, Json()) : Json::MakeObject();
}
Json EventFolders(GameServer& server, int64_t eventId) {
    const Json book = Book(server);
    Json folders = Json::MakeArray();
    for (auto& event : book["boards"].Items())
        if (event["eventId"].AsLong() == eventId)
            for (auto& folder : event["folders"].Items()) folders.Add(FolderRecord(server, book, folder, 0));
    return folders;
}
Json EventHelpers(GameServer& server) { return Helpers(server); }

int64_t NextStoryQuest(GameServer& server) {
    const Json book = Book(server);
    int64_t last = 0;
    for (auto& part : book["kinds"][0]["parts"].Items())
        for (auto& folder : part["folders"].Items())
            for (auto& quest : folder["quests"].Items()) {
                last = quest["userQuestId"].AsLong();
                if (Clears(server, last) == 0) return last;
            }
    return last;
}

Json QuestBook::Events(GameServer& server) { return Book(server)["eventScreens"]; }
Json QuestBook::Folder(GameServer& server, const Json& folder) { return FolderRecord(server, Book(server), folder, 0); }
int64_t QuestBook::FolderOf(GameServer& server, int64_t userQuestId) {
    return Find(Book(server), userQuestId).folder["mFolderId"].AsLong();
}
bool QuestBook::IsDone(GameServer& server, const Json& folder) { return IsFolderDone(server, folder, 0); }
void QuestBook::ClearStory(GameServer& server, ServerCall& call) {
    constexpr int32_t UNKNOWN = -21201;
    const Json book = Book(server);
    const int64_t id = call.Number("userQuestId");
    const Place place = Find(book, id);
    if (!place || place.quest["battleFlg"].AsLong() != 1) return call.Refuse(UNKNOWN);
    Reward(server, call, book, place, id);
}
void QuestBook::GrowBonds(GameServer& server, ServerCall& call) { GrowTeam(server, call); }
bool QuestBook::Unlock(GameServer& server, int64_t userQuestId) {
    const int64_t key = Find(Book(server), userQuestId).quest["unlockItemId"].AsLong();
    if (key < 1 || Belongings::Items(server, key) < 1) return false;
    Belongings::AddItems(server, key, -1);
    Note(server, userQuestId, {{"unlocked", 1}});
    return true;
}

void QuestRules(ServerRules& rules) {
    rules.OfEvents({"eventQuests"});
    rules.Answer({{"/Quest/getQuestFolderList", ListFolders},
                  {"/Quest/getEventList", ListEvents},
                  {"/Quest/unlockQuestLimit", UnlockFolder},
                  {"/Quest/getQuest", GetQuest},
                  {"/Quest/getQuestReward", ListRewards},
                  {"/Quest/readQuest", ReadQuest},
                  {"/Quest/startQuestBattle", StartQuest},
                  {"/Quest/endQuestBattle", EndQuest},
                  {"/Quest/clearQuest", ClearQuest},
                  {"/UserItem/getItemDtlList", ListPlaces}});
}
