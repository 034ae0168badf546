#include "assets/CriInstall.h"

#include "assets/BatchWebInstaller.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/scene/ScenePlayer.h"
#include "net/GameAddress.h"

CriInstall* CriInstall::Create() {
    if (!m_Instance) SceneObject::Create("CriInstall")->Add<CriInstall>();
    return m_Instance;
}

void CriInstall::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
    m_InstallPath = Folders().persistent;
    m_InstallPathSound = JoinPath(m_InstallPath, PATH_SOUND);
    if (auto made = MakeFolder(m_InstallPathSound); !made) LogWarning(made.Error());
}

std::string CriInstall::LocalPath(const std::string& path) const { return SafePath(m_InstallPath, path).ValueOr({}); }
bool CriInstall::ChkInstallFile(const std::string& path) const { return FileExists(LocalPath(path)); }

void CriInstall::SetInstallReq(const std::string& path) {
    if (!ChkInstallRunning() && !LocalPath(path).empty() && !ChkInstallFile(path)) StartTask(Install(path));
}
void CriInstall::SetInstallListReq(const std::vector<std::string>& list, const std::string& add_path) {
    if (ChkInstallRunning()) return;
    std::vector<std::string> paths;
    for (auto& name : list) paths.push_back(PATH_SOUND + add_path + name);
    StartTask(InstallList(paths));
}

Task CriInstall::Install(std::string path) {
    auto request = m_InstallReq = New<WebInstaller>();
    request->Install(GameAddress::GetCriSoundAddress() + path, LocalPath(path));
    for (; request->GetStatusInfo().status == WebInstaller::Status::Busy; request->Execute()) co_await NextFrame();
    if (auto& error = request->GetStatusInfo().error; !error.empty()) LogWarning(path + ": " + error);
    if (m_InstallReq == request) m_InstallReq = nullptr;
}
Task CriInstall::InstallList(std::vector<std::string> paths) {
    for (auto& path : paths)
        if (!LocalPath(path).empty() && !ChkInstallFile(path)) co_await Install(path);
}

void CriInstall::ContUninstallReq(const std::string& path) {
    if (!ChkInstallFile(path)) return;
    if (auto deleted = DeleteFile(LocalPath(path)); !deleted) LogWarning(deleted.Error());
}

void CriInstall::ContInstallStopReq() {
    if (auto request = std::exchange(m_InstallReq, nullptr)) request->Stop();
}
