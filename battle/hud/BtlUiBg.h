#pragma once
#include "battle/hud/BtlUiPart.h"

// The pictures behind the fight, their change between waves, the shaking of field and enemies, and what a tutorial
// leaves free to touch.
class BtlUiBg : public BtlUiPart {
public:
    using BtlUiPart::BtlUiPart;
    ENUM(eStepWaveBgAnime, NONE, START, WAIT, NUM);

    void ContBgUpdate() { NotBuilt("BtlUiBg::ContBgUpdate"); }
    void ContCameraShake() { NotBuilt("BtlUiBg::ContCameraShake"); }
    void ContTutoUpdate() { NotBuilt("BtlUiBg::ContTutoUpdate"); }

    int32_t m_BgTexListNo = 0;  // of the background in view
    int32_t m_StepWaveBgAnime = eStepWaveBgAnime::NONE;
};
