#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/UnitBase.h"

// One menu of a stack: makes its server calls and loads, waits until the stack starts it, then makes its forms.
class MenuBase : public UnitBase {
public:
    ENUM(BASEMODE, NONE, INIT, COM_INIT, COM_WAIT, RES_INIT, RES_WAIT, START_WAIT, MENU_INIT, MENU_IDLE);

    MenuBase();
    ~MenuBase() override;

    virtual void FormInsert() {}
    virtual void MenuInit() {}
    virtual void Destroy() {}      // may run several times
    virtual void RestartMenu() {}  // a shared menu: the next stack took it over
    virtual void CleanupMenu() {}  // a shared menu: a stack let go of it
    virtual void SetActive(bool active);

    // The ways to and from it. Once a switch to another screen is covered, it takes along whatever lies on this one.
    virtual bool Stands();                    // may be looked at; then the cover of the switch to it goes away
    virtual bool MayLeave() { return true; }  // asked before a switch is covered, in each frame until it is true
    virtual bool IsFinish() { return true; }  // asked behind the cover, of what has to come to an end first

    template <class T, class... Arguments>
    Ptr<T> FormCreate(Arguments&&... arguments) {
        Ptr<T> form = New<T>(std::forward<Arguments>(arguments)...);
        FormAdd(form);
        form->SetMenuButton(m_MenuButton);
        return form;
    }
    void FormAdd(Ptr<FormBase> form);
    void FormRemove(Ptr<FormBase> form);

    bool IsReady() const { return m_BaseMode == BASEMODE::START_WAIT; }
    void StartMenu() { m_BaseMode = BASEMODE::MENU_INIT; }
    void MenuDestroy();

    std::vector<Ptr<FormBase>> m_FormList;
    Ptr<MenuButton> m_MenuButton;
    BASEMODE m_BaseMode = BASEMODE::INIT;

protected:
    [[no_unique_address]] FormMan m_FormMan;

private:
    void BaseJob();
};
