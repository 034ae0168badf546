#pragma once
#include "localserver/GameServer.h"
#include "localserver/Moves.h"

// What both arenas have: points that refill, the player's decks, others to fight, and those who attack him meanwhile.
// Lives for one command and keeps what has changed at its end.
class ArenaGround {
public:
    struct Setting {
        const char* key;  // of the player's state
        int64_t members, maxCost, refillSeconds;
        const char* cards;            // the list of which the decks' members are
        bool apart = false;           // who attacks cannot defend
        const char* leads = nullptr;  // the table of what a leader gives those who defend with him
    };
    ArenaGround(GameServer& server, const Setting& setting);
    ~ArenaGround();

    int64_t Number(const char* name, int64_t other = 0) const;
    void Set(const char* name, Json value);
    void Add(const char* name, int64_t more) { Set(name, Number(name) + more); }
    const Json& Get(const char* name) const { return m_State[name]; }

    // --- Points
    int64_t Cost() const;  // now
    void AddCost(int64_t more);
    void ShowCost(ServerCall& call);

    // --- A fight
    void Begin(int64_t no, int64_t userId, int64_t cost);  // that deck stays the one to attack with
    // When he logs in anew and the game was cut off in the fight, or had never heard that it began.
    static void TakeBack(GameServer& server, const Setting& setting);

    // --- The player's decks: 0 to attack with, 1 that others fight
    Json Decks() const;  // PvpCorpsList
    void SaveDecks(ServerCall& call);
    Json Corps(int64_t type, int64_t no) const;  // CorpsUserCharacterList
    Json ActiveCorps(int64_t type) const { return Corps(type, ActiveNo(type)); }
    std::string CorpsName(int64_t type) const;
    int64_t ActiveNo(int64_t type) const;

    // --- Others
    enum eState { NEW, WIN, LOSE, REMATCH };
    Json Corps(const Json& person) const;
    std::vector<Json> Near(int64_t strength) const;
    void Offer(int64_t strength, int64_t count);  // others than now; 1000: the strongest there are
    std::vector<Json> Offered() const;            // people
    bool IsOffered(int64_t userId) const;
    int64_t StateOf(int64_t userId) const;
    void SetStateOf(int64_t userId, int64_t state);
    bool IsCorpsOf(int64_t userId, ServerCall& call) const;  // whom the player saw is still there

    // Every `seconds` somebody as strong as those offered last may attack. `add` gets the entry of the log, and whether
    // the player's deck has won: the stronger it is, the more often.
    void LetOthersAttack(int64_t seconds, const std::function<void(Json& entry, const Json& person, bool won)>& add);
    static constexpr int64_t LOG_PAGE = 10;
    const std::vector<Json>& Log() const { return m_State["log"].Items(); }

private:
    void SendOut(int64_t no);
    Refill Points() const;
    Json Card(int64_t userCharaId) const;
    Json Members(const std::vector<Json>& cards) const;
    double Defence(const Json& corps) const;
    GameServer& m_Server;
    const Setting m_Setting;
    Json m_State;
    bool m_Changed = false;
};
