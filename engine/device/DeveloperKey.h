#pragma once
#include <utility>

// F1: opens what developer builds add to the game.
class DeveloperKey {
public:
    static void Press() { s_Pressed = true; }
    static bool Take() { return std::exchange(s_Pressed, false); }  // whether it was pressed since the last call

private:
    static inline bool s_Pressed = false;
};
