#include "features/legion/LegionMgr.h"

#include "engine/scene/SceneObject.h"

namespace {
Ref<LegionMgr> g_Instance;
}  // namespace

LegionMgr* LegionMgr::Instance() { return g_Instance; }

LegionMgr* LegionMgr::Create() {
    if (g_Instance) return g_Instance;
    SceneObject* object = SceneObject::Create("LegionMgr");
    object->KeepOverScenes();
    g_Instance = object->Add<LegionMgr>();
    return g_Instance;
}
