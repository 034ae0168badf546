/*
 * Fetches the files of a layout and builds the layout from them and from the shared caches. Load
 * puts the paths on a waiting list, each answer takes its path off, and the last one calls the
 * callback; a missing file counts as an answer, so loading comes to an end. A path with
 * "_animlist" goes through a loader of its own, which reads the list and then fetches the files it
 * names. CreateLayout needs the slice lists to have arrived, and Destroy gives back the cache
 * references taken on the way.
 */
#include "framework/layout/LayoutLoader.h"

#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"
#include "framework/layout/AssetSource.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutAnimation.h"
#include "framework/layout/LayoutCaches.h"

namespace {
// An engine object that is bytes goes before the plain bytes. With neither the result is null,
// which the callers take as a missing file.
std::shared_ptr<Bytes> BytesOf(const FileResultObject& result) {
    auto bytes = result.engineObject.As<Bytes>();
    return bytes ? bytes : result.bytes;
}
}  // namespace

void LayoutAnimationLoader::Load(ILoader* loader, const std::string& path, Callback callback) {
    m_loader = loader;
    m_path = path;
    m_callback = std::move(callback);
    // One handler serves both outcomes, so a list that cannot be had ends in LoadedList as well.
    // It may run after this object has gone, hence the test of self.
    auto loaded = [self = Ref<LayoutAnimationLoader>(this)](FileResultObject& fro) {
        return !self || self->LoadedList(fro);
    };
    loader->Load(path, loaded, loaded);
}

bool LayoutAnimationLoader::LoadedList(FileResultObject& fro) {
    auto bytes = BytesOf(fro);
    GenerateAnimationFileList(bytes ? ByteView(*bytes) : ByteView());
    return true;
}

// For a list that is already at hand. Its files still need the loader of an earlier Load; without
// one the list is emptied and the callback comes at once.
void LayoutAnimationLoader::SetList(const std::string& path, ByteView listBytes, Callback callback) {
    m_path = path;
    m_callback = std::move(callback);
    GenerateAnimationFileList(listBytes);
}

void LayoutAnimationLoader::GenerateAnimationFileList(ByteView list) {
    m_animFileList.clear();
    m_Answered = 0;
    // Names are relative to the folder of the list: of "anim/list_animlist" the first 18 - 13 = 5
    // characters stay, and the line "a" becomes "anim/a".
    for (auto line : Lines(list.Text()))
        m_animFileList.push_back(m_path.substr(0, m_path.size() - FileName(m_path).size()) + std::string(line));
    if (!m_loader) m_animFileList.clear();
    if (m_animFileList.empty() && m_callback) return m_callback(m_path);
    // Goes over a copy, because the last answer clears m_animFileList, and a loader may answer
    // within Load.
    for (auto& path : std::vector<std::string>(m_animFileList)) {
        auto loaded = [self = Ref<LayoutAnimationLoader>(this), path](FileResultObject& fro) {
            return !self || self->LoadedLayoutAnim(path, fro);
        };
        m_loader->Load(path, loaded, loaded);
    }
}

bool LayoutAnimationLoader::LoadedLayoutAnim(const std::string& path, FileResultObject& fro) {
    if (auto bytes = BytesOf(fro)) {
        m_dataLayoutAnimName.push_back(path);
        m_dataLayoutAnim.push_back(*bytes);
    } else {
        LogError(path + ": no layout animation");
    }
    // Failures count too: of two files with one missing, the first answer gives 1 < 2 and waits,
    // the second ends the loading. The list is cleared before the callback, so that IsLoading is
    // already false in there.
    if (++m_Answered < m_animFileList.size()) return true;
    m_animFileList.clear();
    if (m_callback) m_callback(m_path);
    return true;
}

int32_t LayoutAnimationLoader::SettingAnimation(Layout& layout) {
    if (m_dataLayoutAnim.empty()) return 0;
    layout.SettingAnimation(
        *LayoutAnimationCacheManager::LoadLayoutAnimation(m_path, m_dataLayoutAnimName, m_dataLayoutAnim));
    return LoadedCount();
}

void LayoutAnimationLoader::Clear() {
    // m_path stays, so Destroy can still give back the cache entry after the data has gone.
    m_dataLayoutAnim.clear();
    m_dataLayoutAnimName.clear();
}

void LayoutAnimationLoader::Destroy() {
    if (!m_path.empty()) LayoutAnimationCacheManager::UnloadLayoutAnimation(m_path);
    m_path.clear();
}

void LayoutLoader::Load(ILoader* loader, const std::vector<std::string>& pathList, std::function<void()> callback) {
    Load(loader, {}, pathList, std::move(callback));
}

void LayoutLoader::Load(ILoader* loader, const std::string& bundle_name, const std::vector<std::string>& pathList,
                        std::function<void()> callback) {
    m_bundleName = bundle_name;
    m_callback = std::move(callback);
    for (auto& path : pathList)
        if (!m_dicData.contains(path) && std::find(m_Waiting.begin(), m_Waiting.end(), path) == m_Waiting.end())
            m_Waiting.push_back(path);
    // The callback is taken out of the member before it runs, so it may start another Load with a
    // callback of its own.
    if (m_Waiting.empty() && m_callback) return std::exchange(m_callback, nullptr)();
    Ref<LayoutLoader> self = this;
    // A copy again: Loaded erases from m_Waiting.
    for (auto& path : std::vector<std::string>(m_Waiting)) {
        if (!bundle_name.empty()) {
            LoadAsset(path, bundle_name, [self, path](const Asset& asset) {
                if (self) self->Loaded(path, {asset, nullptr, nullptr, nullptr});
            });
        } else if (Contains(path, "_animlist")) {
            m_animLoader = New<LayoutAnimationLoader>();
            m_animLoader->Load(loader, path, [self](const std::string& list) {
                if (self) self->LoadedAnimation(list);
            });
        } else {
            auto loaded = [self, path](FileResultObject& fro) { return !self || self->LoadedFile(path, fro); };
            loader->Load(path, loaded, loaded);
        }
    }
}

bool LayoutLoader::LoadedFile(const std::string& path, FileResultObject& fro) {
    Loaded(path, {fro.engineObject, fro.bytes, fro.texture, nullptr});
    return true;
}
// The loader itself is the data here, so a list counts as loaded even when it was empty or
// missing.
void LayoutLoader::LoadedAnimation(const std::string& path) { Loaded(path, {nullptr, nullptr, nullptr, m_animLoader}); }

void LayoutLoader::Loaded(const std::string& path, Data loaded) {
    if (loaded.asset || loaded.bytes || loaded.texture || loaded.animation)
        m_dicData[path] = std::move(loaded);
    else
        LogError(path + ": there is no such file for a layout");
    // Also for a missing file, or the callback would never come.
    std::erase(m_Waiting, path);
    if (m_Waiting.empty() && m_callback) std::exchange(m_callback, nullptr)();
}

std::shared_ptr<Bytes> LayoutLoader::GetBytes(const std::string& path) const {
    auto found = m_dicData.find(path);
    if (found == m_dicData.end()) return nullptr;
    auto bytes = found->second.asset.As<Bytes>();
    return bytes ? bytes : found->second.bytes;
}
std::shared_ptr<Texture> LayoutLoader::GetTexture(const std::string& path) const {
    auto found = m_dicData.find(path);
    if (found == m_dicData.end()) return nullptr;
    auto texture = found->second.asset.As<Texture>();
    return texture ? texture : found->second.texture;
}
LayoutAnimationLoader* LayoutLoader::GetAnimLoader(const std::string& path) const {
    auto found = m_dicData.find(path);
    return found == m_dicData.end() ? nullptr : found->second.animation.Get();
}

bool LayoutLoader::CreateLayout(const std::string& pathLayout, const std::vector<std::string>& pathUvlist,
                                std::shared_ptr<FontInfo> fontInfo, Ptr<Layout>& layout, Ptr<TexUVListManager>& uvMan) {
    layout = New<Layout>();
    if (!uvMan) uvMan = New<TexUVListManager>();
    // Slice lists that the caller had in uvMan before stay there on failure; only those added
    // behind this mark are cut off.
    size_t before = uvMan->m_ListList.size();
    std::vector<std::string> taken;
    try {
        for (auto& path : pathUvlist) {
            auto bytes = GetBytes(path);
            if (!bytes) throw FormatError(path + " is missing");
            uvMan->Add(LayoutTexUVListManager::LoadTexUVList(path, *bytes));
            // Noted only after the load has succeeded, so the catch below unloads no path whose
            // load threw.
            taken.push_back(path);
        }
        layout->fontInfo = std::move(fontInfo);
        m_pathLayout = pathLayout;
        auto records = PXLayoutManager::Load(pathLayout, m_bundleName);
        if (!records) throw FormatError(pathLayout + " is missing");
        layout->LoadFormPXLayout(*records);
    } catch (const FormatError& error) {
        LogError(std::string("layout not made: ") + error.what());
        for (auto& path : taken) LayoutTexUVListManager::UnloadTexUVList(path);
        uvMan->m_ListList.resize(before);
        if (!m_pathLayout.empty()) PXLayoutManager::Unload(m_pathLayout);
        m_pathLayout.clear();
        layout = New<Layout>();
        return false;
    }
    m_pathUVList = std::move(taken);
    return true;
}

bool LayoutLoader::CreateLayout(const std::string& pathLayout, const std::vector<std::string>& pathUvlist,
                                const std::string& pathAnimList, std::shared_ptr<FontInfo> fontInfo,
                                Ptr<Layout>& layout, Ptr<TexUVListManager>& uvMan) {
    // A missing animation does not make the layout fail; it just stays without one.
    if (!CreateLayout(pathLayout, pathUvlist, std::move(fontInfo), layout, uvMan)) return false;
    SettingAnimation(*layout, pathAnimList);
    return true;
}

int32_t LayoutLoader::SettingAnimation(Layout& layout, const std::string& path) {
    if (path.empty()) return 0;
    auto animation = PXAnimationManager::Load(path, m_bundleName);
    if (!animation) return 0;
    // Kept only once the animation is there, as Destroy unloads whatever is named here.
    m_pathPXA = path;
    layout.SettingAnimation(*animation);
    return static_cast<int32_t>(animation->m_AnimLayers.size());
}

void LayoutLoader::Destroy() {
    // Each path is emptied as it is given back, so a second Destroy takes away no second
    // reference.
    if (!m_pathLayout.empty()) PXLayoutManager::Unload(std::exchange(m_pathLayout, {}));
    for (auto& path : std::exchange(m_pathUVList, {})) LayoutTexUVListManager::UnloadTexUVList(path);
    if (!m_pathPXA.empty()) PXAnimationManager::Unload(std::exchange(m_pathPXA, {}));
    if (m_animLoader) m_animLoader->Destroy();
}
