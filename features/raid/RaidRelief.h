#pragma once
#include <array>

#include "features/raid/NetRaidCache.h"
#include "ui/home/HomeWindow.h"

// Whom the player asks for help against his boss: the members of his guild, those he follows, his followers.
class RaidReliefForm : public HomeWindowForm {
public:
    explicit RaidReliefForm(NetRaid::BossId boss)
        : HomeWindowForm({"m_raid/root_m_raid_rescue_pop_cc"}, {}, PoolType::Resident), m_Boss(boss) {}
    // The server's name for the groups: member, follow and follower are the bits.
    static int16_t RescueType(int32_t mask);

protected:
    void Fill() override;
    void PushBtn(eUiBtnType type) override;

private:
    void ShowChecks();
    void Send();
    void Sent(bool success);
    const NetRaid::BossId m_Boss;
    std::array<bool, 3> m_Asked{true, true, true};
};
