#pragma once
#include "engine/base/Bytes.h"
#include "engine/render/Texture.h"

// A film that is made here and that MovieImage plays.
struct FilmFile {
    struct Cue {
        double second = 0;
        std::string text;  // told when the film comes there
    };
    int32_t width = 0, height = 0;  // both even
    int32_t perSecond = 0, frames = 0;
    std::vector<Cue> cues;
    Bytes sound;  // any sound file, or none

    // `draw` is asked for one frame after the other.
    Bytes Make(const std::function<ImageData(int32_t frame)>& draw) const;
};
