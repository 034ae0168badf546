#pragma once
#include "engine/scene/SceneObject.h"

// The loaded scenes and the frame's component steps. A scene is a name and a function that makes its top-level objects.
class ScenePlayer {
public:
    static void Register(const std::string& name, std::function<void()> build);
    static bool IsRegistered(const std::string& name);

    // Takes place at the start of the next frame: everything goes that is not kept over scenes, then the scene is made
    // and is the active one. An unknown name is logged and changes nothing.
    static void Load(const std::string& name);
    static void LoadAdded(const std::string& name);  // beside the others, also in the next frame
    static bool IsLoaded(const std::string& name);
    // The oldest addition of that name, also one that is still to come. Later ones stay: they are somebody else's.
    static void Unload(const std::string& name);
    static const std::string& ActiveScene();  // changes when the load takes place

    // Over all loaded scenes, active objects only, first match: a name, or a path "parent/child".
    static SceneObject* Find(std::string_view nameOrPath);
    template <class T>
    static T* FindFirst(eSearch search = eSearch::ACTIVE) {
        T* found = nullptr;
        for (auto* object : TopLevel())
            if (!found) found = object->GetBelow<T>(search);
        return found;
    }
    template <class T>
    static std::vector<T*> FindAll(eSearch search = eSearch::ACTIVE) {
        std::vector<T*> all;
        for (auto* object : TopLevel())
            for (T* one : object->GetAllBelow<T>(search)) all.push_back(one);
        return all;
    }
    static std::vector<SceneObject*> TopLevel();  // of all loaded scenes, the kept ones last

    // The component steps of one frame, in the order of eFrameOrder; the main loop and tests call it once a frame.
    static void Frame(float frameSeconds);
    static float FrameSeconds();  // of the frame that runs

    static void Pause(bool paused);  // tells every running component
    static bool AskQuit();           // false when a component refuses
    static void Shutdown();          // the end of the run: destroys everything, templates too
    static bool IsShutDown();
    static void Reset();  // the same, and the scenes can be used again: for tests
};
