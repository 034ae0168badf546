#pragma once
#include "engine/base/Base.h"

// Short messages that the desktop shows beside its windows. Nothing here waits for it: where nobody shows any, the log
// says so once.
class DesktopNotices {
public:
    static int64_t Show(const std::string& title, const std::string& text);  // what TakeBack wants
    static void TakeBack(int64_t notice);
    static void Update();  // called by the main loop
};
