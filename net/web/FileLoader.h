#pragma once
#include "framework/sys/ILoader.h"
#include "framework/sys/Singleton.h"
#include "net/web/UrlRequest.h"

// One transfer of one file. What it becomes follows from the path: ".png" a texture, ".xab" a bundle, all else bytes.
class FileRequestBase : public UrlRequest {
public:
    FileRequestBase(Ptr<FileResultObject> result, bool through, FileLoadedPostProcess loaded,
                    FileLoadedPostProcess failed);
    void ResultPreProcess() override;
    virtual void Unload() = 0;

    FileLoadedPostProcess loadedPostProcess, failedPostProcess;
    Ptr<FileResultObject> resultObject;

protected:
    virtual void Store() = 0;
    bool DoSuccess() override;
    bool DoFailure() override { return !failedPostProcess || failedPostProcess(*resultObject); }

private:
    bool m_Stored = false;
};

// Fetches files by their address, once each, and keeps them until they are unloaded.
class FileLoader : public Object, public Singleton<FileLoader>, public ILoader {
public:
    static constexpr int32_t BUFFER_ID = UrlRequestManager::BufferId::FileLoader;
    static constexpr const char *bytesExtention = ".bytes", *textureExtention = ".png", *assetBundleExtention = ".xab";
    struct Callbacks {
        FileLoadedPostProcess succeededCallback, failedCallback;
    };
    struct FileLoadInfo {
        int32_t pathHashCode;  // what callers know the file by
        std::vector<Callbacks> callbacks;
        Ptr<FileRequestBase> request;
    };

    FileLoader();
    // Queues without starting; answers the file's key. False from a callback: offered again in the next frame.
    int32_t Request(const std::string& path, FileLoadedPostProcess succeeded, FileLoadedPostProcess failed = nullptr,
                    const Arguments& args = {}, int32_t argValue = 0, bool loadedDispose = false);
    void Load();
    int32_t Load(const std::string& path, FileLoadedPostProcess successCallback,
                 FileLoadedPostProcess failedCallback = nullptr, const Arguments& args = {},
                 int32_t argValue = 0) override;
    void Update();  // once a frame
    bool isLoading() const override { return m_IsLoading; }
    float progress() const override { return m_Progress; }
    bool Unload(int32_t pathHashCode);
    bool Unload(const std::string& path);
    void UnloadAll();
    void Cancel();
    void Dispose();
    void DebugLogLoadedList() const;

    std::map<std::string, FileLoadInfo> fileLoadedDic, fileLoadingDic;  // by path

private:
    // Whoever waits for the file, in order; false: somebody wants it offered again.
    bool Tell(FileResultObject& result, FileLoadedPostProcess Callbacks::*kind);
    bool FileLoadedCallback(FileResultObject& result);
    bool FailedCallback(FileResultObject& result);
    int32_t KeyOf(const std::string& path) const;
    std::vector<Ptr<FileResultObject>> m_Late;  // timed out, to be offered again
    bool m_IsLoading = false;
    float m_Progress = 0;
};
