#pragma once
#include "framework/layout/PXLayout.h"
#include "framework/layout/PathCache.h"
#include "framework/layout/TexUVList.h"

class FontInfo;
class Layout;
class LayoutAnimation;
struct Xml;

// The path caches of the layout engine. What they hand out is shared by everybody with the same path: only to be read.
// A load of a path that is there adds a reference, an unload takes one away.

class PXLayoutManager {
public:
    using Shared = std::shared_ptr<const PXL::PXLayout>;
    static Shared Load(const std::string& path, const std::string& bundle_name = {});  // none until it has arrived
    static void Unload(const std::string& path) { s_Cache.Unload(path); }
    static void ClearCache() { s_Cache.ClearCache(); }
    static inline PathCache<Shared> s_Cache;
};

class PXAnimationManager {
public:
    static Ptr<LayoutAnimation> Load(const std::string& path, const std::string& bundle_name = {});
    static void Unload(const std::string& path) { s_Cache.Unload(path); }
    static void ClearCache() { s_Cache.ClearCache(); }
    static PathCache<Ptr<LayoutAnimation>> s_Cache;
};

// The atlases' slices, without their textures. An entry goes with its last holder.
class LayoutTexUVListManager {
public:
    static Ptr<TexUVList> LoadTexUVList(const std::string& path, ByteView bytes);
    static void LoadTexUVList(const std::string& path);  // ahead of its use; nothing when it is there already
    static void UnloadTexUVList(const std::string& path);
    static void ClearCache() { s_Cache.ClearCache(); }
    static inline PathCache<Ptr<TexUVList>> s_Cache;
};

// Parsed XML layouts and animations, by their root element.
class LayoutXMLManager {
public:
    using Shared = std::shared_ptr<const Xml>;
    using Callback = std::function<void(const Shared& root)>;  // none when the file has no such element
    static Shared LoadLayoutXML(const std::string& path, ByteView bytes);
    static Shared LoadLayoutAnimXML(const std::string& path, ByteView bytes);
    // Ahead of its use, without a reference.
    static void LoadLayoutXMLForCache(const std::string& path, Callback callback = nullptr);
    static void LoadLayoutAnimXMLForCache(const std::string& path, Callback callback = nullptr);
    static void UnloadXML(const std::string& path) { s_Cache.Unload(path); }
    static void ClearCache() { s_Cache.ClearCache(); }

    struct Document {
        Shared Root;
        std::vector<Callback> m_LoadCallbackForCache;
    };
    static inline PathCache<Document> s_Cache;

private:
    static Shared LoadXML(const std::string& path, ByteView bytes, const char* rootTag);
    static void LoadXML(const std::string& path, const char* rootTag, Callback callback);
};

class LayoutCacheManager {
public:
    static Ptr<Layout> LoadLayout(const std::string& path, ByteView bytes, std::shared_ptr<FontInfo> fontInfo);
    static void UnloadLayout(const std::string& path) { s_Cache.Unload(path); }
    static void ClearCache();
    struct LayoutCache {
        std::string m_Path;
        Ptr<::Layout> Layout;
    };
    static PathCache<LayoutCache> s_Cache;
};

class LayoutAnimationCacheManager {
public:
    static void LoadLayoutAnimation(const std::string& listPath);  // ahead of its use
    static Ptr<LayoutAnimation> LoadLayoutAnimation(const std::string& listPath,
                                                    const std::vector<std::string>& animPathList,
                                                    const std::vector<Bytes>& animDataList);
    static void UnloadLayoutAnimation(const std::string& path) { s_Cache.Unload(path); }
    static void ClearCache();
    struct LayoutAnimationCache {
        Ptr<::LayoutAnimation> LayoutAnimation;
        std::vector<std::string> AnimPathList;
    };
    static PathCache<LayoutAnimationCache> s_Cache;
};
