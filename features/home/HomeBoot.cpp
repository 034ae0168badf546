#include "features/home/HomeBoot.h"

#include "features/home/HomeBottomButton.h"
#include "features/home/HomeGetListAccess.h"
#include "features/home/HomeResource.h"
#include "features/home/MenuHomeStack.h"
#include "framework/screen/MenuMan.h"
#include "framework/shell/GameUpdate.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiContDialog.h"

HomeBoot::HomeBoot() {
    JobAdd([] { GameUiContDialog::ContInitItemLayout(); });  // gets ready while the server answers
}

void HomeBoot::ComInsert() { ComCreate<HomeGetListComAccess>(); }

void HomeBoot::ContMain() {
    if (m_Step == eStep::START) {
        if (!MenuMan::IsCurrentMenuType<MenuBootStack>() || !GameUiContDialog::ContInitItemLayout()) return;
        MenuMan::MenuStackPush(New<MenuCommonStack>());
        m_Step = eStep::WAIT_COMMON;
    } else if (m_Step == eStep::WAIT_COMMON && MenuMan::IsCurrentMenuReady() && HomeResource::IsExist() &&
               HomeBottomButton::IsExist()) {
        GameUpdate::m_InitFg = true;
        MenuHomeStack::TownMode = false;
        m_Step = eStep::DONE;
        SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME, {}, true);
    }
}

bool HomeBoot::IsFinish() { return m_Step == eStep::DONE || GameSceneBase::ChkErrorPage(); }
