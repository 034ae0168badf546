#pragma once
#include "framework/screen/MenuMan.h"
#include "ui/home/HomeWindow.h"

// A window that needs nothing but its form, over the present screen:
//     OpenWindow<RaidReliefForm>(Late(this, &Screen::Asked))->Gone = …;
template <class Form, class... A>
Ptr<Form> OpenWindow(A&&... arguments) {
    auto form = New<Form>(std::forward<A>(arguments)...);
    MenuMan::MenuStackPush(New<HomeFormStack>(form));
    return form;
}
