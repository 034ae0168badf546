#pragma once
#include "ui/UiScrollListBase.h"

class QuestSelectBaseTitleForm;
class QuestSelectPanelForm;

// A place of the quest map's lists: the bar of a folder, or a quest of the open one.
class QuestTitlePanelCell : public UiScrollCell {
public:
    struct QuestTitleArgument {
        // The next free ones; characters' lists have no quests.
        std::function<QuestSelectBaseTitleForm*()> TitlePanelForm;
        std::function<QuestSelectPanelForm*()> PanelForm;
    };
    void Create(const ScrollValue& option) override;  // a QuestTitleArgument, or a pointer to one
    bool IsReady() override { return true; }
    void Release() override;
    Vec2 GetSize() override { return m_Size; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    // A std::shared_ptr<MenuQuest2Types::sQuestPanelData>.
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Hide() override;

    QuestSelectPanelForm* PanelForm() const { return m_QuestObject; }

private:
    Ref<QuestSelectBaseTitleForm> m_PanelObject;
    Ref<QuestSelectPanelForm> m_QuestObject;
    Vec2 m_Size;
};
