#include "features/gvg/battle/PointEffectWork.h"

#include <algorithm>

#include "ui/GameUiObject.h"

void PointEffectWork::Set(GameUiObject* uiObj, Vec3 startPos, Vec3 targetPos) {
    *this = {};
    UiObject = uiObj;
    StartPos = CurrentPos = startPos, TargetPos = targetPos;
    TotalDistance = (targetPos - startPos).Length();
    AddValue = 0.05f, Scale = 2;
}

void PointEffectWork::Place() {
    UiObject->Root()->SetLocalPosition(CurrentPos);
    UiObject->Root()->SetLocalScale({Scale, Scale, 1});
}

void PointEffectWork::Move() {
    constexpr float SLOW_FROM = 0.75f, SLOW = 0.025f, SHRINK = 0.4f, SMALLEST = 0.3f;
    if (!UiObject || MoveEnd) return;
    if (WorkStep == 0) {
        if (auto* rect = UiObject->Root()->GetRect()) rect->SetSizeDelta({});
        Place();
        UiObject->SetLayerAnime("sub_ef_money_kira_layout_root", "s_00", "e_00", true);
        UiObject->SetActive(true);
        WorkStep = 1;
    } else if (WorkStep == 1) {
        CurrentPos = StartPos * (1 - MoveRate) + TargetPos * MoveRate;
        Place();
        MoveRate += AddValue;
        if (MoveRate >= SLOW_FROM) AddValue = SLOW, Scale = std::max(Scale - SHRINK, SMALLEST);
        if (MoveRate >= 1) WorkStep = 2;
    } else {
        UiObject->SetActive(false);
        MoveEnd = true;
    }
}
