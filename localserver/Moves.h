#pragma once
#include <algorithm>
#include <optional>

#include "localserver/GameServer.h"

// Chances that are the same in every run and on every machine.
class Dice {
public:
    explicit Dice(std::string_view seed);
    int64_t Roll(int64_t count);  // 0 to count - 1
    int64_t Roll(int64_t first, int64_t last) { return first + Roll(last - first + 1); }
    bool Percent(int64_t chance) { return Roll(100) < chance; }
    // So much more; what is less than a whole one comes as often as it should.
    int64_t More(int64_t count, int64_t percent) { return count + (count * percent + Roll(100)) / 100; }
    const Json& Pick(const Json& list) { return list[static_cast<size_t>(Roll(static_cast<int64_t>(list.Count())))]; }

private:
    uint64_t m_State = 14695981039346656037u;
};

// For what is counted anew in each round of events: what falls there is not the last one's over again.
Dice EventDice(GameServer& server, std::string seed);

inline DateTime MondayOf(DateTime at) { return at.Date().AddDays(-((at.DayOfWeek() + 6) % 7)); }

// What others do while time passes. Every `seconds` there is a move; `act` gets those since the last call, each with
// its own dice and the time at which it was. Thus the same things happen however often somebody looks, and also when
// the clock is moved by a day. The first call only begins; of a long absence the first and the last `most` moves count,
// so that what was under way ends.
//     CatchUp(server, "raid", 90, [&](Dice& dice, DateTime at) { Hit(dice.Pick(members), dice.Roll(500, 900), at); });
void CatchUp(GameServer& server, const std::string& name, int64_t seconds,
             const std::function<void(Dice&, DateTime at)>& act, int64_t most = 500);

// What comes back by itself up to its most, a point every so many seconds: so much `had` the player at a time.
struct Refill {
    int64_t most, seconds, had = 0;
    DateTime at;

    int64_t Now(DateTime now) const { return had >= most ? had : std::min(had + Passed(now), most); }
    // What has begun to come back is not lost.
    void Add(DateTime now, int64_t more) {
        had = Now(now);
        at = had >= most ? now : at.AddSeconds(static_cast<double>(Passed(now) * seconds));
        had = std::max<int64_t>(had + more, 0);
    }
    // What makes up for all that he has paid since he had `before`.
    int64_t Owed(DateTime now, int64_t before) const {
        return std::max<int64_t>(std::min(before - had, std::max(before, most) - Now(now)), 0);
    }
    // The next point; none when nothing is missing.
    std::optional<DateTime> Next(DateTime now) const {
        if (Now(now) >= most) return {};
        return at.AddSeconds(static_cast<double>((Passed(now) + 1) * seconds));
    }

private:
    int64_t Passed(DateTime now) const {
        return std::max<int64_t>((now - at).ticks / TimeSpan::SECOND, 0) / std::max<int64_t>(seconds, 1);
    }
};
