#pragma once
#include "engine/base/Base.h"

class GameUiObject;

// When the balloon of new messages, beside a chat's button, has stood long enough; one that follows adds no time.
class ChatNotice {
public:
    static constexpr float DISP_INFO_LAYOUT_TIME = 10;
    void Start() { m_DispInfoStep = eDispInfoStep::IN; }
    void Hide(GameUiObject& info);
    void Cont(GameUiObject& info);  // once a frame

private:
    ENUM(eDispInfoStep, NONE, IN, WAIT, OUT);
    eDispInfoStep m_DispInfoStep = eDispInfoStep::NONE;
    float m_InfoDispTime = 0;
};
