#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// The screen, in pixels. Read it every frame: it can turn or change its size.
class Screen {
public:
    static int32_t Width();
    static int32_t Height();
    static float Dpi();
    static Rect SafeArea();  // from the lower left corner
    static void SetResolution(int32_t width, int32_t height);
    static void SetSafeArea(const Rect& area);  // until the size changes; for trying out notches
    // True: the screen never sleeps while the game runs.
    static void SetKeepAwake(bool keep);
};

// The running program as the system sees it.
class Application {
public:
    static std::string Version();
    // Asks the scene's components first; any of them may cancel it.
    static void RequestQuit();
    static void Quit();
    static bool IsQuitRequested();
    static bool IsQuitting();
    static void CancelQuit();
    static bool IsPaused();
    // Opens the system's browser, without a shell. Only http and https; false, with a log line, for anything else.
    static bool OpenUrl(const std::string& url);
    static void Vibrate();
    static int64_t AllocatedMemory();
};

class DeviceInfo {
public:
    static std::string Name();
    static std::string SystemText();
    static std::string UniqueId();  // the same at every start, made once
    static std::string Language();  // "ja"
    static std::string Country();   // "JP"
    static float BatteryLevel();
    static bool IsPhone();
};
