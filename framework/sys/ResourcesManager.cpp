/*
 * Loads assets in batches, driven by frames. Request only notes a path; Load moves what was noted
 * into loadingList, and the next Update fetches each asset, calls its callback if the asset is
 * there and drops the request. Apart from that, UnloadUnusedAssets starts a task that lasts one
 * frame, with a flag that turns away overlapping calls.
 */
#include "framework/sys/ResourcesManager.h"

#include "engine/base/Path.h"
#include "engine/scene/ResourceStore.h"
#include "framework/sys/SystemManager.h"

ResourcesInfo::ResourcesInfo(std::string path_, FileLoadedPostProcess callback, Arguments args_, int32_t argValue_)
    : path(std::move(path_)), loadedPostProcess(std::move(callback)), args(std::move(args_)), argValue(argValue_) {}

void ResourcesInfo::Load() {
    mAsyncMode = isLoaded = false;
    resourceObject = ResourceStore::Load(path);
}
void ResourcesInfo::LoadAsync() {
    mAsyncMode = true;
    isLoaded = false;
}
void ResourcesInfo::Update() {
    if (isLoaded) return;
    if (mAsyncMode) resourceObject = ResourceStore::Load(path);
    // Must be set before the callback: CallLoadedPostProcess does nothing without it.
    isLoaded = true;
    CallLoadedPostProcess();
}
void ResourcesInfo::CallLoadedPostProcess() {
    if (!resourceObject || !loadedPostProcess || !isLoaded) return;
    auto result = New<FileResultObject>(path, args, argValue);
    result->engineObject = resourceObject;
    // The returned value is not used, so false brings no second offer here.
    loadedPostProcess(*result);
}

void ResourcesManager::Initialize() { SystemManager::AddToSystemGroup(Owner()); }

void ResourcesManager::Request(const std::string& path, FileLoadedPostProcess callback, const Arguments& args,
                               int32_t argValue) {
    requestList.push_back(New<ResourcesInfo>(ConvertResourcesPath(path), std::move(callback), args, argValue));
}

void ResourcesManager::Load() {
    m_progress = 0;
    m_isLoading = true;
    auto requests = std::exchange(requestList, {});
    for (auto& info : requests) Load(info);
    mRequestCount = static_cast<int32_t>(requests.size());
}
void ResourcesManager::Load(Ptr<ResourcesInfo> info) {
    info->LoadAsync();
    loadingList.push_back(std::move(info));
}
// Also starts everything requested before. The failure callback is not kept, and the result is 0
// for every load.
int32_t ResourcesManager::Load(const std::string& path, FileLoadedPostProcess successCallback, FileLoadedPostProcess,
                               const Arguments& args, int32_t argValue) {
    Request(path, std::move(successCallback), args, argValue);
    Load();
    return 0;
}

void ResourcesManager::Update() {
    if (!m_isLoading) return;
    m_progress = 0;
    for (auto& info : std::vector(loadingList)) {  // by copy: a callback may start more
        info->Update();
        m_progress += info->progress();
    }
    m_progress = mRequestCount > 0 ? m_progress / static_cast<float>(mRequestCount) : 1;
    // Removed by flag instead of clearing the list, so what a callback has just added stays and
    // keeps m_isLoading true.
    std::erase_if(loadingList, [](auto& info) { return info->isLoaded; });
    m_isLoading = !loadingList.empty();
}

std::string ResourcesManager::ConvertResourcesPath(const std::string& path) {
    std::string extension(Extension(path)), converted = path;
    // An empty extension would be found at position 0 again and again, and the loop below would
    // not end.
    if (extension.empty()) return converted;
    for (size_t at; (at = converted.find(extension)) != std::string::npos;) converted.erase(at, extension.size());
    return converted;
}

void ResourcesManager::UnloadUnusedAssets() {
    if (callUnload) return LogError("ResourcesManager.UnloadUnusedAssets : Now unloading");
    callUnload = true;
    StartTask(Unloading());
}
// Frees nothing itself: it lets one frame pass, then resets callUnload so that the next call is
// accepted.
Task ResourcesManager::Unloading() {
    m_isUnloaded = false;
    co_await NextFrame();
    callUnload = false;
    m_isUnloaded = true;
}
