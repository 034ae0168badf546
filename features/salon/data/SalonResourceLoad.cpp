#include "features/salon/data/SalonResourceLoad.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "presentation/ModSpine.h"

bool SalonHostessDlSpine::Load(int32_t modelId) {
    constexpr int32_t TRIES = 3;
    const bool idle = !ModSpine::IsLoading();
    const std::string name = "spn" + ToTextPadded(modelId, 7);
    m_Spine = ModSpine::CreateFromAssetbundle(name + "_set", name);
    if (!m_Spine && idle) ++m_Failures;
    return m_Spine || m_Failures > TRIES;
}
SceneObject* SalonHostessDlSpine::SpineObject() const { return m_Spine; }

void SalonResourceLoad::LoadStart(const List& list) {
    m_List = list;
    StartTask(Load());
}

Task SalonResourceLoad::Load() {
    m_Loaded = false;
    const auto load = [](auto& entry) {
        auto* hostess = GameParam::GetSalonHostess(entry.first);
        return !hostess || entry.second->Load(hostess->GetParam(ParamSalonHostess::eParam::PICTURE_ID));
    };
    for (auto& entry : m_List) load(entry);  // all downloads begin at once
    for (auto& entry : m_List) {
        while (!load(entry)) co_await NextFrame();
        co_await NextFrame();
    }
    m_Loaded = true;
}

void SalonResourceLoad::OnDestroy() {
    for (auto& [id, model] : m_List) model->m_Spine = nullptr;
}
