#pragma once
#include "engine/scene/SceneObject.h"

// Object templates by path ("Scripts/ObjPool"). A template is an object tree that sleeps: its components hold their
// values and never run. It is made on first use, by the function registered for its path or by a source of data.
class TemplateStore {
public:
    using Build = std::function<void(SceneObject& root)>;  // the root is named after the path's last part
    static void Register(const std::string& path, Build build);
    // Asked, in the order added, for paths without a function; answers false when it has none either.
    static void AddSource(std::function<bool(const std::string& path, SceneObject& root)> source);

    static SceneObject* Find(const std::string& path);  // none, and one log line, when there is no such template
    static bool Exists(const std::string& path);
    // Find and Clone in one.
    static SceneObject* Create(const std::string& path, SceneObject* parent = nullptr,
                               const std::function<void(SceneObject&)>& before = {});
    static void Forget(const std::string& path);  // the tree, not the function
    static void ForgetAll();

    // A template of its own, in nobody's list, that lives until it is destroyed.
    static SceneObject* Make(const std::string& name, const Build& build);
    // True while a template is being made: listeners added now belong to it and are copied with it.
    static bool IsBuilding();
};
