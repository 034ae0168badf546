#pragma once
#include "features/raid/RaidBossModels.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/PartsRes.h"

class UiDLTexture;

// A boss has come: a short show, which a touch ends. Opened behind the loading picture, and closed by it again.
class RaidAppearBossMenuStack : public MenuStackBase {
public:
    explicit RaidAppearBossMenuStack(std::function<void()> onClose) : m_OnClose(std::move(onClose)) {}
    void MenuInsert() override;

private:
    std::function<void()> m_OnClose;
};

class RaidAppearBossRes : public PartsRes {
public:
    ENUM(ePart, BG, LOW, MIDDLE, TOP);
    RaidAppearBossRes();
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    RaidBossModels m_Boss;

private:
    Ptr<UiDLTexture> m_Background;
};

class RaidAppearBossMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    std::function<void()> m_OnClose;

private:
    void Play(GameUiObject& part, const char* layer);
    void ShowLevel(int32_t level);
    void End();
    Ptr<RaidAppearBossRes> m_Res;
    BackKey m_BackKey;
    HeaderAndBarHidden m_BarsHidden;
    int32_t m_Playing = 0;  // the show ends with the last
    bool m_Opened = false, m_Ends = false;
};
