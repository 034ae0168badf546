#pragma once
#include "engine/render/Texture.h"

// Large pictures are decoded beside the game; whoever needs the pixels before that waits for them.
struct PictureWorkers {
    static bool IsDecoding();
    static void Add(std::function<void()> work);  // done when no picture waits; also writes what was downloaded
    static void Wait();                           // until all is done
    // None for all but a large PNG that has arrived whole and unchanged.
    static TexturePtr Decode(std::span<const uint8_t> bytes, const std::string& name);
    // `make` is called now, and again whenever nobody has shown the picture for a while.
    static TexturePtr Make(int32_t width, int32_t height, std::function<std::vector<Color32>()> make,
                           const std::string& name);
};
