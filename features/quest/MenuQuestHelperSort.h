#pragma once
#include "features/cards/SortWindow.h"
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"

class QuestHelperSortRes : public SortWindowRes {
    std::string GetPath() override { return "Layout/mw_sort/root_mw_sort_set_1_layout_root"; }
};

class QuestHelperSortLayoutForm : public SortWindowForm {
public:
    ENUM(eSort, NONE = -1, RARE, LV, FIGHTING, HOGE, PHYSICAL, OFFENSIVE, DEFENSE, SPEED, TYPE, ATTRIBUTE, NUM);
    void ContInitStart() override;
    bool IsWindowClose() const;
    SortChoice m_Now;  // what was committed last

protected:
    std::string Name() const override { return "set_1"; }
    const std::vector<SortGroup>& Groups() const override;
    SortChoice Remembered() const override { return m_Now; }
    void Remember(const SortChoice& choice) override;
    void BackKey() override { Cancel(); }
    bool LocksChosen() const override { return true; }

private:
    bool m_Closing = false;
};

// The window in which the player chooses how the helpers are ordered and which of them he sees. A filter has a bit for
// each kind, 0 shows all. Cancelled it hands back what it was given.
class MenuQuestHelperSort : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, WINDOW_CLOSE, FINISH);
    using eSort = QuestHelperSortLayoutForm::eSort;
    void ResInsert() override;
    void FormInsert() override;
    void Release();
    void SetSort(int32_t sort) { m_Sort = sort; }
    void SetFilter(int32_t filterAttribute, int32_t filterType) {
        m_FilterAttribute = filterAttribute, m_FilterType = filterType;
    }

    std::function<void()> PrevFunc;  // after it has closed; without one it releases itself
    std::function<void(int32_t sort, int32_t filterAttribute, int32_t filterType)> SortSetFunc;

private:
    void JobExec();
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    int32_t m_Sort = eSort::LV, m_FilterAttribute = 0, m_FilterType = 0;
    Ptr<QuestHelperSortRes> m_SortRes;
    Ptr<QuestHelperSortLayoutForm> m_SortForm;
};

class MenuQuestHelperSortStack : public MenuStackBase {
public:
    explicit MenuQuestHelperSortStack(std::function<void(MenuQuestHelperSort*)> setMenuFunc)
        : SetMenuFunc(std::move(setMenuFunc)) {}
    void MenuInsert() override { SetMenuFunc(MenuCreate<MenuQuestHelperSort>()); }
    std::function<void(MenuQuestHelperSort*)> SetMenuFunc;
};
