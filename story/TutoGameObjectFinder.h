#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// Waits until an object of that name (or path) is there and stands still; not for ever.
class TutoGameObjectFinderWork {
public:
    ENUM(eMode, CreateWait, StopWait, End);
    static constexpr float CREATE_WAIT_SEC_MAX = 2.5f, STOP_WAIT_SEC_MAX = 2.5f, STOP_DIST = 0.5f;
    static constexpr int32_t STOP_FRM = 3;

    explicit TutoGameObjectFinderWork(std::string name)
        : m_Mode(name.empty() ? eMode::End : eMode::CreateWait), m_GameObjectName(std::move(name)) {}
    bool Exec();  // once a frame; true when it has ended
    bool IsEnd() const { return m_Mode == eMode::End; }
    SceneObject* GetGameObject() const { return m_GameObject; }

    eMode m_Mode;
    std::string m_GameObjectName;
    Ref<SceneObject> m_GameObject;
    Vec3 m_GameObjectPos;
    int32_t m_StopCnt = 0;
    float m_WaitSec = 0;
};

// The same as an object of its own, which tells what it found (or none) and is gone.
class TutoGameObjectFinder : public Component {
public:
    using Callback = std::function<void(SceneObject*)>;
    static TutoGameObjectFinder* Create(const std::string& gameobject_name, Callback p_func);
    // In the space of the nearest canvas; (0, 0) without one.
    static Vec2 GetCanvasLocalPos(const SceneObject* p_obj);
    // Makes a script's position one beside the object.
    static void ConvertScriptPosParam(const SceneObject* p_base_obj, std::string& param_xx, std::string& param_yy);
    void Update() override;

    std::optional<TutoGameObjectFinderWork> m_Finder;
    Callback m_Callback;
};
