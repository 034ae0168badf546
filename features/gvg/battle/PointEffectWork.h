#pragma once
#include "engine/base/Math.h"
#include "engine/base/Object.h"

class GameUiObject;

// Flies a layout from one point to another: large at first, small and slower before the end, where it vanishes.
class PointEffectWork {
public:
    void Set(GameUiObject* uiObj, Vec3 startPos, Vec3 targetPos);
    void Move();  // once a frame

    Ref<GameUiObject> UiObject;
    bool MoveEnd = false;
    int32_t WorkStep = 0;
    Vec3 StartPos, TargetPos, CurrentPos;
    float TotalDistance = 0, Progress = 0, MoveRate = 0, AddValue = 1, Scale = 1;

private:
    void Place();
};
