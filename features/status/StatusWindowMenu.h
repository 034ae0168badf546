#pragma once
#include "framework/screen/LivingMenus.h"
#include "game/BackKey.h"
#include "ui/GameUiObject.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"

// The window about an item or a piece of equipment. Screens that can show one make its menu hidden; its layouts come
// with the first opening.
class StatusWindowForm : public HomeFormBase {
public:
    using eCanvasType = GameUiObject::eCanvasType;
    virtual GameUiObject* Window() = 0;  // the main layout
    virtual void Close();
    virtual bool CheckClose();  // it was open and has left the screen

    std::function<void()> m_OnLeave;  // the menu's: whatever comes next does not find it open
    bool m_ActiveWindow = false, m_EndInitFlag = false;
};

class StatusWindowMenu : public MenuHomeBase {
public:
    ENUM(eCreateStep, NONE, RES_CREATE, FORM_CREATE);
    using eCanvasType = GameUiObject::eCanvasType;

    void ContMain() override;
    void ContRelease() override;
    bool IsOpen() const { return m_BackKey.IsSet(); }  // from the request on
    bool IsActiveWindow() const { return Form() && Form()->m_ActiveWindow; }
    bool CheckClose() const { return Form() && Form()->CheckClose(); }

protected:
    virtual StatusWindowForm* Form() const = 0;
    virtual ResBase* Res() const = 0;
    virtual void CreateRes() = 0;
    virtual void CreateForm() = 0;
    virtual void OpenForm() = 0;  // with what Open was given
    void RequestOpen();           // at once, or as soon as the layouts are there

private:
    void Leave() { m_BackKey.Clear(); }
    eCreateStep m_Step = eCreateStep::NONE;
    bool m_CreateFlag = false;
    BackKey m_BackKey;
};

// One with a form of its own over layouts of its own.
template <class Layouts, class Window>
class StatusWindow : public StatusWindowMenu {
protected:
    StatusWindowForm* Form() const override { return m_Form; }
    ResBase* Res() const override { return m_Res; }
    void CreateRes() override { m_Res = ResCreate<Layouts>(); }
    void CreateForm() override {
        m_Form = FormCreate<Window>();
        m_Form->SetResBase(m_Res);
    }

    Ptr<Layouts> m_Res;
    Ptr<Window> m_Form;
};
