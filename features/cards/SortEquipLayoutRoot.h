#pragma once
#include "features/cards/SortWindow.h"

struct SortEquipTypes {
    ENUM(eSortType, NONE = -1, RARITY, GET, LV, HP, ATK, DEF, NUM, CATEGORY, EQUIP);
    ENUM(eSortFilterType, NONE = -1, ALL, WEAPON, ARMOR, ACCESSORY, NUM);
    // Lists of all equipment and of what fits one place have settings of their own.
    ENUM(eSortWindowType, ALL, WEPON_SORT, ARMOR_SORT, ACCESSORY_SORT);
};

class SortEquipLayoutRootRes : public SortWindowRes, public SortEquipTypes {
public:
    static constexpr const char *SORT_EQUIP_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_equ_layout_root",
                                *SORT_EQUIP_LAYOUT_2_PATH = "Layout/mw_sort/root_mw_sort_equ_2_layout_root";
    static constexpr int32_t FILTER_NUM = eSortFilterType::NUM;
    void ContLoad() override;
    void Destroy() override;
    GameUiObject* RootLayout() const override { return m_Type == eSortWindowType::ALL ? m_RootLayout : m_Root2Layout; }
    PROPERTY(int32_t, Type, m_Type)  // which window is meant

protected:
    std::string GetPath() override { return SORT_EQUIP_LAYOUT_PATH; }

private:
    Ptr<GameUiObject> m_Root2Layout;  // for one place
    int32_t m_Type = eSortWindowType::ALL;
};

class SortEquipLayoutRootForm : public SortWindowForm, public SortEquipTypes {
public:
    std::function<void()> ChangeFilterCompleteAction;  // after "Decide", when another kind was chosen
    void ContInitStart() override;
    void SetUpSortWindow(int32_t type);
    int32_t SortType() const { return m_SortType; }
    int32_t FilterType() const { return m_FilterFlag; }
    static std::string GetSortSliceName(int32_t type);
    static std::string GetSortFilterSliceName(int32_t type);
    static void SortId(std::vector<int64_t>& id_list, int32_t type);  // without the player's settings

protected:
    std::string Name() const override { return Type() == eSortWindowType::ALL ? "equ" : "equ_2"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
    void Decide() override;

private:
    int32_t Type() const { return static_cast<const SortEquipLayoutRootRes&>(*m_SortLayout).Type(); }
};

// How lists of the player's equipment are ordered and what they show: the window, and what follows from its settings.
class SortEquipLayoutRoot : public SortWindowMenu<SortEquipLayoutRoot, SortEquipLayoutRootRes, SortEquipLayoutRootForm>,
                            public SortEquipTypes {
public:
    static const std::vector<int32_t> WeponSortType, ArmorSortType, AccessrySortType;
    void SetAnimInReq();
    void SetChangeFilterCompleteAction(std::function<void()> act) {
        if (m_SortLayoutForm) m_SortLayoutForm->ChangeFilterCompleteAction = std::move(act);
    }
    PROPERTY(int32_t, SortWindowType, m_SortWindowType)  // before opening

    static void SortId(std::vector<int64_t>& id_list, int32_t inType);  // eSortWindowType
    static void SortId(std::vector<int64_t>& id_list, int32_t type, bool isReverse);
    static bool IsFilterCheck(int64_t dbid, int32_t equipIndex);  // the place, or -1 for a list of all
    static std::string GetSortTypeText(int32_t type);
    static int32_t RememberedType(int32_t inType);
    static bool& RememberedReverse(int32_t inType);

private:
    int32_t m_SortWindowType = eSortWindowType::ALL;
};
