#include "assets/CriFiles.h"

#include "assets/CriDataMan.h"

void CriFiles::Fetch(const std::string& file) {
    if (auto* files = CriDataMan::Instance(); files && !m_Files.contains(file))
        m_Files[file] = files->CriFileDownload(file);
}

CriFiles::eState CriFiles::State() const {
    auto* files = CriDataMan::Instance();
    bool lost = false;
    for (auto& [name, id] : m_Files) {
        if (files && files->IsLoading(id)) return eState::LOADING;
        lost |= !files || !files->IsReady(id);
    }
    return lost ? eState::FAILED : eState::READY;
}

void CriFiles::Release() {
    for (auto& [name, id] : std::exchange(m_Files, {}))
        if (auto* files = CriDataMan::Instance()) files->ReleaseCriDownloadList(id);
}
