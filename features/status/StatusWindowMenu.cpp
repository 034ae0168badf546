#include "features/status/StatusWindowMenu.h"

void StatusWindowForm::Close() {
    m_ActiveWindow = false;
    if (Window() && !Window()->ChkInOutAnimOutComp()) Window()->SetInOutAnimOutReq();
    if (m_OnLeave) m_OnLeave();
}
bool StatusWindowForm::CheckClose() {
    return !m_ActiveWindow && Window() && Window()->GetActive() && Window()->ChkInOutAnimOutComp();
}

void StatusWindowMenu::RequestOpen() {
    m_BackKey.Set(Late(this, [this] {
        if (Form()) Form()->Close();
    }));
    if (Res() && Form() && Form()->m_EndInitFlag) return OpenForm();
    m_CreateFlag = true;
    if (!Res()) m_Step = eCreateStep::RES_CREATE;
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
