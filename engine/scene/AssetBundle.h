#pragma once
#include <map>

#include "engine/scene/Asset.h"

// A file with many assets in it, as the content server delivers them (docs/bundles.md). Assets are made on first use
// and live as long as someone holds them.
class AssetBundle {
public:
    struct Entry {
        std::string name;  // with its extension, which says what it is
        ByteView bytes;
    };
    static Bytes Pack(const std::vector<Entry>& entries);
    // None, with one log line that has the name, when the bytes are no whole bundle.
    static std::shared_ptr<AssetBundle> FromBytes(Bytes bytes, const std::string& name);
    // The same without a copy, over bytes that `holder` keeps; without one they must stay longer than the bundle.
    static std::shared_ptr<AssetBundle> Over(ByteView bytes, const std::string& name,
                                             std::shared_ptr<const void> holder = {});

    Asset Load(const std::string& name);  // its extension can be left out, and so can folders; none when missing
    std::vector<std::string> Names() const;
    bool IsStreamedScene() const { return false; }  // scenes are code here
    // `all`: also ends the object templates that were made from it.
    void Unload(bool all);

private:
    struct Part {
        std::string extension;
        size_t at, size;
        Asset made;
    };
    std::string m_Name;
    ByteView m_Bytes;
    std::shared_ptr<const void> m_Holder;
    std::map<std::string, Part> m_Parts;
};

// Bundles that were downloaded before, by name and hash; survives the run.
struct BundleCache {
    using Hash = std::array<uint32_t, 4>;
    static std::string Path(const std::string& url, const Hash& hash);
    static bool IsCached(const std::string& url, const Hash& hash);
    static std::optional<Bytes> Find(const std::string& url, const Hash& hash);
    static void Store(const std::string& url, const Hash& hash,
                      std::shared_ptr<const std::string> bytes);  // beside the game
    static bool Clear();
};
