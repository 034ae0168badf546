#pragma once
#include "engine/base/Base.h"

// The frame: input, components in their order, layouts, drawing, and then the memory of what has ended.
class GameLoop {
public:
    ENUM(eDrawing, SKIP, DRAW);
    static void Frame(double elapsedSeconds, eDrawing drawing = eDrawing::DRAW);
    // Said in each frame in which the player sees a cover alone, or waits: the next one comes before its picture is
    // due, so that steps that take a frame each pass quickly.
    static void Hurry();
    // A server has answered: a hurry that has lasted too long begins anew.
    static void Answered();
    static constexpr double QUICK = 0.004;
    // Asked once after each frame: the seconds from its beginning to the next one's, QUICK in a hurry.
    static double Pace();
    // Called in every frame after the input and before the components.
    static void AddStep(std::function<void()> step);
    // Ends the scenes, the drawing and the window.
    static void Shutdown();
};
