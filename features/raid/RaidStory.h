#pragma once
#include "ui/home/HomeWindow.h"

class UiScrollList;

// The stories of the raid that the player may see again: those of its quests, the prologue and the epilogue.
class RaidStoryListForm : public HomeWindowForm {
public:
    using Decide = std::function<void(const std::string& beforeDramaId, const std::string& afterDramaId)>;
    struct Story {
        std::string dramaName, beforeDramaId, afterDramaId;
        bool enable = true;
    };
    RaidStoryListForm(Decide decide, std::function<void()> closed);
    static std::vector<Story> Stories();

protected:
    void Fill() override;
    void FillList() override;

private:
    const std::vector<Story> m_StoryParamList = Stories();
    const Decide DecideFunc;
    Ref<UiScrollList> m_List;
};
