#include "scenes/GameAssetInstall.h"

#include "assets/ComAssetBundle.h"
#include "assets/ComNetFile.h"
#include "assets/CriDataMan.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/device/Device.h"
#include "framework/util/UtilResource.h"
#include "game/GameManager.h"
#include "net/web/AssetBundleFile.h"
#include "ui/Ask.h"
#include "ui/GameUiInstallMain.h"

void GameAssetInstall::Create() {
    if (!m_Instance) m_Instance = New<GameAssetInstall>();
}

void GameAssetInstall::Release() {
    if (!m_Instance) return;
    ReleaseScreen();
    Screen::SetKeepAwake(false);
    m_Instance = nullptr;
}

void GameAssetInstall::ReleaseScreen() {
    if (auto screen = std::exchange(m_InstallMain, nullptr)) screen->SetRelease();
}

bool GameAssetInstall::ContUpdate() {
    m_StorageSize = UtilPlatform::GetAndroidStorageRestSize();
    auto next = [this] { m_StepMain = static_cast<eStepMain>(m_StepMain + 1); };
    switch (m_StepMain) {
        case eStepMain::START:
            Start();
            next();
            break;
        case eStepMain::INIT_DISP:
            if (m_InstallMain->ContLoadMain(true)) next();
            break;
        case eStepMain::CONT_SOUND_START:
            if (auto* sounds = Sounds()) sounds->DownloadAll();
            next();
            break;
        case eStepMain::CONT_SOUND_WAIT:
        case eStepMain::CONT_MAIN:
            ContDownloadDispUpdate();
            if (!ContDownload()) break;
            next();
            if (m_StepDownloadStop == eStepDownloadStop::FINISH_STOP) m_StepMain = eStepMain::FINISH;
            break;
        case eStepMain::CONT_COMPLETE_START:
            next();
            Complete();
            break;
        case eStepMain::WAIT_COMPLETE:
            break;
        case eStepMain::FINISH:
            ReleaseScreen();
            GameManager::m_IsEnableAwakeTask = true;
            Screen::SetKeepAwake(false);
            m_StepMain = eStepMain::START;
            return true;
    }
    return false;
}

void GameAssetInstall::Start() {
    ReleaseScreen();
    m_InstallMain = New<GameUiInstallMain>();
    m_AssetNameList = ComAssetBundle::GetAssetFileNameAllList();
    std::erase_if(m_AssetNameList,
                  [this](auto& name) { return std::ranges::find(m_ExclusionList, name) != m_ExclusionList.end(); });
    m_StepDownloadStop = eStepDownloadStop::NONE;
    m_StepAsset = eStepAsset::START;
    m_DownloadNum = m_CriDownloadNum = m_CriDownloadMax = 0;
    m_ReleaseReq = false;
    m_AlreadyFg = true;
    m_ABFile.reset();
    m_ABFileList.clear();
    GameManager::m_IsEnableAwakeTask = false;
    Screen::SetKeepAwake(true);
}

void GameAssetInstall::Complete() {
    ReleaseScreen();
    Screen::SetKeepAwake(false);
    const auto read = [this] { m_StepMain = eStepMain::FINISH; };
    if (!GameUiDialogMain::Instance()) return read();
    Ask({.text = ComMes(m_AlreadyFg ? common_NothingToDownload : common_DownloadDone),
         .title = ComMes(common_DownloadTitle),
         .buttons = eAsk::OK},
        this, read);
}

// --- The player's stop

// True when everything of a kind has come, or the player has stopped it: that takes effect between two files.
bool GameAssetInstall::ContDownload() {
    switch (m_StepDownloadStop) {
        case eStepDownloadStop::NONE:
            if (IsStorageLow() || m_InstallMain->m_StopButtonFg) {
                m_InstallMain->m_StopButtonFg = false;
                m_StorageLowDialogFg = IsStorageLow();
                m_StepDownloadStop = eStepDownloadStop::REQUEST;
            }
            [[fallthrough]];
        case eStepDownloadStop::REQUEST:
            return m_StepMain == eStepMain::CONT_MAIN ? ContDownloadMain() : ContCriDownloadMain();
        case eStepDownloadStop::START:
            if (auto* sounds = Sounds()) sounds->DownloadAllStop();
            ComAssetBundle::SetAssetBundleUnloadAll(false);
            UnloadHeld();
            m_StepDownloadStop = eStepDownloadStop::WAIT_RELEASE;
            break;
        case eStepDownloadStop::WAIT_RELEASE:
            ShowStopDialog();
            break;
        case eStepDownloadStop::FINISH_STOP:
            return true;
        case eStepDownloadStop::FINISH_RESTART:
            m_StepDownloadStop = eStepDownloadStop::NONE;
            m_StepMain = eStepMain::CONT_SOUND_START;  // what is there already takes no time
            break;
        default:
            break;
    }
    return false;
}

void GameAssetInstall::ShowStopDialog() {
    m_StepDownloadStop = eStepDownloadStop::WAIT_DIALOG;
    if (!GameUiDialogMain::Instance()) return StopAnswered(eUiBtnType::Ok);
    Ask({.text = ComMes(m_StorageLowDialogFg ? common_NoSpaceLeft : common_DownloadStopConfirm),
         .title = ComMes(common_DownloadStopTitle),
         .buttons = m_StorageLowDialogFg ? eAsk::OK : eAsk::YES_NO},
        this, &GameAssetInstall::StopAnswered);
}

void GameAssetInstall::StopAnswered(eUiBtnType pressed) {
    const bool stops = pressed == eUiBtnType::Ok || pressed == eUiBtnType::Yes;
    if (m_InstallMain) m_InstallMain->m_StopButtonFg = false;  // the back key that said No
    m_StepDownloadStop = stops ? eStepDownloadStop::FINISH_STOP : eStepDownloadStop::FINISH_RESTART;
}

// --- What is fetched

CriDataMan* GameAssetInstall::Sounds() const { return m_WithSounds ? CriDataMan::Instance() : nullptr; }

bool GameAssetInstall::ContCriDownloadMain() {
    auto* sounds = Sounds();
    if (!sounds) return true;
    int32_t rest = 0;
    float progress = 0;
    const bool done = sounds->DownloadProgressAll(m_CriDownloadMax, rest, progress);
    m_CriDownloadNum = m_CriDownloadMax - rest;
    if (rest > 0) m_AlreadyFg = false;
    const bool newFile = m_CriDownloadPer > progress;
    m_InstallMain->m_DownloadPer = newFile ? 100 : ToInt(progress * 100);
    m_CriDownloadPer = newFile ? 0 : progress;
    if (!done && m_StepDownloadStop == eStepDownloadStop::REQUEST) m_StepDownloadStop = eStepDownloadStop::START;
    return done;
}

bool GameAssetInstall::ContDownloadMain() {
    const auto end = static_cast<int32_t>(m_AssetNameList.size());
    if (std::exchange(m_ReleaseReq, false)) {
        ++m_DownloadNum;
    } else if (m_DownloadNum < end) {
        int32_t answer = ContAssetDownload(m_AssetNameList[m_DownloadNum]);
        for (int i = 0; i < 2 && answer == 2 && m_DownloadNum + 4 < end; ++i)
            answer = ContAssetDownload(m_AssetNameList[++m_DownloadNum]);
        m_InstallMain->m_DownloadPer = 100;
        if (answer == 0) {
            m_AlreadyFg = false;
            if (m_NetFile) m_InstallMain->m_DownloadPer = ToInt(m_NetFile->GetProgress() * 100);
            return false;
        }
        if (m_ABFileList.size() > 9) {
            UnloadHeld();
            m_ReleaseReq = true;
            return false;
        }
        ++m_DownloadNum;
    }
    if (m_DownloadNum >= end) {
        UnloadHeld();
        return true;
    }
    if (m_StepDownloadStop == eStepDownloadStop::REQUEST) m_StepDownloadStop = eStepDownloadStop::START;
    return false;
}

// 0 it is being fetched, 1 it has come, 2 it was there.
int32_t GameAssetInstall::ContAssetDownload(const std::string& name) {
    switch (m_StepAsset) {
        case eStepAsset::START: {
            std::string url = UtilAssetBundle::GetAssetBundleURL(name, false);
            Hash128 hash = ComAssetBundle::GetAssetBundleHash(name);
            if (ComAssetBundle::IsBundleChache(name) || BundleCache::IsCached(url, hash)) return 2;
            m_ABFile = std::make_shared<AssetBundleFile>();
            m_NetFile = New<ComNetFile>(m_ABFile, url, hash);
            m_StepAsset = eStepAsset::WAIT;
            return 0;
        }
        case eStepAsset::WAIT:
            if (!m_ABFile->mAssetBundleData) return 0;
            if (!m_ABFile->mAssetBundleData->IsStreamedScene()) m_ABFileList.push_back(m_ABFile);
            m_ABFile.reset();
            m_StepAsset = eStepAsset::COMP;
            return 0;
        default:
            m_StepAsset = eStepAsset::START;
            return 1;
    }
}

void GameAssetInstall::UnloadHeld() {
    for (auto& file : std::exchange(m_ABFileList, {})) file->Unload(false);
}

void GameAssetInstall::ContDownloadDispUpdate() {
    if (auto* sounds = Sounds(); sounds && m_CriDownloadMax == 0) m_CriDownloadMax = sounds->GetDownloadAllFileNum();
    m_InstallMain->SetDownloadText(ToText(m_DownloadNum + m_CriDownloadNum + 1),
                                   ToText(m_CriDownloadMax + static_cast<int32_t>(m_AssetNameList.size())));
    m_InstallMain->ContMain();
}

void CriDataMan::ShowGauge(ComNetFile& file) {
    if (!GameAssetInstall::InstallMain()) file.ShowGauge();
}
