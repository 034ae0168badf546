#pragma once
#include "battle/panel/BtlUiUnitPanel.h"

class UiButtonAnimeBase;

// The panel of one enemy; a touch makes him the target.
class BtlUiPanelEnemy : public BtlUiUnitPanel {
public:
    ENUM(eBtlItemTargetIconType, SELECT_OFF, SELECT_ON, ALL, OFF, NUM);
    static constexpr float HP_GAUGE_SPEED_SEC = 0.3f, HP_GAUGE_RED_RAG_SEC = 0.65f;
    BtlUiPanelEnemy(BtlFormUiMain& form, int32_t unitPos);

    void InitPanelLayout();
    void SetPanelEnemyStart();
    void ContPanelCharaUpdate();
    void ContPanelEnemyResultMain();
    void SetBtlItemTargetIconDisp(int32_t type);
    void SetBtlItemTargetIconClaer() { SetBtlItemTargetIconDisp(eBtlItemTargetIconType::OFF); }
    void SetBtlItemAdd(GameUiObject* object);  // what the enemy drops
    void SetProvoIconAdd(GameUiObject* object);
    void ResetBarrierGauge() { m_BarrierGauge.Reset(); }
    void SetPanelAnime(int32_t panel_anime);  // 0 rests, 1 in, 2 out
    static std::string GetColorLvText(int32_t level);

    const int32_t m_UnitPos;
    UiHpGauge m_BarrierGauge;

private:
    BtlCalcUnitMain& Me() const;
    GameUiObject& Panel() const;
    void Show(const std::string& layer, bool show) const;  // of the panel's inner part
    void SetKindAndLevel();
    void SetLearnSkillCard();
    void SetTraits();
    void UpdateHpGauge();
    void UpdateBreakGauge();
    void ContBuffIconUpdate();
    void UpdateInfoDisp();
    void UpdateExSkillState();
    void CallbackPanelBtnDown();

    int32_t m_BtlItemTargetIconType = eBtlItemTargetIconType::OFF;
    bool m_BreakGaugeFg = false;
};
