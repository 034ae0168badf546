#pragma once
#include "battle/panel/BtlUiUnitPanel.h"

class BtlCalcUnitData;

// The panel of one of the player's units: gauges, buttons, states, and the abilities as they fire.
class BtlUiPanelPlayer : public BtlUiUnitPanel {
public:
    ENUM(ePlayerPanelAnimeType, NONE = -1, WAIT, MOVE_ATTACK, MOVE_STAY, WAIT_DEAD, NUM);
    ENUM(eStepAbilityPanel, NONE = -1, WAIT_DISP, WAIT_ERASE, NUM);
    static constexpr float HP_GAUGE_SPEED_SEC = 0.5f, HP_GAUGE_RED_RAG_SEC = 0.75f, ABILITY_PANEL_ERASE_SEC = 2.2f;
    static constexpr size_t ABILITY_PANEL_NUM = 3;
    static const std::array<const char*, 13> m_SkillAttackArrowType;  // by a skill's ROUGHLY
    BtlUiPanelPlayer(BtlFormUiMain& form, int32_t panelNo);

    void ContInitStart() override;
    void ContInitWaveStart() override;
    void SetPlayerPanelCharaData();
    void ContPlayerPanelCharaUpdate();
    void SetPlayerPanelAnime(int32_t type);
    void SetPlayerPanelAbilityReq(int32_t abilityNo, int32_t equipNo, int32_t level, bool equipFg);
    void SetPlayerPanelAbilityReq(const std::string& text);

    const int32_t m_PanelNo;
    UiHpGauge m_PlayerBarrierGaugeBuf;
    bool m_PlayerSkillAttackDisp = false;  // the arrow of the ready skill attack moves

private:
    // A text that waits for its turn.
    struct AbilityReq {
        std::string text;
        bool equipFg = false;
    };
    GameUiObject& Panel() const;
    GameUiObject& Sub() const;
    const BtlCalcUnitMain& Me() const;
    void SetFace();
    void UpdateHpGauge();
    void UpdateSkillAttack();
    void UpdateHeatAction();
    void UpdateHeatGauge();
    void UpdatePowerUpHeatGauge();
    void UpdateTakenDamageIcon();
    void SetBuffIconUpdate();
    void ContWeakResistIconUpdate();
    void ContPlayerPanelAbilityUpdate();
    void KillHeatButtonEffect();

    int32_t m_PlayerPanelAnimeType = ePlayerPanelAnimeType::NONE, m_PlayerWeakResistIconType = 0;
    int32_t m_EffHeatGaugeOkNo = -1;  // the effect on the heat button
    BuffIcons m_ShownIcons{};
    std::array<int32_t, 3> m_ShownCost{}, m_ShownPowerUpCost{};  // skill, its buff, and the cost
    std::vector<AbilityReq> m_PlayerAbilityPanelReq;
    int32_t m_PlayerAbilityPanelStep = eStepAbilityPanel::NONE;
    float m_PlayerAbilityPanelSec = 0;
};
