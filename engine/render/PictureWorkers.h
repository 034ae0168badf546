#pragma once
#include "engine/render/Texture.h"

// Large pictures are decoded beside the game; whoever needs the pixels before that waits for them.
struct PictureWorkers {
    static bool IsBusy();
    static void Add(std::function<void()> work);  // in the order of the calls
    static void Wait();                           // until all is done
    // None for all but a large PNG that has arrived whole and unchanged.
    static TexturePtr Decode(std::span<const uint8_t> bytes, const std::string& name);
};
