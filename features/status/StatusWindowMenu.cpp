#include "features/status/StatusWindowMenu.h"

#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "framework/shell/GameManager.h"
#include "scenes/SceneHome.h"

bool StatusWindowForm::CheckClose() { return Window() && !m_ActiveWindow && Window()->ChkInOutAnimOutComp(); }

void StatusWindowMenu::RequestOpen() {
    if (Res() && Form())
        OpenForm();
    else if (!Res())
        m_CreateFlag = true, m_Step = eCreateStep::RES_CREATE;
    if (SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_UNIT_EDIT) MenuStackSoulBoardTopTypes::m_StatusItemOpen = true;
}

void StatusWindowMenu::ContMain() {
    if (!m_CreateFlag) return;
    if (m_Step == eCreateStep::RES_CREATE) {
        if (!Res()) CreateRes();
        if (Res()->IsReady()) m_Step = eCreateStep::FORM_CREATE;
    } else if (m_Step == eCreateStep::FORM_CREATE) {
        if (!Form()) CreateForm();
        if (!Form()->m_EndInitFlag) return;
        m_Step = eCreateStep::NONE, m_CreateFlag = false;
        OpenForm();
    }
}

void StatusWindowMenu::ContRelease() { m_CreateFlag = false; }
