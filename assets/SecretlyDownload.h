#pragma once
#include "assets/ComAssetBundle.h"

// Fetches the files of a list in the background while the game goes on, one at a time.
class SecretlyDownload : public Component {
public:
    ENUM(DownloadMode, IDLE, DOWNLOAD_LIST_START, DOWNLOAD_LIST_WAIT, DOWNLOAD_WAIT);
    ENUM(DownloadStatus, IDLE, DOWNLOAD, FINISH, STOP);
    struct DownloadFile {
        DownloadStatus status = DownloadStatus::IDLE;
        std::string filename;
        bool cri = false;  // a sound or a movie
        int32_t cri_download = -1;
        Ptr<ComAssetBundle::Handle> handle;
    };

    static SecretlyDownload* Instance() { return m_Instance; }
    static bool FirstDownload() { return first_download; }
    static void SetFirstDownload(bool first) { first_download = first; }
    void Awake() override;
    void Update() override;

    void DownloadStart(const std::string& listName);  // ignored while it is busy
    bool IsDownloadIdle() const { return m_Mode == DownloadMode::IDLE; }
    void DownloadStop();  // what is being fetched comes to its end
    static void Reset();  // everything that was under way is lost

private:
    void Step();
    void ReadList();
    void NextFile();
    void Finish(DownloadFile& file);

    static inline Ref<SecretlyDownload> m_Instance;
    static inline bool first_download = false;
    DownloadMode m_Mode = DownloadMode::IDLE;
    Ptr<ComAssetListFileDownload> m_NetFile;
    std::shared_ptr<StringDownloadFile> m_StringFile;
    std::vector<std::shared_ptr<DownloadFile>> m_DownloadFileList;
    std::shared_ptr<DownloadFile> m_DownloadNow;
};
