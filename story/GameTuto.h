#pragma once
#include <array>

#include "game/BackKey.h"
#include "story/TutoDataList.h"

class TutoPlayMain;
struct TutorialList;

// Which tutorials the player has cleared, and the one that plays.
class GameTuto : public Object {
public:
    using eTutoDef = TutoDataList::eTutoDef;
    ENUM(eClearFg, NONE, NOT_CLEAR, CLEAR);
    ENUM(eStepPlayMain, NONE = -1, INIT_START, WAIT_LOAD_BIN, CONT_MAIN, WAIT_CLEAR_ACCESS, FINISH);
    ENUM(eStepClearAccess, NONE = -1, WAIT, COMP);
    struct sRewardList {
        int32_t kind = 0, value = 0, count = 0;
    };
    static constexpr int32_t STEP_TUTO_FLAG_GuildTutorial = eTutoDef::STEP_TUTO_FLAG011,
                             STEP_TUTO_FLAG_LegionTutorial = eTutoDef::STEP_TUTO_FLAG121,
                             STEP_TUTO_FLAG_LegionComplete = eTutoDef::STEP_TUTO_FLAG122,
                             STEP_TUTO_PvPTutorial = eTutoDef::STEP_TUTO_FLAG123,
                             STEP_TUTO_ShrineTutorial = eTutoDef::STEP_TUTO_FLAG125;

    GameTuto();
    ~GameTuto() override;
    static GameTuto* Create();
    static GameTuto* Instance() { return m_Instance; }

    bool ChkPlayId(int32_t id) const { return m_TutoPlayId == id; }
    bool ChkPlay() const { return m_TutoPlayFg; }
    int32_t GetPlayId() const { return m_TutoPlayId; }
    bool ChkClear(int32_t id) const { return id < 0 || id >= eTutoDef::NUM || m_TutoClearList[id] == eClearFg::CLEAR; }
    bool Chk_SalonOpen() const { return ChkClear(eTutoDef::STEP_TUTO_FLAG106); }
    bool Chk_GuildOpen() const { return ChkClear(eTutoDef::STEP_TUTO_FLAG105); }
    bool Chk_LegionOpen() const { return ChkClear(eTutoDef::STEP_TUTO_FLAG103); }
    bool Chk_PvPOpen() const { return ChkClear(eTutoDef::STEP_TUTO_FLAG124); }
    bool Chk_PvEBanner() const { return Chk_GuildOpen() && !ChkClear(eTutoDef::STEP_TUTO_FLAG110); }
    bool Chk_GuildTutorialClear() const { return ChkClear(STEP_TUTO_FLAG_GuildTutorial); }
    bool Chk_GuildTutorialStart() const { return Chk_GuildOpen() && !Chk_GuildTutorialClear(); }
    bool Chk_LegionTutorialClear() const { return ChkClear(STEP_TUTO_FLAG_LegionTutorial); }
    bool Chk_LegionCompleteClear() const { return ChkClear(STEP_TUTO_FLAG_LegionComplete); }
    bool Chk_PvPTutorialClear() const { return ChkClear(STEP_TUTO_PvPTutorial); }
    bool Chk_ShrineTutorialClear() const { return ChkClear(STEP_TUTO_ShrineTutorial); }
    bool ChkTutoMorwickOld() const { return m_TutoClearList[eTutoDef::STEP_TUTO_FLAG108] != eClearFg::CLEAR; }

    void SetClearFg(int32_t id, eClearFg fg1) {
        if (id >= 0 && id < eTutoDef::NUM) m_TutoClearList[id] = fg1;
    }
    // Reports a cleared tutorial to the server; false when that is not needed.
    bool SetClearAccessReq(int32_t id = -1, bool access = false);
    bool ChkClearAccessComp() const { return m_ClearAccessFg; }
    void InitClearAccessComp() { m_ClearAccessFg = false; }
    int32_t TutoClearAccessReq() const { return m_TutoClearAccessReq; }
    PROPERTY(eStepClearAccess, StepClearAccess, m_StepClearAccess)
    void SetTutoListSave(const std::vector<TutorialList>& list);

    // Starts a tutorial at the next frame.
    bool SetStartReq(int32_t id, int32_t start_step = -1, bool forced = false);
    bool ForceStartReq(int32_t id);
    void InitPlayStart();
    bool SetStartReq_LegionTutorial(int32_t start_step = -1) {
        return SetStartReq(STEP_TUTO_FLAG_LegionTutorial, start_step);
    }
    bool ChkPlayId_LegionTutorial() const { return ChkPlayId(STEP_TUTO_FLAG_LegionTutorial); }
    bool IsReady() const { return m_StepPlayMain == eStepPlayMain::CONT_MAIN; }
    int32_t GetStepScript() const;
    int32_t GetStepScriptNeedInput() const;  // the point at which the script waits for the player; -1 = none
    bool IsBusy() const;                     // the script does something that takes it some time
    bool DisableNext() const;
    void SetDisableNext(bool disable);
    bool IsActiveTutorialLayout() const;
    void SetStepScriptNext();
    void SetStepScriptReq(int32_t stepRequest);
    void SetPlayFinish();
    void SetPlayForcedTermination();
    void SetFinishReq() {}
    void ContUpdate();  // once a frame

    TutoPlayMain* PlayMain() const { return m_PlayMain; }
    PROPERTY(bool, LegionTutorialBlockFlag, m_LegionTutorialBlockFlag)

    std::function<void(int32_t id, std::function<void()> completed)> TutoAccess;
    std::function<void(const std::vector<sRewardList>&)> ComAccessFunc;
    std::array<eClearFg, eTutoDef::NUM> m_TutoClearList;
    int32_t m_TutoStartScriptStep = -1;
    bool m_TutoPlayFg = false, m_ClearAccessFg = false;
    int32_t m_TutoPlayId = -1, m_TutoReqId = -1, m_TutoClearAccessReq = -1;
    eStepClearAccess m_StepClearAccess = eStepClearAccess::NONE;
    eStepPlayMain m_StepPlayMain = eStepPlayMain::NONE, m_StepPlayMainReq = eStepPlayMain::NONE;
    bool m_LegionTutorialBlockFlag = false;

private:
    void Request(int32_t id, int32_t start_step);
    void ContPlayUpdate();
    void ContTutoClearAccess();
    void Report(int32_t id, std::function<void()> completed);
    void DropReports();
    static inline Ptr<GameTuto> m_Instance;
    std::vector<int32_t> m_TutoClearAccessNext;  // to be reported after the one that is being sent
    Ptr<TutoPlayMain> m_PlayMain;
    BackKey m_BackKey;  // like a touch that goes on
};
