#include "features/events/EventDramas.h"

#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"

void EventDramaModeBase::Request(const std::string& start, const std::string& end) {
    m_startDramaId = IsValidDramaId(start) ? start : "";
    m_endDramaId = IsValidDramaId(end) ? end : "";
    m_State = !m_startDramaId.empty() ? eState::START_DRAMA_START
              : !m_endDramaId.empty() ? eState::END_DRAMA_START
                                      : eState::END_WAIT;
    m_Cover.Set(true);
}

void EventDramaModeBase::Play(const std::string& id, eState next) {
    if (!m_Cover.IsClosed()) return;
    m_BarsHidden.Set(true);
    GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(id));
    m_State = next;
}

void EventDramaModeBase::Update() {
    switch (m_State) {
        case eState::START_DRAMA_START:
            return Play(m_startDramaId, eState::START_DRAMA);
        case eState::END_DRAMA_START:
            return Play(m_endDramaId, eState::END_DRAMA);
        case eState::START_DRAMA:
        case eState::END_DRAMA:
            if (!GameEventScriptMain::Instance()->IsIdle()) return;
            m_State =
                m_State == eState::START_DRAMA && !m_endDramaId.empty() ? eState::END_DRAMA_START : eState::END_WAIT;
            return m_Cover.Set(true);
        case eState::END_WAIT:
            if (!m_Cover.IsClosed()) return;
            m_BarsHidden.Set(false);
            m_startDramaId.clear(), m_endDramaId.clear();
            m_State = eState::END;
            m_Cover.Set(false);
            if (auto tell = std::exchange(m_onFinished, nullptr)) tell();
            return;
        default:
            return;
    }
}

void EventDramaMode::PlayReq(const std::string& id) {
    if (id.empty()) return SetNoDrama();
    Request(id, {});
}
