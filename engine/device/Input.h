#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

ENUM(eTouchPhase, BEGAN, MOVED, STATIONARY, ENDED, CANCELLED);

// Positions are screen pixels from the lower left corner.
struct DeviceTouch {
    int32_t id = 0;
    eTouchPhase phase = eTouchPhase::BEGAN;
    Vec2 position;
};

ENUM(eKey, NONE, LEFT, RIGHT, UP, DOWN, HOME, END, BACKSPACE, DELETE_, RETURN, SELECT_ALL, COPY, CUT, PASTE);

// What the player did since the last frame; the same for everybody who asks within one frame.
class Input {
public:
    // One entry a finger. Where there is a mouse, its left button counts as finger 0.
    static const std::vector<DeviceTouch>& Touches();
    static Vec2 PointerPosition();  // the mouse, or the last finger; kept after release
    static float Wheel();           // lines, up is positive
    // Buttons 0 and 1; a new touch counts as a press of button 0.
    static bool IsButtonHeld(int32_t button);
    static bool IsButtonPressed(int32_t button);
    static bool IsButtonReleased(int32_t button);
    static bool IsBackPressed();  // the back key; Escape here
    static Vec3 Acceleration();
    static void SetMultiTouch(bool enable);  // off: a finger that comes beside another one is not seen

    // Played scripts and tests act through these; they reach the next frame.
    static void AddTouch(int32_t id, eTouchPhase phase, Vec2 position);
    static void AddBack();
    static void AddWheel(float lines);
    // Called once at the start of a frame.
    static void BeginFrame();
};

// Typing with the system's input method, while an input field has the focus.
class TextEntry {
public:
    struct Event {
        eKey key = eKey::NONE;
        bool select = false;  // the key extends the selection
        std::string text;     // typed, when there is no key
    };
    // The area tells the input method where to show its candidates (screen pixels from the lower left).
    static void Start(const Rect& area);
    static void Stop();
    static bool IsActive();
    static const std::vector<Event>& Events();  // of this frame, in order
    static const std::string& Composition();    // what the input method has not committed yet
    static void AddText(std::string text);
    static void AddKey(eKey key, bool select = false);
};

class Clipboard {
public:
    static std::string Text();
    static void SetText(const std::string& text);
};
