/*
 * Declares a character moved by an animator, and the small buffer between game code and that
 * animator. Callers name the parameters once with InitParamList and then set them by index through
 * SetParamFlag; Model::Update lets ModMotion hand them over. Setting one parameter twice within a
 * frame keeps only the last value, as there is one entry for each.
 */
#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Animator;
class Model;

// A value or a trigger for an animator, kept until the next frame.
class MecanimStatus {
public:
    ENUM(eParamType, None, Bool, Float, Num);
    MecanimStatus() = default;
    // A fresh entry is of type Num, which is neither Bool nor Float, so nothing is sent for it
    // until a value has been set.
    MecanimStatus(int32_t id, int32_t hash_id) : mId(id), mHashId(hash_id), mParamType(eParamType::Num) {}
    void SetClear() { mParamType = eParamType::None; }
    void SetParamFlag(bool fg1) { mParamType = eParamType::Bool, mBoolFg = fg1; }
    void SetParamFlag(float param) { mParamType = eParamType::Float, mFloatParam = param; }
    int32_t HashId() const { return mHashId; }
    eParamType ParamType() const { return mParamType; }
    float FloatParam() const { return mFloatParam; }
    bool BoolFg() const { return mBoolFg; }

private:
    int32_t mId = -1, mHashId = -1;
    eParamType mParamType = eParamType::None;
    float mFloatParam = 0;
    bool mBoolFg = false;
};

// Hands the values that were set to its model's animator, once a frame.
class ModMotion : public Object {
public:
    ModMotion(Model* parent, SceneObject* instance);
    void InitParamList(const std::vector<std::string>& param_list);
    void SetParamFlag(int32_t item_no, bool fg1) { Set(item_no, fg1); }
    void SetParamFlag(int32_t item_no, float param) { Set(item_no, param); }
    void Update();

private:
    // An index outside the list is ignored, and before InitParamList that means all of them. The
    // argument's type picks the overload: a bool makes a trigger, a float a value.
    void Set(int32_t item_no, auto value) {
        if (item_no >= 0 && item_no < static_cast<int32_t>(m_MecanimStatusList.size()))
            m_MecanimStatusList[item_no].SetParamFlag(value);
    }
    Ref<Model> m_ParentModel;
    Ref<SceneObject> m_ModelInstance;
    Ref<Animator> m_Animator;
    std::vector<MecanimStatus> m_MecanimStatusList;
};

// A model that an animator moves.
class Model : public Component {
public:
    // The clone is put at the zero position with a default rotation, whatever the prefab has. A
    // null prefab gives null.
    static Model* Create(SceneObject* prefab, const std::string& label = {});
    static Model* Create(SceneObject* prefab, Vec3 pos, const Quat& rot);
    // Destroys the whole cloned object, not just this component. Null and destroyed models are
    // skipped.
    static void Delete(Model* model);

    PROPERTY(Ptr<::ModMotion>, ModMotion, m_ModMotion)
    PROPERTY(const std::string&, Label, m_Label)
    SceneObject* Prefab() const { return m_Prefab; }
    // The accessors from here on use m_ModelInstance unchecked, so they need a model that came
    // from Create or has been through Awake.
    Vec3 Position() const { return m_ModelInstance->Position(); }
    void SetPosition(Vec3 position) { m_ModelInstance->SetPosition(position); }
    Vec3 LocalPosition() const { return m_ModelInstance->LocalPosition(); }
    void SetLocalPosition(Vec3 position) { m_ModelInstance->SetLocalPosition(position); }
    Quat Rotation() const { return m_ModelInstance->Rotation(); }
    void SetRotation(const Quat& rotation) { m_ModelInstance->SetRotation(rotation); }
    Vec3 RotationXYZ() const { return Rotation().EulerDegrees(); }
    void SetRotationXYZ(Vec3 degrees) { SetRotation(Quat::Euler(degrees)); }
    Vec3 LocalScale() const { return m_ModelInstance->LocalScale(); }
    void SetLocalScale(Vec3 scale) { m_ModelInstance->SetLocalScale(scale); }
    void SetLayer(int32_t layer) { SetLayer(m_ModelInstance, layer); }
    static void SetLayer(SceneObject* object, int32_t layer) { object->SetLayerBelow(layer); }

    void Awake() override;
    void Update() override;

private:
    Ptr<::ModMotion> m_ModMotion;
    Ref<SceneObject> m_Prefab, m_ModelInstance;
    std::string m_Label;
};
