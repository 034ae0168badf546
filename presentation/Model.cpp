/*
 * Clones a prefab into a Model and passes the values set on its ModMotion to the animator, once
 * per Update. InitParamList must come before any value is set, since values are addressed by
 * position in that list.
 */
#include "presentation/Model.h"

#include "engine/render/Animator.h"

ModMotion::ModMotion(Model* parent, SceneObject* instance)
    : m_ParentModel(parent), m_ModelInstance(instance), m_Animator(instance->Get<Animator>()) {}

void ModMotion::InitParamList(const std::vector<std::string>& param_list) {
    m_MecanimStatusList.clear();
    for (auto& name : param_list)
        m_MecanimStatusList.emplace_back(static_cast<int32_t>(m_MecanimStatusList.size()), Animator::Hash(name));
}

// Each entry is sent once and then cleared, so a trigger does not fire again in the next frame.
// Entries are cleared without an animator too, so values set meanwhile are lost.
void ModMotion::Update() {
    for (auto& status : m_MecanimStatusList) {
        if (m_Animator && status.ParamType() == MecanimStatus::eParamType::Float)
            m_Animator->SetFloat(status.HashId(), status.FloatParam());
        if (m_Animator && status.ParamType() == MecanimStatus::eParamType::Bool)
            m_Animator->SetTrigger(status.HashId());
        status.SetClear();
    }
}

Model* Model::Create(SceneObject* prefab, const std::string& label) {
    auto* model = Create(prefab, {}, {});
    if (model && !label.empty()) model->SetLabel(label);
    return model;
}
Model* Model::Create(SceneObject* prefab, Vec3 pos, const Quat& rot) {
    if (!prefab) return nullptr;
    auto* object = prefab->Clone();
    object->SetPosition(pos);
    object->SetRotation(rot);
    return object->Add<Model>([&](Model& model) {
        model.m_Prefab = prefab;
        model.m_ModelInstance = object;
        model.m_ModMotion = New<::ModMotion>(&model, object);
    });
}
void Model::Delete(Model* model) {
    if (model && !model->IsDestroyed()) model->Owner()->Destroy();
}

// Create has already filled the members; only a Model added to an object by other means takes its
// own owner as the instance.
void Model::Awake() {
    if (m_ModelInstance) return;
    m_ModelInstance = Owner();
    m_ModMotion = New<::ModMotion>(this, Owner());
}
void Model::Update() {
    if (m_ModMotion) m_ModMotion->Update();
}
