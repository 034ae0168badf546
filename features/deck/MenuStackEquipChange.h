#pragma once
#include "features/deck/EquipListForm.h"
#include "features/deck/EquipStackTypes.h"

class EquipChangeForm;
class EquipChangeRes;
class EquipSlipOnEquipAccessCom;

// Chooses what a character wears.
class MenuEquipChange : public MenuEquipBase {
public:
    ENUM(eEquipType, WEAPON, ARMOR, ACCESSORY);
    ENUM(eStepMain, NONE = -1, INIT_START, TUTORIAL, CONT_WAIT, EQUIP_CHNAGE_CONF, EQUIP_CHANGE_ACC, EQUIP_ABILITY_WAIT,
         EQUIP_POTENTAIL_ABILITY_WAIT, FINISH, NUM);
    void ResInsert() override;
    void FormInsert() override;

    int64_t m_CharaDbId = -1;
    int32_t m_SelectEquipType = eEquipType::WEAPON;

private:
    EquipListForm* Form() const override;
    void ContStep() override;
    void ContWait();
    void AskWearer(int64_t wearer);
    void Decide();
    void EquipUpDataDecide(const std::array<int64_t, 3>& ids);
    void EndAccess();

    Ptr<EquipChangeRes> m_ChangeRes;
    Ptr<EquipChangeForm> m_ChangeForm;
};

class MenuStackEquipChange : public MenuStackBase, public MenuStackEquipChangeTypes {
public:
    void MenuInsert() override;
};
