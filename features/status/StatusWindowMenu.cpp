#include "features/status/StatusWindowMenu.h"

#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "game/GameManager.h"
#include "scenes/SceneHome.h"

namespace {
constexpr int32_t FIRST_BACK_TASK = 4200;  // each opening has its own, so that none removes another's
int32_t s_Openings = 0;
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
    m_BackTask = FIRST_BACK_TASK + s_Openings++ % 1000;
    GameManager::AddAndroidBackTask(
        [self = Ref<StatusWindowMenu>(this)] {
            if (!self) return true;
            if (!self->Form()) return false;
            self->Form()->Close();
            return true;
        },
        false, m_BackTask);
    if (IsSoulBoard()) MenuStackSoulBoardTopTypes::m_StatusItemOpen = true;
    if (Res() && Form() && Form()->m_EndInitFlag) return OpenForm();
    m_CreateFlag = true;
    if (!Res()) m_Step = eCreateStep::RES_CREATE;
}

void StatusWindowMenu::Leave() {
    if (m_BackTask < 0) return;
    GameManager::PopAndroidBackTask(std::exchange(m_BackTask, -1));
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
