#include "localserver/Moves.h"

#include <algorithm>

#include "engine/base/Number.h"

Dice::Dice(std::string_view seed) {
    for (const char c : seed) m_State = (m_State ^ static_cast<uint8_t>(c)) * 1099511628211u;
}
int64_t Dice::Roll(int64_t count) {
    m_State += 0x9e3779b97f4a7c15u;
    uint64_t mixed = m_State;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9u;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111ebu;
    mixed ^= mixed >> 31;
    return count > 0 ? static_cast<int64_t>(mixed % static_cast<uint64_t>(count)) : 0;
}

Dice EventDice(GameServer& server, std::string seed) {
    if (const DateTime round = server.ToldRound(); round > server.Began()) seed += " " + round.ToText();
    return Dice(seed);
}

void CatchUp(GameServer& server, const std::string& name, int64_t seconds,
             const std::function<void(Dice&, DateTime)>& act, int64_t most) {
    const int64_t now = server.Now().ticks / (seconds * TimeSpan::SECOND),
                  last = server.State()["moves"][name].AsLong();
    if (last == now) return;
    server.Keep("moves", name, now);
    for (int64_t move = last > 0 ? last + 1 : now + 1; move <= now; ++move) {
        if (move == last + most + 1) move = std::max(move, now - most + 1);
        Dice dice(name + " " + ToText(move));
        act(dice, DateTime(move * seconds * TimeSpan::SECOND));
    }
}
