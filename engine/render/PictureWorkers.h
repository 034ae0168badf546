#pragma once
#include "engine/render/Texture.h"

// Large pictures are decoded beside the game; whoever needs the pixels before that waits for them.
struct PictureWorkers {
    static bool IsDecoding();
    static void Add(std::function<void()> work);  // done when no picture waits
    static void Wait();                           // until all is done
    // None for all but a large PNG that has arrived whole and unchanged.
    static TexturePtr Decode(std::span<const uint8_t> bytes, const std::string& name);
};
