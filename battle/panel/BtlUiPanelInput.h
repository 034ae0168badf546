#pragma once
#include "battle/hud/BtlUiPart.h"

class GameUiObject;
struct UiButtonAnimeEventArgs;

// Turns touches of the player's panels into orders: up for a skill attack, the heat button for a heat action, to the
// right of it for the stronger one.
class BtlUiPanelInput : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eInputPlayerPanelInputType, PANEL_ON_CLICK, PANEL_EXIT, HEAT_ACTION, SKILL_ATTACK, NUM);
    static constexpr float SKILL_ATTACK_INPUT_DIS = 25;

    void ContInitStart() override;
    void ContInitNextQuestStart() override { SetDownClear(); }

    void ContInputPlayerPanelUpdate();
    void ContPanelPress(bool ready);  // ready: the wave has not begun yet
    void ContEnemyPanelZoomUpdate();
    // Of the first finger; frames below 0: its own count of how long it has been down.
    bool ChkSkillAttackSwipe(int32_t frames) const;
    bool ChkPowerUpHeatActionSwipe(int32_t frames) const;
    void SetInputClear() { m_InputUnitPos = -1; }  // a tap that nobody has read yet
    void SetPanelDownClear() { m_BtnDownPlayerPanel = m_BtnExitPlayerPanel = -1, m_CntBtnDownPlayerPanel = 0; }

    int32_t m_InputUnitPos = -1, m_InputType = eInputPlayerPanelInputType::PANEL_ON_CLICK;
    int32_t m_BtnDownPlayerPanel = -1, m_BtnExitPlayerPanel = -1, m_CntBtnDownPlayerPanel = 0;
    int32_t m_HeatBtnDownPlayerPanel = -1, m_HeatBtnExitPlayerPanel = -1, m_CntHeatBtnDownPlayerPanel = 0;
    int32_t m_ActionWaveNum = 0;     // the fight's action that was seen last
    bool m_DropItemInputFg = false;  // the field or an enemy was touched in this frame

    void ContInitWaveStart() override { m_ActionWaveNum = 0; }

private:
    void SetDownClear();
    void CallbackPlayerPanelBtnOnClick(int32_t unitPos);
    void CallbackPlayerSubPanelBtnOnClick(int32_t unitPos);
    bool ChkSwipe(int32_t frames, float euler) const;  // within 60 degrees of a direction, 0 to the right, 90 down
    bool IsDecided(int32_t panel, int32_t exit, int32_t& count) const;

    int64_t m_ExitFrame = 0;  // in which the finger has left a button last
};
