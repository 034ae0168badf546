#pragma once
#include "features/gacha/GachaForm.h"
#include "features/gacha/GachaLineup.h"

class CardItemLayout;

// The panel of one kind of ticket that the player has. Plain tickets and those of an event have two buttons like a
// lineup's; the others have theirs in the panel.
class GachaTopAndItemRes : public GachaRes {
public:
    ENUM(eBtnKind, ONE, REPEAT, NUM);
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;

    MenuGacha2Types::sGachaTicketData m_Ticket;
    Ptr<GameUiObject> m_UiObject;
    std::array<Ptr<GameUiObject>, eBtnKind::NUM> m_BtnObject;  // none: the panel's own
    std::vector<Ptr<CardItemLayout>> m_CardItemObj;

private:
    Ptr<CardItemLayout> AddIcon(GameUiObject& part, const char* place);
};

// The way to an outside company's offers, beside lineups that cost stones.
class GachaNoahRes : public GachaRes {
public:
    void ContLoad() override { m_UiObject = Part("sub_m_gacha_noah"); }
    void ContInit() override { m_UiObject->SetInOutLayer("sub_m_gacha_noah_set_m_gacha_noah"); }
    Ptr<GameUiObject> m_UiObject;
};
class GachaNoahForm : public GachaForm<GachaNoahRes> {
public:
    void ContInitStart() override;
    GameUiObject& UiObject() const { return *m_Res->m_UiObject; }
};

class GachaTicketUseBaseForm : public GachaForm<GachaTopAndItemRes> {
public:
    static constexpr int32_t SERIES = 10;
    // How many draws, and tickets, the second button stands for.
    static int32_t SeriesOf(int32_t ticketType, int32_t held);

    void ContInitStart() override;
    void InfoUpdate();  // what the player has now
    GameUiObject& UiObject() const { return *m_Res->m_UiObject; }
    const MenuGacha2Types::sGachaTicketData& Ticket() const { return m_Res->m_Ticket; }

    std::function<void(int32_t draws, int32_t itemId)> PushGachaBtnFunc;

private:
    void Push(bool series);
    void ShowButton(bool series, int32_t held);
    int32_t m_Series = SERIES;
};
