#pragma once
#include "engine/base/Base.h"
#include "ui/home/HomeBar.h"
#include "ui/home/ScreenCover.h"

// An event's stories: one before and one after, between loading screens and without header and bar. Their owner steps
// them once a frame.
class EventDramaModeBase {
public:
    static bool IsValidDramaId(const std::string& id) { return !id.empty() && id != "0"; }
    void Update();
    bool IsFinished() const { return m_State == eState::END; }

protected:
    ENUM(eState, START_DRAMA_START, START_DRAMA, END_DRAMA_START, END_DRAMA, END_WAIT, END);
    void Request(const std::string& start, const std::string& end);
    eState m_State = eState::END;
    std::string m_startDramaId, m_endDramaId;
    std::function<void()> m_onFinished;

private:
    void Play(const std::string& id, eState next);
    HeaderAndBarHidden m_BarsHidden;
    ScreenCover m_Cover;
};

// One story.
class EventDramaMode : public EventDramaModeBase {
public:
    void PlayReq(const std::string& id);
    void SetNoDrama() { m_startDramaId.clear(); }
    bool IsNoDrama() const { return m_startDramaId.empty(); }
};
// The stories before and after a quest without a fight, or an event's own.
class EventDramaOnlyMode : public EventDramaModeBase {
public:
    void PlayReq(const std::string& start, const std::string& end = {}) { Request(start, end); }
    bool IsNoDrama() const { return m_startDramaId.empty() && m_endDramaId.empty(); }
};
// The same, and tells its owner once.
class EventDramaPlayer : public EventDramaModeBase {
public:
    void Request(const std::string& start, const std::string& end, std::function<void()> onFinished) {
        m_onFinished = std::move(onFinished);
        EventDramaModeBase::Request(start, end);
    }
};
