#include "features/events/NetScratchGameCache.h"

void NetScratchGameCache::Create() { MakeKept("NetScratchGameCache"); }

void NetScratchGameCache::SetScratchResultData(const EventScratchDrawScratchCom::Reply& reply) {
    m_ResDrawScratch = reply;
    m_ScratchPoint += GameUser::GetOwnerItemNumFromDbId(m_ItemId3) - m_PrevScratchPoint;
}
