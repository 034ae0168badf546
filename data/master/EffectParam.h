#pragma once
#include "engine/scene/SceneObject.h"

// One kind of effect; its number is its place in the table.
struct EffectParam {
    int32_t m_EffId = -1;
    std::string m_PrefabPath;
    bool m_GachaFg = false;  // its template ships with the program
    Ref<SceneObject> m_EffectPrefab;

    static std::vector<EffectParam> Table;
};
inline std::vector<EffectParam> EffectParam::Table;
