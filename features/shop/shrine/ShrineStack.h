#pragma once
#include "framework/screen/MenuStackBase.h"

// The shrine above the town.
class ShrineStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
