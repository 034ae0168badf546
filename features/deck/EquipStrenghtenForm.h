#pragma once
#include <array>

#include "features/deck/EquipListForm.h"
#include "features/deck/EquipStrenghtenRules.h"

class AbsoluteLayout;

class EquipStrenghtenRes : public EquipListRes {
public:
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    Ptr<CardItemLayout> m_BaseEquip;
    std::array<Ptr<CardItemLayout>, EquipStrenghtenRules::EQUIP_MATERIAL_MAX> m_MaterialEquip;

protected:
    void InitializeFirstList() override { InitializeList<EquipStrenghtenItemCell>(); }
};

// A piece of equipment, the materials that the player chooses for it, and what they make of it.
class EquipStrenghtenForm : public EquipListForm, public EquipStrenghtenRules {
public:
    struct EquipMaterialValue {
        int64_t m_EquipId = -1;
        bool m_Enable = true, m_Select = false;
    };
    struct ItemMaterialValue {
        int32_t m_ItemId = -1;
        bool m_Select = false;
        int32_t m_SelectCount = 0;
        bool m_Enable = true;
    };
    ENUM(eTRText, SORT, STRENGHT_CONTEXT);
    ENUM(eTableText, EQUIP_NAME, EQUIP_STATUS, EQUIP_LEVEL = 3, EQUIP_EXP, WARRING, STR_MONEY, MONEY, ABILITY_NAME,
         ABILITY_LV, POTENTIAL_ABILITY);
    ENUM(eEquipBtn, ITEM_TAB = 10, EQUIP_TAB, SORT = 20, REVERSE);
    ENUM(eEquipTableBtn, DECIDE = 10, AUTO, ABILITY, POTENTIAL_ABILITY, RELEASE_POTENTIAL_ABILITY);

    void SetRootLayout(ResBase* res) override { m_ResBase = As<EquipStrenghtenRes>(res); }
    void ContInitStart() override;
    void ContRelease() override;
    void StartLvUpGaugeAnim(bool isFrist);  // the show, when the player's state has the stronger piece
    bool CallbackPanelEquipTouch(int64_t dbid, bool select, bool playSe);
    bool CallbackPanelItemTouch(int32_t id, bool select, bool playSe);
    void OnSelectStrenghtenItemCount(int32_t id, int32_t count);
    void OnCancelStrenghtenItemCount(bool) { UpDateList(); }
    void EquipFavorite_at_Status(int64_t EquipId);

    int32_t m_EquipType = 0;  // only materials of this kind
    // What the menu is to do.
    bool m_EquipStrenghtenAccessReq = false, m_EquipAbilityReq = false, m_EquipPotentialAbilityReq = false;

private:
    EquipListRes* Res() const override { return m_ResBase; }
    const char* TableLayer() const override { return "sub_mw_list_table_equ_enh_set_mw_list_table_equ_enh"; }
    void ListLoaded(bool first) override;
    int32_t SetItemList() override;
    int32_t EmptyMessage() const override { return IsEquipTab() ? 200 : 2700; }
    std::vector<CardItemLayout*> TouchCards() const override { return {m_ResBase->m_BaseEquip}; }
    void CallbackListLayoutBtnAnimEnd(int32_t type) override;
    void CallbackConfirmentLayoutBtnAnimEnd(int32_t type) override;
    bool IsEquipTab() const { return m_NowTab == eMaterialTab::EQUIP; }
    bool& SortReverse() const;

    // Materials
    void SetUpUserEquipIdList();
    void SetUpUserItemIdList();
    std::vector<int64_t> GetUserEquipIdList() const;
    std::vector<int32_t> GetUserItemIdList() const;
    EquipMaterialValue* FindEquip(int64_t id);
    ItemMaterialValue* FindItem(int32_t id);
    void ChangeTab(eMaterialTab tab);
    void ShowSort();
    void ResetList();
    void UpDateList();
    void ApplySelectMaterial();
    void SetCellEnable();
    void Unselect(int32_t type, int64_t id);
    void AutoSelectEquipMaterial();
    void AutoSelectItemMaterial();
    void AutoSelect();
    void OpenItemCount(int32_t id);
    void OpenPotentialItems();
    void OnSelectEquipPotentialItem();

    // The table and the show
    void SetEchEquipStatusText();
    void SetLevelText(int32_t nextLevel, int32_t nowLevel);
    void SetStatusText(int32_t nextLevel, int32_t prevLevel);
    void ShowBase();
    void ContShow() override;
    void ContGauge();
    void SkipLvUpGaugeAnim();
    void FinishShow();
    void UpdateAfterEquipAccess();
    void StopGaugeSound();
    void PlayBanner(const char* layer);
    static void Gauge(AbsoluteLayout* gauge, int32_t from, int32_t to);

    Ref<EquipStrenghtenRes> m_ResBase;
    std::vector<int64_t> m_eIdList;  // as shown
    std::vector<int32_t> m_iIdList;
    std::vector<EquipMaterialValue> m_EquipIdList;  // all that could be used
    std::vector<ItemMaterialValue> m_ItemIdList;
    eMaterialTab m_NowTab = eMaterialTab::ITEM;
    Ref<AbsoluteLayout> m_EquipNowExpGaugeEff, m_EquipNextExpGaugeEff;
    int32_t m_NowRate = 0, m_LevelBak = 0, m_GaugeSe = -1;
    bool m_GaugeAnimEnd = true, m_LvUpEff = false, m_LvUpAnim = false, m_PrevTouch = false;
};
