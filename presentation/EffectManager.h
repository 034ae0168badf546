#pragma once
#include "engine/base/Base.h"

// One kind of effect: its template is loaded when it is first needed.
struct EffectParam {
    std::string m_PrefabPath;
    int32_t m_EffId = 0;
    bool m_GachaFg = false;
};

class EffectManager {
public:
    static inline std::vector<EffectParam> m_EffectParam;
    static inline bool m_InitEffectParamFg = false;
    static void SetEffectParamRestart() { m_InitEffectParamFg = false; }
    static bool InitEffectParamAll();  // a step a call, until it answers true
};
