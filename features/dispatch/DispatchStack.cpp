#include "features/dispatch/DispatchStack.h"

#include "assets/GameSound.h"
#include "features/dispatch/DispatchMenu.h"
#include "features/home/MenuHome2.h"
#include "features/home/MenuHome2Types.h"
#include "features/home/MenuHomeStack.h"
#include "features/skills/MenuUiKizunaLevelUp.h"
#include "framework/screen/MenuMan.h"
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
void DispatchStack::FlyHome() {
    if (!MenuMan::FindStackType<MenuHomeStack>()) return BackToHome();
    Forget();
    MenuMan::MenuStackPop();
    GameSound::Instance()->PlayBgmHome();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    MenuHome2::AllLayoutInOutAnim(true);
    MenuHome2::MoveDispatchCamera(false);
}
void DispatchStack::BackToHome() {
    Forget();
    MenuHomeStack::TownMode = false;
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME,
                          New<MenuHome2Types::sHomeTransitionArgument>(MenuHome2Types::eInitTownType::HOME), false);
}
