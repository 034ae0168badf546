#pragma once
#include <array>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "framework/screen/GameUpdateTypes.h"

class Camera;
class Canvas;
class CanvasRect;
class GameClock;
class GameObjectPool;
class GameUiDialogMain;
class GameUiLoadingMain;
class GameLocalNotification;
class GameUiTouchEff;
class GameWebView;

// Drives the game-wide services once a frame and owns the canvases on which all screens stand.
class GameUpdate : public Component, public GameUpdateTypes {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::GAME_UPDATE;
    static constexpr int32_t RETRY_MAX_COUNT = INT32_MAX, CANVAS_RAYCAST_OFF_FRM = 6;
    static constexpr int32_t BASE_DPI = 96, DRAG_THRESHOLD = 5;
    static constexpr const char* UGUI_ANCHOR_NAME = "AnchorAdjust";

    static void Create();
    static GameUpdate* Instance() { return m_Instance; }
    static bool InitCompFg() { return m_InitCompFg; }
    static inline bool m_InitFg = false;  // the first entry into the home screen since the title is over

    void SetGameSpeed(float speed);
    static float GetFrameSec();

    // No touches for the next 6 frames; called each frame by whoever waits for the server.
    void SetCanvasRaycastOffReq();
    void SetCanvasRaycastOffEnable(bool enable);
    static bool IsCanvasRaycastEnable();

    static Canvas* UguiCanvas(eCanvasType type) { return m_UguiCanvas[type]; }
    static Canvas* GetCanvasSystem() { return m_UguiCanvas[eCanvasType::SYSTEM]; }
    static Canvas* GetCanvasOver() { return m_UguiCanvas[eCanvasType::OVER]; }
    static Canvas* GetCanvasTop() { return m_UguiCanvas[eCanvasType::TOP]; }
    static Canvas* GetCanvasUI() { return m_UguiCanvas[eCanvasType::UI]; }
    static Canvas* GetCanvasBottom() { return m_UguiCanvas[eCanvasType::BOTTOM]; }
    // What a screen element on a canvas hangs under: the safe area.
    static CanvasRect* UguiAnchor(eCanvasType type) { return m_UguiAnchor[type]; }
    static void UpdateAnchorAdjust(int32_t type);

    static GameObjectPool* ObjectPool() { return m_ObjPool; }
    GameClock* Clock() const;
    GameWebView* WebView() const;
    GameLocalNotification* LocalNotification() const;
    PROPERTY(SceneType, NowScene, m_NowScene)
    SceneType GetNowScene() const { return m_NowScene; }
    PROPERTY(eBinLoadType, BinLoadType, m_BinLoadType)
    PROPERTY(bool, AppleServerFg, m_AppleServerFg)
    bool GetAppleServerFg() const { return m_AppleServerFg; }
    PROPERTY(bool, DebugMenuButtonFg, m_DebugMenuButtonFg)
    void SetDebugCheatMenuInput(bool) {}

    // The question whether a failed request is sent again.
    ENUM(eRetry, WAIT, AGAIN, GIVE_UP);
    int32_t ContAccessRetryCallback();
    static inline bool IsAccessRetry = false;

    static void SetAdjustRequest(eAdjustType type, int32_t sub = 0);
    static void SetAdjustRequestUserLogin(eAdjustType type, const std::string& userId);

    // Files that cannot be deleted are skipped and reported by the two below.
    void ContCleanCacheAll();
    void ContCleanCacheBinary();
    void SetFileDeleteError(const std::string& error);
    bool ChkFileIoError() { return std::exchange(m_FileIoErrorFlg, false); }
    const std::string& GetFileIoError() const { return m_FileIoError; }

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnPause(bool paused) override;
    void OnDestroy() override;

    SceneType m_NowScene = SceneType::NONE;

private:
    void CreateUgui();
    ENUM(eDepth, TOP, ALL);
    void DeleteFiles(const std::string& folder, std::initializer_list<const char*> endings, eDepth depth);
    void ContCanvasUpdate();
    void AskAccessRetry();

    static inline Ref<GameUpdate> m_Instance;
    static inline Ref<GameObjectPool> m_ObjPool;
    static inline std::array<Ref<Canvas>, eCanvasType::NUM> m_UguiCanvas;
    static inline std::array<Ref<CanvasRect>, eCanvasType::NUM> m_UguiAnchor;
    static inline bool m_InitCompFg = false;
    Ptr<GameClock> m_Clock;
    Ptr<GameWebView> m_WebView;
    Ptr<GameUiDialogMain> m_UiDialogMain;
    Ptr<GameUiLoadingMain> m_UiLoadingMain;
    Ptr<GameUiTouchEff> m_UiTouchEff;
    Ptr<GameLocalNotification> m_LocalNotification;
    float m_GameSpeedDef = 1, m_GameSpeed = 1;
    int32_t m_CntGameSpeed = -1;
    int32_t m_CntCanvasRaycastOff = 0;
    bool m_CntCanvasRaycastOffEnable = true;
    int32_t m_RetryCount = 0;
    eRetry m_RetryAnswer = eRetry::WAIT;
    bool m_FileIoErrorFlg = false;
    std::string m_FileIoError;
    bool m_AppleServerFg = false, m_DebugMenuButtonFg = false;
};

// Its small sibling for touches.
class ComUpdate : public Component {
public:
    static void Create();
    static ComUpdate* Instance() { return m_Instance; }
    static void SetOpenBrowser(const std::string& address);
    void Awake() override;
    void Update() override;

private:
    static inline Ref<ComUpdate> m_Instance;
};
