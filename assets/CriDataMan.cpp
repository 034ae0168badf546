#include "assets/CriDataMan.h"

#include "assets/ComNetFile.h"
#include "data/messages/GameTextData.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "framework/screen/ErrorPage.h"
#include "framework/util/UtilResource.h"
#include "net/web/WebRequestManager.h"

namespace {
std::map<std::string, Hash128> ReadShippedList(const std::string& path) {
    std::map<std::string, Hash128> files;
    for (auto& row : ReadAssetList(UtilResource::LoadText(path), path))
        if (row.size() >= 2)
            if (auto hash = UtilAssetBundle::ParseHash(row[1])) files.try_emplace(row[0], *hash);
    return files;
}
}  // namespace

void CriDataMan::Awake() {
    m_Instance = this;
    m_InstallFolder = Folders().persistent;
}

void CriDataMan::Start() {
    m_InAppDataList = ReadShippedList("InAppAssetList/in_app_cri_list");
    m_StreamingAssetCriList = ReadShippedList("StreamingAssetCriList/streaming_asset_cri_list");
}

void CriDataMan::Update() {
    for (CriDataMode before = CriDataMode::WAIT; before != m_Mode;) before = m_Mode, Step();
    StepTransfer(m_Server);
    StepTransfer(m_Shipped);
    if (m_Mode == CriDataMode::DOWNLOAD_BREAK) {
        DropUnowned();
        m_Mode = CriDataMode::IDLE;
    } else if (!ErrorPage::ChkErrorAccess()) {
        StartTransfers();
    }
}

void CriDataMan::Step() {
    switch (m_Mode) {
        case CriDataMode::DOWNLOAD_LIST_START:
            m_StringFile = std::make_shared<StringDownloadFile>();
            m_NetStringFile = New<ComAssetListFileDownload>(m_StringFile, UtilAssetBundle::GetCriDataListURL());
            m_Mode = CriDataMode::DOWNLOAD_LIST_WAIT;
            break;
        case CriDataMode::DOWNLOAD_LIST_WAIT:
            if (m_NetStringFile->DownloadCompFg()) ReadList();
            break;
        case CriDataMode::DOWNLOAD_WAIT:
            if (!m_Server.file && std::ranges::all_of(m_DownloadFileList,
                                                      [](auto& file) { return file->status == DownloadStatus::READY; }))
                m_Mode = CriDataMode::IDLE;
            break;
        case CriDataMode::DOWNLOAD_ALL:
            DropUnowned();
            for (auto& name : m_CriDataNames) Register(name);
            m_Mode = CriDataMode::DOWNLOAD_WAIT;
            break;
        default:
            break;
    }
}

// Name, hash, size in bytes.
void CriDataMan::ReadList() {
    m_CriDataNames.clear();
    m_CriDataList.clear();
    for (auto& row : ReadAssetList(m_StringFile->mStringData, UtilAssetBundle::CRI_DATA_LIST_NAME)) {
        auto hash = row.size() < 2 ? std::nullopt : UtilAssetBundle::ParseHash(row[1]);
        if (!hash) continue;
        CriFile file{row[0], *hash, row.size() < 3 ? 0 : std::max<int64_t>(ParseLong(row[2], 0), 0)};
        if (m_CriDataList.try_emplace(row[0], file).second) m_CriDataNames.push_back(row[0]);
    }
    for (auto& file : m_DownloadFileList) {
        if (file->status != DownloadStatus::NOTHING) continue;
        // These data may be others: the file may have another place now, or none.
        file->download_path = UtilAssetBundle::GetCriDataURL(file->filename_org);
        file->install_path = GetInstallPath(file->filename_org);
        SetInitialStatus(*file);
    }
    m_Mode = CriDataMode::IDLE;
    if (m_CriDataNames.empty() && !Trim(m_StringFile->mStringData).empty()) {
        // Something else has come in its place; without a list the game would be silent.
        using Text = GameTextData::eTextNo;
        ErrorPage::SetErrorPage(-5, GameTextData::GetTextData(Text::TITLE_DIALOG_ERROR_DATALOAD));
        m_Mode = CriDataMode::WAIT;
    }
    m_NetStringFile = nullptr;
    m_StringFile.reset();
}

void CriDataMan::StepTransfer(Transfer& transfer) {
    if (!transfer.file) return;
    auto* manager = WebRequestManager::Instance();
    if (transfer.net->GetProgress() >= 1) {
        transfer.file->status = DownloadStatus::READY;
    } else if (transfer.file->is_streaming_asset) {
        if (!transfer.net->IsGivenUp()) return;
        // It counts as there, without a file: silence in place of a wait without end.
        transfer.file->install_path.clear();
        transfer.file->status = DownloadStatus::READY;
    } else {
        // What was given up would at once lead from the title to the next error page: it waits until it is asked for.
        if (transfer.net->IsGivenUp())
            transfer.file->status = DownloadStatus::NOTHING;
        else if (!manager || !manager->IsConnect())
            transfer.file->status = DownloadStatus::INIT;  // cancelled with all other requests
        else
            return;
    }
    transfer = {};
}

void CriDataMan::StartTransfers() {
    for (auto& file : m_DownloadFileList) {
        Transfer& transfer = file->is_streaming_asset ? m_Shipped : m_Server;
        if (transfer.file || file->status != DownloadStatus::INIT) continue;
        file->status = DownloadStatus::WAIT;
        transfer.net = New<ComNetFile>(std::make_shared<FileDownloadFile>(), file->download_path, file->install_path);
        transfer.file = file;
        if (!file->is_streaming_asset) ShowGauge(*transfer.net);
    }
}

// --- What is registered

void CriDataMan::SetInitialStatus(DownloadFile& file) {
    bool ready = file.install_path.empty() || FileExists(file.install_path);
    file.status = ready ? DownloadStatus::READY : DownloadStatus::INIT;
}

CriDataMan::Entry CriDataMan::Register(const std::string& filename) {
    for (auto& file : m_DownloadFileList) {
        if (file->filename_org != filename) continue;
        if (file->status == DownloadStatus::NOTHING) file->status = DownloadStatus::INIT;
        return file;
    }
    // Let go of, but still on its way.
    for (auto& file : {m_Server.file, m_Shipped.file})
        if (file && file->filename_org == filename && file->install_path == GetInstallPath(filename))
            return m_DownloadFileList.emplace_back(file);
    auto file = std::make_shared<DownloadFile>();
    file->id = m_DownloadFileId++;
    file->filename_org = filename;
    file->download_path = GetAppPath(filename);
    file->is_streaming_asset = !file->download_path.empty();
    if (!file->is_streaming_asset) file->download_path = UtilAssetBundle::GetCriDataURL(filename);
    file->install_path = GetInstallPath(filename);
    SetInitialStatus(*file);
    m_DownloadFileList.push_back(file);
    return file;
}

int32_t CriDataMan::CriFileDownload(const std::string& filename) {
    auto file = Register(filename);
    ++file->owners;
    return file->id;
}

CriDataMan::Entry CriDataMan::Find(int32_t id) const {
    auto found = std::ranges::find(m_DownloadFileList, id, &DownloadFile::id);
    return found == m_DownloadFileList.end() ? nullptr : *found;
}

void CriDataMan::ReleaseCriDownloadList(int32_t id) {
    auto file = Find(id);
    if (file && file->owners > 0 && --file->owners == 0) std::erase(m_DownloadFileList, file);
}

void CriDataMan::DropUnowned() {
    std::erase_if(m_DownloadFileList, [](auto& file) { return file->owners == 0; });
}

bool CriDataMan::IsReady(int32_t id) const {
    auto file = Find(id);
    return file && file->status == DownloadStatus::READY;
}

bool CriDataMan::IsLoading(int32_t id) const {
    auto file = Find(id);
    return file && (file->status == DownloadStatus::INIT || file->status == DownloadStatus::WAIT);
}

std::string CriDataMan::GetInstallPath(int32_t id) const {
    return IsReady(id) ? Find(id)->install_path : std::string();
}

std::string CriDataMan::GetInstallPath(const std::string& filename) const {
    const Hash128* hash = nullptr;
    if (auto listed = m_CriDataList.find(filename); listed != m_CriDataList.end()) hash = &listed->second.hash;
    for (auto* list : {&m_InAppDataList, &m_StreamingAssetCriList})
        if (auto shipped = list->find(filename); !hash && shipped != list->end()) hash = &shipped->second;
    if (!hash || !UtilAssetBundle::IsBareName(filename)) return {};
    return JoinPath(m_InstallFolder, UtilAssetBundle::HashText(*hash) + "_" + filename);
}

std::string CriDataMan::GetAppPath(const std::string& filename) {
    if (!m_Instance) return {};
    if (m_Instance->m_StreamingAssetCriList.contains(filename))
        return UtilAssetBundle::GetCriStreamingAssetUrl("cri/" + filename);
    auto shipped = m_Instance->m_InAppDataList.find(filename);
    auto listed = m_Instance->m_CriDataList.find(filename);
    if (shipped == m_Instance->m_InAppDataList.end() || listed == m_Instance->m_CriDataList.end()) return {};
    return shipped->second == listed->second.hash ? UtilAssetBundle::GetCriStreamingAssetUrl("InApp/cri/" + filename)
                                                  : std::string();
}

std::string CriDataMan::GetCriAcfPath() { return JoinPath(Folders().shipped, "StreamingAssets/qeld.acf"); }

// --- Everything at once

void CriDataMan::DownloadStart() {
    if (m_Instance) m_Instance->m_Mode = CriDataMode::DOWNLOAD_LIST_START;
}
void CriDataMan::DownloadAll() { m_Mode = CriDataMode::DOWNLOAD_ALL; }
void CriDataMan::DownloadAllStop() { m_Mode = CriDataMode::DOWNLOAD_BREAK; }

void CriDataMan::DownloadAllBreak() {
    if (!m_Instance) return;
    m_Instance->m_Server = {};
    m_Instance->DropUnowned();
    for (auto& file : m_Instance->m_DownloadFileList)
        if (file != m_Instance->m_Shipped.file && file->status != DownloadStatus::NOTHING) SetInitialStatus(*file);
    m_Instance->m_Mode = CriDataMode::IDLE;
}

bool CriDataMan::DownloadProgressAll(int32_t& file_max, int32_t& file_rest, float& download_per) const {
    file_max = static_cast<int32_t>(m_DownloadFileList.size());
    file_rest = static_cast<int32_t>(
        std::ranges::count_if(m_DownloadFileList, [](auto& file) { return file->status != DownloadStatus::READY; }));
    download_per = m_Server.net ? m_Server.net->GetProgress() : 0;
    return file_rest == 0 && m_Mode != CriDataMode::DOWNLOAD_ALL;
}

int64_t CriDataMan::GetDownloadAllSize() const {
    int64_t size = 0;
    for (auto& [name, file] : m_CriDataList) size += file.filesize;
    return size;
}
