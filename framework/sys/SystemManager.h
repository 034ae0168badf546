#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "framework/sys/SystemConst.h"

// The root of the framework's services: made once by the first scene, it lives for the whole run.
class SystemManager : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;

    // Every scene calls it; does nothing when there is one.
    static void Create();
    static SystemManager* Instance() { return mInstance; }
    static void AddToSystemGroup(SceneObject* object);
    static bool IsExistGameObject(const std::string& name);
    static void GetAndroidSafeArea(float& x, float& y, float& width, float& height);
    static void SetIPhoneX(bool flag);
    static void UpdateScreenSize();
    static void ResetGcMemoryProfile();
    // Insets of known devices in pixels, by the device's model name.
    static void SetAndroidSafeArea(const std::string& deviceName);

    void Awake() override;
    void Update() override;

    // The screen against the area of 1334 x 750 units for which every layout is made.
    static inline Vec2 ScreenSize{1334, 750}, ScreenHalfSize{667, 375};
    static inline float ScreenAspect = 1.78f;
    static inline Vec2 BaseScreenSize{1334, 750}, BaseScreenHalfSize{667, 375};
    static inline float BaseAspect = 1.78f;
    static inline Vec2 AdjustScale{1, 1}, AdjustInvScale{1, 1};
    static inline float AdjustScaleValue = 1, AdjustScaleInvValue = 1;
    static inline int64_t gcMinUseMemorySize = 9999999999, gcMaxUseMemorySize = 0;
    static inline float gcCheckTime = 0;
    static inline bool iPhoneXFlg = false;
    static inline bool BinaryEncryptFg = false;
    static inline bool LowMemoryPhone = false;  // what GameManager knows of the device
    static inline float safeX = 0, safeY = 0, safeWidth = 1334, safeHeight = 750;

    std::function<void()> DoUpdate;

private:
    static inline Ref<SystemManager> mInstance;
    static inline Ref<SceneObject> mSystemGroupObject;
};

// Marks the object "PoolMan".
class PoolMan : public Component {
public:
    static SceneObject* Create();
};
