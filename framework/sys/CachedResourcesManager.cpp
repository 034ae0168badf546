/*
 * Loads each path once and shares the result with whoever asks for it. A cache entry goes from
 * NONE through LOADING to LOADED: Load queues the callback on the entry and a task finishes it a
 * frame later, while LoadSync finishes it on the spot. Both ways end in Finish, which loads the
 * asset and empties the callback list. Clearing and unloading go through Release, which leaves
 * entries that are still loading alone.
 */
#include "framework/sys/CachedResourcesManager.h"

#include "engine/scene/ResourceStore.h"
#include "framework/layout/LayoutTemplates.h"

// The hash reads the member, as path_ has been moved from by then; this needs path to be declared
// before pathHashCode in the class.
FileResultObject::FileResultObject(std::string path_, std::map<std::string, std::string> args_, int32_t argValue_)
    : path(std::move(path_)),
      args(std::move(args_)),
      argValue(argValue_),
      pathHashCode(static_cast<int32_t>(std::hash<std::string>()(path))) {}

// Three packs (c_win, c_parts, c_parts_01) of five files each, which makes the 15 of the array
// type.
const std::array<const char*, 15> CachedResourcesManager::RESIDENT_FILE_ARRAY = {
    "c_win_pack_add",       "c_win_pack_base",     "c_win_pack_mask",       "c_win_pack_mul",
    "c_win_pack_uvlist",    "c_parts_pack_add",    "c_parts_pack_base",     "c_parts_pack_mask",
    "c_parts_pack_mul",     "c_parts_pack_uvlist", "c_parts_01_pack_add",   "c_parts_01_pack_base",
    "c_parts_01_pack_mask", "c_parts_01_pack_mul", "c_parts_01_pack_uvlist"};

// Only starts the loads: the packs arrive after the next frame, and isLoading is true until then.
void CachedResourcesManager::Initialize() {
    LayoutTemplates::Install();
    for (auto* path : RESIDENT_FILE_ARRAY) load_resident(path);
}
int32_t CachedResourcesManager::load_resident(const std::string& path) {
    Start(path, nullptr, true);
    return 0;
}
int32_t CachedResourcesManager::Load(const std::string& path, FileLoadedPostProcess successCallback,
                                     FileLoadedPostProcess, const Arguments&, int32_t) {
    Start(path, std::move(successCallback), false);
    return 0;
}

// Replaces whatever the map holds for the path, so callers look the path up first.
CachedResourcesManager::Entry CachedResourcesManager::Make(const std::string& path, bool resident) {
    auto entry = std::make_shared<Resource>();
    entry->m_Path = path;
    entry->m_isResident = resident;
    return m_ResourceCache[path] = entry;
}

// The resident flag counts only when a new entry is made; an entry found in the cache keeps the
// flag it has.
void CachedResourcesManager::Start(const std::string& path, FileLoadedPostProcess callback, bool resident) {
    auto found = m_ResourceCache.find(path);
    if (found != m_ResourceCache.end() && found->second->Result) {
        // The callback may unload this very path, which erases the entry behind found, so the
        // result is held in a local.
        Ptr<FileResultObject> result = found->second->Result;
        if (callback) callback(*result);
        return;
    }
    Entry entry = found != m_ResourceCache.end() ? found->second : Make(path, resident);
    if (callback) entry->m_CallbackList.push_back(std::move(callback));
    // Two Loads of one path in the same frame share an entry with two callbacks, but only the
    // first finds the state NONE and starts a task.
    if (entry->m_State == Resource::State::NONE) StartTask(LoadLater(entry));
}

// Takes the entry by value: the coroutine's own shared_ptr keeps it alive across the wait, when
// the caller's local is gone.
Task CachedResourcesManager::LoadLater(Entry entry) {
    entry->m_State = Resource::State::LOADING;
    co_await NextFrame();
    Finish(*entry);
}

void CachedResourcesManager::Finish(Resource& entry) {
    // LoadSync may have finished the entry while its task was waiting; the task then stops here,
    // so callbacks run once.
    if (entry.m_State == Resource::State::LOADED) return;
    auto result = New<FileResultObject>(entry.m_Path);
    result->engineObject = ResourceStore::Load(entry.m_Path);
    // Result and state are set before the callbacks run, so one that loads the same path again is
    // answered at once. The list is moved out first, so that nothing changes it during the loop.
    entry.Result = result;
    entry.m_State = Resource::State::LOADED;
    for (auto& callback : std::exchange(entry.m_CallbackList, {})) {
        try {
            callback(*result);
        } catch (const std::exception& error) {  // the others who wait for this path get it all the same
            LogError(entry.m_Path + ": " + error.what());
        }
    }
}

Asset CachedResourcesManager::LoadSync(const std::string& path, bool isResident) {
    auto found = m_ResourceCache.find(path);
    // This copy keeps the entry alive if a waiting callback unloads the path during Finish; the
    // asset returned is then null.
    Entry entry = found != m_ResourceCache.end() ? found->second : Make(path, isResident);
    Finish(*entry);
    return entry->Result ? entry->Result->engineObject : nullptr;
}

void CachedResourcesManager::Release(const std::string& path) {
    auto found = m_ResourceCache.find(path);
    // A loading entry stays, as its callbacks still wait for it.
    if (found == m_ResourceCache.end() || found->second->m_State == Resource::State::LOADING) return;
    // The result object is shared, so those who kept it lose the asset too.
    if (found->second->Result) found->second->Result->engineObject = nullptr;
    m_ResourceCache.erase(found);
}

void CachedResourcesManager::ClearCache(bool in_isAll) {
    // Release erases from the map, which would invalidate the iterator of a loop over it, so the
    // paths are collected first.
    std::vector<std::string> paths;
    for (auto& [path, entry] : m_ResourceCache)
        if (in_isAll || !entry->m_isResident) paths.push_back(path);
    Unload(paths);
}

void CachedResourcesManager::Unload(const std::vector<std::string>& in_pathArray) {
    for (auto& path : in_pathArray) Release(path);
}

bool CachedResourcesManager::isLoading() const {
    for (auto& [path, entry] : m_ResourceCache)
        if (entry->m_State == Resource::State::LOADING) return true;
    return false;
}
