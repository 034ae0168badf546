#pragma once
#include "features/raid/NetRaidCache.h"
#include "ui/home/HomeWindow.h"

// Asks whether an item is to call a boss, and perhaps a ticket with it.
class RaidCallBossConfirmationForm : public HomeWindowForm {
public:
    explicit RaidCallBossConfirmationForm(NetRaid::CallBossItem item);
    std::function<void()> onCallBoss;  // when the boss has come and the window has gone
    static bool IsShowSkipped();

protected:
    void Fill() override;
    void PushBtn(eUiBtnType type) override;

private:
    void ShowChecks();
    void Call();
    void Called(bool success);
    const NetRaid::CallBossItem m_Item;
    bool m_isUseBobTicket = false, m_isSkip = IsShowSkipped();
};
