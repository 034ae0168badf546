#include "ui/home/ChatNotice.h"

#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"

void ChatNotice::Hide(GameUiObject& info) {
    info.SetActive(false);
    m_DispInfoStep = eDispInfoStep::NONE;
    m_InfoDispTime = 0;
}

void ChatNotice::Cont(GameUiObject& info) {
    const bool moves = info.ChkInOutAnimPlayingAll();
    if (m_DispInfoStep == eDispInfoStep::IN && !moves) {
        m_DispInfoStep = eDispInfoStep::WAIT;
    } else if (m_DispInfoStep == eDispInfoStep::WAIT) {
        m_InfoDispTime += GameUpdate::GetFrameSec();
        if (m_InfoDispTime < DISP_INFO_LAYOUT_TIME) return;
        info.SetInOutAnimReq("s_02", "e_02");
        m_DispInfoStep = eDispInfoStep::OUT;
    } else if (m_DispInfoStep == eDispInfoStep::OUT && !moves) {
        Hide(info);
    }
}
