#pragma once
#include "features/deck/SallyWindow.h"
#include "features/raid/NetRaidCache.h"

class LatePicture;

// The last step before a raid's fight: the boss, the corps that goes, and whether its strength is enough. The player
// may change the corps, restore strength, ask others for relief and look at who has struck the boss.
class RaidSallyConfirmationForm : public SallyWindowForm {
public:
    RaidSallyConfirmationForm();
    std::function<void()> Changed;  // the strength, or whom the boss has been told to

protected:
    void Fill() override;
    void Cont() override;
    void RenewCorps() override;
    void PushBtn(eUiBtnType type) override;

private:
    const RaidBossList* Boss() const;
    void Renew();
    void Sally();
    void RecoverCost();
    void Recovered();
    void AskRelief();
    void OpenLog(bool success);

    const NetRaid::BossId m_Boss;
    Ptr<LatePicture> m_Picture;
};
