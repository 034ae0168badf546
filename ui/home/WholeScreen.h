#pragma once
#include "scenes/SceneHomeTypes.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/ScreenCover.h"

class MenuStackBase;

// A whole screen of the home scene. What hid the switch to it goes away as soon as it stands; only then Shown and Cont
// run.
class WholeScreen : public MenuHomeBase {
public:
    void FormInsert() override { m_Made = true; }
    void ContMain() override;

protected:
    virtual void Shown() {}
    virtual void Cont() {}
    bool IsShown() const { return m_Shown; }
    // Takes no touches while it moves, leaves, or lies below another stack.
    bool IsIdle() const;
    void ChangeTo(Ptr<MenuStackBase> next);  // by another screen, behind the loading screen
    static void Leave(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument = {});

private:
    bool m_Made = false, m_Shown = false;
    ScreenCover m_Cover;
    Ptr<MenuStackBase> m_Next;
};
