#pragma once
#include "engine/base/Base.h"

struct MenuConfig2Types {
    ENUM(eGauge, BGM, SE, VOICE, NUM);
    ENUM(eStaffRollTextType, TITLE_00, TITLE_01, JOB, NAME, SPACE, NUM);
    struct sStaffRollData {  // one line
        int32_t textType = eStaffRollTextType::SPACE;
        std::string text00, text01;
    };
};
