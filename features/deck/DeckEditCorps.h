#pragma once
#include <array>

#include "ui/home/HomeResource.h"

class GameCardDataAdapter;

struct DeckEditTypes {
    // The decks that the corps screen edits; DISPATCH has none.
    ENUM(DeckEditType, STORY, RAID, DISPATCH, TOWER);
};

// One deck, whichever kind it is of. The first place leads; an id below 1 is an empty place.
struct DeckEditCorps : DeckEditTypes {
    using Ids = std::array<int64_t, 5>;
    static constexpr int32_t CORPS_LIST_MAX = 5;

    DeckEditCorps(DeckEditType type, int32_t no);
    explicit operator bool() const { return m_CharaDbId; }
    int64_t Id(int32_t place) const { return m_CharaDbId ? std::max<int64_t>((*m_CharaDbId)[size_t(place)], 0) : 0; }
    GameCardDataAdapter* Card(int32_t place) const;  // none: an empty place, or a card that is gone
    bool HasLeader() const { return Id(0) > 0; }
    int32_t TotalPower() const;
    int32_t Cost() const;
    // Empties places that name no card and counts the power anew; answers it.
    int32_t Recount();

    Ids* m_CharaDbId = nullptr;
    std::string* m_CorpsName = nullptr;
    int32_t* m_TotalPower = nullptr;  // none: it is worked out when asked for
    int32_t m_LeaderPos = 0;

    // What the kinds differ in.
    static int32_t Places(DeckEditType type) { return type == DeckEditType::STORY ? 4 : 5; }
    static HomeResource::eModeType Header(DeckEditType type);
    static int32_t& SelectNo(DeckEditType type);  // the deck that was chosen last
    static int32_t& ActiveNo(DeckEditType type);  // the one that the server is told of

private:
    int32_t CountPower() const;
    DeckEditType m_Type;
};
