#pragma once
#include "features/cards/SortUnitTypes.h"
#include "features/cards/SortWindow.h"
#include "presentation/CardILayoutBase.h"
#include "ui/home/MenuHomeBase.h"

class SortUnitLayoutRootRes : public SortWindowRes {
public:
    static constexpr const char *SORT_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_set_{0}_layout_root",
                                *SORT_UNIT_NO_EQUIP_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_set_0_layout_root",
                                *SORT_UNIT_NO_OUGI_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_set_1_layout_root",
                                *SORT_UNIT_SIMPLE_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_set_2_layout_root",
                                *SORT_UNIT_ALL_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_set_4_layout_root";
    int32_t GetUseType() const { return m_UseType; }

protected:
    std::string GetPath() override;

private:
    int32_t m_UseType = 4;  // the number of the layout
};

class SortUnitLayoutRootForm : public SortWindowForm, public SortUnitTypes {
public:
    // Bits of the filters: by the character's type, and the places where it wears something.
    enum : int32_t {
        FIGHTER_FILTER = 1,
        MAGNIFICENT_FILTER = 2,
        TECHNICIAN_FILTER = 4,
        DESTROYER_FILTER = 8,
        FASCINATER_FILTER = 16,
        FILTER_NUM = 5
    };
    enum : int32_t { WEAPON_FILTER = 1, ARMOR_FILTER = 2, ORNAMENT_FILTER = 4, FILTER_EQUIP_NUM = 3 };
    std::function<void()> ChangeFilterCompleteAction;  // after "Decide", when another filter was chosen

    void ContInitStart() override;
    int32_t SortType() const { return m_SortType; }
    bool IsNoFilter() const { return m_FilterFlag == 0; }
    bool IsNoTypeFilter() const { return m_FilterTypeFlag == 0; }
    bool IsNoEquipFilter() const { return m_FilterEquipFlag == 0; }

    static void SortId(std::vector<int64_t>& id_list, int32_t type);  // without the player's settings
    static bool ChkNeedReverse(int32_t type);

protected:
    std::string Name() const override;
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
    void Opened() override;
    void Decide() override;
    void BackKey() override { Cancel(); }
    bool IsBackInTutorial() const override { return true; }
};

// How a list of the player's characters is ordered and filtered: the window, and what follows from its settings. Each
// kind of list has settings of its own.
class SortUnitLayoutRoot : public MenuHomeBase, public SortUnitTypes {
public:
    using eDispStatusType = CardILayoutBase::eDispStatusType;
    SortUnitLayoutRoot();
    static SortUnitLayoutRoot* Instance() { return m_Living.Newest(); }

    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;
    bool IsMenuReady() const { return m_SortLayoutForm != nullptr; }
    PROPERTY(eUseType, UseType, m_UseType)  // right after the making: the layout depends on it
    void SetSortCompleteAction(std::function<void()> act);
    void SetChangeFilterCompleteAction(std::function<void()> act);
    void SetAnimInReq();

    // Db ids. `first_id` comes first of all, -1 = none; `is_ougi_select`: to choose by secret skill.
    static void SortId(std::vector<int64_t>& id_list, int32_t use_type, int64_t first_id, bool is_ougi_select);
    static bool IsFilterDbId(int64_t dbid, int32_t use_type, bool is_ougi_id_filter);
    static bool IsFilterScoutArenaDbId(int64_t dbid, int32_t use_type);
    static std::string GetSortTypeText(int32_t use_type);
    static eDispStatusType GetDispStatusType(int32_t sortType);

private:
    static inline LivingMenus<SortUnitLayoutRoot> m_Living;
    Ptr<SortUnitLayoutRootRes> m_SortLayoutRes;
    Ptr<SortUnitLayoutRootForm> m_SortLayoutForm;
    eUseType m_UseType = eUseType::STRENGTHEN;
};
