#pragma once
#include "engine/scene/Component.h"

class Canvas;

// Which templates an authoring scene makes anew.
class LayoutUGUIPrefabManagerDesc {
public:
    struct PrefabDatum {
        Ref<SceneObject> m_gameObject;
        std::string m_name;  // the file name of the template's layout
        bool m_isUpdate = true, m_isTextureUpdate = true;
        SceneObject* gameObject() const { return m_gameObject; }
        void SetGameObject(SceneObject* object);
    };
    std::vector<PrefabDatum> m_prefabData;
};

class LayoutUGUIPrefabManager : public Component {
public:
    struct PrefabData {
        std::string m_name;
        bool m_isUpdate = true, m_isTextureUpdate = true;
    };
    // What else is to happen around the making of a template.
    class ProcessEditor : public Component {
    public:
        virtual void PreProcess(SceneObject*, const std::string& /*originPath*/) {}
        virtual void PostProcess(SceneObject*, const std::string& /*originPath*/) {}
    };
    std::vector<Ref<SceneObject>> m_prefabList;
    std::vector<PrefabData> m_prefabData;
    std::shared_ptr<LayoutUGUIPrefabManagerDesc> m_desc;

    static SceneObject* GetCanvas();  // the scene's object "Canvas"
};
