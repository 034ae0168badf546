#pragma once
#include "features/deck/EquipListForm.h"

class CardILayout;
class OwnerChara;

class EquipChangeRes : public EquipListRes {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    Ptr<CardILayout> m_cardI;                        // who is to wear it
    Ptr<CardItemLayout> m_BaseEquip, m_ChangeEquip;  // what is worn, and what was chosen

protected:
    void InitializeFirstList() override { InitializeList<EquipChangeCell>(); }
};

// One place of a character: what is worn there beside what could be, and what the change would do.
class EquipChangeForm : public EquipListForm {
public:
    struct EquipMaterialValue {
        int64_t m_EquipId = -1;
        bool m_Enable = true;
    };
    // Texts and buttons of the table.
    ENUM(eTableText, HP, ATK, DEF, SPD, TOTAL, EQUIPMENT, SELECT_TEXT, CONTEXT, CONTEXT_SELECT, EQUIPMENT_NAME = 13,
         SELECT_NAME, EQU_ABILITY_LV, EQU_ABILITY_NAME, SEL_ABILITY_LV, SEL_ABILITY_NAME, EQU_POTENTIAL_ABILITY,
         SEL_POTENTIAL_ABILITY);
    ENUM(eEquipTableBtn, DECIDE = 10, EQU_ABILITY = 13, SEL_ABILITY, EQU_POTENTIAL_ABILITY, SEL_POTENTIAL_ABILITY);
    ENUM(eEquipBtn, WEPON_TAB = 10, ARMOR_TAB, ACCESSORY_TAB, SORT = 20, REVERSE);

    void SetRootLayout(ResBase* res) override { m_ResBase = As<EquipChangeRes>(res); }
    void ContInitStart() override;
    int64_t SelectEquip() const { return m_SelectEquip; }  // -1: none
    int64_t BaseEquip() const;                             // what is worn; -1: nothing
    void ChangeEquip(int32_t EquipIndex);
    void UpdateAfterEquipAccess();
    void ResetSelectEquipStatus();
    void SetEquipCharaStatusText();
    void ApplySelectEquip(bool isNowEquipUpDate);
    void EquipFavorite_at_Status(int64_t EquipId);  // something about it has changed
    bool CallbackPanelTouch(int64_t dbid, bool select, bool playSe);
    static std::string GetSelectText(const OwnerEquip& chosen, const OwnerEquip* worn);  // its effects, compared

    int64_t m_CharaDbId = -1;
    int32_t m_EquipType = 0;
    // What the menu is to do.
    bool m_EquipChangeAccessReq = false, m_EquipAbilityReq = false, m_SelectEquipAbilityReq = false,
         m_EquipPotentialAbilityReq = false, m_SelectEquipPotentialAbilityReq = false;

private:
    struct Side {
        int32_t name, context, level, ability, potential, abilityButton, potentialButton;
    };
    static const Side WORN, CHOSEN;
    EquipListRes* Res() const override { return m_ResBase; }
    const char* TableLayer() const override { return "sub_mw_list_table_equ_set_set_mw_list_table_equ_set"; }
    int32_t SetItemList() override;
    int32_t EmptyMessage() const override { return 200; }
    std::vector<CardItemLayout*> TouchCards() const override;
    void CallbackListLayoutBtnAnimEnd(int32_t type) override;
    void CallbackConfirmentLayoutBtnAnimEnd(int32_t type) override;
    OwnerChara* Chara() const;
    int64_t WornId() const;
    void ShowPiece(const Side& side, const OwnerEquip* equip, const std::string& effects);
    void ShowSort();

    Ref<EquipChangeRes> m_ResBase;
    std::vector<int64_t> m_idList;                  // as shown
    std::vector<EquipMaterialValue> m_EquipIdList;  // all that the player owns
    int64_t m_SelectEquip = -1;
};
