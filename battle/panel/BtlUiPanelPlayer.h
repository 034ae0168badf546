#pragma once
#include "battle/hud/BtlUiPart.h"
#include "battle/panel/BtlUiHpGauge.h"

// The panel of one of the player's units: gauges, buttons, states, and the abilities as they fire.
class BtlUiPanelPlayer : public BtlUiPart {
public:
    ENUM(ePlayerPanelAnimeType, NONE = -1, WAIT, MOVE_ATTACK, MOVE_STAY, WAIT_DEAD, NUM);
    ENUM(eStepAbilityPanel, NONE = -1, WAIT_DISP, WAIT_ERASE, NUM);
    BtlUiPanelPlayer(BtlFormUiMain& form, int32_t panelNo) : BtlUiPart(form), m_PanelNo(panelNo) {}

    void SetPlayerPanelCharaData() { NotBuilt("BtlUiPanelPlayer::SetPlayerPanelCharaData"); }
    void ContPlayerPanelCharaUpdate() { NotBuilt("BtlUiPanelPlayer::ContPlayerPanelCharaUpdate"); }
    void SetPlayerPanelAnime(int32_t /*ePlayerPanelAnimeType*/) { NotBuilt("BtlUiPanelPlayer::SetPlayerPanelAnime"); }
    void SetPlayerPanelAbilityReq(int32_t /*abilityNo*/, int32_t /*equipNo*/, int32_t /*level*/, bool /*equipFg*/) {
        NotBuilt("an ability's text on its unit's panel");
    }
    void SetPlayerPanelAbilityReq(const std::string& /*text*/) { NotBuilt("a text on a unit's panel"); }

    const int32_t m_PanelNo;
    UiHpGauge m_PlayerBarrierGaugeBuf;
    bool m_PlayerSkillAttackDisp = false;  // the arrow of the ready skill attack moves
};
