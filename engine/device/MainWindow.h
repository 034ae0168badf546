#pragma once
#include "engine/base/Base.h"

// The one window, or the picture of one without a screen. Only the main loop and the program's start use it.
class MainWindow {
public:
    // False, with a log line, when there is no display.
    static bool Open(const std::string& title, int32_t width, int32_t height);
    static bool OpenOffScreen(int32_t width, int32_t height);
    static bool IsOpen();
    // Hands what the system reports to Input, TextEntry, Screen and Application.
    static void ReadEvents();
    static void Present();
    static void Close();
};
