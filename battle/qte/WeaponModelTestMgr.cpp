#include "battle/qte/WeaponModelTestMgr.h"

#include "assets/ComAssetBundle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/qte/WeaponModelTestAttack.h"
#include "battle/scene/SceneBtl.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemConst.h"
#include "presentation/EffectManager.h"

namespace {
using Mgr = WeaponModelTestMgr;
using Weapon = Mgr::eWeapon;
constexpr char BUNDLE[] = "mdl_btl_weapon";

struct WeaponRow {
    bool moves;  // begins before its target
    float startup, cancel;
    bool blade;
};
constexpr WeaponRow WEAPONS[Weapon::Max]{
    {true, 0.4f, 0.7f, false}, {true, 0.1f, 0.2f, true},   {true, 0, 0.1f, false},    {true, 0.4f, 0.7f, false},
    {true, 0.1f, 0.3f, true},  {false, 0.1f, 0.2f, false}, {true, 0.4f, 0.7f, false}, {true, 0, 0.1f, false},
    {true, 0.3f, 0.7f, true},  {false, 0.5f, 0.6f, false},
};
constexpr float s_TargetPosOffsetXBuf[]{0.2f, -0.1f, 0.3f, -0.3f, 0.7f},
    s_TargetPosOffsetXBuf_Sword[]{0.7f, 0.5f, 0.9f, 0.1f, 1.3f};

struct sSkillConvInfo {
    int32_t m_SkillId, m_WeaponId;
};
constexpr sSkillConvInfo s_SkillConvTbl[]{
    {10002, Weapon::GolfIron}, {10004, Weapon::Bicycle},    {10010, Weapon::ShotGun},     {10012, Weapon::SignBoard},
    {10013, Weapon::Gun},      {10014, Weapon::Sword},      {10020, Weapon::Sword},       {10021, Weapon::Salt},
    {10022, Weapon::TrashBox}, {10023, Weapon::MachineGun}, {10024, Weapon::ClothesIron}, {10033, Weapon::TrashBox}};

const WeaponRow* RowOf(int32_t weapon) { return weapon >= 0 && weapon < Weapon::Max ? &WEAPONS[weapon] : nullptr; }
SceneObject* At(const std::vector<Ref<SceneObject>>& list, int32_t index) {
    return index >= 0 && index < static_cast<int32_t>(list.size()) ? list[index] : nullptr;
}

// The bundle's root has the parts "models" and "effects"; what lies below them are the templates.
std::vector<Ref<SceneObject>> TemplatesBelow(SceneObject& root, std::string_view part) {
    std::vector<Ref<SceneObject>> list;
    for (int32_t i = 0; i < root.ChildCount(); i++)
        for (int32_t k = 0; root.Child(i)->Name() == part && k < root.Child(i)->ChildCount(); k++)
            list.emplace_back(root.Child(i)->Child(k));
    return list;
}
}  // namespace

void Mgr::Initialize() {
    if (!s_Inst) SceneObject::Create("WeaponModelTestMgr")->Add<Mgr>();
}
void Mgr::FinalizeEx() {
    if (s_Inst) s_Inst->Owner()->Destroy();
}

void Mgr::Awake() {
    if (s_Inst) return Owner()->Destroy();
    s_Inst = this;
    m_Attack = SceneObject::Create("WeaponAttack", Owner())->Add<WeaponModelTestAttack>();
}
void Mgr::OnDestroy() {
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
    if (s_Inst == this) s_Inst = nullptr;
}

void Mgr::Update() {
    if (m_Mode == eMode::Init) {
        m_Mode = eMode::LoadWait;
        m_Handle = ComAssetBundle::Load(BUNDLE, BUNDLE, Bind([this](const Asset& asset) { m_Asb = asset.Template(); }));
    } else if (m_Mode == eMode::LoadWait && m_Asb) {
        auto* made = m_Asb->Clone(Owner());
        m_Res = made->GetOrAdd<WeaponModelTestRes>();
        m_Res->m_ModelPrefabList = TemplatesBelow(*made, "models");
        m_Res->m_EffectPrefabList = TemplatesBelow(*made, "effects");
        m_Mode = eMode::Exec;
    }
}

// --- Of the fight's screen

void Mgr::WeaponStart(int32_t skill_id, float spd_rate) {
    if (!s_Inst) return;
    s_Inst->m_Attack->Init(ConvSkillId(skill_id));
    s_Inst->m_Attack->SetSpeedRate(spd_rate);
}
void Mgr::WeaponAttack(int32_t target_pos) {
    if (s_Inst) s_Inst->m_Attack->Attack(target_pos);
}
void Mgr::WeaponEnd() {
    if (s_Inst) s_Inst->m_Attack->End();
}
bool Mgr::IsAttackActive() { return !s_Inst || s_Inst->m_Attack->IsAttackActive(); }
bool Mgr::IsAttackCancel() { return !s_Inst || s_Inst->m_Attack->IsAttackCancel(); }
void Mgr::WeaponPlayEffect() {
    if (s_Inst) s_Inst->m_Attack->PlayEffect();
}

// --- What belongs to each weapon

SceneObject* Mgr::GetModelPrefab(int32_t weapon_id) {
    return s_Inst && s_Inst->m_Res ? At(s_Inst->m_Res->m_ModelPrefabList, weapon_id) : nullptr;
}
SceneObject* Mgr::GetEffectPrefab(int32_t effect_id) {
    return s_Inst && s_Inst->m_Res ? At(s_Inst->m_Res->m_EffectPrefabList, effect_id) : nullptr;
}
bool Mgr::GetStartPosMoveFlag(int32_t weapon_id) { return RowOf(weapon_id) && RowOf(weapon_id)->moves; }
float Mgr::GetTargetPosOffsetX(int32_t weapon_id, int32_t target_pos) {
    if (target_pos < 0 || target_pos >= static_cast<int32_t>(std::size(s_TargetPosOffsetXBuf))) return 0;
    const bool blade = RowOf(weapon_id) && RowOf(weapon_id)->blade;
    return (blade ? s_TargetPosOffsetXBuf_Sword : s_TargetPosOffsetXBuf)[target_pos];
}
float Mgr::GetAttackStartupSec(int32_t weapon_id) { return RowOf(weapon_id) ? RowOf(weapon_id)->startup : 0; }
float Mgr::GetAttackCancelSec(int32_t weapon_id) { return RowOf(weapon_id) ? RowOf(weapon_id)->cancel : 0; }

int32_t Mgr::ConvSkillId(int32_t skill_id) {
    const auto* row = std::ranges::find(s_SkillConvTbl, skill_id, &sSkillConvInfo::m_SkillId);
    return row != std::end(s_SkillConvTbl) ? row->m_WeaponId : Weapon::Max;
}

// --- Places

Vec3 Mgr::GetEffectPos(int32_t target_pos, float zz) {
    auto* calc = SceneBtl::CalcMain();
    if (!calc || target_pos < 0 || target_pos >= BtlCalcDefine::UNIT_NUM) return {0, 0, 20};
    const auto& at = calc->m_BattleMain->Unit(1, target_pos).m_EffectBasePos;
    Vec3 pos;
    EffectManager::ConvFromCanvasToEffectPos(pos.x, pos.y, pos.z, at[0], at[1]);
    const float rate = zz / (pos.z > 0 ? pos.z : 1);
    return {pos.x * rate, pos.y * rate, zz};
}
int32_t Mgr::GetModelLayer() { return SystemConst::Layer::UserSprite; }

SceneObject* Mgr::GetModelRoot() {
    if (!s_Inst) return nullptr;
    if (!s_Inst->m_ModelRoot) {
        s_Inst->m_ModelRoot = SceneObject::Create("ModelRoot", s_Inst->Owner());
        if (auto* camera = ScenePlayer::Find("UguiCamera")) {
            s_Inst->m_ModelRoot->SetPosition(camera->Position());
            s_Inst->m_ModelRoot->SetRotation(camera->Rotation());
            s_Inst->m_ModelRoot->SetLocalScale(camera->LocalScale());
        }
    }
    return s_Inst->m_ModelRoot;
}
