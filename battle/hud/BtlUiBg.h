#pragma once
#include "battle/hud/BtlUiPart.h"
#include "engine/base/Math.h"

class AdvBgEffectMenu;

// The pictures behind the fight, their change between waves, the shaking of field and enemies, and what a tutorial
// leaves free to touch.
class BtlUiBg : public BtlUiPart {
public:
    explicit BtlUiBg(BtlFormUiMain& form);
    ~BtlUiBg() override;
    ENUM(eStepWaveBgAnime, NONE, START, WAIT, NUM);

    void ContInitStart() override;
    void ContInitNextQuestStart() override;
    void ContBgUpdate();
    void ContCameraShake() const;
    void ContTutoUpdate();

    int32_t m_BgTexListNo = 0;  // of the background in view
    int32_t m_StepWaveBgAnime = eStepWaveBgAnime::NONE;

private:
    void SetOffsetData(Vec3 offset) const;
    void SetBgTextures();
    void SetBgEffect(int32_t wave);  // light, smoke and the like over the background in view
    void ContTutoFirstBattle(int32_t step, bool first);
    void ContTutoSecondBattle(int32_t step);

    Ptr<AdvBgEffectMenu> m_BgEffect;
    Vec2 m_UiBgPosition, m_UiBasePosition;  // from their anchors
    bool m_BaseFg = false, m_NextPlayFg = false, m_TutoPlayed = false;
};
