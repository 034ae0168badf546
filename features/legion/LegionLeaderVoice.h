#pragma once
#include "engine/base/Base.h"

// What the leader of the player's legion says. He is never interrupted.
class LegionLeaderVoice {
public:
    static constexpr int32_t VOICE_ID = 1;
    ENUM(LEGIONLEVEL, LOW = 11, MIDDLE = 17, HIGH = 20);  // up to which position he speaks to a member like that

    LegionLeaderVoice();
    LegionLeaderVoice(const LegionLeaderVoice&) = delete;
    LegionLeaderVoice& operator=(const LegionLeaderVoice&) = delete;
    ~LegionLeaderVoice();

    static void PlayVoice(const std::string& queName);  // "" and "0": nothing
    static void LegionPtPayVoice() { PlayVoice("praise"); }
    static void LegionTaskClearVoice() { PlayVoice("praise"); }
    static void LegionPtPayClickVooice() { PlayVoice(ClickCue()); }
    static void StopVoice();
    static const char* ClickCue();
};
