#pragma once
#include <cstdint>
#include <utility>

// Keys that only developer builds listen to: F1 opens what they add to the game, digits and Shift are short ways in
// their tools.
class DeveloperKey {
public:
    static void Press() { s_Pressed = true; }
    static bool Take() { return std::exchange(s_Pressed, false); }  // whether it was pressed since the last call
    static void PressDigit(int32_t digit) { s_Digit = digit; }
    static int32_t TakeDigit() { return std::exchange(s_Digit, -1); }  // the last one since the last call; -1: none
    static void SetShift(bool held) { s_Shift = held; }
    static bool IsShiftHeld() { return s_Shift; }
    // Of a letter or the space bar.
    static void SetHeld(char key, bool held) { s_Held = held ? s_Held | Bit(key) : s_Held & ~Bit(key); }
    static bool IsHeld(char key) { return s_Held & Bit(key); }

private:
    static uint32_t Bit(char key) { return key == ' ' ? 1u : 2u << (key - 'a'); }
    static inline uint32_t s_Held = 0;
    static inline bool s_Pressed = false, s_Shift = false;
    static inline int32_t s_Digit = -1;
};
