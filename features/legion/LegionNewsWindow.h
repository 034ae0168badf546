#pragma once
#include "features/legion/LegionMgr.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeWindow.h"

// All news of the legion. A member's picture opens his profile over the window, which then comes back.
class LegionNewsWindowMenuStack : public HomeWindowStack {
protected:
    Ptr<HomeWindowForm> CreateForm() override;
};

class LegionNewsWindowForm : public HomeWindowForm {
public:
    LegionNewsWindowForm();

protected:
    void Fill() override;
    void FillList() override;
    void Cont() override;

private:
    void OnClickCharaIcon(int64_t userId);
    const LegionMgr::NewsList m_NewsList;  // what comes in meanwhile does not move the lines
    Ref<UiScrollList> m_List;
    bool m_ProfileOpen = false;
};

class LegionNewsWindowCell : public UiScrollList::CellBase {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/m_legion_news_win/sub_m_legion_news_log_cell_layout_root";
    // Does not break at spaces. On the legion's first screen it keeps its own line breaks.
    static std::string CreateNewsMessage(const LegionMgr::News& news, bool type_top_flag);
    static bool IsBeginner(const LegionMgr::News& news);

    void Create(const ScrollValue&) override { m_UiObject = CreateUi(LAYOUT_PATH); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;

private:
    int64_t m_UserId = 0;
};
