#include "features/events/EventUiSpine.h"

#include "features/events/UtilEvent.h"
#include "game/UtilGame.h"

void EventUiSpine::Create(int32_t spineId, std::string spineDispId, int32_t renderingId) {
    m_SpineId = spineId;
    m_SpineDispId = std::move(spineDispId);
    m_IsReady = false;
    m_SpineObj = UtilEvent::SpineCreate(spineId, renderingId);
}

void EventUiSpine::InitLoadJob(JobBase& screen) {
    screen.JobAdd([self = Ref<EventUiSpine>(this)] {
        if (self && !self->m_IsReady) self->ExecLoad();
    });
}

void EventUiSpine::ExecLoad() {
    if (m_SpineObj) {
        m_SpineObj->ContMain();
        if (!m_SpineObj->IsReady()) return;
        UtilEvent::SpineSetParam(*m_SpineObj, m_SpineId, m_SpineDispId);
    }
    m_IsReady = true;
}

void EventUiSpine::Release() { UtilGame::SafeRelease(m_SpineObj); }
