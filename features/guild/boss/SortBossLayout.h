#pragma once
#include "features/cards/SortWindow.h"

class SortBossLayoutRes : public SortWindowRes {
protected:
    std::string GetPath() override { return "Layout/mw_sort/root_mw_sort_boss_layout_root"; }
};

class SortBossLayoutForm : public SortWindowForm {
public:
    void ContInitStart() override;
    static void SortId(std::vector<int32_t>& list, int32_t type);

protected:
    std::string Name() const override { return "boss"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
    void Opened() override;
};

// How the characters are ordered that may stand for a guild, and which ones are shown.
class MenuSortBossLayout : public SortWindowMenu<MenuSortBossLayout, SortBossLayoutRes, SortBossLayoutForm> {
public:
    ENUM(eSortType, NONE = -1, RARITY, ATTRIBUTE, TYPE, NAME, NUM);
    static std::string GetSortTypeText();
    static bool IsFilterCheck(int32_t id);
    std::vector<int32_t> GetNoteIdList() const;  // those of m_ComNoteIdList that the player wants to see, in his order
    std::vector<int32_t> m_ComNoteIdList;
};
