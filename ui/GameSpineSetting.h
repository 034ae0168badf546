#pragma once
#include "engine/base/Base.h"

// The places on the screen at which characters stand, by name.
struct GameSpineSetting {
    ENUM(ANCHOR, TL, TC, TR, CL, CC, CR, BL, BC, BR);
    struct SpinePos {
        std::string id;
        int32_t anchor = ANCHOR::CC;
        float x = 0, y = 0, scale = 1;
        int32_t depth = 0;       // of the camera
        bool base_foot = false;  // by its feet, not by its face
        void each(auto&& f) {
            f("id, anchor, x, y, scale, depth, base_foot", id, anchor, x, y, scale, depth, base_foot);
        }
    };
    std::vector<SpinePos> settings;
    void each(auto&& f) { f("settings", settings); }
};
