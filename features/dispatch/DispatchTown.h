#pragma once
#include <span>

#include "data/player/GameUser.h"
#include "data/player/OwnerTown.h"
#include "engine/base/DateTime.h"
#include "net/commands/Area.h"

class ParamArea;

// The player's town as the screens of the dispatch see it: the areas, stores and parties that there really are.
namespace DispatchTown {
using Status = OwnerTown::sDispatchStatus;
using Party = std::shared_ptr<DispatchList>;
constexpr int32_t MEMBERS = 5, PANELS = 4, EVENT_PANELS = 5, STORES = 4;
constexpr int32_t TICKET = 244;  // calls a trouble

void TakeAreas(const std::vector<NetAreaGetDispatchList::sUserAreaList>& areas);
template <class Reply>
void TakeParties(const Reply& reply) {
    GameUser::Town().SetDispatchCorp(reply.dispatchList);
}

std::span<OwnerArea> Areas();                          // as many as have a panel
OwnerArea* FindArea(int32_t id);                       // null: there is none (any more)
std::span<OwnerTennant> StoresOf(OwnerArea& area);     // as many as have a panel
OwnerTennant* FindStore(OwnerArea& area, int32_t id);  // null for one that is not among them
// The store that a visitor of the area finds chosen: the last one, if it is open, or the first open one; 0: none is.
int32_t FirstStore(OwnerArea& area, int32_t last);
bool IsOver(const OwnerArea& area, DateTime now);  // only what has an end can be
bool IsOpen(const OwnerArea& area);                // during the tutorials the first one alone
bool IsHome(const Party& party);
bool IsBack(const Party& party);
// Its time has run out: it is back, which the server knows, too. A tutorial calls it back itself.
bool Arrives(DispatchList& party, DateTime now);
// The areas whose party has come back, that one first.
std::vector<int32_t> DueAreas(int32_t first);
// What the player has not sent goes back to the members that the server knows.
void ForgetMembers(int32_t area);

// Magic stones for calling a party back; none when the server names no price.
std::optional<int32_t> ReturnPrice(int32_t minutes, int32_t unit, int32_t off, int32_t mostOff);
std::optional<int32_t> ReturnPrice(const DispatchList& party);
int32_t ReturnItem();  // that calls a party back; 0: there is none

std::string TimeText(int32_t minutes);
std::string Countdown(TimeSpan left);
const char* GradeName(int32_t grade);
// Rewards stand in the middle of their row: the place of each of them, from 1; odd numbers of them have places of
// their own from 9.
int32_t RewardPlace(int32_t reward, int32_t count);

// --- The ranks of an area
int32_t RankMax(const ParamArea& area);
// The next rank that has more of it (ParamArea's columns); 0: none.
int32_t NextRank(const ParamArea& area, int32_t rank, int32_t column);

// Each reward of an area or a store once.
std::vector<sTownReward> RewardsOf(const TownRewards& place);
}  // namespace DispatchTown
