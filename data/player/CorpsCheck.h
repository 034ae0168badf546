#pragma once
#include <algorithm>
#include <array>

#include "engine/base/Base.h"

class GameCardDataAdapter;

// What every deck set and the dispatch town answer about their decks.
class CorpsCheck {
public:
    // The slots of one deck.
    struct Ids {
        std::array<int64_t, 10> ids{};
        size_t count = 0;
        Ids() = default;
        template <size_t N>
        Ids(const std::array<int64_t, N>& slots) : count(N) {
            std::copy(slots.begin(), slots.end(), ids.begin());
        }
        const int64_t* begin() const { return ids.data(); }
        const int64_t* end() const { return ids.data() + count; }
        bool Has(int64_t id) const { return std::find(begin(), end(), id) != end(); }
    };

    bool CheckCharacterCoop(int64_t chara_dbid) const;            // in any deck
    bool IsSameDeck(int64_t unitDbId1, int64_t unitDbId2) const;  // one deck holds both
    // Whether a deck with the card `baseUnitDbId` holds the character, as a member or as a member's support.
    bool CheckEnableSetSupportCharaInDeck(int64_t baseUnitDbId, int32_t charaId) const;

protected:
    ~CorpsCheck() = default;
    virtual std::vector<Ids> Decks() const = 0;
    virtual GameCardDataAdapter* Card(int64_t dbId) const;  // null when the player has no such card
    virtual int32_t CharaId(const GameCardDataAdapter& card) const;
    // The same person in any card version.
    bool SamePersonInDecks(int64_t chara_dbid) const;
};

// "部隊1" and so on: the name of a deck that the player has not named.
std::string DefaultCorpsName(int32_t deckNo);
