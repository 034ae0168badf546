#pragma once
#include <memory>

#include "engine/base/Base.h"
#include "engine/base/Task.h"

class SceneObject;
struct ComponentType;

// Where a class of components has its steps within the frame. A class says it with
//     static constexpr int FRAME_ORDER = eFrameOrder::MENU;
// Within one place they run in the order in which they were made, new ones still in the same frame.
ENUM(eFrameOrder, FRAMEWORK_ROOT, SCENE_ROOT, MENU, GAME_ROOT, GAME_UPDATE, SKELETON, OTHER, LAYOUT, FADE, NUM);

// What a canvas looks for while it walks over the objects below it.
ENUM(eCanvasRole, NONE = 0, GRAPHIC = 1, EFFECT = 2, MASK = 4, CANVAS = 8, RECT = 16);

// A part of a scene object: made with object->Add<T>(), held elsewhere as Ref<T>, which is empty from Destroy() on.
// What fails (throws) inside one event is logged with the component's name, and the others go on.
//
// Copying an object copies its components with their copy constructors; every Ref among their members that looks into
// the copied tree then looks into the copy. So name others by Ref, and let no callback of a template capture `this`.
class Component : public Object {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::OTHER;
    static constexpr int CANVAS_ROLE = 0;  // one of eCanvasRole

    SceneObject* Owner() const { return m_Owner; }
    const std::string& ObjectName() const;

    bool IsEnabled() const { return m_Enabled; }  // its own switch
    void SetEnabled(bool enabled);
    bool IsRunning() const { return m_Running; }  // enabled, and its object active in the hierarchy
    void Destroy();                               // this component alone; Owner()->Destroy() ends the whole object

    // Looks on the same object.
    template <class T>
    T* Get() const;

    // Tasks end with the component and rest while it is not running.
    TaskId StartTask(Task task);
    void StopTask(TaskId id);
    void StopAllTasks();

    // A callback that may come late: dropped once the component is destroyed.
    template <class F>
    auto Bind(F function) {
        return [self = Ref<Component>(this), function = std::move(function)](auto&&... arguments) mutable {
            if (self) function(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    // The events, in the order in which they come. An inactive object's components get none until it is activated.
    virtual void Awake() {}     // once, inside the call that adds it to an active object or first activates the object
    virtual void OnEnable() {}  // each time it begins to run
    virtual void Start() {}     // once, before its first Update
    virtual void Update() {}    // once a frame
    virtual void LateUpdate() {}            // once a frame, after every Update
    virtual void OnDisable() {}             // each time it ceases to run, also by being destroyed
    virtual void OnDestroy() {}             // once, if it was ever awake
    virtual void OnPause(bool) {}           // the application goes to the background (true) or comes back
    virtual bool OnQuit() { return true; }  // the application is asked to end; false refuses

protected:
    Component() = default;
    Component(const Component& other) : Object(), m_Enabled(other.m_Enabled) {}
    ~Component() override;

private:
    friend class SceneObject;
    friend class ScenePlayer;
    friend struct SceneWorld;
    friend class Graphic;
    friend struct CanvasWalk;
    void Refresh();
    void End();

    SceneObject* m_Owner = nullptr;
    const ComponentType* m_Type = nullptr;
    std::unique_ptr<TaskList> m_Tasks;
    int32_t m_Step = -1;  // place in the list of steps
    bool m_Enabled = true;
    bool m_Awake = false, m_Running = false, m_Started = false, m_Ended = false;
};

// What is known of a class of components.
struct ComponentType {
    std::string name;
    int order, canvasRole;
    bool updates, lateUpdates, starts;  // whether the class has such a step at all
    Component* (*make)();               // none: it cannot be made without arguments
    Component* (*copy)(const Component&);

    template <class T>
    static const ComponentType& Of() {
        static const ComponentType type = Describe<T>();
        return type;
    }

private:
    static std::string NameOf(const char* mangled);
    // A class that keeps the base's empty step need not be called: its pointer still has the base's type.
    template <class T>
    static ComponentType Describe();
};

#include "engine/scene/SceneObject.h"
