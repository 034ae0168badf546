#pragma once
#include <map>

#include "features/cards/AllListCells.h"
#include "ui/home/HomeResBase.h"

class CardItemLayout;
class UiScrollList;
class UiVariableSizeScrollList;

// What the shared card list is made of: the layouts that its use needs, by the corner in which they stand, and the
// entries of its lists.
class CardListLayoutRes : public HomeResBase {
public:
    using Layouts = std::map<std::string, Ptr<GameUiObject>>;
    static constexpr int32_t ITEM_CATEGORY_NUM = 8;

    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;

    // None where the use has no such part.
    GameUiObject* Root(const std::string& key) const;
    const Layouts& RootLayout() const { return m_ListLayout; }
    GameUiObject* TableLayout() const { return m_ConfirmationLayout; }
    GameUiObject* SellTableLayout() const { return m_SellTableLayout; }
    GameUiObject* SellChangeTableLayout() const { return m_SellChangeTableLayout; }
    GameUiObject* AutoSellChkLayout() const { return m_AutoSellChkLayout; }
    GameUiObject* SellRewardLayout() const { return m_SellRewardLayout; }
    GameUiObject* MedalPossessedNumLayout() const { return m_MedalPossessedNumLayout; }
    const std::vector<Ptr<GameUiObject>>& ItemCategoryTitle() const { return m_ItemCategoryTitle; }
    const std::vector<Ptr<CardILayout>>& ILayout() const { return m_ILayout; }  // of the chosen ones
    const std::vector<Ptr<CardItemLayout>>& ItemLayout() const { return m_ItemLayout; }
    UiVariableSizeScrollList* ScrollList() const { return m_UiScrollList; }
    UiScrollList* SellRewardScrollList() const { return m_SellRewardScrollList; }
    ListPanelUnit01Layout* RemovePanel00() const;
    void MoveRemovePanel(const char* from, const char* to);  // between two labels of its way in

    std::vector<AllCardListCell::Value>& Unit01List() { return m_Unit01List; }
    std::vector<AllItemListCell::Value>& ItemList() { return m_ItemList; }
    std::vector<AllEquipListCell::Value>& EquipList() { return m_EquipList; }
    std::vector<AllEquipUnitListCell::Value>& EquipUnitList() { return m_EquipUnitList; }
    bool IsListInitReady() const { return m_IsListInitReady; }
    bool IsUnitListInitReady() const { return m_IsUnitListInitReady; }
    bool IsItemListInitReady() const { return m_IsItemListInitReady; }
    bool IsEquipListInitReady() const { return m_IsEquipListInitReady; }
    bool IsEquipUnitListInitReady() const { return m_IsEquipUnitListInitReady; }

    // The entries; those that are there already are only sorted out, but for the last kind.
    void SetUnitList();
    void InitUnitList();
    void SetItemList();
    void SetEquipList();
    void SetEquipUnitList();

    void SetList(int32_t limit_num, bool is_multi_select);
    void EnablePlusButton2(bool flg);
    void UpdatePlusButton2(int32_t num, int32_t capacity, bool icon_equip);
    void UpdatePlusButton2Equip();
    void UpdateEquipNum();  // how many the player has, beside the pages
    void UpdateCharaNum(int32_t num);

    bool IsSale = false;  // entries can be chosen when they can be sold
    bool IsEnabled(int64_t dbid) const;

private:
    void LoadCorners();
    void LoadTables();
    void MakeRemovePanel();
    void ShowList();
    AllCardListCell::Value UnitValue(const OwnerChara& chara, int32_t id) const;

    Layouts m_ListLayout;
    Ptr<GameUiObject> m_ConfirmationLayout, m_SellTableLayout, m_SellChangeTableLayout, m_AutoSellChkLayout,
        m_SellRewardLayout, m_BGLayout, m_MedalPossessedNumLayout, m_RemovePanel00;
    std::vector<Ptr<GameUiObject>> m_ItemCategoryTitle;
    std::vector<Ptr<CardILayout>> m_ILayout;
    std::vector<Ptr<CardItemLayout>> m_ItemLayout;
    std::vector<AllItemListCell::Value> m_ItemList;
    std::vector<AllCardListCell::Value> m_Unit01List;
    std::vector<AllEquipListCell::Value> m_EquipList;
    std::vector<AllEquipUnitListCell::Value> m_EquipUnitList;
    Ref<UiVariableSizeScrollList> m_UiScrollList;
    Ref<UiScrollList> m_SellRewardScrollList;
    bool m_IsListInitReady = false, m_IsUnitListInitReady = false, m_IsItemListInitReady = false,
         m_IsEquipListInitReady = false, m_IsEquipUnitListInitReady = false;
};
