#pragma once
#include <array>
#include <optional>
#include <set>

#include "net/commands/Dispute.h"

// A league's knock-out tournament. 64 guilds play three rounds in eight blocks, the winners of the blocks three more. A
// page shows eight of them: a block, or at last the final. Whoever the server leaves out is an empty place.
class GuildTournament {
public:
    using Record = NetDisputeGetTournamentInfo::sGvgTournamentList;
    using Records = ReplyList<Record>;
    static constexpr int32_t BLOCKS = 8, PLACES = 8, FINAL = BLOCKS, ROUNDS = 3;
    enum eResult { UNPLAYED, WON, LOST };

    explicit GuildTournament(const Records& records);
    static Records CreateDummyList();  // shown when there is none

    const Record* Guild(int32_t page, int32_t place) const;  // as it stands after its last match there
    bool IsKnown(int32_t page) const;  // every guild of that block, or anybody of the final
    bool IsComplete() const;           // every guild of the blocks

    // Rounds count from 0 on each page, matches from the upper left.
    using Match = std::array<const Record*, 2>;
    std::optional<Match> FindMatch(int32_t page, int32_t round, int32_t match) const;  // none before it was played
    std::set<std::string> Lines(int32_t page) const;  // of the bracket that are lit: "l_02_a"

private:
    int32_t Slot(int32_t page, int32_t place) const;  // -1: not known yet
    const Record* Find(int32_t page, int32_t round, int32_t place) const;
    const Record* Decided(int32_t page, int32_t round, int32_t place) const;
    std::array<std::array<std::optional<Record>, BLOCKS * PLACES>, 2 * ROUNDS> m_Rounds;
};
