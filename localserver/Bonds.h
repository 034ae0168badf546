#pragma once
#include "localserver/GameServer.h"

// How close a character is to the player, whichever of his cards were there: State()["bonds"], by PERSON.
struct Bonds {
    static Json List(GameServer& server);  // `userBondList`, of all whom the player has
    // Those who did something together come closer, the first of them most; as `charaBondList` has it.
    static Json Grow(GameServer& server, const std::vector<int64_t>& userCharaIds);
    static Json GrowTeam(GameServer& server, ServerCall& call);  // those of `charaExpList`, which tells it
};
