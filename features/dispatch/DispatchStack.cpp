#include "features/dispatch/DispatchStack.h"

#include "features/dispatch/DispatchMenu.h"
#include "features/home/MenuHome2Types.h"
#include "features/home/MenuHomeStack.h"
#include "features/skills/MenuUiKizunaLevelUp.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"

void DispatchStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::TRAVEL);
    MenuCreate<DispatchMenu>();
    MenuCreate<MenuUiKizunaLevelUp>();
}

void DispatchStack::Forget() {
    m_DispatchStep = eDispatchStep::NONE;
    EventFlag = false;
    SetNowSelectArea(-1);
    NowSelectTenant = -1;
}
void DispatchStack::BackToHome() {
    Forget();
    MenuHomeStack::TownMode = false;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME,
                          New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::HOME), false);
}
