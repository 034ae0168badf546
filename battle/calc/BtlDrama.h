#pragma once
#include <string>

// A story scene before, between or after the waves of a battle.
class BtlDrama {
public:
    static bool Start(const std::string& id, bool betweenWaves);  // false when nothing will play
    static bool IsPlaying();                                      // from the frame after the start on
    static void End();                                            // the camera over the battle, which rested, goes on
};
