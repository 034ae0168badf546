#pragma once
#include "engine/base/Base.h"

// The screen of long downloads: a picture book, a gauge with a counter, and a button that asks to stop.
class GameUiInstallMain : public Object {
public:
    bool ContLoadMain(bool stop = false);  // called every frame until it answers true; `stop` shows the button
    void ContMain();
    void SetDownloadText(const std::string& num, const std::string& max) { m_MesGaugeNum = num, m_MesGaugeMax = max; }
    void SetRelease();

    std::string m_MesGaugeNum, m_MesGaugeMax;
    int32_t m_DownloadPer = -1;
    bool m_StopButtonFg = false;
};
