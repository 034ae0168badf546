#pragma once
#include "scenes/SceneHomeTypes.h"

// What the screens that change and strengthen equipment are opened with. The slots are 0 weapon, 1 armour, 2 accessory.
struct MenuStackEquipChangeTypes {
    struct EquipChangeValue {
        int64_t m_CharaDbId = -1;
        int32_t m_InitSelectEquipType = 0;
    };
    struct sEquipChangeTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        EquipChangeValue value;
        explicit sEquipChangeTransitionArgument(EquipChangeValue in_value) : value(in_value) {}
    };
};
struct MenuStackEquipStrenghtenTypes {
    struct EquipStrenghtenValue {
        int64_t m_EquipDbId = -1;
        int32_t m_InitSelectEquipType = 0;
    };
    struct sEquipStrengthenTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        EquipStrenghtenValue value;
        explicit sEquipStrengthenTransitionArgument(EquipStrenghtenValue in_value) : value(in_value) {}
    };
};
