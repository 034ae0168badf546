#pragma once
#include "ui/home/HomeBar.h"

class GameUiObject;

// The curtain of the home scene: the home background closes over the screen while another one is made. A fade that
// cannot start yet starts as soon as it can; the last call counts.
class HomeFade {
public:
    static void Initialize();
    static void Release();
    static bool IsReady();
    static void FadeIn();  // closes it; header and bar take no touches
    static void FadeOut();
    static bool IsFading();
    static bool IsDispFade();  // closed, and still

private:
    ENUM(eRequestMode, NONE, IN_REQ, OUT_REQ);
    static inline Ptr<GameUiObject> m_FadeLayout;
    static inline eRequestMode m_ReqFadeMode = eRequestMode::NONE;
    static inline bool m_NowFadeMode = false;
    static inline HeaderAndBarOff m_BarsOff;
};
