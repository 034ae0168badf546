#pragma once
#include "engine/base/Base.h"
#include "framework/screen/UiButtonTypes.h"

class ComNetFile;
class CriDataMan;
class GameUiInstallMain;
struct AssetBundleFile;

// Downloads all sounds and all asset bundles in one go, with a screen of its own on which the player can stop it.
class GameAssetInstall : public Object {
public:
    ENUM(eStepMain, START, INIT_DISP, CONT_SOUND_START, CONT_SOUND_WAIT, CONT_MAIN, CONT_COMPLETE_START, WAIT_COMPLETE,
         FINISH);
    ENUM(eStepAsset, START, WAIT, COMP, ERROR, NUM);
    ENUM(eStepDownloadStop, NONE, REQUEST, START, WAIT_RELEASE, WAIT_DIALOG, FINISH_STOP, FINISH_RESTART, NUM);
    static constexpr int32_t STORAGE_SIZE_MIN = 300;  // MiB

    static void Create();
    static GameAssetInstall* Instance() { return m_Instance; }
    static GameUiInstallMain* InstallMain() { return m_InstallMain; }
    static void Release();
    void SetExclusionList(std::vector<std::string> list) { m_ExclusionList = std::move(list); }
    bool ContUpdate();  // once a frame; true = it has ended

    std::vector<std::string> m_ExclusionList;  // bundles to leave out
    bool m_WithSounds = true;

private:
    void Start();
    void Complete();
    CriDataMan* Sounds() const;  // none: they are not wanted
    bool ContDownload();
    bool ContCriDownloadMain();  // sounds
    bool ContDownloadMain();     // bundles
    int32_t ContAssetDownload(const std::string& name);
    void ContDownloadDispUpdate();
    bool IsStorageLow() const { return m_StorageSize < STORAGE_SIZE_MIN; }
    void ShowStopDialog();
    void StopAnswered(eUiBtnType pressed);
    void UnloadHeld();
    static void ReleaseScreen();

    static inline Ptr<GameAssetInstall> m_Instance;
    static inline Ptr<GameUiInstallMain> m_InstallMain;
    std::vector<std::string> m_AssetNameList;
    float m_CriDownloadPer = 0;
    int32_t m_DownloadNum = 0, m_CriDownloadNum = 0, m_CriDownloadMax = 0;
    int64_t m_StorageSize = 99999999;
    bool m_ReleaseReq = false, m_StorageLowDialogFg = false, m_AlreadyFg = false;
    eStepMain m_StepMain = eStepMain::START;
    eStepAsset m_StepAsset = eStepAsset::START;
    eStepDownloadStop m_StepDownloadStop = eStepDownloadStop::NONE;
    std::shared_ptr<AssetBundleFile> m_ABFile;
    std::vector<std::shared_ptr<AssetBundleFile>> m_ABFileList;  // until there are enough to unload them together
    Ptr<ComNetFile> m_NetFile;
};
