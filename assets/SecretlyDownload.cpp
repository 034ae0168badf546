/*
 * Fetches the files named in a downloaded CSV list, driven by Update. DownloadStart requests the
 * list, ReadList turns its rows into entries, and NextFile completes one entry before it starts
 * the next, until none is IDLE. Bundles report their end through a callback while cri files are
 * polled, but both end in the status FINISH. Finish then releases what the entry held.
 */
#include "assets/SecretlyDownload.h"

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"

void SecretlyDownload::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
}

void SecretlyDownload::DownloadStart(const std::string& listName) {
    if (!IsDownloadIdle()) return;
    m_StringFile = std::make_shared<StringDownloadFile>();
    m_NetFile =
        New<ComAssetListFileDownload>(m_StringFile, UtilAssetBundle::GetAssetBundleURL(listName + ".csv", false));
    m_Mode = DownloadMode::DOWNLOAD_LIST_WAIT;
}

void SecretlyDownload::DownloadStop() {
    // NextFile starts only IDLE entries, so nothing new begins after this. The present entry's
    // STOP is later overwritten with FINISH, which lets NextFile release it and return to IDLE.
    for (auto& file : m_DownloadFileList)
        if (file->status != DownloadStatus::FINISH) file->status = DownloadStatus::STOP;  // the present one still ends
}

void SecretlyDownload::Reset() {
    if (!m_Instance) return;
    // Has to come before the entry is dropped, while its handle and cri number are still at hand.
    if (m_Instance->m_DownloadNow) m_Instance->Finish(*m_Instance->m_DownloadNow);
    m_Instance->m_DownloadFileList.clear();
    m_Instance->m_DownloadNow.reset();
    m_Instance->m_NetFile = nullptr;
    m_Instance->m_StringFile.reset();
    m_Instance->m_Mode = DownloadMode::IDLE;
}

void SecretlyDownload::Update() {
    // Repeats Step while the mode changes, so the first file starts in the same Update in which
    // the list is read: LIST_WAIT, then DOWNLOAD_WAIT, then a pass without change ends the loop.
    for (DownloadMode before = DownloadMode::IDLE; before != m_Mode;) before = m_Mode, Step();
}

void SecretlyDownload::Step() {
    if (m_Mode == DownloadMode::DOWNLOAD_LIST_WAIT && m_NetFile->DownloadCompFg())
        ReadList();
    else if (m_Mode == DownloadMode::DOWNLOAD_WAIT)
        NextFile();
}

void SecretlyDownload::ReadList() {
    m_DownloadFileList.clear();
    // Rows with fewer than two fields are skipped; any second field other than exactly "cri" means
    // an asset bundle.
    for (auto& row : ReadAssetList(m_StringFile->mStringData, "a download list"))
        if (row.size() >= 2)
            m_DownloadFileList.push_back(
                std::make_shared<DownloadFile>(DownloadFile{.filename = row[0], .cri = row[1] == "cri"}));
    m_NetFile = nullptr;
    m_StringFile.reset();
    m_Mode = DownloadMode::DOWNLOAD_WAIT;
}

void SecretlyDownload::NextFile() {
    auto* sounds = CriDataMan::Instance();
    if (m_DownloadNow) {
        // Without a sound manager the entry counts as finished, so the rest of the list is not
        // held up.
        if (m_DownloadNow->cri && (!sounds || sounds->IsReady(m_DownloadNow->cri_download)))
            m_DownloadNow->status = DownloadStatus::FINISH;
        if (m_DownloadNow->status != DownloadStatus::FINISH) return;
        Finish(*m_DownloadNow);
        m_DownloadNow.reset();
    }
    auto next = std::ranges::find(m_DownloadFileList, DownloadStatus::IDLE, &DownloadFile::status);
    if (next == m_DownloadFileList.end()) {
        m_Mode = DownloadMode::IDLE;
        return;
    }
    m_DownloadNow = *next;
    // Set before the request, so that an answer arriving during the call is not overwritten.
    m_DownloadNow->status = DownloadStatus::DOWNLOAD;
    if (m_DownloadNow->cri) {
        m_DownloadNow->cri_download = sounds ? sounds->CriFileDownload(m_DownloadNow->filename) : -1;
    } else {
        // A late answer belongs to its own file, whatever is being fetched by then.
        auto done = [file = m_DownloadNow](const Asset&) { file->status = DownloadStatus::FINISH; };
        m_DownloadNow->handle = ComAssetBundle::Load(m_DownloadNow->filename, done);
    }
}

void SecretlyDownload::Finish(DownloadFile& file) {
    // The exchange leaves the entry's handle null, so a repeated call cannot release it twice.
    if (auto handle = std::exchange(file.handle, nullptr)) handle->Release();
    if (file.cri && CriDataMan::Instance()) CriDataMan::Instance()->ReleaseCriDownloadList(file.cri_download);
}
