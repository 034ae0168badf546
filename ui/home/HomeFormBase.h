#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"

// A part of a home scene's screen: waits until its layouts are there, sets itself up once, and then runs each frame
// until it is told to finish. On the way to the error page it ends itself.
class HomeFormBase : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT, FINISH, NUM);
    HomeFormBase();

    // The form ends these layouts with itself. Called right after FormCreate.
    template <class T>
    void SetResBase(Ptr<T> res) {
        m_ResUiMain = res;
        SetRootLayout(res);
    }
    void Destroy() override;
    void SetActive(bool) override {}
    bool Stands() override { return !m_ResUiMain || m_StepMain >= eStepMain::CONT_WAIT; }
    virtual void SetRootLayout(ResBase* res) = 0;
    virtual void ContInitStart() {}
    virtual void ContWaitMain() {}
    virtual void ContRelease();

protected:
    Ptr<ResBase> m_ResUiMain;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START;

private:
    void ContMain();
    Ptr<HomeFormBase> m_Ending;  // itself, from Destroy until its last step has let go of the layouts
};

// A form over layouts of one kind, which are its m_Res:  class PopVoteForm : public HomeForm<PopVoteRes>
template <class Res>
class HomeForm : public HomeFormBase {
public:
    void SetRootLayout(ResBase* res) override { m_Res = As<Res>(res); }

protected:
    Ptr<Res> m_Res;
};
