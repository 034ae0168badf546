#pragma once
#include "engine/scene/Component.h"

class WebInstaller;

// The folder of installed sound files; can fetch files into it from the sound server.
class CriInstall : public Component {
public:
    static constexpr const char* PATH_SOUND = "sound/";
    static CriInstall* Create();  // once
    static CriInstall* Instance() { return m_Instance; }
    void Awake() override;

    void SetInstallReq(const std::string& path);  // one at a time; what is there already stays
    void SetInstallListReq(const std::vector<std::string>& list, const std::string& add_path);
    void ContUninstallReq(const std::string& path);
    bool ChkInstallFile(const std::string& path) const;
    bool ChkInstallRunning() const { return m_InstallReq != nullptr; }
    void ContInstallStopReq();
    const std::string& InstallPathSound() const { return m_InstallPathSound; }

private:
    Task Install(std::string path);
    Task InstallList(std::vector<std::string> paths);
    std::string LocalPath(const std::string& path) const;  // empty for a name that leads out of the folder
    static inline Ref<CriInstall> m_Instance;
    Ptr<WebInstaller> m_InstallReq;
    std::string m_InstallPath, m_InstallPathSound;
};
