#pragma once
#include "engine/base/Base.h"

// The state of a guild battle.
class GvGBtlStateContext : public Object {
public:
    ENUM(eGvGTransitionState, FIRST = 0, FINISH = 2);
    static GvGBtlStateContext* Instance() { return m_Instance; }
    static bool IsPlayingGvG();
    int32_t BgTexNo() const;
    void SetGvGTransitionState(eGvGTransitionState state);

private:
    static inline Ptr<GvGBtlStateContext> m_Instance;
};
