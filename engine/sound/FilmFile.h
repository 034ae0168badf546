#pragma once
#include "engine/base/Bytes.h"
#include "engine/render/Texture.h"

// A film out of single pictures, as MovieImage plays it.
struct FilmFile {
    struct Frame {
        ImageData picture;
        std::string cue;  // told when it is shown
    };
    static Bytes Make(const std::vector<Frame>& frames, int32_t perSecond);
};
