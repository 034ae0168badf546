#pragma once
#include "features/deck/EquipListForm.h"
#include "features/deck/EquipStackTypes.h"
#include "features/deck/EquipStrenghtenRules.h"

class EquipStrenghtenForm;
class EquipStrenghtenRes;

// Makes a piece of equipment stronger.
class MenuEquipStrenghten : public MenuEquipBase {
public:
    ENUM(eEquipType, WEAPON, ARMOR, ACCESSORY);
    ENUM(eStepMain, NONE = -1, INIT_START, TUTORIAL, CONT_WAIT, EQUIP_STRENGHTEN_CONF,
         EQUIP_STRENGHTEN_ABILITY_MAX_CONF, EQUIP_STRENGHTEN_ACC, EQUIP_ABILITY_WAIT, EQUIP_POTENTIAL_ABILITY_WAIT,
         FINISH, NUM);
    using Materials = std::vector<EquipStrenghtenRules::SelectedMaterialInfo>;
    void ResInsert() override;
    void FormInsert() override;
    // The message to ask before the materials are used: about the ability, a rare piece, or just so.
    static int32_t GetWarning(int64_t equipId, const Materials& materials);

    int64_t m_EquipDbId = -1;
    int32_t m_SelectEquipType = eEquipType::WEAPON;

private:
    EquipListForm* Form() const override;
    void ContStep() override;
    void ContWait();
    void ContTutorial();
    void EndTutorial();
    void Confirm(int32_t message);
    void EquipStrenghtDecide(const Materials& materials);

    Ptr<EquipStrenghtenRes> m_StrenghtenRes;
    Ptr<EquipStrenghtenForm> m_StrenghtenForm;
    HeaderAndBarOff m_BarsOff;  // during the first visit
    bool m_TutorialReported = false;
};

class MenuStackEquipStrenghten : public MenuStackBase, public MenuStackEquipStrenghtenTypes {
public:
    void MenuInsert() override;
};
