#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// The game's picture, in pixels. Read it every frame: it can turn or change its size.
class Screen {
public:
    static int32_t Width();
    static int32_t Height();
    // The picture stays this many times as wide as high; in a window of another shape black bars fill the rest.
    static void SetShapes(float narrowest, float widest);
    static Rect Window();  // the window as seen from the picture's lower left corner: with bars it begins below 0
    static float Dpi();
    static Rect SafeArea();                                    // from the lower left corner
    static void SetResolution(int32_t width, int32_t height);  // of the window
    static void SetSafeArea(const Rect& area);                 // until the size changes; for trying out notches
    // True: the screen never sleeps while the game runs; false: as the system's settings say.
    static void SetKeepAwake(bool keep);
};

// The running program as the system sees it.
class Application {
public:
    static std::string Version();
    // What the program was started with, by name: "server", "url" (the address that launched it); empty when not given.
    static std::string Option(const std::string& name);
    static void SetOption(const std::string& name, const std::string& value);
    static int32_t FrameRate();  // frames a second that the main loop aims at
    static void SetFrameRate(int32_t rate);
    static void RequestQuit();  // the components are asked, and any of them may refuse
    static void Quit();         // at the end of this frame, whatever they say
    static bool IsQuitting();
    static bool IsPaused();
    // Opens the system's browser, without a shell. Only http and https; false, with a log line, for anything else.
    static bool OpenUrl(const std::string& url);
    static bool TakePageFailure();  // true once after there was no browser, which may show only some time later
    static void Vibrate();
    static int64_t AllocatedMemory();  // bytes
};

class DeviceInfo {
public:
    static std::string Name();
    static std::string SystemText();
    static std::string UniqueId();                      // made once, the same at every start
    static std::string Language();                      // "ja"
    static std::string Country();                       // "JP", empty when unknown
    static float BatteryLevel();                        // 0 to 1
    static bool HasNetwork();                           // there is a way out of this machine
    static void SetNetwork(std::optional<bool> there);  // for trying out; none = as it is
    static bool IsPhone();                              // here the option "phone" plays one
};
