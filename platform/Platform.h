#pragma once
#include "engine/base/Base.h"

// The framework's door to the device.
class Platform {
public:
    static void Create();

    // What the player lets the program use. This system asks for nothing, and has no storage that all programs share.
    static bool appCheckSelfPermission(const std::string&) { return false; }
    static bool appShouldShowRequestPermissionRationale(const std::string&) { return false; }
    static bool appRequestPermissions(const std::string&) { return false; }  // the request was started
    static int32_t appPermissionIdle() { return 0; }                         // 0 no answer yet, 1 granted, 2 refused
    static void appStartPermissionSetting() {}
};
