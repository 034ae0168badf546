/*
 * Names a record after the layout file of its object, and finds the canvas by name.
 */
#include "framework/layout/LayoutUGUIPrefabManager.h"

#include "engine/base/Path.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIRuntime.h"

void LayoutUGUIPrefabManagerDesc::PrefabDatum::SetGameObject(SceneObject* object) {
    // Setting the same object again does not read its path anew.
    if (object == m_gameObject) return;
    m_gameObject = object;
    auto* runtime = object ? object->Get<LayoutUGUIRuntime>() : nullptr;
    m_name = runtime ? FileName(runtime->m_layoutPath) : "";
}

SceneObject* LayoutUGUIPrefabManager::GetCanvas() { return ScenePlayer::Find("Canvas"); }
