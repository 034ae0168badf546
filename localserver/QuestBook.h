#pragma once
#include "localserver/GameServer.h"

// The quests of content/server/rules/quests.json, and what the player has done with each of them: State()["quests"] or,
// for those that begin anew with the events, ["eventQuests"], by the quest's number.
class QuestBook {
public:
    enum eKind : int64_t { STORY = 1, CHARA, WEEKDAY, SUB, PVE = 7, ULTIMATE, ORIGINAL, GOLD };
    struct Goal {
        const char *kind, *flag;  // kind 0: there is none
    };
    static constexpr Goal GOALS[] = {
        {"attainKind1", "attainFlg1"}, {"attainKind2", "attainFlg2"}, {"attainKind3", "attainFlg3"}};
    // A quest with its surroundings.
    struct Place {
        int64_t kind = 0, difficulty = 0;
        Json folder, quest, nextFolder;
        size_t index = 0;
        Json fightsUntil = {};  // of an event
        int64_t eventKind = 0;  // whose points its fights bring; 0: none
        int64_t Level() const;
        int64_t Tickets() const;  // of its event, that the fight costs; its prizes and points are worth them
        explicit operator bool() const { return static_cast<bool>(quest); }
    };

    explicit QuestBook(GameServer& server) : m_Server(server), m_Book(server.Sample("/rules/quests")) {}
    const Json& operator[](const char* list) const { return m_Book[list]; }
    Place Find(int64_t id, const char* number = "userQuestId") const;  // or mQuestId, as all players have it

    // As replies have them.
    Json Quest(const Place& place) const;
    Json Quest(int64_t userQuestId) const { return Quest(Find(userQuestId)); }  // none: there is no such quest
    Json Folder(const Json& folder, int64_t difficulty = 0) const;
    Json FoldersOfBoard(int64_t eventId) const;
    void ShowTree(Json& reply, int64_t questType) const;
    Json Waves(int64_t userQuestId) const { return Waves(Find(userQuestId)); }
    Json Waves(const Place& place) const;  // its enemies, as a fight has them
    // Whom the team meets: the leader's type, with a mark if he is a boss, then the two that are met most often.
    void SetEnemyTrends(const Json& quest, Json& record) const;

    int64_t Clears(int64_t userQuestId) const { return Done(userQuestId)["clearCount"].AsLong(); }
    bool IsDone(const Json& folder, int64_t difficulty = 0) const;
    bool IsLocked(const Place& place) const;  // it needs a key, or its folder does
    int64_t NextStory() const;                // the first quest that the player has not won; 0: he has won them all
    int64_t Chapter() const;                  // its chapter, with which an area of the town opens
    // Of a character whom the player meets: he brings quests of his own, or none.
    Json ThatOpen(int64_t chara) const;
    bool Open(int64_t folder) const;  // one that was locked; false: it is open already
    void Note(int64_t userQuestId, JsonValues::Values figures) const;

private:
    bool IsOfEvent(int64_t userQuestId) const;
    const char* StateOf(int64_t userQuestId) const;
    Json Done(int64_t userQuestId) const;
    // `before`: the quest that has to be won first; none: it is open.
    Json Record(const Json& quest, int64_t difficulty, const Json& before = {}) const;

    GameServer& m_Server;
    Json m_Book;
};
