#pragma once
#include "framework/screen/MenuBase.h"
#include "ui/GameUiObject.h"

// One layout of the start.
class TitleResStartup : public ResBase {
public:
    ENUM(eStepInit, START, WAIT, COMPLETE);
    bool IsReady() override { return m_StepInit == eStepInit::COMPLETE; }
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject;
    eStepInit m_StepInit = eStepInit::START;

protected:
    explicit TitleResStartup(const char* path);

private:
    void CallbackLayoutInitAll();
    const char* m_Path;
};
class TitleResMakerLogo : public TitleResStartup {
public:
    static constexpr const char* LAYOUT_PATH_VORNLOGO = "Layout/startup/Resources/root_startup_vorn_layout_root";
    TitleResMakerLogo() : TitleResStartup(LAYOUT_PATH_VORNLOGO) {}
};
class TitleResCaution : public TitleResStartup {
public:
    static constexpr const char* LAYOUT_PATH_CAUTION = "Layout/startup/Resources/root_startup_caution_layout_root";
    TitleResCaution() : TitleResStartup(LAYOUT_PATH_CAUTION) {}
    bool IsReady() override;
};
class TitleFormMakerLogo : public FormBase {
public:
    void SetResBase(Ptr<TitleResMakerLogo>) {}
};
class TitleFormCaution : public FormBase {
public:
    void SetResBase(Ptr<TitleResCaution>) {}
};

// The maker's logo with its sound, then the caution, which waits for a touch; then the title.
class TitleMenuMakerLogo : public MenuBase {
public:
    static constexpr float LOGO_DISP_MAX_SEC = 2, LOGO_BEFORE_SEC = 1, LOGO_AFTER_SEC = 1, LOGO_FADE_IN_SEC = 0,
                           LOGO_FADE_OUT_SEC = 0.5f, SOUND_MAX_SEC = 5;  // without its sound by then it is silent
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT_BEFORE, CONT_WAIT, CONT_FADEOUT, CONT_WAIT_AFTER, INIT_CAUTION,
         CONT_CAU_FADEIN, CONT_CAU_WAIT, CONT_CAU_FADEOUT, FINISH);

    void ResInsert() override { m_ResMakerLogo = ResCreate<TitleResMakerLogo>(); }
    void FormInsert() override;
    bool IsFinish() override { return m_StepMain == eStepMain::FINISH; }

private:
    void CallbackContUpdate();
    bool ContStep();  // true = the next one
    bool ContFadeout();

    Ptr<TitleResMakerLogo> m_ResMakerLogo;
    Ptr<TitleFormMakerLogo> m_FormMakerLogo;
    Ptr<TitleResCaution> m_ResCaution;
    Ptr<TitleFormCaution> m_FormCaution;
    float m_SecStepMain = 0;
    int32_t m_CntStepMain = -1;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::NONE;
};
