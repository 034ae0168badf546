#pragma once
#include "engine/scene/Asset.h"

// What ships with the program, by path with or without extension: object templates, and the files below the shipped
// folder's "resources" (.png and .jpg as Texture, .txt, .xml, .csv and .bytes as Bytes).
class ResourceStore {
public:
    static Asset Load(const std::string& path);  // none when there is nothing
    // Asked first, in the order added; answers none for what it does not know.
    using Source = std::function<Asset(const std::string& path)>;
    static void AddSource(Source source);

    // What the bytes of a file become, by its extension (".png"); none for a kind that nobody makes.
    static Asset Make(const std::string& name, const std::string& extension, ByteView bytes);
    using Maker = std::function<Asset(const std::string& name, ByteView bytes)>;
    static void AddMaker(const std::string& extension, Maker maker);
};
