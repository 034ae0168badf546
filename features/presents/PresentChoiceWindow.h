#pragma once
#include "features/cards/SortWindow.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/MenuHomeBase.h"

// The two windows in which the player chooses among presents by kind and rarity. Each is a stack of its own over the
// box's list, and ends once its window has been answered.
class PresentChoiceForm : public SortWindowForm {
public:
    void ContInitStart() override;
    bool m_Opened = false;

protected:
    virtual void SetTexts(GameUiObject& window) = 0;
    void Opened() override;
    void BackKey() override { Cancel(); }
};

class PresentChoiceMenu : public MenuHomeBase {
public:
    void ContMain() override;

protected:
    template <class Res, class Form>
    Ptr<Form> MakeWindow(Ptr<Res> res) {
        auto form = FormCreate<Form>();
        form->SetResBase(res);
        form->DecideAction = Late(this, [this] { m_Decided = true; });
        m_Window = form;
        return form;
    }
    virtual void Decided() = 0;
    void MenuClose();  // takes the stack away
    Ref<PresentChoiceForm> m_Window;

private:
    bool m_Decided = false, m_Answered = false;
};
