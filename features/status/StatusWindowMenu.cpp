#include "features/status/StatusWindowMenu.h"

#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "scenes/SceneHome.h"

namespace {
bool IsSoulBoard() { return SceneHome::GetNowScene() == SceneHome::SceneTab::SCENE_UNIT_EDIT; }
}  // namespace

void StatusWindowForm::Close() {
    m_ActiveWindow = false;
    if (Window() && !Window()->ChkInOutAnimOutComp()) Window()->SetInOutAnimOutReq();
    if (m_OnLeave) m_OnLeave();
}
bool StatusWindowForm::CheckClose() {
    return !m_ActiveWindow && Window() && Window()->GetActive() && Window()->ChkInOutAnimOutComp();
}

void StatusWindowMenu::RequestOpen() {
    Leave();
    m_BackKey.Set(Late(this, [this] {
        if (Form()) Form()->Close();
    }));
    if (IsSoulBoard()) MenuStackSoulBoardTopTypes::m_StatusItemOpen = true;
    if (Res() && Form() && Form()->m_EndInitFlag) return OpenForm();
    m_CreateFlag = true;
    if (!Res()) m_Step = eCreateStep::RES_CREATE;
}

void StatusWindowMenu::Leave() {
    if (!m_BackKey.IsSet()) return;
    m_BackKey.Clear();
    MenuStackSoulBoardTopTypes::m_StatusItemOpen = false;  // also when the player has left for another screen
}

void StatusWindowMenu::ContMain() {
    if (!m_CreateFlag) return;
    if (m_Step == eCreateStep::RES_CREATE) {
        if (!Res()) CreateRes();
        if (Res()->IsReady()) m_Step = eCreateStep::FORM_CREATE;
    } else if (m_Step == eCreateStep::FORM_CREATE) {
        if (!Form()) {
            CreateForm();
            Form()->m_OnLeave = Late(this, &StatusWindowMenu::Leave);
        }
        if (!Form()->m_EndInitFlag) return;
        m_Step = eCreateStep::NONE, m_CreateFlag = false;
        OpenForm();
    }
}

void StatusWindowMenu::ContRelease() {
    m_CreateFlag = false;
    Leave();
}
