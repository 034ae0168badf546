#pragma once
#include "net/commands/Gacha.h"

struct MenuGachaPerformanceTypes {
    // What came of a draw, also of a chosen card.
    using sGachaResultData = NetGachaGacha::DecodeData;
    using Result = std::shared_ptr<const sGachaResultData>;
    using sRewardList = NetGachaGacha::sRewardList;

    // How a reward looks in its ball; the last three are those whom the lineup features.
    ENUM(eRareType, N, R, SR, SSR, VEZ, UR, SSR_2, VEZ_2, UR_2, NUM);
    ENUM(eEffectColor, NONE = -1, RED, GREEN, BLUE, RAINBOW, UR, NUM);
    ENUM(eConfirmProductionTiming, LEVER_DOWN, LEVER_DOWN_THUNDER, CUTIN, CUTIN_2, BEFORE_SHOT, SHOT_MIDST,
         SHOT_MIDST_2, RESULT, NUM);
    ENUM(eProductionKind, NONE, CONFIRM, NOISE, FROM_NOISE_TO_CONFIRM);
};
