#pragma once
#include "features/quest/MenuQuest2Types.h"
#include "framework/screen/MenuStackBase.h"
#include "net/Records.h"

// Fetches the player's quests of all kinds, then opens the map.
class MenuQuestStack : public MenuStackBase, public MenuQuest2Types {
public:
    void ComInsert() override;
    void MenuInsert() override;

private:
    QuestDataList m_QuestDataList;
    std::shared_ptr<sQuestDataList> m_PvEData;  // a part of the SUB tab
    Events m_EventList;
    std::vector<RsvUnitList> m_ReserveUnitList;
};
