#include "features/raid/RaidStory.h"

#include "data/messages/GameMessage.h"
#include "features/raid/UtilRaid.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"

using Btn = eUiBtnType_;

std::vector<RaidStoryListForm::Story> RaidStoryListForm::Stories() {
    std::vector<Story> stories;
    const auto* event = NetRaidCache::raidEventList();
    if (!event) return stories;
    for (auto& story : NetRaidCache::Instance()->m_dramaIdList)
        stories.push_back({story.questName, story.beforeDramaId, story.afterDramaId});
    stories.push_back({UiMes(ui_RaidStoryList_Prologue), event->dramaId1, ""});
    stories.push_back({UiMes(ui_RaidStory_Epilogue), event->dramaId2, "", event->epilogueFlg != 0});
    return stories;
}
RaidStoryListForm::RaidStoryListForm(Decide decide, std::function<void()> closed)
    : HomeWindowForm({"c_win/root_c_win_storylist"}), DecideFunc(std::move(decide)) {
    Gone = std::move(closed);
}

namespace {
class StoryCell : public UiScrollCell {
public:
    using Story = RaidStoryListForm::Story;
    void Create(const ScrollValue&) override { m_UiObject = CreateUi("Layout/c_win/sub_c_win_story_pnl_layout_root"); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        m_Story = *item.Get<const Story*>();
        m_UiObject->SetActive(true);
        m_UiObject->SetText(0, m_Story->dramaName);
        m_UiObject->SetBtnText(Btn::Btn00, UiMes(ui_RoteReadStory));
        m_UiObject->SetButtonForceOff(Btn::Btn00, m_Story->enable);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent onClick) override {
        m_UiObject->AfterClick(Late(this, [this, onClick] { onClick(m_Story); }));
    }

private:
    const Story* m_Story = nullptr;
};
}  // namespace

void RaidStoryListForm::Fill() {
    Window().SetText(0, ComMes(common_CyclingWatchStoryTitle));
    Window().SetText(2, ComMes(common_CWinCommonHdText24));
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<StoryCell>(6, 1, 0, 0, 0, 0);
}
void RaidStoryListForm::FillList() {
    m_List->SetOnClickEevnt(Late(this, [this](const ScrollValue& item) {
        const Story& story = **item.Get<const Story*>();
        Gone = [decide = DecideFunc, story] {
            if (!UtilRaid::CheckTransitionSign()) decide(story.beforeDramaId, story.afterDramaId);
        };
        Close();
    }));
    m_List->SetItemList(
        static_cast<int32_t>(m_StoryParamList.size()),
        [this](int32_t i) -> ScrollValue { return &m_StoryParamList[i]; }, true);
}
