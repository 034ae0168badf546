#pragma once
#include "features/quest/QuestRoad.h"

// A quest without a fight, played over the home scene's town: the player is asked, the story runs, the quest is
// cleared, and the screen begins anew with whatever comes next.
class TalkQuest : public Object {
public:
    ENUM(eTalkQuestStep, NONE, LOAD, CAMERA_MOVE, EVENT, CLEAR_COM, END);
    explicit TalkQuest(MenuBase* screen);

    std::function<bool()> MoveCamera;  // true: it has arrived
    void Open(const QuestRoad::Quest& quest);

private:
    void ContMain();
    void Cleared(const NetQuestClearQuest::DecodeData& reply);

    Ref<MenuBase> m_Screen;
    QuestRoad::Quest m_Quest;
    eTalkQuestStep m_TalkQuestStep = eTalkQuestStep::NONE;
};
