#pragma once
#include "battle/hud/BtlUiPart.h"

// Turns touches of the player's panels into orders: up for a skill attack, the heat button for a heat action, to the
// right of it for the stronger one.
class BtlUiPanelInput : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eInputPlayerPanelInputType, PANEL_ON_CLICK, PANEL_EXIT, HEAT_ACTION, SKILL_ATTACK, NUM);
    static constexpr float SKILL_ATTACK_INPUT_DIS = 25;

    void ContInputPlayerPanelUpdate() { NotBuilt("BtlUiPanelInput::ContInputPlayerPanelUpdate"); }
    void ContEnemyPanelZoomUpdate() { NotBuilt("BtlUiPanelInput::ContEnemyPanelZoomUpdate"); }
    bool ChkSkillAttackSwipe(int32_t /*frames*/) {
        NotBuilt("BtlUiPanelInput::ChkSkillAttackSwipe");
        return false;
    }
    void SetInputClear() { m_InputUnitPos = -1; }  // a tap that nobody has read yet
    void SetPanelDownClear() { m_BtnDownPlayerPanel = m_BtnExitPlayerPanel = -1, m_CntBtnDownPlayerPanel = 0; }

    int32_t m_InputUnitPos = -1, m_InputType = eInputPlayerPanelInputType::PANEL_ON_CLICK;
    int32_t m_BtnDownPlayerPanel = -1, m_BtnExitPlayerPanel = -1, m_CntBtnDownPlayerPanel = -1;
    int32_t m_HeatBtnDownPlayerPanel = -1, m_HeatBtnExitPlayerPanel = -1, m_CntHeatBtnDownPlayerPanel = -1;
    bool m_DropItemInputFg = false;  // the field or an enemy was touched in this frame
};
