#pragma once
#include "engine/scene/Component.h"
#include "framework/layout/TouchInfo.h"

// The frame's touches: of fingers on a phone; elsewhere the mouse stands for up to two. Records are valid for the
// frame.
class InputManager : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;
    static constexpr int32_t AGING_FINGER_ID = 90;
    static constexpr float AccelerometerUpdateInterval = 1.0f / 60, LowPassKernelWidthInSeconds = 1,
                           LowPassFilterFactor = AccelerometerUpdateInterval / LowPassKernelWidthInSeconds;
    static inline float swipeVelocity = 20, swipeDistance = 100;  // screen pixels

    static SceneObject* Create(SceneObject* templateObject = nullptr);  // the one that is there, or a new one
    static InputManager* Instance() { return mInstance; }
    static int32_t touchCount() { return mInstance ? mInstance->TouchCount() : 0; }
    static bool isTouchEmpty() { return touchCount() == 0; }

    int32_t TouchCount() const { return static_cast<int32_t>(mTouchArray.size()); }
    const TouchInfo* GetTouchInfo(int32_t index) const;  // none outside
    const TouchInfo* GetTouchInfoFingerId(int32_t fingerId) const { return Find(mTouchArray, fingerId); }
    const TouchInfo* SearchTouchInfo(int32_t fingerId) const { return Find(mTouchArray, fingerId); }
    const TouchInfo* FindPrevTouchInfo(int32_t fingerId) const { return Find(mPrevTouchArray, fingerId); }
    Vec3 GetMoveDelta(int32_t index) const;
    bool ExistOnlyTouchID(int32_t targetId) const { return TouchCount() == 1 && mTouchArray[0].id == targetId; }

    // Of two fingers: their distance against the one with which they began.
    float PinchRatio() const { return mPinchRatio; }
    float PinchDelta() const { return mPinchDelta; }
    int32_t PinchCnt() const { return mPinchCnt; }
    const Vec3& PinchCenterPos() const { return mPinchCenterPos; }

    Vec3 GetTrueAcceleration() const;
    Vec3 GetLowPassAcceleration() const { return mLowPassValue; }
    void Debug() {}
    void DebugTouch(const std::vector<Vec3>& positions);

    void Awake() override;
    void Start() override;
    void Update() override;

    bool m_UseFingers;  // else the mouse

private:
    static const TouchInfo* Find(const std::vector<TouchInfo>& list, int32_t fingerId);
    void UpdateFingers();
    void UpdatePinch();
    void UpdateMouse();
    void StopPinch();

    static inline Ref<InputManager> mInstance;
    std::vector<TouchInfo> mTouchArray, mPrevTouchArray;
    bool mPinch = false;
    float mPinchRatio = 1, mPinchDelta = 0, mPinchStartLength = 0, mPinchCurrentLength = 0;
    Vec3 mPinchCenterPos, mLowPassValue, mMousePositionLeft;
    int32_t mPinchCnt = 0;
};
