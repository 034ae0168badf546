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
            if (CriDataMan::Instance()) CriDataMan::Instance()->DownloadAll();
            next();
            break;
        case eStepMain::CONT_SOUND_WAIT:
            if (ContCriDownloadMain())
                m_StepMain = m_StepDownloadStop == eStepDownloadStop::NONE ? eStepMain::CONT_MAIN : eStepMain::FINISH;
            break;
        case eStepMain::CONT_MAIN:
            ContDownloadDispUpdate();
            if (ContDownloadMain())
                m_StepMain = m_StepDownloadStop == eStepDownloadStop::FINISH_STOP ? eStepMain::FINISH
                                                                                  : eStepMain::CONT_COMPLETE_START;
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
    Ask({.text = ComMes(m_AlreadyFg ? 2232 : 652), .title = ComMes(651), .buttons = eAsk::OK}, this, read);
}

// --- The player's stop

void GameAssetInstall::ShowStopDialog() {
    m_StepDownloadStop = eStepDownloadStop::WAIT_DIALOG;
    if (!GameUiDialogMain::Instance()) return StopAnswered(eUiBtnType::Ok);
    Ask({.text = ComMes(m_StorageLowDialogFg ? 655 : 654),
         .title = ComMes(653),
         .buttons = m_StorageLowDialogFg ? eAsk::OK : eAsk::YES_NO},
        this, &GameAssetInstall::StopAnswered);
}

void GameAssetInstall::StopAnswered(eUiBtnType pressed) {
    const bool stops = pressed == eUiBtnType::Ok || pressed == eUiBtnType::Yes;
    if (m_InstallMain) m_InstallMain->m_StopButtonFg = false;  // the back key that said No
    m_StepDownloadStop = stops ? eStepDownloadStop::FINISH_STOP : eStepDownloadStop::FINISH_RESTART;
}

// --- Sounds

bool GameAssetInstall::ContCriDownloadMain() {
    auto* sounds = CriDataMan::Instance();
    if (!sounds) return true;
    switch (m_StepDownloadStop) {
        case eStepDownloadStop::NONE: {
            if (IsStorageLow() || m_InstallMain->m_StopButtonFg) {
                m_InstallMain->m_StopButtonFg = false;
                m_StorageLowDialogFg = IsStorageLow();
                sounds->DownloadAllStop();
                m_StepDownloadStop = eStepDownloadStop::WAIT_RELEASE;
                return false;
            }
            int32_t rest = 0;
            float progress = 0;
            bool done = sounds->DownloadProgressAll(m_CriDownloadMax, rest, progress);
            m_CriDownloadNum = m_CriDownloadMax - rest;
            bool newFile = m_CriDownloadPer > progress;
            m_InstallMain->m_DownloadPer = newFile ? 100 : ToInt(progress * 100);
            m_CriDownloadPer = newFile ? 0 : progress;
            ContDownloadDispUpdate();
            return done;
        }
        case eStepDownloadStop::WAIT_RELEASE:
            ShowStopDialog();
            break;
        case eStepDownloadStop::FINISH_STOP:
            return true;
        case eStepDownloadStop::FINISH_RESTART:
            sounds->DownloadAll();
            m_StepDownloadStop = eStepDownloadStop::NONE;
            break;
        default:
            break;
    }
    return false;
}

// --- Bundles

bool GameAssetInstall::ContDownloadMain() {
    switch (m_StepDownloadStop) {
        case eStepDownloadStop::NONE:
            if (IsStorageLow() || m_InstallMain->m_StopButtonFg) {
                m_InstallMain->m_StopButtonFg = false;
                m_StorageLowDialogFg = IsStorageLow();
                m_StepDownloadStop = eStepDownloadStop::REQUEST;
            }
            return Fetch();
        case eStepDownloadStop::REQUEST:
            return Fetch();
        case eStepDownloadStop::START:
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
            break;
        default:
            break;
    }
    return false;
}

// True when there are no names left. A stop takes effect between two bundles.
bool GameAssetInstall::Fetch() {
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
    if (m_CriDownloadMax == 0 && CriDataMan::Instance())
        m_CriDownloadMax = CriDataMan::Instance()->GetDownloadAllFileNum();
    m_InstallMain->SetDownloadText(ToText(m_DownloadNum + m_CriDownloadNum + 1),
                                   ToText(m_CriDownloadMax + static_cast<int32_t>(m_AssetNameList.size())));
    m_InstallMain->ContMain();
}
