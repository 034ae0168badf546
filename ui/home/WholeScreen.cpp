/*
 * Holds a home screen back until it is made and the scene is seen, then calls Shown once and Cont
 * on later passes. ChangeTo only stores the successor; ContMain swaps it in.
 */
#include "ui/home/WholeScreen.h"

#include <algorithm>

#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "ui/home/HomeResource.h"

void WholeScreen::ContMain() {
    if (!m_Made) return;
    if (!m_Shown) {
        if (!SceneHome::IsSeen()) return;
        m_Shown = true;
        Shown();
    }
    // Cont still runs while the cover is closing.
    if (m_Next && m_Cover.IsClosed()) {
        MenuMan::MenuStackPop();
        return MenuMan::MenuStackPush(std::exchange(m_Next, nullptr));
    }
    Cont();
}
void WholeScreen::ChangeTo(Ptr<MenuStackBase> next) {
    m_Next = std::move(next);
    m_Cover.Set(true);
}
bool WholeScreen::IsIdle() const {
    // The null test must precede reading the list.
    return m_Shown && !m_Next && !SceneHome::IsTransition() && MenuMan::m_MenuCurrent &&
           std::ranges::any_of(MenuMan::m_MenuCurrent->m_MenuDataList, [&](auto& entry) { return entry.menu == this; });
}
void WholeScreen::Leave(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    // Without a header, only the transition runs.
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    SceneHome::Transition(tab, argument);
}
