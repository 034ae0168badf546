#pragma once
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/battle/GvGBtlForm.h"

// The day's timed missions: each is announced, shown while both guilds work at it, and followed by its result.
class MenuGvGBtlFormMission : public GvGBtlForm {
public:
    ENUM(EnMissionStep, PreAnnounseStart, InAnnounse, StartMissionWait, InMission, TimeOutWait, TimeOutShown,
         DispResultStart, DispResult, DispResultExit);
    static constexpr int64_t ANNOUNCE_MS = 30000, RESULT_EXIT_MS = 33000;

    void MenuExit();  // slides out what is in
    EnMissionStep Step() const { return m_Step; }

    // What the schedule says at a time; -1 for none. An open mission is one that no guild has completed.
    using Missions = std::array<GvGBtlStateContext::MissionInfo, GvGBtlStateContext::MISSION_NUM>;
    static int32_t FindRunning(const Missions& missions, int64_t now);
    static int32_t FindNext(const Missions& missions, int64_t now, int64_t within);
    static int32_t GetLastCompleteMissionNo(const Missions& missions, int64_t now);
    static bool IsMissionInterval(const Missions& missions, int64_t now);

private:
#ifdef DEVTOOLS
    void ShowDebugButton();
#endif
    void Init() override;
    void JobExec();
    void PreAnnounse();
    void InAnnounse();
    void StartMission();
    void UpdateMission();
    void ShowResult();
    void ClearTimer();
    void SlideTimer(bool in);
    void SlideNotate(bool in);
    GvGBtlStateContext::MissionInfo* Current() const;
    EnMissionStep m_Step = EnMissionStep::PreAnnounseStart;
    int32_t m_Countdown = 0;
    float m_WaitTimer = 0;
    bool m_TimerIsIn = false, m_NotateIsIn = false, m_DispResultEnd = false;
};
