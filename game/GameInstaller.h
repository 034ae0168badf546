#pragma once
#include "engine/base/Bytes.h"
#include "engine/scene/Component.h"
#include "framework/util/CsvReader.h"

class HttpTransfer;

// Downloads the files of a list (CSV: file here, file on the server, time of its last change) that are newer than those
// installed. One runs at a time; it ends itself.
class GameInstaller : public Component {
public:
    enum : int32_t { COL_CLIENT_NAME, COL_SERVER_NAME, COL_UNIX_TIME, COL_COUNT = 6 };
    struct InstallInfo {
        std::string clientName, serverName, prefKey, updateTime;
        std::string GetStoragePath() const { return clientPath + clientName; }
        std::string GetServerPath() const { return serverPath + serverName; }
    };
    static inline std::string clientPath, serverPath;
    static inline std::function<Bytes(Bytes)> installListDecryptor;

    static void Begin(const std::string& installListUrl, const std::string& serverPath, const std::string& clientPath);
    static bool IsCompleted() { return mIsCompleted; }
    static bool IsFailed() { return mIsFailed; }
    static float GetInstalledFileProgress() { return mTotalProgress; }
    static float GetCurrentInstallFileProgress() { return mCurrentProgress; }
    static bool CheckUpdateList(int32_t) { return true; }
    static std::string GetPrefKey(const std::string& filename) { return "Install_" + filename; }

    CsvReader::Rows installArrayList;
    std::vector<InstallInfo> installTargetList;
    std::string installListUrl;

    void BeginLocal();
    void Update() override;

private:
    Task Install();
    Task Fetch(std::string url);
    void MakeTargetList();

    static inline Ref<GameInstaller> mInstance;
    static inline float mTotalProgress = 0, mCurrentProgress = 0;
    static inline bool mIsCompleted = false, mIsFailed = false;
    std::shared_ptr<HttpTransfer> www;
};
