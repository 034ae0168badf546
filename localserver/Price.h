#pragma once
#include "localserver/GameServer.h"

// What something costs the player.
struct Price {
    enum eIn { NOTHING, STONE, PAID_STONE, MONEY, ITEM, VIRTUE, STAMINA };
    eIn in = eIn::NOTHING;
    int64_t cost = 0, item = 0;

    static Price Items(int64_t item, int64_t count = 1) { return {ITEM, count, item}; }
    bool IsHeld(GameServer& server) const;
    // Takes it. False, and nothing is taken, when he has less.
    bool Pay(GameServer& server) const;
    static bool Pay(GameServer& server, const std::vector<Price>& all);
};

// How many of `most` points one such item restores, as the game's windows say, too (UseItemKind::Amount).
int64_t Restored(GameServer& server, int64_t item, int64_t most);
// Strength for stones or items: takes what the request names, and says how many of `most` points that brings. None:
// the game never asks for it. `stones` is that price's setting; without one only these items bring some.
int64_t BuyStrength(GameServer& server, const ServerCall& call, int64_t most, const std::vector<int64_t>& items,
                    const char* stones = nullptr);

// What a fight costs him, or what he had before it. It is returned when he logs in anew before anybody has told that it
// is over: the game was closed in it, or never heard that it had begun. Who gives up has paid, and gets 0.
Json Stake(const GameServer& server, int64_t points);
int64_t Returned(const GameServer& server, const Json& stake);
// The same for stamina or an item: pays for the one quest, game or talk in which he is. Home returns it.
bool PayStake(GameServer& server, const Price& price);
bool AddToStake(GameServer& server, const Price& price);  // for what he pays while he is in it
void ReturnStake(GameServer& server);
void ResumeStake(GameServer& server);  // he fights it from its beginning after a new login: what he added comes back
void EndStake(GameServer& server);     // it was won, or is over; who loses may still pay to go on
