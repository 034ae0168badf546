#pragma once
#include <array>

#include "features/deck/DeckEditCorps.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeWindow.h"

class CardILayoutForm;

// The last step before an event's fight: which of the event's decks goes. The player turns the decks, looks closer at a
// member by holding its card, and edits them on the corps screen.
class SallyWindowForm : public HomeWindowForm, protected DeckEditTypes {
public:
    void ContRelease() override;

protected:
    struct Look {
        const char *layout, *place;  // the members' places are numbered
        DeckEditType type;
        int32_t name, power, leader, costs;  // texts; each member has a cost of its own
        std::vector<int32_t> starts;         // buttons that need a leader
    };
    explicit SallyWindowForm(const Look& look);

    void Fill() override;
    bool IsFilled() const override;
    void FillList() override { RenewCorps(); }
    void SeenAgain() override { RenewCorps(); }  // a member or the corps may be another now
    DeckEditCorps Corps() const { return {m_Look.type, DeckEditCorps::SelectNo(m_Look.type)}; }
    virtual void RenewCorps();
    void TurnCorps(int32_t by);
    void EditCorps();

private:
    void CorpsEdited();
    const Look m_Look;
    std::array<Ptr<CardILayoutForm>, 5> m_Cards;
    std::array<Ptr<GameUiObject>, 5> m_Faces;
    BackKey m_CorpsBackKey;  // while the corps screen is shown
    HeaderBack m_CorpsHeaderBack;
};
