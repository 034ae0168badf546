#pragma once
#include <map>

#include "engine/scene/Component.h"

// The template of one skeletal model, once it is there.
struct SalonHostessDlSpine : Object {
    // Asked once a frame: true when it is there, or is not to be had.
    bool Load(int32_t modelId);
    SceneObject* SpineObject() const;

    Ref<SceneObject> m_Spine;

private:
    int32_t m_Failures = 0;
};

// Loads the models of all hostesses, so that the top screen can show them without waiting.
class SalonResourceLoad : public Component {
public:
    using List = std::map<int32_t, Ptr<SalonHostessDlSpine>>;  // by the hostess's id
    void LoadStart(const List& list);
    bool IsLoaded() const { return m_Loaded; }
    void OnDestroy() override;

private:
    Task Load();
    List m_List;
    bool m_Loaded = false;
};
