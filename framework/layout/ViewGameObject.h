#pragma once
#include "engine/scene/SceneObject.h"

// An engine object that a view shows itself with, outside the canvas bridge. Only a layout whose root is asked for it
// (StartGameObject) makes any.
class ViewGameObject {
public:
    void Start(const std::string& path);
    void Remove();
    void SetActive(bool flag);
    SceneObject* Get() const { return m_Object; }

private:
    Ref<SceneObject> m_Object;
    bool m_Active = false;
};
