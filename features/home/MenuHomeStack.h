#pragma once

// The home screen's stack. Which view it shows is remembered over screens.
class MenuHomeStack {
public:
    static inline bool TownMode = false, Mission_to_TownFlag = false;
};
