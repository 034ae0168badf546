#include "data/master/GameParamLoad.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/MasterReaders.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "engine/base/Path.h"
#include "framework/util/GameSetting.h"
#include "framework/util/MessageManager.h"
#include "game/DataFile.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/EffectManager.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiLoadingMain.h"

namespace {
using eStepAll = GameParamLoad::eStepAll;

constexpr int32_t FILE_MAX = 113;
std::string m_BinaryVerName;  // what this run has loaded whole
bool m_IsTooOld = false;      // and the server has more by now: the title fetches it
int32_t m_CntStepAll = -1, m_FileNum = 0, m_DownloadFileProgress = 0;
int32_t m_StepAll = 0, m_StepAllReq = 0;
bool m_AssetListSecondFg = false, m_BinPackEnable = true, m_Failed = false;
std::vector<PackEntry> m_BinPack;
std::shared_ptr<const void> m_BinPackHolder;
DataFile m_File;

void Next() { m_StepAllReq = m_StepAll + 1; }
void Progress(float progress) { m_DownloadFileProgress = ToInt(progress * 100); }

// It cannot be had: the way to the title leads over the error page. A request that was given up is there already.
void Fail() {
    m_Failed = true;
    m_File.Reset();
    if (!GameSceneBase::ChkErrorAccess())
        GameSceneBase::SetErrorPage(-5, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_DIALOG_ERROR_DATALOAD));
}

// Reads the file once it is there, and once more when its content is no good. False = not yet, or never.
template <class F>
bool ReadFile(F read) {
    while (m_File.GetProgress() >= 1) {
        if (read(m_File.GetBytes())) {
            m_File.Reset();
            m_DownloadFileProgress = 100;
            return true;
        }
        if (!m_File.FetchAgain()) {
            Fail();
            return false;
        }
    }
    if (m_File.GetProgress() < 0 && !m_File.FetchAgain())
        Fail();
    else
        Progress(m_File.GetProgress());
    return false;
}

bool ReadPackFile(ByteView bytes) {
    try {
        m_BinPack = ReadPack(bytes);
        m_BinPackHolder = m_File.Holder();
        return true;
    } catch (const FormatError& error) {
        LogError(error.what());
        return false;
    }
}

bool IsNewVersion() { return GameOption::m_BytesVer != GameVersion::FileVerName(); }

void StartAll() {
    if (IsNewVersion()) {
        GameParamLoad::ResetBytes();
        using eBinLoadType = GameUpdate::eBinLoadType;
        GameUpdate* update = GameUpdate::Instance();
        const int32_t type = update ? update->BinLoadType() : eBinLoadType::DOWNLOAD_ONLY;
        if (type == eBinLoadType::ENCRYPT_DOWNLOAD_AND_STORAGE || type == eBinLoadType::ENCRYPT_DOWNLOAD) {
            // Also for a second new version in one run: the next start would take the first one's copies for it.
            update->SetBinLoadType(eBinLoadType::ENCRYPT_DOWNLOAD);
            update->ContCleanCacheBinary();
        }
        if (GameSound::Instance()) GameSound::Instance()->UnloadAcb(GameSound::AcbType::BTL);
    }
    if (GameSound::Instance()) GameSound::Instance()->InitStart();
    ComUpdate::Create();
    GameUpdate::Create();
}

// Lets go of everything that was made from the data of another version. False while bundles are still unloading.
bool ReleaseOldData() {
    if (!m_AssetListSecondFg || !IsNewVersion()) return true;
    if (m_CntStepAll > 0) return !ComAssetBundle::IsUnloading();
    GameUiContDialog::SetReleaseLayout();
    LayoutCache::SetCachedClear();
    if (UiDLTextureCache::Instance()) UiDLTextureCache::Instance()->Unload();
    ComAssetBundle::SetAssetBundleUnloadAll(true);
    EffectManager::SetEffectParamRestart();
    return false;
}

// One step; true = all is loaded.
bool ContLoadFileAllCore() {
    if (m_StepAll != m_StepAllReq) m_StepAll = m_StepAllReq, m_CntStepAll = -1;
    UtilGame::AddCount(m_CntStepAll);
    switch (m_StepAll) {
        case eStepAll::INIT_START:
            StartAll();
            Next();
            return false;
        case eStepAll::ASSET_INIT:
            if (!ReleaseOldData()) return false;
            if (GameVersion::FileVerName() == m_BinaryVerName && !m_IsTooOld) {
                m_StepAllReq = eStepAll::INIT_START;
                return true;
            }
            Next();
            return false;
        case eStepAll::ASSET_LIST_LOAD:
            // Each call is one step of it, and only the one in the middle waits.
            if (!ComAssetBundle::GetAssetBundleList(true) && !ComAssetBundle::GetAssetBundleList(true)) return false;
            m_AssetListSecondFg = true;
            m_FileNum = m_DownloadFileProgress = 0;
            Next();
            return false;
        case eStepAll::CRI_DATA_START:
            CriDataMan::DownloadStart();
            ++m_FileNum;
            Next();
            return false;
        case eStepAll::CRI_DATA_WAIT:
            if (!CriDataMan::IsIdle()) return false;
            ++m_FileNum;
            Next();
            return false;
        case eStepAll::SOUND_DATA:
            if (GameSound* sound = GameSound::Instance()) {
                if (m_CntStepAll == 0) sound->InitStart();
                if (!sound->ContLoadMain()) return false;
            }
            ++m_FileNum;
            Next();
            return false;
        case eStepAll::BIN_PACK_DATA:
            if (m_BinPackEnable) {
                if (m_CntStepAll == 0) m_File.StartPack();
                if (!ReadFile(ReadPackFile)) return false;
            }
            Next();
            return false;
        case eStepAll::END_ALL:
            GameOption::SetBytesVer(GameVersion::FileVerName());
            m_BinaryVerName = GameVersion::FileVerName();
            m_IsTooOld = false;
            m_StepAllReq = eStepAll::INIT_START;
            return true;
    }
    if (m_StepAll < eStepAll::AREA_SETTING_INT) {
        const float progress = GameMessage::ContMessageLoad(m_StepAll - eStepAll::MESSAGE_COMMON);
        if (progress < 0) Fail();
        Progress(progress);
        if (progress < 1) return false;
    } else {
        if (GameUiLoadingMain* loading = GameUiLoadingMain::Instance()) loading->SetAccessDispReq();
        const MasterFile& file = MasterFiles()[m_StepAll - eStepAll::AREA_SETTING_INT];
        if (m_CntStepAll == 0) m_File.Start(DataFile::PARAM, file.name);
        auto read = [&](ByteView bytes) {
            return file.IsText() ? GameParamLoad::SetParamString(bytes.Text(), m_StepAll)
                                 : GameParamLoad::SetParamInt(bytes, m_StepAll);
        };
        if (!ReadFile(read)) return false;
    }
    ++m_FileNum;
    Next();
    return false;
}

}  // namespace

bool GameParamLoad::ContLoadFileAll() {
    while (!m_Failed) {
        if (ContLoadFileAllCore()) return true;
        if (m_StepAll == m_StepAllReq) return false;
    }
    return false;
}

void GameParamLoad::SetResetAll() {
    m_CntStepAll = -1;
    m_DownloadFileProgress = 0;
    m_StepAll = m_StepAllReq = eStepAll::INIT_START;
    m_BinPack.clear();
    m_BinPackHolder = nullptr;
    m_File.Reset();
    m_Failed = false;
}

bool GameParamLoad::IsFailed() { return m_Failed; }
bool GameParamLoad::IsLoaded() { return !m_BinaryVerName.empty(); }
void GameParamLoad::SetStepAllReq(int32_t step) { m_StepAllReq = step; }
void GameParamLoad::GetDownloadFileNum(int32_t& max, int32_t& num) { max = FILE_MAX, num = m_FileNum; }
int32_t GameParamLoad::GetDownloadFileProgress() { return m_DownloadFileProgress; }
bool GameParamLoad::BinPackEnable() { return m_BinPackEnable; }
void GameParamLoad::SetBinPackEnable(bool enable) { m_BinPackEnable = enable; }

std::optional<ByteView> GameParamLoad::GetBinPackBytes(std::string_view fname) {
    const std::string name = std::string(WithoutExtension(FileName(fname))) + ".bytes";
    for (auto& entry : m_BinPack)
        if (entry.name == name) return entry.data;
    return std::nullopt;
}

void GameParamLoad::SetLastReleasedChara(int32_t cDataNum) {
    if (cDataNum <= 0) return;  // none is named
    auto last = std::ranges::find_if(GameParam::m_ParamChara,
                                     [&](auto& chara) { return chara.m_Param[ParamChara::DATA_ID] == cDataNum; });
    if (last != GameParam::m_ParamChara.end()) {
        GameParam::m_ParamCharaMax = last->m_ListId + 1;
        return;
    }
    // The data lack a character that the server has: the player learns that there are new ones, and the title fetches
    // them. Once for each: a server that announces what it does not deliver locks nobody out.
    static int32_t told = 0;
    if (std::exchange(told, cDataNum) != cDataNum) GameParam::m_FailLoadCharaData = true;
    LogWarning("the master data do not have character " + std::to_string(cDataNum));
    m_IsTooOld = true;
    GameOption::SetBytesVer("0");
}

// --- The message banks

static DataFile s_File;

float GameMessage::ContMessageLoad(int32_t type) {
    const std::string name = std::string(m_MessageFileName[type]) + "_jp";
    if (!s_File.IsStarted()) s_File.Start(DataFile::MESSAGE, name);
    while (s_File.GetProgress() >= 1) {
        try {
            m_MsgBank[type] = MessageManager::Create()->RegisterBank(m_BankName[type], s_File.GetBytes(), true);
        } catch (const std::exception& error) {
            LogError(name + ": " + error.what());
            if (s_File.FetchAgain()) continue;
            return -1;
        }
        s_File.Reset();
        if (type == eMesType::CHATNGWORD) GameNgWord::InitStart();
        if (type == eMesType::ERRORCODE) InitErrorCodeData();
        return 1;
    }
    return s_File.GetProgress();
}

void GameMessage::SetResetAll() { s_File.Reset(); }
