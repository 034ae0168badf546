#pragma once
#include <array>

#include "battle/hud/BtlUiPart.h"
#include "framework/util/NewShape.h"

class GameUiObject;

// What belongs to a whole side: the heat gauge, the leaders' abilities, and the marks of who provokes and who protects.
class BtlUiTeam : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;

    void ContInitStart() override { m_HeatGaugeNumber = 0; }
    void ContInitLeaderAbility();
    void ContHeatActionGaugeUpdate();
    void ContHeatActionNumberUpdate();
    void ContTeamProtectAndProvoIconUpdate();
    void SetTraitIconChangeButton();
    void SetLeaderAbilityDisp(bool in);  // the strips come or go

    bool m_LeaderAbilityFg = false, m_FriendAbilityFg = false, m_LeaderAbilityDispFg = false;
    std::array<int32_t, 2> m_ProvoIconUnitPos{-1, -1}, m_TeamProtectIconUnitPos{-1, -1};

private:
    void KillHeatGaugeEffect();
    bool SetLeaderStrip(int32_t unitPos, int32_t firstText);
    void SetUnitIcon(int32_t teamNo, int32_t unitPos, int32_t& shownPos, GameUiObject& icon, const char* layer);

    std::optional<std::array<float, 2>> m_EffectHeatGaugeOkPos;
    NewShape m_NewShape{[this] {
        m_EffectHeatGaugeOkPos.reset();
        KillHeatGaugeEffect();  // it comes again in its place
    }};
    float m_HeatGaugeOld = 0, m_ProvProtectIconChangeSec = 0;
    int32_t m_HeatGaugeNumber = 0, m_HeatGaugeDotOld = 0, m_HeatGaugeEffectObjNo = -1;
};
