#pragma once
#include "framework/screen/MenuMan.h"

// In MenuInsert: a window that serves all screens that lie over each other, unless there is one. That of the screen
// which this one replaces goes with it, and is still there when that waits for a reply.
template <class T>
void MenuCreateMissing(MenuStackBase& stack) {
    if (!T::Instance() || MenuMan::IsToGo(T::Instance())) stack.MenuCreate<T>();
}
