#pragma once
#include "engine/base/Base.h"

// The screen that strengthens equipment, as far as the window in which a material's number is chosen needs it.
class EquipStrenghtenForm : public Object {
public:
    std::string GetTextLevelByMaterial(int32_t /*itemId*/, int32_t /*count*/) const {
        NotBuilt("EquipStrenghtenForm::GetTextLevelByMaterial");
        return {};
    }
    std::string GetTextNeedMoneyByMaterial(int32_t /*itemId*/, int32_t /*count*/) const {
        NotBuilt("EquipStrenghtenForm::GetTextNeedMoneyByMaterial");
        return {};
    }
};
