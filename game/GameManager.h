#pragma once
#include "framework/sys/SystemManager.h"
#include "scenes/SceneHomeTypes.h"

class Canvas;
class ComImageLoad;
class Fade;
class FontManager;
class GameExitDialog;

// The root of the game's own services: made once by the first scene, it lives for the whole run. Fades, the back key,
// pause and resume, quitting.
class GameManager : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::GAME_ROOT;
    static constexpr int32_t FRAME_RATE_HIGH = 60, FRAME_RATE_LOW = 30;
    static constexpr float FADE_SEC_DEFAULT = 0.15f;
    ENUM(eFadeType, BLACK, WHITE, NON, NUM);

    static void Create();
    static GameManager* Instance() { return m_Instance; }
    static void Release();

    static void SetFrameRate(int32_t rate);
    static void SetFrameRateSw();
    static int32_t GetLastFrameRate() { return m_LastFrameRate; }

    // What it does belongs to the newest window (game/BackKey.h), else to the header's back button.
    static void PressBackKey();

    static void FadeIn(float sec = FADE_SEC_DEFAULT, eFadeType type = eFadeType::NON);
    static void FadeOut(float sec = FADE_SEC_DEFAULT, eFadeType type = eFadeType::NON);
    static void FadeIn(SceneHomeTypes::SceneTab, float sec) { FadeIn(sec); }
    static void FadeOut(SceneHomeTypes::SceneTab, float sec) { FadeOut(sec); }
    static void FadeReset();
    static void FadeReset(float r, float g, float b, float a);
    static bool IsFading();   // the fade runs
    static bool IsFadeAll();  // the overlay is shown
    static bool IsFadeOut();  // the screen is covered

    static void InitVibration();
    static void StartVibration();
    static void Vibration();

    static Fade* FadeObject() { return m_FadeObject; }
    static ::FontManager* FontManager() { return m_FontManager; }
    static ::GameExitDialog* GameExitDialog();
    static bool LowMemoryPhone() { return m_LowMemoryPhone; }
    static bool HalfResolution() { return m_HalfResolution; }
    static void SetEnableAwakeTaskFlag(bool flag) { m_IsEnableAwakeTask = flag; }
    static bool GetEnableAwakeTaskFlag() { return m_IsEnableAwakeTask; }
    static bool IsVokeSleepTask() { return true; }

    void Awake() override;
    void Update() override;
    void OnPause(bool paused) override;
    bool OnQuit() override;

    static inline std::function<void()> AwakeSleepTask;                 // on pause
    static inline std::function<void()> AwakeNeglectTask;               // on resume after more than 60 seconds
    static inline std::function<void(float sec)> AwakeSleepForGVGTask;  // on resume, with the seconds away
    static inline bool m_IsEnableAwakeTask = true;
    static inline bool& m_LowMemoryPhone = SystemManager::LowMemoryPhone;
    static inline bool m_HalfResolution = false;
    static inline Ref<Canvas> m_SysCanvasOver;

private:
    void Initialize();
    void CreateUgui();
    Task FailLoadChara();

    static inline Ref<GameManager> m_Instance;
    static inline Ref<Fade> m_FadeObject;
    static inline Ref<::FontManager> m_FontManager;
    static inline int32_t m_LastFrameRate = -1, m_LastFadeReq = -1;
    static inline int32_t m_VStep = 0, m_VCount = 0;
    static inline float m_VTimer = 0;
    Ptr<ComImageLoad> m_ComImageLoad;
    Ptr<::GameExitDialog> m_GameExitDialog;
    double m_CommonSleepTime = 0, m_GVGBattleEnterSleepTime = 0;
};
