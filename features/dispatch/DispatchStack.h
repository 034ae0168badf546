#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/OfPlayer.h"

// The stack of the area dispatch, and what stays selected over screens and battles; -1 = nothing.
class DispatchStack : public MenuStackBase {
public:
    ENUM(eDispatchStep, NONE = -1, SELECT_AREA, SELECT_TENANT, RESULT, EFFECT, EVENT_END);
    void MenuInsert() override;
    static void Forget();      // where the player was
    static void FlyHome();     // to the home screen that lies below
    static void BackToHome();  // from wherever it is

    static int32_t NowSelectArea() { return m_NowSelectArea; }
    static void SetNowSelectArea(int32_t area) { m_NowSelectArea = area; }

    static inline OfPlayer<int32_t> m_NowSelectArea = -1, NowSelectTenant = -1;
    static inline OfPlayer<bool> BattleReturn = false, EventFlag = false;
    static inline OfPlayer<eDispatchStep> m_DispatchStep = eDispatchStep::NONE;
};
