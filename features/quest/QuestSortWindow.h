#pragma once
#include <array>

#include "features/cards/SortWindow.h"
#include "features/quest/MenuQuest2Types.h"
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"

class QuestSortRes : public SortWindowRes {
    std::string GetPath() override { return "Layout/mw_sort/root_mw_sort_quest_layout_root"; }
};

// Which characters the quest map shows, by the groups of their names, and in what order.
class QuestSortLayoutForm : public SortWindowForm {
public:
    ENUM(eFilter, NONE = -1, ALL = 1, A_K, S_T, N_H, M_W, NUM);
    ENUM(eAlignmentSequence, UP, DOWN);
    ENUM(eSort, NONE = -1, IN_ORDER_OF_GET, NAME, INTIMACY, NUM);
    struct FilterData {
        std::array<bool, eFilter::NUM> filterFlg{};  // all, or at least one of the groups
        int16_t alignmentSequence = eAlignmentSequence::UP, sort = eSort::IN_ORDER_OF_GET;

        static FilterData FromOptions();
        void Keep() const;  // in the options
        bool Shows(int32_t partId) const;
        MenuQuest2Types::Folders Sorted(const MenuQuest2Types::sUserDifficultyList& characters) const;
        // By their numbers alone, whatever is chosen.
        MenuQuest2Types::Folders CharaQuestQuestSort(const MenuQuest2Types::sUserDifficultyList& characters) const;

    private:
        // The last group first, as names go down.
        MenuQuest2Types::Folders Shown(const MenuQuest2Types::sUserDifficultyList& characters) const;
    };
    std::function<void(const FilterData&)> FilterChangeFunc;
    std::function<FilterData()> GetFilterDataFunc;

    void ContInitStart() override;
    bool IsWindowClose() const;

protected:
    std::string Name() const override { return "quest"; }
    bool LocksChosen() const override { return true; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override;
    void Remember(const SortChoice&) override { m_Closing = true; }
    void Decide() override;
    void BackKey() override { Cancel(); }

private:
    bool m_Closing = false;
};

class MenuQuestSelectCharaSort : public MenuBase {
public:
    using FilterData = QuestSortLayoutForm::FilterData;
    void ResInsert() override { m_SortRes = ResCreate<QuestSortRes>(); }
    void FormInsert() override;
    void Release();

    std::function<void(const FilterData&)> FilterChange;
    std::function<FilterData()> GetSortDataFunc;
    std::function<void()> PrevFunc;  // after it has closed; without one it releases itself

private:
    bool m_Finished = false;
    Ptr<QuestSortRes> m_SortRes;
    Ptr<QuestSortLayoutForm> m_SortForm;
};

class MenuQuestSelectCharaSortStack : public MenuStackBase {
public:
    explicit MenuQuestSelectCharaSortStack(std::function<void(MenuQuestSelectCharaSort*)> setMenuFunc)
        : SetMenuFunc(std::move(setMenuFunc)) {}
    void MenuInsert() override { SetMenuFunc(MenuCreate<MenuQuestSelectCharaSort>()); }
    std::function<void(MenuQuestSelectCharaSort*)> SetMenuFunc;
};
