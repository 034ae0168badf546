#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"

// What belongs to a whole side: the heat gauge, the leaders' abilities, and the marks of who provokes and who protects.
class BtlUiTeam : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;

    void ContInitLeaderAbility() { NotBuilt("BtlUiTeam::ContInitLeaderAbility"); }
    void ContHeatActionGaugeUpdate() { NotBuilt("BtlUiTeam::ContHeatActionGaugeUpdate"); }
    void ContHeatActionNumberUpdate() { NotBuilt("BtlUiTeam::ContHeatActionNumberUpdate"); }
    void ContTeamProtectAndProvoIconUpdate() { NotBuilt("BtlUiTeam::ContTeamProtectAndProvoIconUpdate"); }
    void SetTraitIconChangeButton() { NotBuilt("BtlUiTeam::SetTraitIconChangeButton"); }
    void SetLeaderAbilityDisp(bool /*in*/) { NotBuilt("BtlUiTeam::SetLeaderAbilityDisp"); }  // the strips come or go

    bool m_LeaderAbilityFg = false, m_FriendAbilityFg = false, m_LeaderAbilityDispFg = false;
    std::array<int32_t, 2> m_ProvoIconUnitPos{-1, -1}, m_TeamProtectIconUnitPos{-1, -1};
};
