#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// What the window reports to the rest of this folder.
struct DeviceWork {
    static void SetScreenSize(int32_t width, int32_t height, float dpi);  // of the window
    static void SetPaused(bool paused);
    static void UpdateApplication();  // passes on pauses and quit requests
    static void SetComposition(std::string text);
    static void SetMouse(Vec2 position);
    static void SetButton(int32_t button, bool held);
    static void OnTextEntry(bool active, const Rect& area);  // in MainWindow.cpp
    static void Resize(int32_t width, int32_t height);       // in MainWindow.cpp
    static void KeepAwake(bool keep);                        // in MainWindow.cpp
};
