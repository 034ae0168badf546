#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"
#include "scenes/SceneHomeTypes.h"

// The stack of the timed events. Which one it opens is remembered over screens and battles.
class MenuEventStack : public MenuStackBase {
public:
    void MenuInsert() override;
    ENUM(eEventType, LEVEL_UP, ITEM_COLLECT, SCRATCH = 3, IN_ADVANCE_QUEST, GVG_CAMPAIGN, CIRCLING, TOWER, SCOUTARENA,
         CURRENT = 99);
    // How the server names them.
    ENUM(eNetEventKind, LEVEL_UP = 1, ITEM_COLLECT, SCRATCH, IN_ADVANCE_QUEST, GVG_CAMPAIGN, CIRCLING, TOWER,
         SCOUTARENA, CURRENT = 99);
    // The event's id x 65536 + its type.
    struct sEventTransitionArgument : SceneHomeTypes::sSceneTransitionArgument {
        int64_t m_Event;
        explicit sEventTransitionArgument(int64_t event) : m_Event(event) {}
    };
    static int32_t ToNetEventKind(int32_t eventType, int32_t defaultValue);
    static int32_t ToEventType(int32_t netEventKind, int32_t defaultValue);
    static inline OfPlayer<eEventType> m_EventType = eEventType::LEVEL_UP;
    static inline OfPlayer<bool> m_OpenEventInfo = false;
};
