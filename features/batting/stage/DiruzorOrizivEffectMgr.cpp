/*
 * Makes effects from the stage's templates by number and sees them off. CreateEffect leaves the
 * end to its caller, who passes the effect to CloseEffect; CreateEffectOneShot attaches the closer
 * at once. The closer destroys the object when its particles are done.
 */
#include "features/batting/stage/DiruzorOrizivEffectMgr.h"

#include <algorithm>

#include "engine/render/ParticleSystem.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"

using Mgr = DiruzorOrizivEffectMgr;

namespace {
// Ends its object when the particles below it have gone.
class DiruzorOrizivEffectCloser : public Component {
public:
    void Awake() override {
        // Gathered once: particle systems that are inactive now are not waited for.
        for (auto* particles : Owner()->GetAllBelow<ParticleSystem>(eSearch::ACTIVE)) m_PtclBuf.push_back(particles);
    }
    void Update() override {
        // A system that is already gone counts as finished, and an effect without any ends at the
        // first update.
        if (std::ranges::none_of(m_PtclBuf, [](auto& particles) { return particles && particles->IsAlive(); }))
            Owner()->Destroy();
    }
    void StopEmit() {
        for (auto& particles : m_PtclBuf)
            if (particles) particles->Stop();
    }

private:
    std::vector<Ref<ParticleSystem>> m_PtclBuf;
};
}  // namespace

SceneObject* Mgr::CreateEffect(int32_t eff_id, Vec3 pos, SceneObject* parent, bool in_world_space) {
    auto* models = DiruzorOrizivMgr::ModelResource();
    if (!models || eff_id < 0 || static_cast<size_t>(eff_id) >= models->m_EffectBuf.size()) return nullptr;
    auto* effect = DiruzorOrizivModelResource::Make(models->m_EffectBuf[static_cast<size_t>(eff_id)],
                                                    parent ? parent : DiruzorOrizivMgr::StageRoot());
    if (!effect) return nullptr;
    // In world space the rotation is cleared; in local space the template's own rotation stays.
    if (in_world_space)
        effect->SetPosition(pos), effect->SetRotation({});
    else
        effect->SetLocalPosition(pos);
    return effect;
}
SceneObject* Mgr::CreateEffectOneShot(int32_t eff_id, Vec3 pos, SceneObject* parent, bool in_world_space) {
    auto* effect = CreateEffect(eff_id, pos, parent, in_world_space);
    if (effect) effect->Add<DiruzorOrizivEffectCloser>();
    return effect;
}
void Mgr::CloseEffect(SceneObject* effect) {
    // StopEmit works on the list that Awake fills, so the closer must be attached first.
    if (effect) effect->Add<DiruzorOrizivEffectCloser>()->StopEmit();
}
void Mgr::CloseEffectAndNull(Ref<SceneObject>& effect, bool off_parent_flag) {
    // The caller's reference is emptied before closing, so a second call does nothing.
    auto* closed = std::exchange(effect, nullptr).Get();
    CloseEffect(closed);
    // Moved to the stage, the effect can play out even if its old parent moves on or goes.
    if (closed && off_parent_flag) closed->SetParent(DiruzorOrizivMgr::StageRoot(), ePlace::KEEP_WORLD);
}
