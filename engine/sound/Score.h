#pragma once
#include "engine/base/Error.h"
#include "engine/sound/Synth.h"

// Sounds and music written as text; docs/sounds.md tells how. What is wrong in it raises a FormatError.
class Score {
public:
    struct Sound {
        std::vector<std::string> names;
        std::vector<SynthNote> notes;
        float volume = 1;
        double seconds = 0;  // of a sound that can be repeated; 0 = once
    };
    struct Music {
        std::vector<std::string> names;
        std::vector<SynthNote> notes;
        double seconds = 0, echoSeconds = 0;
        float volume = 1;
    };

    Score(std::string_view instruments, const std::string& file);
    std::vector<Sound> ReadSounds(std::string_view text, const std::string& file) const;
    Music ReadMusic(std::string_view text, const std::string& file) const;

private:
    std::map<std::string, SynthInstrument, std::less<>> m_Instruments;
};
