#include "engine/scene/SceneWorld.h"

#include <cxxabi.h>

#include <cstdlib>

SceneWorld& SceneWorld::Get() {
    static auto* world = new SceneWorld;  // outlives every static holder
    return *world;
}

SceneWorld::SceneWorld() { active = scenes.emplace_back(std::make_unique<SceneRoots>()).get(); }

void SceneWorld::Clear() {
    auto end = [](SceneRoots& scene) {
        while (!scene.roots.empty()) Ptr<SceneObject>(scene.roots.back())->Destroy();
    };
    for (size_t i = scenes.size(); i-- > 0;) end(*scenes[i]);
    end(kept);
    end(templates);
    waiting.clear();
    scenes.resize(1);
    active = scenes[0].get();
    active->name.clear();
    making = nullptr;
}

void SceneWorld::AddStep(Component& component) {
    if (component.m_Step >= 0) return;
    auto& list = steps[component.m_Type->order];
    component.m_Step = static_cast<int32_t>(list.size());
    list.push_back(&component);
}

void SceneWorld::RemoveStep(Component& component) {
    if (component.m_Step < 0) return;
    steps[component.m_Type->order][component.m_Step] = nullptr;
    component.m_Step = -1;
}

void SceneWorld::RunSteps(float frameSeconds) {
    for (room = ROOM; !waiting.empty() && room > 0; --room) {
        const Ptr<SceneObject> one = std::move(waiting.back());
        waiting.pop_back();
        for (int32_t i = 0; i < one->ChildCount(); ++i) waiting.emplace_back(one->Child(i));
    }
    // By index: steps may add components (they join in the same frame) and end others.
    for (auto& list : steps) {
        for (size_t i = 0; i < list.size(); ++i) {
            Component* component = list[i];
            if (!component || !component->m_Running) continue;
            if (!component->m_Started) {
                component->m_Started = true;
                if (component->m_Type->starts) Guard(*component, "Start", [&] { component->Start(); });
            }
            if (component->m_Running && component->m_Type->updates)
                Guard(*component, "Update", [&] { component->Update(); });
            if (component->m_Running && component->m_Tasks)
                Guard(*component, "a task", [&] { component->m_Tasks->Update(frameSeconds); });
        }
    }
    for (auto& list : steps)
        for (size_t i = 0; i < list.size(); ++i)
            if (Component* component = list[i])
                if (component->m_Running && component->m_Started && component->m_Type->lateUpdates)
                    Guard(*component, "LateUpdate", [&] { component->LateUpdate(); });
    for (auto& list : steps) {
        int32_t kept_ = 0;
        for (Component* component : list) {
            if (!component) continue;
            auto* type = component->m_Type;
            if (component->m_Started && !type->updates && !type->lateUpdates && !component->m_Tasks) {
                component->m_Step = -1;
                continue;
            }
            component->m_Step = kept_;
            list[kept_++] = component;
        }
        list.resize(kept_);
    }
    room = INT64_MAX;
}

void SceneWorld::Failed(const Component& component, const char* event, const char* what) {
    LogError((component.m_Type ? component.m_Type->name : "a component") + " of \"" + component.ObjectName() +
             "\" failed in " + event + ": " + what);
}

std::string ComponentType::NameOf(const char* mangled) {
    int status = 0;
    char* name = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
    std::string text = name ? name : mangled;
    std::free(name);
    return text;
}
