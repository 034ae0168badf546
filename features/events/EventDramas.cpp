#include "features/events/EventDramas.h"

#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "ui/GameUiLoadingMain.h"

namespace {
void StartLoading() {
    auto* loading = GameUiLoadingMain::Instance();
    if (!loading->IsDispLayout()) loading->SetLoadingStart();
}
}  // namespace

void EventDramaModeBase::Request(const std::string& start, const std::string& end) {
    m_startDramaId = IsValidDramaId(start) ? start : "";
    m_endDramaId = IsValidDramaId(end) ? end : "";
    m_State = !m_startDramaId.empty() ? eState::START_DRAMA_START
              : !m_endDramaId.empty() ? eState::END_DRAMA_START
                                      : eState::END_WAIT;
    StartLoading();
}

void EventDramaModeBase::Play(const std::string& id, eState next) {
    if (!GameUiLoadingMain::Instance()->IsDispComp()) return;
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
            return StartLoading();
        case eState::END_WAIT:
            if (!GameUiLoadingMain::Instance()->IsDispComp()) return;
            m_BarsHidden.Set(false);
            m_startDramaId.clear(), m_endDramaId.clear();
            m_State = eState::END;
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
