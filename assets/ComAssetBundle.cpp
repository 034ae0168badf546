#include "assets/ComAssetBundle.h"

#include "assets/ComNetFile.h"
#include "data/messages/GameTextData.h"
#include "engine/base/Clock.h"
#include "engine/base/File.h"
#include "engine/base/FrameRoom.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/render/PictureWorkers.h"
#include "framework/screen/ErrorPage.h"
#include "framework/util/CsvReader.h"
#include "framework/util/UtilResource.h"
#include "net/web/AssetBundleFile.h"
#include "net/web/WebRequestManager.h"

namespace {
constexpr double FRAME_SECONDS = 0.004;  // so long a frame reads the assets of one bundle
constexpr float DECODE_SECONDS = 0.2f;   // so long its pictures may take; who shows them earlier waits
}  // namespace

std::vector<std::vector<std::string>> ReadAssetList(const std::string& text, const std::string& name) {
    CsvReader::mEncodeType = CsvReader::EncodeType::UTF8;
    try {
        return CsvReader::CsvToArrayList(text);
    } catch (const FormatError& error) {
        LogError(name + ": " + error.what());
        return {};
    }
}

// --- An entry

ComAssetBundleCache::AssetBundleCache::AssetBundleCache(std::string name, std::string url, Hash128 hash)
    : m_BundleName(std::move(name)), URL(std::move(url)), Hash(hash) {}

void ComAssetBundleCache::AssetBundleCache::AddCallback(const std::string& assetName, OnLoaded onLoaded) {
    m_CallbackList.push_back({assetName, std::move(onLoaded)});
}

Asset ComAssetBundleCache::AssetBundleCache::Find(const std::string& assetName) const {
    if (!ABFile || !ABFile->mAssetBundleData) return nullptr;
    return ABFile->mAssetBundleData->IsStreamedScene() ? Asset(ABFile->mAssetBundleData)
                                                       : ABFile->LoadObject(assetName);
}

void ComAssetBundleCache::AssetBundleCache::Answer() {
    auto waiting = std::exchange(m_CallbackList, {});
    if (!IsRef()) return;
    // The first ones may let go of the bundle while the others are still to be told.
    for (auto& request : waiting)
        if (request.m_OnLoaded) request.m_OnLoaded(IsLoaded && !m_RequestUnload ? Find(request.m_AssetName) : nullptr);
}

void AssetBundleHandle::Release() {
    if (auto cache = std::exchange(m_Cache, nullptr)) cache->SubRef();
}

// --- The cache

Ptr<ComAssetBundleCache::Handle> ComAssetBundleCache::Load(const std::string& bundleName, const std::string& assetName,
                                                           OnLoaded onLoaded) {
    auto found = m_CacheList.find(bundleName);
    if (found != m_CacheList.end()) {
        Entry entry = found->second;
        auto handle = New<Handle>(entry);
        if (!entry->IsLoaded)
            entry->AddCallback(assetName, std::move(onLoaded));
        else if (onLoaded)
            onLoaded(entry->Find(assetName));
        return handle;
    }
    Hash128 hash = ComAssetBundle::GetAssetBundleHash(bundleName);
    bool inApp = ComAssetBundle::CheckAssetBundleInApp(bundleName, hash);
    auto entry = New<AssetBundleCache>(bundleName, UtilAssetBundle::GetAssetBundleURL(bundleName, inApp), hash);
    auto handle = New<Handle>(entry);
    entry->AddCallback(assetName, std::move(onLoaded));
    m_CacheList[bundleName] = entry;
    StartTask(CoLoad(entry));
    return handle;
}

Asset ComAssetBundleCache::Get(const std::string& bundleName, const std::string& assetName) const {
    auto found = m_CacheList.find(bundleName);
    return found != m_CacheList.end() && found->second->IsLoaded ? found->second->Find(assetName) : nullptr;
}

bool ComAssetBundleCache::IsLoading() const {
    return std::ranges::any_of(m_CacheList, [](auto& entry) { return !entry.second->IsLoaded; });
}
bool ComAssetBundleCache::IsBundleChache(const std::string& bundleName) const {
    auto found = m_CacheList.find(bundleName);
    return found != m_CacheList.end() && found->second->IsLoaded;
}
bool ComAssetBundleCache::IsUnloading(const std::string& bundleName) const {
    return std::ranges::any_of(m_UnloadingList, [&](auto& entry) { return entry->m_BundleName == bundleName; });
}

Task ComAssetBundleCache::CoLoad(Entry entry) {
    // A bundle is open once only.
    while (!entry->m_RequestUnload && (IsUnloading(entry->m_BundleName) || IsFrameFull())) co_await NextFrame();
    if (entry->m_RequestUnload) {  // nobody wants it any more
        entry->IsLoaded = true;
        entry->Answer();
        co_return;
    }
    CountAsMade(std::max<int64_t>(ComAssetBundle::GetAssetBundleDataSize(entry->m_BundleName), 0));
    entry->ABFile = std::make_shared<AssetBundleFile>();
    entry->m_NetFile = New<ComNetFile>(entry->ABFile, entry->URL, entry->Hash);
    if (UtilAssetBundle::ShippedFile(entry->URL).empty()) entry->m_NetFile->ShowGauge();
    while (!entry->ABFile->mAssetBundleData && !entry->m_NetFile->IsGivenUp()) co_await NextFrame();
    if (auto bundle = entry->ABFile->mAssetBundleData; bundle && !bundle->IsStreamedScene()) {
        double begun = Clock::RealSeconds();
        for (auto& name : bundle->Names()) {
            if (entry->m_RequestUnload) break;
            if (Clock::RealSeconds() - begun > FRAME_SECONDS) {
                co_await NextFrame();
                begun = Clock::RealSeconds();
            }
            bundle->Load(name);
        }
        for (float waited = 0; waited < DECODE_SECONDS && PictureWorkers::IsDecoding();
             waited += Clock::UnscaledFrameSeconds())
            co_await NextFrame();
    }
    bool failed = !entry->ABFile->mAssetBundleData;
    entry->m_NetFile = nullptr;
    if (failed) {
        LogWarning("there is no bundle \"" + entry->m_BundleName + "\"");
        entry->ABFile = nullptr;
        auto found = m_CacheList.find(entry->m_BundleName);
        if (found != m_CacheList.end() && found->second == entry) m_CacheList.erase(found);
    }
    entry->IsLoaded = true;
    entry->Answer();
}

Task ComAssetBundleCache::CoUnLoad(Entry entry) {
    entry->m_RequestUnload = true;
    while (!entry->IsLoaded) co_await NextFrame();
    if (entry->ABFile) entry->ABFile->Unload(true);
    entry->ABFile = nullptr;
    entry->m_RefCount = 0;
    std::erase(m_UnloadingList, entry);
}

template <class F>
void ComAssetBundleCache::UnloadWhere(F chosen) {
    std::vector<Entry> leaving;
    for (auto& [name, entry] : m_CacheList)
        if (chosen(*entry)) leaving.push_back(entry);
    for (auto& entry : leaving) m_CacheList.erase(entry->m_BundleName);
    m_UnloadingList.insert(m_UnloadingList.end(), leaving.begin(), leaving.end());
    for (auto& entry : leaving) StartTask(CoUnLoad(entry));
}

void ComAssetBundleCache::Unload() {
    UnloadWhere([](auto& entry) { return !entry.IsRef(); });
}
void ComAssetBundleCache::UnloadForce() {
    UnloadWhere([](auto&) { return true; });
}
// What others still use only leaves the cache: it goes with its last user.
void ComAssetBundleCache::UnloadForce(const std::string& name) {
    std::erase_if(m_CacheList, [&](auto& cached) {
        auto& [bundle, entry] = cached;
        if (!Contains(bundle, name) || !entry->IsRef()) return false;
        m_StillUsedList.push_back(entry);
        return true;
    });
    UnloadWhere([&](auto& entry) { return Contains(entry.m_BundleName, name); });
}

void ComAssetBundleCache::ForceLoadStop() {
    StopAllTasks();
    // Their transfers are given up as well, so nothing of them is open.
    std::vector<Entry> stopped = std::exchange(m_UnloadingList, {});
    for (auto entry = m_CacheList.begin(); entry != m_CacheList.end();) {
        if (entry->second->IsLoaded) {
            ++entry;
            continue;
        }
        m_UnloadReqList[entry->first] = entry->second;
        stopped.push_back(entry->second);
        entry = m_CacheList.erase(entry);
    }
    std::erase_if(m_StillUsedList, [&](auto& entry) { return !entry->IsLoaded && (stopped.push_back(entry), true); });
    for (auto& entry : stopped) entry->Answer();
}

// Nobody is told any more; but who waits may keep the bundle, and that keeps him.
void ComAssetBundleCache::OnDestroy() {
    for (auto& [name, entry] : m_CacheList) entry->m_CallbackList.clear();
    for (auto& entry : m_UnloadingList) entry->m_CallbackList.clear();
}

void ComAssetBundleCache::Update() {
    std::erase_if(m_StillUsedList, [](auto& entry) {
        const bool over = entry->IsLoaded && !entry->IsRef();
        if (over && entry->ABFile) entry->ABFile->Unload(true);
        return over;
    });
    // What still arrives after a stop is taken back.
    for (auto stopped = m_UnloadReqList.begin(); stopped != m_UnloadReqList.end(); ++stopped) {
        Entry entry = stopped->second;
        if (!entry->ABFile || !entry->ABFile->mAssetBundleData) continue;
        if (m_CacheList.try_emplace(stopped->first, entry).second) {
            entry->IsLoaded = true;
            entry->m_NetFile = nullptr;
        }
        m_UnloadReqList.erase(stopped);
        return;
    }
}

void ComAssetBundleCache::OutputLog() const {
    int32_t number = 0, models = 0;
    for (auto& [name, entry] : m_CacheList) {
        LogInfo("▽ CABC No." + ToText(number++) + ": " + name);
        models += Contains(name, "spn");
    }
    LogInfo(ToText(models) + " character models");
}

// --- The service

ComAssetListFileDownload::ComAssetListFileDownload(std::shared_ptr<StringDownloadFile> file, const std::string& action)
    : NetFileBase(std::move(file), action) {
    if (std::string shipped = UtilAssetBundle::ShippedFile(action); !shipped.empty()) {
        mIsThrough = true;
        mStringDownloadFile->mStringData = ReadTextFile(shipped).ValueOr({});
        DoResult();
    } else if (auto* manager = WebRequestManager::Instance()) {
        manager->Request(this, WebRequestManager::BufferId::URL);
    }
}

void ComAssetBundle::Create() {
    if (m_Instance) return;
    auto* object = SceneObject::Create("ComAssetBundle");
    object->Add<ComAssetBundleCache>();
    object->Add<ComAssetBundle>();
}

void ComAssetBundle::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
    m_ListDownloadFile = std::make_shared<StringDownloadFile>();
    SetAssetBundleListPath();
    m_Cache = Owner()->Get<ComAssetBundleCache>();
}

Ptr<ComAssetBundle::Handle> ComAssetBundle::Load(const std::string& bundleName, const std::string& assetName,
                                                 OnLoaded onLoaded) {
    if (m_Instance) return m_Instance->m_Cache->Load(bundleName, assetName, std::move(onLoaded));
    if (onLoaded) onLoaded(nullptr);  // the program ends
    return {};
}
void ComAssetBundle::LoadOnce(const std::string& bundleName, const std::string& assetName, OnLoaded onLoaded) {
    struct Held {
        Ptr<Handle> handle;
        bool answered = false;
        void Release() {
            if (auto released = std::exchange(handle, nullptr)) released->Release();
        }
    };
    auto held = std::make_shared<Held>();
    auto handle = Load(bundleName, assetName, [held, onLoaded = std::move(onLoaded)](const Asset& asset) {
        held->answered = true;
        onLoaded(asset);
        held->Release();
    });
    held->handle = std::move(handle);
    if (held->answered) held->Release();
}
Asset ComAssetBundle::Get(const std::string& bundleName, const std::string& assetName) {
    return m_Instance ? m_Instance->m_Cache->Get(bundleName, assetName) : nullptr;
}
bool ComAssetBundle::IsLoading() { return m_Instance && m_Instance->m_Cache->IsLoading(); }
bool ComAssetBundle::IsCached() { return m_Instance && m_Instance->m_Cache->IsCached(); }
bool ComAssetBundle::IsUnloading() { return m_Instance && m_Instance->m_Cache->IsUnloading(); }
bool ComAssetBundle::IsBundleChache(const std::string& bundleName) {
    return m_Instance && m_Instance->m_Cache->IsBundleChache(bundleName);
}
void ComAssetBundle::ForceLoadStop() {
    if (!m_Instance) return;
    ResetDownloadStep();
    m_Instance->m_Cache->ForceLoadStop();
}
void ComAssetBundle::OutputLog() {
    if (m_Instance) m_Instance->m_Cache->OutputLog();
}
void ComAssetBundle::SetAssetBundleUnloadAll(bool force) {
    if (m_Instance) force ? m_Instance->m_Cache->UnloadForce() : m_Instance->m_Cache->Unload();
}
void ComAssetBundle::ComAssetBundleUnload(const std::string& name) {
    if (m_Instance) m_Instance->m_Cache->UnloadForce(name);
}
void ComAssetBundle::SetAssetBundleCleanCacheAll() {
    if (!BundleCache::Clear()) LogWarning("not every downloaded bundle could be deleted");
}

bool ComAssetBundle::GetAssetBundleList(bool required) {
    ComAssetBundle* my = m_Instance;
    if (!my) return true;
    switch (my->m_ListDownloadStep) {
        case eListDownloadStep::START:
            if (required) my->m_ListVerNo = -1;
            my->SetAssetBundleListPath();
            if (my->m_ListVerNo != -1) break;
            my->m_ListDownloadStep = eListDownloadStep::LOAD_START;
            return false;
        case eListDownloadStep::LOAD_START:
            my->m_Request = New<ComAssetListFileDownload>(my->m_ListDownloadFile, my->m_ListFilePath);
            my->m_ListDownloadStep = eListDownloadStep::LOAD_WAIT;
            return false;
        case eListDownloadStep::LOAD_WAIT:
            if (!my->m_Request->DownloadCompFg()) return false;
            my->m_Request = nullptr;
            my->InitAssetBundleList(my->m_ListDownloadFile->mStringData);
            my->m_ListDownloadStep = eListDownloadStep::COMPLETE;
            if (my->m_ListNames.empty() && !Trim(my->m_ListDownloadFile->mStringData).empty()) {
                // Something else has come in its place; without a list every later screen would lack its pictures.
                using Text = GameTextData::eTextNo;
                ErrorPage::SetErrorPage(-5, GameTextData::GetTextData(Text::TITLE_DIALOG_ERROR_DATALOAD));
                my->m_ListDownloadStep = eListDownloadStep::START;
            }
            return false;
        case eListDownloadStep::COMPLETE:
            break;
    }
    my->m_ListVerNo = 0;
    my->m_ListDownloadStep = eListDownloadStep::START;
    return true;
}
void ComAssetBundle::ResetDownloadStep() {
    if (m_Instance) m_Instance->m_ListDownloadStep = eListDownloadStep::START;
}

// Name, hash, size. A row that lacks something is skipped, and so is a second one of the same name.
void ComAssetBundle::InitAssetBundleList(const std::string& text) {
    m_ListNames.clear();
    m_ListData.clear();
    m_AssetBundleDataSize = 0;
    for (auto& row : ReadAssetList(text, UtilAssetBundle::ASSET_LIST_NAME)) {
        if (row.size() < 3 || row[0].empty()) continue;
        AssetBundleDataInfo info{UtilAssetBundle::ParseHash(row[1]).value_or(Hash128{}), ParseLong(row[2], -1)};
        if (!m_ListData.try_emplace(row[0], info).second) continue;
        m_ListNames.push_back(row[0]);
        m_AssetBundleDataSize += std::max<int64_t>(info.m_fileSize, 0);
    }
    const char* inApp = "InAppAssetList/in_app_asset_list";
    for (auto& row : ReadAssetList(UtilResource::LoadText(inApp), inApp))
        if (row.size() >= 2)
            if (auto hash = UtilAssetBundle::ParseHash(row[1])) m_InAppDataList.try_emplace(row[0], *hash);
}

const AssetBundleDataInfo* ComAssetBundle::Find(const std::string& bundleName) const {
    auto found = m_ListData.find(bundleName);
    return found == m_ListData.end() ? nullptr : &found->second;
}
Hash128 ComAssetBundle::GetAssetBundleHash(const std::string& bundleName) {
    auto* info = m_Instance ? m_Instance->Find(bundleName) : nullptr;
    return info ? info->m_hash128 : Hash128{};
}
bool ComAssetBundle::CheckAssetBundleInApp(const std::string& bundleName, const Hash128& hash) {
    if (!m_Instance) return false;
    auto found = m_Instance->m_InAppDataList.find(bundleName);
    return found != m_Instance->m_InAppDataList.end() && found->second == hash;
}
int64_t ComAssetBundle::GetAssetBundleDataSize(const std::string& bundleName) {
    auto* info = m_Instance ? m_Instance->Find(bundleName) : nullptr;
    return info ? info->m_fileSize : -1;
}
int64_t ComAssetBundle::GetAssetBundleDataSizeAll() { return m_Instance ? m_Instance->m_AssetBundleDataSize : 0; }
bool ComAssetBundle::ChkAssetBundleHash(const std::string& bundleName) {
    return m_Instance && m_Instance->Find(bundleName);
}
std::vector<std::string> ComAssetBundle::GetAssetFileNameList(const std::string& prefix) {
    std::vector<std::string> names;
    if (m_Instance)
        std::ranges::copy_if(m_Instance->m_ListNames, std::back_inserter(names),
                             [&](auto& name) { return name.starts_with(prefix); });
    return names;
}
