#pragma once
#include "data/Records.h"
#include "engine/base/Base.h"

class CardILayout;
class GameUiObject;

// Whose cards and decks: the arena's are the player's own, the scout arena lends them.
ENUM(eArena, PVP, SCOUT);

// The cards of a deck in the arenas.
class ArenaCardRow : public Object {
public:
    explicit ArenaCardRow(eArena arena);
    ~ArenaCardRow() override;
    bool IsReady() const;
    void Release();

    // Into the places "res_card_i_01" and on of a layout, or of a part of it.
    void PutInto(GameUiObject& deck, const std::string& part = {});
    void ShowOwn(std::span<const int64_t> ids, bool withLevel = false);
    void ShowOthers(const std::vector<UserCharaList>& members, bool withLevel = false);
    void ShowOthers(const CorpsUserCharacterList& corps, bool withLevel = false);
    void SetRaycastTarget(bool on);
    void SetStatusOnPress();
    size_t Count() const { return m_Cards.size(); }
    CardILayout& Card(size_t i) const { return *m_Cards[i]; }

private:
    const eArena m_Arena;
    std::vector<Ptr<CardILayout>> m_Cards;
};
