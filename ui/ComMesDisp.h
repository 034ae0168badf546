#pragma once
#include "engine/base/Base.h"

// Types a text out, character by character. Ask for the part to show once a frame.
class ComMesDisp : public Object {
public:
    static constexpr float TEXT_SPEED_DEF = 3;  // frames a character at 60 a second; 0 shows all at once

    void InitDispStart(std::string text, float speed = TEXT_SPEED_DEF);
    void SetDispReset();  // the same text from its start
    void SetDispAll();
    // space: what is still hidden keeps its place, so that the text does not move.
    std::string GetTextMessage(bool space = false);
    bool ChkTextFinish() const { return m_TextLengthNow >= m_TextLengthMax; }
    float ChangeDispSpeedFrm(float speed);  // the one before
    int32_t TextLengthNow() const { return m_TextLengthNow; }
    PROPERTY(int32_t, TextObjNo, m_TextObjNo)

private:
    std::string m_TextMessage;
    int32_t m_TextLengthMax = 0, m_TextLengthNow = 0, m_TextObjNo = 0;
    float m_fCntDisp = 0, m_fDispSpeedFrm = 0;
    bool m_TextDispAllFg = false;
};
