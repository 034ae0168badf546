#pragma once
#include "framework/screen/GameUpdateTypes.h"

class GameUiObject;
class UiDLTexture;

// A full-screen background with particles over the downloaded picture number 0.
class GameUiCommonBg : public Object {
public:
    static constexpr const char *LAYOUT_PATH = "Layout/ef_particle/root_ef_particle_bg_layout_root",
                                *BG_ASET_PATH = "res_bg_0000000_set";
    ENUM(eStepInit, START, WAIT, COMPLETE, NUM);
    using eCanvasType = GameUpdateTypes::eCanvasType;

    explicit GameUiCommonBg(eCanvasType canvasType = eCanvasType::NONE);
    ~GameUiCommonBg() override;
    bool ContInitLayout();  // called every frame until it answers true
    void SetActive(bool on);
    void StartBGAnime();
    void StopBGAnime();
    bool IsActive() const;
    void SetLayoutCanvas(eCanvasType type);
    void SetRelease();

private:
    Ptr<GameUiObject> m_UiObject;
    Ptr<UiDLTexture> m_BgTexture;
    eStepInit m_StepInit = eStepInit::START;
};

// One such background for the whole run, behind everything.
class GameUiStaticCommonBg {
public:
    using eStepInit = GameUiCommonBg::eStepInit;
    static bool ContInitLayout();
    static void SetActive(bool on);
    static bool IsActive() { return m_Bg && m_Bg->IsActive(); }
    static void SetLayoutCanvas(GameUiCommonBg::eCanvasType type);

private:
    static inline Ptr<GameUiCommonBg> m_Bg;
    static inline eStepInit m_StepInit = eStepInit::START;
};
