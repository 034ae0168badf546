#pragma once
#include "engine/scene/SceneObject.h"

// What SceneObject, ScenePlayer and TemplateStore keep together.
struct SceneRoots {
    std::string name;
    bool asleep = false;  // its components never run
    std::vector<Ptr<SceneObject>> roots;
};

struct SceneWorld {
    std::vector<std::unique_ptr<SceneRoots>> scenes;
    SceneRoots kept{"(kept)", false, {}}, templates{"(templates)", true, {}};
    SceneRoots* active = nullptr;
    SceneRoots* making = nullptr;                     // top-level objects go here; none = the active scene
    std::vector<Component*> steps[eFrameOrder::NUM];  // with gaps where components ended
    bool shutDown = false;
    // A screen is tens of thousands of objects. When so many have ended in a frame, the memory of further ones waits.
    static constexpr int64_t ROOM = 1500;
    int64_t room = INT64_MAX;  // outside a frame nothing waits
    std::vector<Ptr<SceneObject>> waiting;

    static SceneWorld& Get();
    SceneRoots& ForNew() { return making ? *making : *active; }
    void Clear();
    void AddStep(Component& component);
    void RemoveStep(Component& component);
    void RunSteps(float frameSeconds);

    // A failure is logged with the component's name and goes no further.
    template <class F>
    static void Guard(const Component& component, const char* event, F&& run) {
        try {
            run();
        } catch (const std::exception& error) {
            Failed(component, event, error.what());
        }
    }

private:
    SceneWorld();
    static void Failed(const Component& component, const char* event, const char* what);
};
