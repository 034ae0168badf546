#pragma once
#include "features/cards/SortWindow.h"

class SortItemLayoutRootRes : public SortWindowRes {
public:
    static constexpr const char* SORT_UNIT_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_item_layout_root";

protected:
    std::string GetPath() override { return SORT_UNIT_LAYOUT_PATH; }
};

class SortItemLayoutRootForm : public SortWindowForm {
public:
    void ContInitStart() override;
    // By SortItemLayoutRoot::eSortType; `apply_reverse`: as the player last had it.
    static void SortId(std::vector<int32_t>& id_list, int32_t type, bool apply_reverse);

protected:
    std::string Name() const override { return "item"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
};

// How lists of the player's items are ordered: the window, and the order itself. Items are named by their master ids.
class SortItemLayoutRoot : public SortWindowMenu<SortItemLayoutRoot, SortItemLayoutRootRes, SortItemLayoutRootForm> {
public:
    ENUM(eSortType, NONE = -1, ITEM, RARITY, GET, NUM, CATEGORY);
    static void SortId(std::vector<int32_t>& id_list);
    static void SortId(std::vector<int32_t>& id_list, int32_t sortType, bool apply_reverse) {
        SortItemLayoutRootForm::SortId(id_list, sortType, apply_reverse);
    }
    static std::string GetSortTypeText();
};
