#pragma once
#include "engine/base/Base.h"

// The frame: input, components in their order, layouts, drawing, and then the memory of what has ended.
class GameLoop {
public:
    ENUM(eDrawing, SKIP, DRAW);
    static void Frame(double elapsedSeconds, eDrawing drawing = eDrawing::DRAW);
    // Called in every frame after the input and before the components.
    static void AddStep(std::function<void()> step);
    // Ends the scenes, the drawing and the window.
    static void Shutdown();
};
