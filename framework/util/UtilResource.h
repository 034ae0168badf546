#pragma once
#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

class SceneObject;

// What ships with the program, by path without extension.
class UtilResource {
public:
    static SceneObject* Load(const std::string& path);  // the object template; none when missing
    static std::string LoadText(const std::string& path);
    static Bytes LoadBinary(const std::string& path);
};

struct UtilPlatform {
    static int32_t GetAndroidStorageRestSize();  // MiB free where downloads go; 99999999 when unknown
};

struct UtilScreenShot {
    static void SetScreenShotReq(const std::string&, int32_t) {}
};

// The debug font is gone; what remains answers that it is off.
class UtilDebug {
public:
    ENUM(eColor, COLOR_WHITE, COLOR_BLACK, COLOR_YELLOW, COLOR_RED, COLOR_BLUE, COLOR_GREEN, COLOR_PURPLE, COLOR_CYAN,
         COLOR_DARK_GRAY, COLOR_LIGHT_GRAY, COLOR_WHITE_ALPHA);
    static inline bool m_FontDispFg = false;
    static void FontNext(auto&&...) {}
    static void FontUR(auto&&...) {}
    static void FontUL(auto&&...) {}
    static void FontLR(auto&&...) {}
    static void FontLL(auto&&...) {}
    static void FontDispSet(auto&&...) { m_FontDispFg = false; }
    static void FontDispSwitch() { m_FontDispFg = false; }
    static bool IsFontDisp() { return false; }
};
