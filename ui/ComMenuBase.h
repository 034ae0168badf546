#pragma once
#include "engine/base/Base.h"

// A step machine that its owner advances once a frame: load, fade in, main, fade out, release. Each step asks for the
// next one when it is done.
class ComMenuBase : public Object {
public:
    ENUM(eBaseStep, INIT_ALL, CONT_ACCESS_START, CONT_LOAD_MAIN, INIT_START, CONT_MAIN, INIT_FADEOUT_START1,
         CONT_RELEASE, END_ALL, INIT_FADEOUT_START2, END_ALL2, NUM);

    bool UpdateMain();  // true once it has ended
    void SetStepReq(eBaseStep step) { m_BaseStepReq = step; }
    void SetStepNext() { m_BaseStepReq = static_cast<eBaseStep>(m_BaseStep + 1); }
    void SetStepFadeOutReq() { SetStepReq(eBaseStep::INIT_FADEOUT_START1); }
    void SetStepFadeOutNotReleaseReq() { SetStepReq(eBaseStep::INIT_FADEOUT_START2); }
    void SetStepReleaseReq() { SetStepReq(eBaseStep::CONT_RELEASE); }
    void SetStepEndAllNotReleaseReq() { SetStepReq(eBaseStep::END_ALL2); }
    int32_t CntBaseStep() const { return m_CntBaseStep; }  // 0 in a step's first frame
    bool InitFirstFg() const { return m_InitFirstFg; }

    virtual void InitAll() { SetStepNext(); }
    virtual void ContAccessStart() { SetStepNext(); }
    virtual void ContLoadMain() { SetStepNext(); }
    virtual void ContInitStart(bool fadein);
    virtual void ContMain() {}
    virtual void InitFadeoutStart();
    virtual void ContRelease() { SetStepNext(); }
    virtual void EndAll() {}
    virtual void InitFadeoutStartNotRelease();
    virtual void EndAllNotRelease() {}

    eBaseStep m_BaseStep = eBaseStep::INIT_ALL, m_BaseStepReq = eBaseStep::INIT_ALL;
    int32_t m_CntBaseStep = -1;
    bool m_InitFirstFg = false;
};
