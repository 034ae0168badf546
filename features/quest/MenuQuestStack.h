#pragma once
#include "data/Records.h"
#include "features/quest/MenuQuest2Types.h"
#include "framework/screen/MenuStackBase.h"

// Fetches the quests with which the map opens.
class MenuQuestStack : public MenuStackBase, public MenuQuest2Types {
public:
    void ComInsert() override;
    void MenuInsert() override;

private:
    void Fetch(int32_t tab);  // none: the guild battles
    int32_t m_Tab = eTabKind::NONE;
    QuestDataList m_QuestDataList;
    std::shared_ptr<sQuestDataList> m_PvEData;  // a part of the SUB tab
    Events m_EventList;
    std::vector<RsvUnitList> m_ReserveUnitList;
};
