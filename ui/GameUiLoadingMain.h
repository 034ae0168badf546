#pragma once
#include <array>
#include <deque>

#include "engine/base/Base.h"
#include "scenes/SceneHomeTypes.h"

class AdvBgEffectMenu;
class ComNetFile;
class GameUiObject;
class UiDLTexture;

// The loading screens, the connecting mark and the small download gauge.
class GameUiLoadingMain : public Object {
public:
    ENUM(eDispType, NONE = -1, TYPE_ACCESS, TYPE_SIMPLE, TYPE_SIMPLE_BR, TYPE_SIMPLE_BL, TYPE_BG, TYPE_BG_BR,
         TYPE_SIMPLE_BL2, TYPE_SIMPLE_BR2, NUM);
    ENUM(eStepInit, START, WAIT, COMPLETE, NUM);
    using SceneTab = SceneHomeTypes::SceneTab;
    static constexpr float NOW_LOADING_DISP_START_SEC = 0;

    GameUiLoadingMain();
    ~GameUiLoadingMain() override;
    static GameUiLoadingMain* Instance() { return m_Instance; }

    void SetLoadingStart(eDispType type, bool fadein = true);
    void SetLoadingStart(SceneTab, eDispType type = eDispType::TYPE_SIMPLE, bool fadein = true) {
        SetLoadingStart(type, fadein);
    }
    void SetLoadingStart(bool fadein = true) { SetLoadingStart(eDispType::TYPE_SIMPLE, fadein); }
    // With a downloaded background.
    void SetLoadingBgStart(int32_t bg_no, bool fadein = true, bool mob = false);
    void SetLoadingBgStart(SceneTab, int32_t bg_no, bool fadein = true, bool mob = false) {
        SetLoadingBgStart(bg_no, fadein, mob);
    }
    // Called every frame until it answers true.
    bool SetLoadingFinish();
    bool SetLoadingFinish(SceneTab) { return SetLoadingFinish(); }
    bool IsDispLayout() const { return m_DispTypeNow != eDispType::NONE || m_DispTypeReq != eDispType::NONE; }
    bool IsFading() const;
    bool IsFinishing() const { return m_DispFinishReq; }
    bool IsDispComp() const;                           // fully shown, or fading out
    void SetAccessDispReq() { m_AccessDispRest = 3; }  // the connecting mark, for three more frames
    void SetLoadingGaugeDisp(bool fg1, Ptr<ComNetFile> net = {});
    void SetLoadingLogoDisp(bool fg1) { m_DispLoadingLogo = fg1; }
    void SetDownloadGauge(int32_t per = -1, const std::string& = {}) { m_DownloadPer = per; }
    void SetDownloadText(const std::string& num, const std::string& max) { m_MesGaugeNum = num, m_MesGaugeMax = max; }
    bool BgEffectReady() const;

    bool ContLoadMain();
    void ContMain();  // once a frame

private:
    void Request(eDispType type, bool fadein);
    GameUiObject* Companion(eDispType type) const;
    void ContAccessDispMain();
    bool ContScreenMain();  // false: nothing more happens in this frame
    void StartScreen();
    void StartBg();
    void ShowDownloadGauge();
    void EndScreen();
    void ContLoadingGauge();
    void SetMainActive(eDispType type, bool on);
    void SetMainAnime(eDispType type, const char* label_start, const char* label_end, bool loop);
    void UpdateBgEffectInit();
    void UpdateBgEffectInitWait();

    static inline Ref<GameUiLoadingMain> m_Instance;
    std::array<Ptr<GameUiObject>, eDispType::NUM> m_UiObject;
    Ptr<UiDLTexture> m_DlTexBg;
    std::deque<Ptr<ComNetFile>> m_NetFile;
    std::string m_MesGaugeNum, m_MesGaugeMax;
    float m_SecDispStart = -1;
    int32_t m_DownloadPer = -1, m_AccessDispRest = 0, m_DispBgNo = 0, m_CntLoadingGauge = 0;
    bool m_DispFadeIn = true, m_DispFinishReq = false, m_TexBgLoadFg = false, m_DispLoadingLogo = true,
         m_DispLoadingGauge = false;
    eDispType m_DispTypeReq = eDispType::NONE, m_DispTypeNow = eDispType::NONE, m_DispTypeFade = eDispType::NONE;
    eStepInit m_StepInit = eStepInit::START;
    Ptr<AdvBgEffectMenu> m_BgEffect;
    void (GameUiLoadingMain::*m_UpdateBgEffect)() = nullptr;
};
