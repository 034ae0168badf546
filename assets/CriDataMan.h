#pragma once
#include <map>

#include "assets/ComAssetBundle.h"

// Brings sound and movie files into the install folder, one at a time: from the content server, or from what ships with
// the program. Whoever needs a file registers it, asks each frame whether it is ready, and releases it in the end.
class CriDataMan : public Component {
public:
    ENUM(CriDataMode, WAIT, DOWNLOAD_LIST_START, DOWNLOAD_LIST_WAIT, DOWNLOAD_WAIT, IDLE, DOWNLOAD_ALL, DOWNLOAD_BREAK);
    ENUM(DownloadStatus, INIT, WAIT, READY, NOTHING);
    struct CriFile {
        std::string cri_filename;
        Hash128 hash{};
        int64_t filesize = 0;
    };
    struct DownloadFile {
        int32_t id = 0;
        bool is_streaming_asset = false;  // copied from what ships with the program
        DownloadStatus status = DownloadStatus::INIT;
        std::string filename_org, download_path, install_path;  // no install path: no list knows the file
        int32_t owners = 0;                                     // 0: only the download of everything asked for it
    };

    static CriDataMan* Instance() { return m_Instance; }
    void Awake() override;
    void Start() override;
    void Update() override;

    static void DownloadStart();  // fetches the server's list
    static bool IsIdle() { return !m_Instance || m_Instance->m_Mode == CriDataMode::IDLE; }

    int32_t CriFileDownload(const std::string& filename);  // the file's id
    void ReleaseCriDownloadList(int32_t id);               // once for each CriFileDownload
    bool IsReady(int32_t id) const;
    bool IsLoading(int32_t id) const;  // neither ready nor given up
    // Empty while it is not ready, and when there is no such file.
    std::string GetInstallPath(int32_t id) const;
    std::string GetInstallPath(const std::string& filename) const;

    void DownloadAll();
    bool DownloadProgressAll(int32_t& file_max, int32_t& file_rest, float& download_per) const;
    int32_t GetDownloadAllFileNum() const { return static_cast<int32_t>(m_CriDataNames.size()); }
    int64_t GetDownloadAllSize() const;
    void DownloadAllStop();
    static void DownloadAllBreak();  // forgets all transfers; what somebody waits for is fetched again later
    std::string GetInstallFolder() const { return m_InstallFolder; }
    const std::vector<std::string>& GetCriFileList() const { return m_CriDataNames; }
    static std::string GetAppPath(const std::string& filename);  // empty: it does not ship with the program
    static std::string GetCriAcfPath();

    static inline std::string m_InstallFolder;

private:
    using Entry = std::shared_ptr<DownloadFile>;
    struct Transfer {
        Ptr<ComNetFile> net;
        Entry file;
    };
    void Step();
    void ReadList();
    void StepTransfer(Transfer& transfer);
    void StartTransfers();
    static void ShowGauge(ComNetFile& file);  // unless all is fetched on a screen (scenes/GameAssetInstall.cpp)
    Entry Register(const std::string& filename);
    Entry Find(int32_t id) const;
    void DropUnowned();
    static void SetInitialStatus(DownloadFile& file);

    static inline Ref<CriDataMan> m_Instance;
    CriDataMode m_Mode = CriDataMode::WAIT;
    std::vector<std::string> m_CriDataNames;  // in the list's order
    std::map<std::string, CriFile> m_CriDataList;
    std::map<std::string, Hash128> m_InAppDataList, m_StreamingAssetCriList;
    int32_t m_DownloadFileId = 0;
    std::vector<Entry> m_DownloadFileList;
    Ptr<ComAssetListFileDownload> m_NetStringFile;
    std::shared_ptr<StringDownloadFile> m_StringFile;
    Transfer m_Server, m_Shipped;  // the current ones
};
