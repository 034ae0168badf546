#include "ui/ComMesDisp.h"

#include "engine/base/Text.h"
#include "framework/util/UtilMes.h"
#include "game/GameUpdate.h"

namespace {
constexpr float SPEED_FRAMES = 60;
}

void ComMesDisp::InitDispStart(std::string text, float speed) {
    m_TextMessage = std::move(text);
    m_TextLengthMax = Units(m_TextMessage);
    m_fDispSpeedFrm = speed / SPEED_FRAMES;
    SetDispReset();
}
void ComMesDisp::SetDispReset() {
    m_TextLengthNow = 0;
    m_fCntDisp = 0;
    m_TextDispAllFg = false;
}
void ComMesDisp::SetDispAll() {
    m_TextLengthNow = m_TextLengthMax;
    m_TextDispAllFg = true;
}
float ComMesDisp::ChangeDispSpeedFrm(float speed) {
    return std::exchange(m_fDispSpeedFrm, speed / SPEED_FRAMES) * SPEED_FRAMES;
}

std::string ComMesDisp::GetTextMessage(bool space) {
    m_fCntDisp += GameUpdate::GetFrameSec();
    if (m_fDispSpeedFrm <= 0)
        SetDispAll();
    else if (!m_TextDispAllFg) {
        float count = m_fCntDisp / m_fDispSpeedFrm;
        if (count > static_cast<float>(m_TextLengthMax))
            SetDispAll();
        else
            m_TextLengthNow = ToInt(count);
    }
    if (m_TextLengthNow < 1) return {};
    std::string shown = UtilMes::GetTextSpeNumChara(m_TextMessage, m_TextLengthNow, true);
    if (space && !m_TextDispAllFg)
        for (char16_t unit : ToUtf16(m_TextMessage).substr(m_TextLengthNow))
            shown += unit == '\n' ? "\n" : unit > 255 ? "　" : " ";
    return shown;
}
