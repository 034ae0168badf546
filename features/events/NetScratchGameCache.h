#pragma once
#include "features/events/EventScratchDrawScratchCom.h"
#include "framework/sys/Singleton.h"

// Carries the last draw of scratch cards from the screen where it is confirmed to the one that plays it.
class NetScratchGameCache : public SingletonBehaviour<NetScratchGameCache> {
public:
    static void Create();
    void SetScratchResultData(const EventScratchDrawScratchCom::Reply& reply);

    Ptr<EventScratchDrawScratchCom> m_Com;
    std::optional<EventScratchDrawScratchCom::Reply> m_ResDrawScratch;
    bool m_ScratchGReq = false;  // with gold tickets
    int32_t m_UseNeedNum = 0;    // tickets a card
    int32_t m_ItemId3 = 0;       // the event's points
    int32_t m_ScratchPoint = 0, m_PrevScratchPoint = 0;
    int32_t m_Count = 1;  // cards of the last draw
};
