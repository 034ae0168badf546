#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"

// The home screen's stack. Which view it shows is remembered over screens.
class MenuHomeStack : public MenuStackBase {
public:
    static inline OfPlayer<bool> TownMode = false, Mission_to_TownFlag = false;
    void MenuInsert() override;
    void CreateItemStatusInstance();  // the window about an item, unless it is there
};
