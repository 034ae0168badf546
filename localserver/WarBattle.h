#pragma once
#include <array>

#include "features/gvg/core/GuildWar.h"
#include "localserver/Moves.h"
#include "localserver/WarDay.h"

// The battle of the player's guild while it goes on. The other members of both guilds act as time passes, whether he
// looks or not. The day's record (WarDay) has all that lasts, so a battle goes on where it stood.
class WarBattle {
public:
    using Answer = GvG::GuildWar::Answer;
    static constexpr int32_t OWN = GvG::GuildWar::OWN, ENEMY = GvG::GuildWar::ENEMY;
    // Points, in parts of what a guild has at first
    static constexpr int32_t PART = WarDay::POINTS / 10000, STRIKE = 40 * PART, DEFEATED = 50 * PART, RAID = 250 * PART;
    // Hits from which on a guild's points count so many percent
    static constexpr std::pair<int32_t, int32_t> CHAIN_RATES[] = {
        {150, 105}, {400, 110}, {800, 115}, {1200, 120}, {1600, 125}};

    static std::shared_ptr<WarBattle> Find(GameServer& server);             // none when none was begun
    WarBattle(GameServer& server, const Json& day, bool hasPlayer = true);  // else somebody stands in his place

    void CatchUp();
    // What somebody did: the player hears of it, it counts for the missions, and it lasts.
    void Tell(const Answer& answer, int32_t first = OWN);
    void Tell(GvG::ParamaterRecvCommon& recv, int32_t first = OWN);  // only says it
    void Save() { WarDay::Fought(m_Server, Record()); }
    bool IsChanceOver(int32_t side) const;
    // How a strike ends can no longer be told once its line is lost, so it costs nothing.
    void GiveUpStrike();
    GvG::sPlayerStatus& Player() { return m_War.m_Sides[OWN].players[0]; }

    GvG::GuildWar m_War;
    std::weak_ptr<ServerSocket> m_Line;
    bool m_IsHelped = false;  // once a battle the others answer his call for help

private:
    // What both guilds try to do first
    struct Mission {
        int64_t begin = 0, end = 0;
        int32_t kind = 0, goal = 0, bonus = 0, progress[2] = {};
        bool IsOpen(int64_t now) const {
            return now >= begin && now <= end && std::max(progress[0], progress[1]) < goal;
        }
    };
    struct Done {
        int32_t side;
        size_t who;
        int32_t bonus;
    };
    // One guild's members but for the player
    struct Others {
        std::vector<size_t> fighters;  // who fight themselves, in the order in which they come
        // Points that they take until the end, when the player is there and when he is away. What he does never changes
        // them.
        double points = 0, without = 0;
    };

    GvG::WarRules Rules(GameServer& server) const;
    DateTime Now() const { return m_At.value_or(m_Server.Now()); }
    int64_t NowMs() const { return m_Server.ToMilliseconds(Now()); }
    Json Record() const;
    void GoOn(const Json& day);
    void Decide(const Json& war, bool wins);
    bool MoveUntil(DateTime time);
    friend struct WarDay;
    void Gather(int32_t side, Dice& dice);
    size_t Joined(int32_t side) const;
    size_t Find(int32_t side, int64_t userId) const;
    std::vector<Done> Count();
    void Move();
    Answer Act(int32_t side, size_t who, int64_t turn, Dice& dice);
    Answer Strike(int32_t side, size_t who, double points, Dice& dice);
    Answer UseMove(int32_t side, size_t who, Dice& dice);
    Answer GiveOrder(int32_t side, Dice& dice);
    Answer Recover(int32_t side);
    double DuePoints(int32_t side) const;
    double Raised(int32_t side, const GvG::sPlayerStatus& player, int32_t what) const;
    bool IsInEffect(int32_t side, int32_t ability) const;
    void Comment(size_t who, Dice& dice);

    GameServer& m_Server;
    const int64_t m_No;
    const DateTime m_Start, m_End;
    DateTime m_Moved;              // until then the others have acted
    int64_t m_There = 0;           // how often while the player was there
    std::optional<DateTime> m_At;  // what was due earlier happens at its time
    std::array<Mission, 3> m_Missions;
    Others m_Others[2];
    size_t m_Counted = 0;  // lines of the log
    int32_t m_Hits[2] = {};
};
