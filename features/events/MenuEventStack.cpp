#include "features/events/MenuEventStack.h"

#include "features/events/MenuEventGvGCampaign.h"
#include "features/events/MenuEventItemCorrect.h"
#include "features/events/MenuEventLevelUp.h"
#include "features/events/board/MenuEventCircling.h"
#include "features/events/scoutarena/MenuEventScoutArena.h"
#include "features/events/scratch/MenuEventScratch.h"
#include "features/events/tower/MenuEventTower.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"

// The server counts from 1 and has no gap; from the scratch event on both agree. A new kind raises the last one here.
int32_t MenuEventStack::ToNetEventKind(int32_t eventType, int32_t defaultValue) {
    if (eventType == eEventType::LEVEL_UP || eventType == eEventType::ITEM_COLLECT) return eventType + 1;
    const bool same =
        (eventType >= eEventType::SCRATCH && eventType <= eEventType::SCOUTARENA) || eventType == eEventType::CURRENT;
    return same ? eventType : defaultValue;
}
int32_t MenuEventStack::ToEventType(int32_t netEventKind, int32_t defaultValue) {
    if (netEventKind == eNetEventKind::LEVEL_UP || netEventKind == eNetEventKind::ITEM_COLLECT) return netEventKind - 1;
    return ToNetEventKind(netEventKind, -1) == netEventKind ? netEventKind : defaultValue;
}

void MenuEventStack::MenuInsert() {
    constexpr int64_t TYPE = 255;
    if (auto* argument = As<sEventTransitionArgument>(SceneHome::NowSceneArgment()))
        m_EventType = static_cast<eEventType>(argument->m_Event & TYPE);
    else  // for the way back: by then another event may have been looked at
        SceneHome::SetNowSceneArgment(New<sEventTransitionArgument>(int32_t(m_EventType)));
    CreateHeaderAndBar(*this);
    switch (m_EventType) {
        case eEventType::ITEM_COLLECT:
            MenuCreate<MenuEventItemCorrect>();
            break;
        case eEventType::GVG_CAMPAIGN:
            MenuCreate<MenuEventGvGCampaign>();
            break;
        case eEventType::CIRCLING:
            MenuCreate<MenuEventCircling>();
            break;
        case eEventType::TOWER:
            MenuCreate<MenuEventTower>();
            break;
        case eEventType::SCOUTARENA:
            MenuCreate<MenuEventScoutArena>();
            break;
        case eEventType::SCRATCH:
            MenuCreate<MenuEventScratch>();
            break;
        default:
            MenuCreate<MenuEventLevelUp>();
    }
}
