#pragma once
#include "engine/base/Base.h"

// The state of a guild battle. One object serves every visit of the run; Initialize begins a visit.
class GvGBtlStateContext : public Object {
public:
    ENUM(eGvGTransitionState, FIRST, BTL, FINISH);
    ENUM(EnGvGSetType, SetGvG, SetPvE);  // against another guild, or a quest of that kind against the computer

    static GvGBtlStateContext* Instance() { return m_Instance; }  // none before CreateInstance
    static GvGBtlStateContext* CreateInstance();
    void Initialize(EnGvGSetType type);

    static inline bool m_SoloPlayFlag = false, m_TutorialFlag = false;
    EnGvGSetType m_GvGSetType = EnGvGSetType::SetGvG;
    int32_t m_CurrentBgNo = 0;

    bool IsPvE() const { return m_GvGSetType == EnGvGSetType::SetPvE; }
    static bool IsPlayingGvG();  // away in a strike battle
    int32_t BgTexNo() const;
    PROPERTY(eGvGTransitionState, GvGTransitionState, m_GvGTransitionState)

private:
    eGvGTransitionState m_GvGTransitionState = eGvGTransitionState::FIRST;
    static inline Ptr<GvGBtlStateContext> m_Instance;
};
