#pragma once
#include "scenes/SceneHomeTypes.h"

struct MenuQuest2Types {
    ENUM(eTabKind, STORY, CHARA, EVENT, SUB, GOLD, VASK, LIMIT_EVENT, HIGH_LEVEL);

    // How the quest map opens.
    struct QuestArgumentInfo : SceneHomeTypes::sSceneTransitionArgument {
        std::string m_DramaId;
        int16_t m_TabType;
        int64_t m_OpenUserQuestId;  // an event's id for the tab LIMIT_EVENT
        int16_t m_PartId;
        bool m_BattleReturn;
        Ptr<SceneHomeTypes::sSceneTransitionArgument> m_DeckEditArgument;
        int64_t m_ReturnUserQuestId = -1;
        QuestArgumentInfo(int32_t tabType, std::string dramaId, int64_t userQuestId, int32_t partId, bool btlReturn)
            : m_DramaId(std::move(dramaId)),
              m_TabType(static_cast<int16_t>(tabType)),
              m_OpenUserQuestId(userQuestId),
              m_PartId(static_cast<int16_t>(partId)),
              m_BattleReturn(btlReturn) {}
    };
};
