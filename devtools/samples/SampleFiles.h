#pragma once
#include "engine/render/Texture.h"

// What the samples show, drawn and put together here.
class SampleFiles {
public:
    // From then on the samples' pictures, fonts and animations are found among the shipped resources.
    static void Install();
    // A file of the samples as an address "file://...", written when it is first asked for; "" when there is none.
    static std::string Address(const std::string& name);
    static std::string Path(const std::string& name);    // the same file
    static TexturePtr Picture(const std::string& name);  // by its resource's path
};
