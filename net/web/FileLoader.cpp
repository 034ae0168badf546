#include "net/web/FileLoader.h"

#include "engine/base/Number.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetBundle.h"
#include "framework/sys/DebugLog.h"
#include "net/web/AssetBundleFile.h"

namespace {
struct FileRequestTexture : FileRequestBase {
    using FileRequestBase::FileRequestBase;
    void Store() override { resultObject->texture = ::Texture::FromBytes(mRequest->Bytes(), resultObject->path); }
    void Unload() override { resultObject->texture.reset(); }
};
struct FileRequestAssetBundle : FileRequestBase {
    using FileRequestBase::FileRequestBase;
    void Store() override { resultObject->assetBundle = AssetBundle::FromBytes(mRequest->Bytes(), resultObject->path); }
    void Unload() override {
        if (auto bundle = std::exchange(resultObject->assetBundle, nullptr)) bundle->Unload(false);
    }
};
struct FileRequestBytes : FileRequestBase {
    using FileRequestBase::FileRequestBase;
    void Store() override { resultObject->bytes = std::make_shared<Bytes>(mRequest->Bytes()); }
    void Unload() override { resultObject->bytes.reset(); }
};

template <class Map>
auto FindKey(Map& map, int32_t key) {
    return std::ranges::find_if(map, [key](auto& entry) { return entry.second.pathHashCode == key; });
}
}  // namespace

FileRequestBase::FileRequestBase(Ptr<FileResultObject> result, bool through, FileLoadedPostProcess loaded,
                                 FileLoadedPostProcess failed)
    : loadedPostProcess(std::move(loaded)), failedPostProcess(std::move(failed)), resultObject(std::move(result)) {
    SetUrl(resultObject->path);
    mAccessType = eAccessType::Binary;
    mIsThrough = m_Stored = through;
}

void FileRequestBase::ResultPreProcess() { resultObject->error = mRequest ? mRequest->Error() : std::string(); }

bool FileRequestBase::DoSuccess() {
    if (!std::exchange(m_Stored, true)) Store();
    return !loadedPostProcess || loadedPostProcess(*resultObject);
}

FileLoader::FileLoader() {
    if (auto* manager = UrlRequestManager::Instance())
        manager->SetCallback(BUFFER_ID, {},
                             [self = Ref<FileLoader>(this)](WebRequest& request) {
                                 auto* file = As<FileRequestBase>(&request);
                                 if (!self || !file) return;
                                 file->resultObject->error = "no answer in time";
                                 if (!self->FailedCallback(*file->resultObject))
                                     self->m_Late.push_back(file->resultObject);
                             },
                             {});
}

int32_t FileLoader::KeyOf(const std::string& path) const {
    auto key = static_cast<int32_t>(std::hash<std::string>()(path));
    while (FindKey(fileLoadedDic, key) != fileLoadedDic.end() || FindKey(fileLoadingDic, key) != fileLoadingDic.end())
        ++key;
    return key;
}

int32_t FileLoader::Request(const std::string& path, FileLoadedPostProcess succeeded, FileLoadedPostProcess failed,
                            const Arguments& args, int32_t argValue, bool) {
    Callbacks callbacks{std::move(succeeded), std::move(failed)};
    if (auto running = fileLoadingDic.find(path); running != fileLoadingDic.end()) {
        running->second.callbacks.push_back(std::move(callbacks));
        return running->second.pathHashCode;
    }
    auto kept = fileLoadedDic.find(path);
    bool through = kept != fileLoadedDic.end();
    int32_t key = through ? kept->second.pathHashCode : KeyOf(path);
    Ptr<FileResultObject> result =
        through ? kept->second.request->resultObject : New<FileResultObject>(path, args, argValue);
    result->pathHashCode = key;

    FileLoadedPostProcess done = [self = Ref<FileLoader>(this)](FileResultObject& of) {
        return !self || self->FileLoadedCallback(of);
    };
    FileLoadedPostProcess lost = [self = Ref<FileLoader>(this)](FileResultObject& of) {
        return !self || self->FailedCallback(of);
    };
    Ptr<FileRequestBase> request;
    if (path.find(textureExtention) != path.npos)
        request = New<FileRequestTexture>(result, through, done, lost);
    else if (path.find(assetBundleExtention) != path.npos)
        request = New<FileRequestAssetBundle>(result, through, done, lost);
    else
        request = New<FileRequestBytes>(result, through, done, lost);
    fileLoadingDic[path] = {key, {std::move(callbacks)}, request};
    if (auto* manager = UrlRequestManager::Instance()) manager->AddRequest(request, BUFFER_ID);
    return key;
}

void FileLoader::Load() {
    m_IsLoading = true;
    if (auto* manager = UrlRequestManager::Instance()) manager->BeginRequest(BUFFER_ID);
}

int32_t FileLoader::Load(const std::string& path, FileLoadedPostProcess successCallback,
                         FileLoadedPostProcess failedCallback, const Arguments& args, int32_t argValue) {
    m_Progress = 0;
    int32_t key = Request(path, std::move(successCallback), std::move(failedCallback), args, argValue);
    Load();
    return key;
}

void FileLoader::Update() {
    for (auto& result : std::exchange(m_Late, {}))
        if (!FailedCallback(*result)) m_Late.push_back(result);
    auto* manager = UrlRequestManager::Instance();
    if (!m_IsLoading || !manager) return;
    m_Progress = manager->GetProgress(BUFFER_ID);
    m_IsLoading = manager->IsExecuting(BUFFER_ID);
}

bool FileLoader::Tell(FileResultObject& result, FileLoadedPostProcess Callbacks::*kind) {
    // Callbacks may ask for more files, also for this one: the list is looked at anew each time.
    auto entry = fileLoadingDic.find(result.path);
    while (entry != fileLoadingDic.end() && !entry->second.callbacks.empty()) {
        FileLoadedPostProcess callback = entry->second.callbacks.front().*kind;
        try {
            if (callback && !callback(result)) return false;
        } catch (const std::exception& error) {
            LogError(result.path + ": " + error.what());
        }
        entry = fileLoadingDic.find(result.path);
        if (entry != fileLoadingDic.end()) entry->second.callbacks.erase(entry->second.callbacks.begin());
    }
    return true;
}

bool FileLoader::FileLoadedCallback(FileResultObject& result) {
    if (!Tell(result, &Callbacks::succeededCallback)) return false;
    auto done = fileLoadingDic.extract(result.path);
    if (!done) return true;
    if (result.isError() || result.dispose)
        fileLoadedDic.erase(result.path);
    else
        fileLoadedDic.try_emplace(result.path, std::move(done.mapped()));
    return true;
}

bool FileLoader::FailedCallback(FileResultObject& result) {
    if (!Tell(result, &Callbacks::failedCallback)) return false;
    fileLoadingDic.erase(result.path);
    return true;
}

bool FileLoader::Unload(const std::string& path) {
    auto found = fileLoadedDic.find(path);
    if (found == fileLoadedDic.end()) return false;
    found->second.request->Unload();
    fileLoadedDic.erase(found);
    return true;
}

bool FileLoader::Unload(int32_t pathHashCode) {
    auto found = FindKey(fileLoadedDic, pathHashCode);
    return found != fileLoadedDic.end() && Unload(std::string(found->first));
}

void FileLoader::UnloadAll() {
    while (!fileLoadedDic.empty()) Unload(std::string(fileLoadedDic.begin()->first));
}

void FileLoader::Cancel() {
    if (auto* manager = UrlRequestManager::Instance()) manager->Cancel(BUFFER_ID);
    fileLoadingDic.clear();
}

void FileLoader::Dispose() {
    fileLoadedDic.clear();
    fileLoadingDic.clear();
}

void FileLoader::DebugLogLoadedList() const {
    std::string text = "Loaded List : \r\n";
    for (auto& [path, info] : fileLoadedDic)
        text += "-----\r\nfile : " + path + "]\r\nhashCode : " + ToText(info.pathHashCode) + "\r\n";
    if (fileLoadedDic.empty()) text += "Loaded file count is 0.";
    DebugLog::Info(text);
}

void AssetBundleFile::LoadObjectAsync(const std::string& name, std::function<void(Asset)> callback) const {
    auto* loader = SceneObject::Create("AsyncLoadObject")->Add<AssetBundleAsyncObjectLoader>();
    loader->mAssetBundleRequest = mAssetBundleData;
    loader->m_Name = name;
    loader->mAsyncLoadedCallback = std::move(callback);
}

Task AssetBundleAsyncObjectLoader::Watch() {
    co_await NextFrame();
    Asset asset = mAssetBundleRequest ? mAssetBundleRequest->Load(m_Name) : nullptr;
    if (mAsyncLoadedCallback) mAsyncLoadedCallback(asset);
    co_await NextFrame();
    Owner()->Destroy();
}
