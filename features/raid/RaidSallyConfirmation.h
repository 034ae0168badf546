#pragma once
#include <array>

#include "features/raid/NetRaidCache.h"
#include "ui/home/HomeWindow.h"

class CardILayout;
class LatePicture;

// The last step before a raid's fight: the boss, the corps that goes, and whether its strength is enough. The player
// may change the corps, restore strength, ask others for relief and look at who has struck the boss.
class RaidSallyConfirmationForm : public HomeWindowForm {
public:
    using ShowBelow = std::function<void(bool shown)>;  // the screen, while others take its place
    explicit RaidSallyConfirmationForm(ShowBelow showBelow);
    void ContRelease() override;
    std::function<void()> Changed;  // the strength, or whom the boss has been told to

protected:
    void Fill() override;
    void Cont() override;
    void PushBtn(eUiBtnType type) override;

private:
    const RaidBossList* Boss() const;
    void Renew();
    void RenewCorps();
    void TurnCorps(int32_t by);
    void Sally();
    void RecoverCost();
    void Recovered();
    void AskRelief();
    void OpenLog(bool success);
    void EditCorps();
    void CorpsEdited();

    const NetRaid::BossId m_Boss;
    const ShowBelow m_ShowBelow;
    std::array<Ptr<CardILayout>, 5> m_Cards;
    Ptr<LatePicture> m_Picture;
};
