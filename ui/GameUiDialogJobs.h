#pragma once
#include "framework/screen/MenuStackBase.h"

// What runs a shown dialog on the screen stack: the stack, its menu, the load of the windows, and the form that steps
// the window.
class GameUiResDialog : public ResBase {
public:
    ENUM(eStepInit, START, COMPLETE);
    GameUiResDialog();
    bool IsReady() override { return m_StepInit == eStepInit::COMPLETE; }

private:
    void ContMain();
    eStepInit m_StepInit = eStepInit::START;
};

class GameUiFormDialog : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_WAIT, FINISH);
    GameUiFormDialog();
    bool ChkFinish() const { return m_StepMain == eStepMain::FINISH; }
    int32_t DialogSize() const { return m_DialogSize; }

private:
    void ContMain();
    int32_t m_CntStepMain = -1, m_DialogSize = -1;
    eStepMain m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START;
};

class GameUiMenuDialogBase : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override { m_FormDialog = FormCreate<GameUiFormDialog>(); }
    bool IsClosed() const { return m_FormDialog && m_FormDialog->ChkFinish(); }

private:
    Ptr<GameUiFormDialog> m_FormDialog;
};

class GameUiStackDialog : public MenuStackBase {
public:
    void MenuInsert() override { MenuCreate<GameUiMenuDialogBase>(MenuType::NONE); }
    bool IsClosed() {
        auto menu = MenuFind<GameUiMenuDialogBase>();
        return menu && menu->IsClosed();
    }
};
