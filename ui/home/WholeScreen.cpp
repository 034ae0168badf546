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
    Cont();
}
bool WholeScreen::IsIdle() const {
    return m_Shown && !SceneHome::IsTransition() && MenuMan::m_MenuCurrent &&
           std::ranges::any_of(MenuMan::m_MenuCurrent->m_MenuDataList, [&](auto& entry) { return entry.menu == this; });
}
void WholeScreen::Leave(SceneHomeTypes::SceneTab tab, Ptr<SceneHomeTypes::sSceneTransitionArgument> argument) {
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    SceneHome::Transition(tab, argument);
}
