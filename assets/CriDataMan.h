#pragma once
#include "engine/scene/Component.h"

// Downloads sound and movie files.
class CriDataMan : public Component {
public:
    static CriDataMan* Instance() { return m_Instance; }
    void Awake() override { m_Instance = this; }
    static void DownloadAllBreak();
    static void DownloadStart();
    static bool IsIdle();
    static inline std::string m_InstallFolder;

private:
    static inline Ref<CriDataMan> m_Instance;
};
