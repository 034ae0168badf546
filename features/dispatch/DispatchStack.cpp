#include "features/dispatch/DispatchStack.h"

#include "features/home/MenuHome2Types.h"
#include "features/home/MenuHomeStack.h"
#include "scenes/SceneHome.h"

void DispatchStack::BackToHome() {
    m_DispatchStep = eDispatchStep::NONE;
    MenuHomeStack::TownMode = false;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME,
                          New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::HOME), false);
}
