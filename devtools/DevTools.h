#pragma once
#include "engine/scene/SceneObject.h"

// What developer builds add to the game: F1 opens and closes the developers' menu at home, and leads from anywhere else
// to the scene "Debug", which lists the scenes below.
class DevTools {
public:
    struct Scene {
        std::string name, title;
    };
    static void AddCommands();  // of play scripts, before one is read
    static void Start();        // once, before the first scene

    // The root of type T stands beside a camera with a plain ground. Without a title the list leaves it out.
    template <class T>
    static void AddScene(const std::string& name, const std::string& title = {}) {
        AddScene(name, title, [name] { MakeRoot(name)->Add<T>(); });
    }
    static void AddScene(const std::string& name, const std::string& title, std::function<void()> build);
    static const std::vector<Scene>& Scenes();

private:
    static void ListScene(const std::string& name, const std::string& title);
    static SceneObject* MakeRoot(const std::string& name);
};

// The scenes of each folder.
void AddToolScenes();
void AddTestScenes();
void AddSampleScenes();
