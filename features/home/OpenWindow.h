#pragma once
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeWindow.h"

// A window that needs nothing but its form, over the present screen:
//     OpenWindow<RaidReliefForm>(Late(this, &Screen::Asked))->Gone = …;
template <class Form, class... A>
Ptr<Form> OpenWindow(A&&... arguments) {
    class Stack : public HomeWindowStack {
    public:
        explicit Stack(Ptr<HomeWindowForm> form) : m_Form(std::move(form)) {}

    protected:
        Ptr<HomeWindowForm> CreateForm() override { return std::exchange(m_Form, nullptr); }
        Ptr<HomeWindowForm> m_Form;
    };
    auto form = New<Form>(std::forward<A>(arguments)...);
    MenuMan::MenuStackPush(New<Stack>(form));
    return form;
}
