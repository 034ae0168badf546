#pragma once
#include "features/cards/SortWindow.h"

class SortNoteLayoutRootRes : public SortWindowRes {
public:
    static constexpr const char* SORT_NOTE_LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_note_layout_root";

protected:
    std::string GetPath() override { return SORT_NOTE_LAYOUT_PATH; }
};

class SortNoteLayoutRootForm : public SortWindowForm {
public:
    // Bits of the filter by the character's type.
    enum : int32_t {
        SPIRIT_FILTER = 1,
        TECHNIQUE_FILTER = 2,
        POWER_FILTER = 4,
        CHEERFUL_FILTER = 8,
        GLOOMY_FILTER = 16,
        FILTER_NUM = 5
    };
    void ContInitStart() override;
    static void SortId(std::vector<int32_t>& id_list, int32_t type, bool is_reverse);
    static bool Passes(int32_t id, const SortChoice& choice);

protected:
    std::string Name() const override { return "note"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice& choice) override;
    void Opened() override;
};

// How the character book is ordered and what it shows: the window, and the book's list as it is remembered.
class SortNoteLayoutRoot : public SortWindowMenu<SortNoteLayoutRoot, SortNoteLayoutRootRes, SortNoteLayoutRootForm> {
public:
    ENUM(eSortType, NONE = -1, NO, NAME, NUM);
    ENUM(eOugiType, ALL, HAVE, NOT, NUM);
    void SetNoteIdList(std::vector<int32_t> list) { m_ComNoteIdList = std::move(list); }

    static int32_t GetSortType();
    static std::string GetSortTypeText();
    // Every character of the book up to that id, in the order of the tables.
    static std::vector<int32_t> GetReleasedIdList(int32_t last_release_chara);
    // Those that the player wants to see, in his order; none without a window.
    static std::optional<std::vector<int32_t>> GetNoteIdList(bool is_reverse, int32_t last_release_chara);
    static bool IsFilterDbId(int32_t id);
    static void SortId(std::vector<int32_t>& id_list, bool is_reverse);

    std::vector<int32_t> m_ComNoteIdList;  // whom the player has met
};
