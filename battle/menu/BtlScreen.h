#pragma once
// What the screens over a battle have in common: a step machine that says when they go on, a holder of their layouts,
// a form that shows them, and the menu that joins the three and tells the fight what came of it.
#include "framework/screen/MenuBase.h"
#include "ui/ComMenuBase.h"
#include "ui/GameUiObject.h"

// Steps with their frames and seconds.
class BtlStepCount {
public:
    int32_t m_StepMain = -1, m_StepMainReq = 0, m_CntStepMain = -1;  // the count is 0 in a step's first frame
    float m_StepMainSec = 0;
    void SetStepMainReq(int32_t step) { m_StepMainReq = step; }
    int32_t GetStepMain() const { return m_StepMain; }
    int32_t CntStepMain() const { return m_CntStepMain; }
    bool First() const { return m_CntStepMain == 0; }

protected:
    void ContStepMain();  // once a frame, before acting
    void SetStepMainNext() { m_StepMainReq = m_StepMain + 1; }
};

class BtlScreenSteps : public ComMenuBase, public BtlStepCount {
public:
    bool m_FormFg = false;  // the screen's form exists
    void ContLoadMain() override {
        if (m_FormFg) SetStepNext();
    }
    void ContInitStart(bool /*fadein*/) override { SetStepNext(); }
};

class BtlScreenRes : public ResBase {
public:
    ENUM(eStepInit, START, WAIT, COMPLETE);
    BtlScreenRes() { JobAdd(&BtlScreenRes::CallbackLayoutInitAll); }
    bool IsReady() override { return m_StepInit == eStepInit::COMPLETE; }
    void Destroy() override;
    eStepInit m_StepInit = eStepInit::START;

protected:
    using Layer = GameUiObject::eCanvasType;
    using Anchor = GameUiObject::AnchorPosition;
    virtual void ContInitLayout() = 0;
    virtual bool ChkCards() { return true; }  // all cards on the layouts are there
    virtual void ContInitLayoutAfter() {}
    Ptr<GameUiObject> Load(const std::string& path, Layer layer = Layer::NONE, bool raycast = false,
                           Anchor anchor = Anchor::CENTER_CENTER);

private:
    void CallbackLayoutInitAll();
    std::vector<Ptr<GameUiObject>> m_LayoutList;
};

// Sets itself up in its first frame, then acts in each.
class BtlScreenForm : public FormBase, public BtlStepCount {
public:
    ENUM(eStepForm, NONE = -1, INIT_START, CONT_WAIT);
    BtlScreenForm() { JobAdd(&BtlScreenForm::CallbackContUpdate); }

protected:
    virtual void ContInitStart() = 0;
    virtual void ContForm() = 0;

private:
    void CallbackContUpdate();
};

template <class Steps, class Res, class Form>
class BtlScreenMenu : public MenuBase {
public:
    Ptr<Steps> m_Steps = New<Steps>();
    Ptr<Res> m_ResUi;
    Ptr<Form> m_FormUi;
    bool m_FinishFg = false;

    void ResInsert() override {
        m_ResUi = ResCreate<Res>();
        m_Steps->m_FormFg = false;
        JobAdd(&BtlScreenMenu::CallbackContUpdate);  // before the form: it sees the step of the same frame
    }
    void FormInsert() override {
        m_Steps->m_FormFg = true;
        m_FormUi = FormCreate<Form>(m_Steps, m_ResUi);
    }

protected:
    virtual void ContUpdate() = 0;

private:
    void CallbackContUpdate() {
        Ptr<MenuBase> held = this;  // it takes away its own stack
        if (!m_FinishFg) ContUpdate();
    }
};
