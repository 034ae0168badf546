#pragma once
#include "engine/base/Base.h"

class OwnerEquip;

// What materials would make of a piece of equipment, and which may be used: experience, which raises its level up to
// the cap of its rarity, and one more level of its ability for each piece of the same ability group. The server
// decides.
class EquipStrenghtenRules {
public:
    static constexpr int32_t EQUIP_MATERIAL_MAX = 10;
    ENUM(eMaterialTab, ITEM, EQUIP);
    struct SelectedMaterialInfo {
        int32_t m_Type = eMaterialTab::ITEM;
        int64_t m_Id = -1;    // of the item, or of the player's piece
        int32_t m_Count = 0;  // of items
    };

    void Forecast();             // from the chosen materials
    int32_t GetNowRate() const;  // how full the piece's level is, in percent
    int32_t GetNextRate() const;
    std::string GetTextLevelByMaterial(int32_t itemId, int32_t count) const;  // with so many more of an item
    std::string GetTextNeedMoneyByMaterial(int32_t itemId, int32_t count) const;
    int32_t GetMaxExpItemCount(int32_t itemId) const;  // how many reach the cap
    bool CheckEnableEquip(int64_t equipId) const;
    bool CheckEnableItem(int32_t itemId) const;
    bool CanSelectEquip() const;
    bool CanSelectItem(int32_t itemId) const;
    bool IsAffordable() const;
    bool IsCapped() const { return NextNeed() <= 0; }
    // Of pieces in their order, as many as are worth it and can be paid.
    std::vector<int64_t> ChooseEquips(const std::vector<int64_t>& candidates) const;
    static int32_t ItemMoney(int32_t itemId);

    int64_t m_EquipDbId = -1;  // which is to be strengthened
    std::vector<SelectedMaterialInfo> m_SelectedMaterial;
    int32_t m_NowLevel = 0, m_NextLevel = 0, m_NowExp = 0, m_NowAbilityLevel = 0, m_NextAbilityLevel = 0;
    int32_t m_NextExpNeed = 0;  // of the next level, with the materials; 0 and less at the cap
    int64_t m_EchMoney = 0;

protected:
    const OwnerEquip* Base() const;

private:
    int32_t Need(int32_t level) const;  // from the level before; below 1 where there is none
    int32_t NextNeed() const { return Need(m_NextLevel + 1); }
    int32_t AbilityMax() const;
};
