/*
 * Loads layouts, animations, UV lists and XML files by path and hands the kept object to later
 * callers. The loaders that go through LoadAsset put an entry into the cache first, so that a
 * second request finds it and starts no other load; a load that fails takes the entry out again.
 * The loaders that are given bytes parse at once and add their entry afterwards. LayoutXMLManager
 * lies below the layout and the animation cache, and these two unload its XML when they are
 * cleared.
 */
#include "framework/layout/LayoutCaches.h"

#include "engine/base/Reader.h"
#include "engine/base/Xml.h"
#include "framework/layout/AssetSource.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/PXAnimation.h"

PathCache<Ptr<LayoutAnimation>> PXAnimationManager::s_Cache;
PathCache<LayoutCacheManager::LayoutCache> LayoutCacheManager::s_Cache;
PathCache<LayoutAnimationCacheManager::LayoutAnimationCache> LayoutAnimationCacheManager::s_Cache;

namespace {
const char* const LAYOUT_ANIM = LayoutAnimation::LayoutAnimTag;

// The result points at the root element but shares ownership of the whole document, so the element
// stays valid as long as someone holds it. Null means that the document has no such root; broken
// XML throws.
std::shared_ptr<const Xml> ParseRoot(const std::string& path, ByteView bytes, const char* rootTag) {
    auto document = std::make_shared<Xml>(Xml::Parse(bytes.Text(), path));
    auto* root = document->First(rootTag);
    return root ? std::shared_ptr<const Xml>(document, root) : nullptr;
}
}  // namespace

// Returns null while the asset is still on its way, so callers must be ready to ask again.
PXLayoutManager::Shared PXLayoutManager::Load(const std::string& path, const std::string& bundle_name) {
    if (auto* entry = s_Cache.Share(path)) return entry->value;
    s_Cache.Add(path, nullptr);
    LoadAsset(path, bundle_name, [path](const Asset& asset) {
        auto layout = asset.As<PXL::PXLayout>();
        if (!layout)
            s_Cache.Forget(path);  // a later load asks again
        else if (auto* entry = s_Cache.Find(path))
            entry->value = layout;
    });
    // Looked up anew, because the handler may already have run and have filled or forgotten the
    // entry.
    auto* entry = s_Cache.Find(path);
    return entry ? entry->value : nullptr;
}

Ptr<LayoutAnimation> PXAnimationManager::Load(const std::string& path, const std::string& bundle_name) {
    if (auto* entry = s_Cache.Share(path)) return entry->value;
    s_Cache.Add(path, nullptr);
    LoadAsset(path, bundle_name, [path](const Asset& asset) {
        auto records = asset.As<PXA::PXAnimation>();
        // Filled apart from the cache and stored only when complete, so no caller gets a half-read
        // animation. An error forgets the path, and the next Load tries again.
        auto animation = New<LayoutAnimation>();
        try {
            if (!records) throw FormatError("no layout animation");
            PXALoader::LoadAnimation(*records, *animation);
            if (auto* entry = s_Cache.Find(path)) entry->value = animation;
        } catch (const FormatError& error) {
            LogError(path + ": " + error.what());
            s_Cache.Forget(path);
        }
    });
    auto* entry = s_Cache.Find(path);
    return entry ? entry->value : nullptr;
}

// On a hit the bytes are not looked at. The list is added after it has been initialized, so an
// exception there leaves no entry behind.
Ptr<TexUVList> LayoutTexUVListManager::LoadTexUVList(const std::string& path, ByteView bytes) {
    if (auto* entry = s_Cache.Share(path)) return entry->value;
    auto list = New<TexUVList>();
    list->InitializeForCache(bytes);
    return s_Cache.Add(path, list).value;
}

void LayoutTexUVListManager::LoadTexUVList(const std::string& path) {
    if (s_Cache.Find(path)) return;
    // The empty list goes into the cache at once and is filled in place later, so whoever has
    // taken it in the meantime sees the data arrive.
    auto list = New<TexUVList>();
    s_Cache.Add(path, list);
    LoadAsset(path, {}, [path, list](const Asset& asset) {
        try {
            auto bytes = asset.As<Bytes>();
            if (!bytes) throw FormatError("no UV list");
            list->InitializeForCache(*bytes);
        } catch (const FormatError& error) {
            LogError(path + ": " + error.what());
            s_Cache.Forget(path);
        }
    });
}

// Looks the path up after Unload, since the entry may be gone by then, and forgets it if it is
// still there without a reference.
void LayoutTexUVListManager::UnloadTexUVList(const std::string& path) {
    s_Cache.Unload(path);
    auto* entry = s_Cache.Find(path);
    if (entry && !entry->IsRef()) s_Cache.Forget(path);
}

// The path alone is the key, so one path must go with one root tag. A null root is not kept, and a
// later call parses again.
LayoutXMLManager::Shared LayoutXMLManager::LoadXML(const std::string& path, ByteView bytes, const char* rootTag) {
    if (auto* entry = s_Cache.Share(path)) return entry->value.Root;  // none while it is loading
    auto root = ParseRoot(path, bytes, rootTag);
    if (root) s_Cache.Add(path, {root, {}});
    return root;
}
LayoutXMLManager::Shared LayoutXMLManager::LoadLayoutXML(const std::string& path, ByteView bytes) {
    return LoadXML(path, bytes, Layout::AbsoluteLayoutTag);
}
LayoutXMLManager::Shared LayoutXMLManager::LoadLayoutAnimXML(const std::string& path, ByteView bytes) {
    return LoadXML(path, bytes, LAYOUT_ANIM);
}

// There are three cases: a loaded path answers at once, a loading one takes the callback into its
// queue, and a new one also starts the load.
void LayoutXMLManager::LoadXML(const std::string& path, const char* rootTag, Callback callback) {
    auto* present = s_Cache.Find(path);
    if (present && present->value.Root) {
        // Runs before LoadXML returns. The callback gets its own Shared, which holds the document
        // even if the entry goes away meanwhile.
        if (callback) callback(Shared(present->value.Root));
        return;
    }
    auto& entry = present ? *present : s_Cache.Add(path, {}, 0);
    // Queued before LoadAsset, so that the handler finds the callback even if it runs right away.
    if (callback) entry.value.m_LoadCallbackForCache.push_back(std::move(callback));
    if (present) return;
    LoadAsset(path, {}, [path, rootTag](const Asset& asset) {
        Shared root;
        try {
            if (auto bytes = asset.As<Bytes>()) root = ParseRoot(path, *bytes, rootTag);
            if (!root) LogError(path + ": no " + rootTag);
        } catch (const FormatError& error) {
            LogError(error.what());
        }
        auto* loaded = s_Cache.Find(path);
        if (!loaded) return;
        // Taken out before the entry is overwritten or forgotten, either of which would lose the
        // callbacks. They run last, when the cache is settled and they may ask for the same path
        // again.
        auto waiting = std::move(loaded->value.m_LoadCallbackForCache);
        if (root)
            loaded->value = {root, {}};
        else
            s_Cache.Forget(path);
        // After a failure the root is null, so callbacks have to test it.
        for (auto& each : waiting) each(root);
    });
}
void LayoutXMLManager::LoadLayoutXMLForCache(const std::string& path, Callback callback) {
    LoadXML(path, Layout::AbsoluteLayoutTag, std::move(callback));
}
void LayoutXMLManager::LoadLayoutAnimXMLForCache(const std::string& path, Callback callback) {
    LoadXML(path, LAYOUT_ANIM, std::move(callback));
}

// A hit returns the same Layout to every caller and ignores the bytes and font given. Those who
// want to change the views should take a DeepClone.
Ptr<Layout> LayoutCacheManager::LoadLayout(const std::string& path, ByteView bytes,
                                           std::shared_ptr<FontInfo> fontInfo) {
    if (auto* entry = s_Cache.Share(path)) return entry->value.Layout;
    auto layout = New<Layout>();
    // Set before the XML is read, because text views take their font while they are made.
    layout->fontInfo = std::move(fontInfo);
    if (auto root = LayoutXMLManager::LoadLayoutXML(path, bytes)) layout->LoadFromXMLElement(*root);
    return s_Cache.Add(path, {path, layout}).value.Layout;
}
void LayoutCacheManager::ClearCache() {
    s_Cache.ClearCache([](LayoutCache& entry) { LayoutXMLManager::UnloadXML(entry.m_Path); });
}

// The asset is a list with one path a line. The animation starts empty and gains layers as its
// files come in.
void LayoutAnimationCacheManager::LoadLayoutAnimation(const std::string& listPath) {
    if (s_Cache.Find(listPath)) return;
    auto animation = New<LayoutAnimation>();
    s_Cache.Add(listPath, {animation, {}});
    LoadAsset(listPath, {}, [listPath, animation](const Asset& asset) {
        auto bytes = asset.As<Bytes>();
        auto* entry = s_Cache.Find(listPath);
        if (!bytes || !entry) {
            LogError(listPath + ": no list of layout animations");
            s_Cache.Forget(listPath);
            return;
        }
        for (auto line : Lines(bytes->empty() ? "" : ByteView(*bytes).Text()))
            entry->value.AnimPathList.emplace_back(line);
        // A copy is walked, since callbacks can run inside the loop and the list would vanish with
        // its entry. They hold the animation themselves and do not need the entry.
        for (auto& path : std::vector<std::string>(entry->value.AnimPathList))
            LayoutXMLManager::LoadLayoutAnimXMLForCache(path, [path, animation](const LayoutXMLManager::Shared& root) {
                try {
                    if (root) animation->LoadFromXMLElement(*root);
                } catch (const FormatError& error) {
                    // A bad file is logged by itself, and the others still add their layers.
                    LogError(path + ": " + error.what());
                }
            });
    });
}

Ptr<LayoutAnimation> LayoutAnimationCacheManager::LoadLayoutAnimation(const std::string& listPath,
                                                                      const std::vector<std::string>& animPathList,
                                                                      const std::vector<Bytes>& animDataList) {
    if (auto* entry = s_Cache.Share(listPath)) return entry->value.LayoutAnimation;
    auto animation = New<LayoutAnimation>();
    // Paths and data are paired up to the shorter list: three paths with two blocks of data read
    // two files.
    for (size_t i = 0; i < std::min(animPathList.size(), animDataList.size()); ++i)
        if (auto root = LayoutXMLManager::LoadLayoutAnimXML(animPathList[i], animDataList[i]))
            animation->LoadFromXMLElement(*root);
    // The path list is kept so that ClearCache can unload the XML of these files.
    return s_Cache.Add(listPath, {animation, animPathList}).value.LayoutAnimation;
}
void LayoutAnimationCacheManager::ClearCache() {
    s_Cache.ClearCache([](LayoutAnimationCache& entry) {
        for (auto& path : entry.AnimPathList) LayoutXMLManager::UnloadXML(path);
    });
}
