/*
 * Turns raw fingers or the mouse into one list of touch records per frame. Update keeps last
 * frame's unfinished records as the previous list and refills the current one, so a new record can
 * take its start, time and movement from the one with the same id. Swipes are judged from an ended
 * record, pinches from the first two fingers or the wheel. Pointers into the lists hold until the
 * next Update at most.
 */
#include "ui/InputManager.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/gfx/RenderManager.h"
#include "framework/sys/SystemManager.h"

// --- One touch

namespace {
constexpr float WHEEL_LINE = 0.1f;  // of pinching

TouchInfo Complete(TouchInfo touch) {
    touch.appPosition = RenderManager::ScreenToAppPosition(touch.position);
    return touch;
}
}  // namespace

TouchInfo TouchInfo::CreateBegan(int32_t id, float x, float y, float z) {
    TouchInfo touch;
    touch.id = id;
    touch.nativePosition = touch.nativePrevPosition = {x, y, z};
    // Turns y around, so that it grows downwards: on a screen 1000 high, a native y of 200 becomes
    // 800. GetSwipeDirection relies on this.
    touch.position = touch.prevPosition = touch.startPosition = {x, SystemManager::ScreenSize.y - y, z};
    touch.startTime = Clock::GameSeconds();
    return Complete(touch);
}

TouchInfo TouchInfo::CreateMoved(int32_t id, float x, float y, float z, const TouchInfo* prevInfo) {
    TouchInfo touch = CreateBegan(id, x, y, z);
    touch.state = TouchState::MOVED;
    if (!prevInfo) return touch;
    touch.nativePrevPosition = prevInfo->nativePosition;
    touch.prevPosition = prevInfo->position;
    touch.delta = touch.position - touch.prevPosition;
    touch.startTime = prevInfo->startTime;
    touch.startPosition = prevInfo->startPosition;
    touch.touchedTime = static_cast<float>(Clock::GameSeconds() - touch.startTime);
    return touch;
}

TouchInfo TouchInfo::CreateEnded(int32_t id, const TouchInfo& prevInfo) {
    // An end takes no new position, so the last known one stays. Its delta repeats the last
    // recorded movement, which GetSwipeDirection reads as the speed at release.
    TouchInfo touch = prevInfo;
    touch.id = id;
    touch.state = TouchState::ENDED;
    touch.delta = prevInfo.position - prevInfo.prevPosition;
    touch.touchedTime = static_cast<float>(Clock::GameSeconds() - touch.startTime);
    return Complete(touch);
}

TouchSwipeDirection TouchInfo::GetSwipeDirection() const {
    // delta spans one frame, so swipeVelocity means pixels per frame, not per second.
    if (!isEnded() || delta.Length() < InputManager::swipeVelocity) return TouchSwipeDirection::None;
    Vec3 way = position - startPosition;
    float least = InputManager::swipeDistance;
    // Sideways is tested first: with a distance of 100, a way of (120, 300) is Right. Exactly 100
    // is no swipe.
    return way.x > least    ? TouchSwipeDirection::Right
           : way.x < -least ? TouchSwipeDirection::Left
           : way.y > least  ? TouchSwipeDirection::Down
           : way.y < -least ? TouchSwipeDirection::Up
                            : TouchSwipeDirection::None;
}

// --- All touches

SceneObject* InputManager::Create(SceneObject* templateObject) {
    if (auto* found = ScenePlayer::Find("InputManager")) return found;
    auto* object = templateObject ? templateObject->Clone() : SceneObject::Create("InputManager");
    object->SetName("InputManager");
    object->GetOrAdd<InputManager>();
    return object;
}

void InputManager::Awake() {
    mInstance = this;
    m_UseFingers = DeviceInfo::IsPhone();
    swipeDistance = 100;
    swipeVelocity = 20;
    Owner()->KeepOverScenes();
}
void InputManager::Start() { mLowPassValue = Input::Acceleration(); }
Vec3 InputManager::GetTrueAcceleration() const { return Input::Acceleration(); }

const TouchInfo* InputManager::Find(const std::vector<TouchInfo>& list, int32_t fingerId) {
    auto found = std::ranges::find(list, fingerId, &TouchInfo::id);
    return found == list.end() ? nullptr : &*found;
}
const TouchInfo* InputManager::GetTouchInfo(int32_t index) const {
    return index >= 0 && index < TouchCount() ? &mTouchArray[index] : nullptr;
}
Vec3 InputManager::GetMoveDelta(int32_t index) const {
    auto* touch = GetTouchInfo(index);
    return touch && touch->isMoved() ? touch->delta : Vec3();
}
// Adds records with the ids 90, 91 and so on to the current frame. The next Update moves them to
// the previous list, from which they are not renewed by fingers.
void InputManager::DebugTouch(const std::vector<Vec3>& positions) {
    for (auto& at : positions)
        mTouchArray.push_back(
            TouchInfo::CreateBegan(AGING_FINGER_ID + static_cast<int32_t>(&at - positions.data()), at.x, at.y, at.z));
}

void InputManager::Update() {
    // Goes a sixtieth of the way to the reading per call: from 0 towards 6, the first step gives
    // 0.1 and the second about 0.198.
    mLowPassValue += (Input::Acceleration() - mLowPassValue) * LowPassFilterFactor;
    mPrevTouchArray.clear();
    // Leaving ended touches out makes an end show up in one frame only. The copy has to come
    // before the clear below.
    for (auto& touch : mTouchArray)
        if (!touch.isEnded()) mPrevTouchArray.push_back(touch), mPrevTouchArray.back().touchedTime = 0;
    mTouchArray.clear();
    if (m_UseFingers)
        UpdateFingers();
    else
        UpdateMouse();
}

void InputManager::UpdateFingers() {
    UpdatePinch();
    for (auto& finger : Input::Touches()) {
        auto* before = FindPrevTouchInfo(finger.id);
        Vec2 at = finger.position;
        if (finger.phase == eTouchPhase::BEGAN)
            mTouchArray.push_back(TouchInfo::CreateBegan(finger.id, at.x, at.y, 0));
        else if (!before)
            continue;  // nobody saw it begin
        else if (finger.phase == eTouchPhase::ENDED || finger.phase == eTouchPhase::CANCELLED)
            mTouchArray.push_back(TouchInfo::CreateEnded(finger.id, *before));
        else
            mTouchArray.push_back(TouchInfo::CreateMoved(finger.id, at.x, at.y, 0, before));
    }
}

void InputManager::StopPinch() {
    mPinch = false;
    mPinchCnt = 0;
    mPinchRatio = 1;
    mPinchDelta = 0;
}

void InputManager::UpdatePinch() {
    auto& fingers = Input::Touches();
    if (fingers.size() < 2) return StopPinch();
    Vec2 one = fingers[0].position, other = fingers[1].position;
    mPinchCenterPos = (one + other) / 2;
    mPinchCurrentLength = (one - other).Length();
    // The first frame with two fingers sets the length to measure against, so its ratio is 1 and
    // its delta 0. Going from 200 pixels to 300 gives 1.5 with a delta of 0.5; 320 next gives 1.6
    // with 0.1.
    if (!std::exchange(mPinch, true)) {
        mPinchStartLength = mPinchCurrentLength;
        mPinchRatio = 1;
    }
    // Two fingers that began on the same spot leave no length to divide by; the ratio then stays 1
    // for the whole pinch.
    float ratio = mPinchStartLength > 0 ? mPinchCurrentLength / mPinchStartLength : 1;
    mPinchDelta = ratio - mPinchRatio;
    mPinchRatio = ratio;
    ++mPinchCnt;
}

// The left button is finger 0. Finger 1 is the right button; it stays where it was before the left one joined it.
void InputManager::UpdateMouse() {
    bool held[] = {Input::IsButtonHeld(0), Input::IsButtonHeld(1)};
    if (held[0] || held[1]) {
        // The wheel pinches while a button is held: a step of 1 takes 0.1 off the ratio, -1 adds
        // it.
        if (!std::exchange(mPinch, true)) mPinchRatio = 1;
        mPinchDelta = -Input::Wheel() * WHEEL_LINE;
        mPinchRatio += mPinchDelta;
    } else {
        StopPinch();
        // With both buttons up, whatever was down last frame ends here; the loop below only has to
        // end one button while the other is held.
        for (auto& before : mPrevTouchArray) mTouchArray.push_back(TouchInfo::CreateEnded(before.id, before));
        return;
    }
    Vec3 mouse = Input::PointerPosition();
    if (held[1] && !held[0]) mMousePositionLeft = mouse;
    for (int32_t id = 0; id < 2; ++id) {
        Vec3 at = id == 0 ? mouse : mMousePositionLeft;
        auto* before = FindPrevTouchInfo(id);
        if (before && Input::IsButtonReleased(id))
            mTouchArray.push_back(TouchInfo::CreateEnded(id, *before));
        else if (before)
            mTouchArray.push_back(TouchInfo::CreateMoved(id, at.x, at.y, at.z, before));
        else if (held[id])
            mTouchArray.push_back(TouchInfo::CreateBegan(id, at.x, at.y, at.z));
    }
}
