#include "battle/model/BtlModelCharaMain.h"

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/sys/SystemConst.h"
#include "framework/util/UtilMath.h"
#include "presentation/ModSpine.h"

namespace {
using Step = BtlCalcMain::eStepMain;
using Data = BtlCalcUnitData;
constexpr float TARGET_STAY_SEC = 1;
// By number of camera: on screens of 16:9, of 4:3, and wider ones.
constexpr Vec3 CAMERA_POS[][3] = {
    {{1000, 0, 0}, {998, 0, 0}, {999.5f, 0, 0}},         {{1100, 0, 0}, {1099.5f, 0, 0}, {1100, 0, 0}},
    {{1200, 0, 0}, {1200, 0, 0}, {1200, 0, 0}},          {{1300, 0, 0}, {1300.5f, 0, 0}, {1300, 0, 0}},
    {{1400, 0, 0}, {1402.5f, 0, 0}, {1401, 0, 0}},       {{2000, 500, 0}, {2000, 500, 0}, {2000, 500, 0}},
    {{2000, 1000, 0}, {2000, 1000, 0}, {2000, 1000, 0}}, {{2000, 0, 0}, {2000, 0, -5}, {2000, 0, -5}}};
constexpr Vec3 MAIN_CAMERA_POS[]{{0, 1001, -10}, {0, 1001, -13.5f}};
}  // namespace

BtlModelCharaMain::BtlModelCharaMain(BtlCalcMain& calcMain) : m_CalcMain(calcMain) {
    for (int32_t team = 0; team < 2; team++)
        for (int32_t pos = 0; pos < 5; pos++) m_CharaUnit[team][pos] = New<BtlModelCharaUnit>(*this, team, pos);
    for (int32_t id = 0; id < MODEL_NUM; id++) m_CharaOne[id] = New<BtlModelCharaOne>(calcMain, id);
    InitCameras();
}

void BtlModelCharaMain::InitCameras() {
    using Mask = SystemConst::LayerMask;
    auto* object = ScenePlayer::Find("Main Camera");
    m_ObjMainCamera = object ? object->Get<Camera>() : nullptr;
    if (m_ObjMainCamera) {
        Vec3 pos;
        UtilReso::ConvPosAspect(pos, MAIN_CAMERA_POS[0], MAIN_CAMERA_POS[1]);
        object->SetLocalPosition(pos);
        m_ObjMainCamera->m_Orthographic = true;
    }
    for (int32_t no = 0; no < RENDER_CAMERA_NUM; no++) {
        auto* made = SceneObject::Create("SpineBtlCamera" + std::to_string(no));
        made->SetLocalPosition(CAMERA_POS[no][0]);
        bool attack = no == RENDER_CAMERA_ATTACK_NO;
        m_ObjRenderCamera[no] = made->Add<Camera>([&](Camera& camera) {
            camera.m_Clear = eCameraClear::DEPTH;
            camera.m_CullingMask = attack ? Mask::UserSpine : Mask::UserRtSpine;
            camera.m_Depth = -999;
            if (no == RENDER_CAMERA_SKILL_ATK_NO) camera.m_BackgroundColor = {1, 1, 1, 0};
        });
        if (!attack) made->SetActive(false);
    }
    ResetAttackCamera();
}

void BtlModelCharaMain::SetRelease() {
    for (auto& one : m_CharaOne) one->SetRelease();
    if (auto* textures = RenderTextureMan::Instance())
        for (int32_t pos : {0, 1, 2, 3, 4, RENDER_CAMERA_SKILL_ATK_NO}) textures->DisableDrawRect(GetRtType(pos));
}

// --- Cameras

RenderTextureMan::TYPE BtlModelCharaMain::GetRtType(int32_t unitPos) {
    using Type = RenderTextureMan::TYPE;
    if (unitPos == RENDER_CAMERA_SKILL_ATK_NO) return Type::BATTLE_SKILL;
    return static_cast<Type>(Type::BATTLE_CARD0 + (unitPos >= 0 && unitPos <= 4 ? unitPos : 0));
}
void BtlModelCharaMain::SetSpineRenderTexture(RawImageEx* image, int32_t unitPos, bool /*large*/) {
    if (auto* textures = RenderTextureMan::Instance()) textures->PasteRenderTexture(image, GetRtType(unitPos));
}
void BtlModelCharaMain::SetMainCameraActive(bool active) {
    if (m_ObjMainCamera) m_ObjMainCamera->Owner()->SetActive(active);
}
void BtlModelCharaMain::SetSkillRenderCameraUse(bool use) {
    if (AttackCamera()) AttackCamera()->SetEnabled(use);
}
void BtlModelCharaMain::ResetAttackCamera() {
    if (!AttackCamera()) return;
    AttackCamera()->m_Depth = CAMERA_DEPTH_ATTACK_CAM;
    AttackCamera()->m_Orthographic = true;
    SetSkillRenderCameraUse(false);
}
void BtlModelCharaMain::SetAttackRenderCameraPos(int32_t unitPos) {
    if (!AttackCamera()) return;
    auto point = [&](size_t shape) {
        const Vec3& stage = CAMERA_POS[RENDER_CAMERA_ATTACK_NO][shape];
        return Vec3{CAMERA_POS[unitPos][shape].x, stage.y, stage.z};
    };
    Vec3 pos;
    UtilReso::ConvPosAspect(pos, point(0), point(1), point(2));
    AttackCamera()->Owner()->SetLocalPosition(pos);
}
void BtlModelCharaMain::PlaceCamera(int32_t camera, int32_t row) {
    Vec3 pos;
    UtilReso::ConvPosAspect(pos, CAMERA_POS[row][0], CAMERA_POS[row][1]);
    if (m_ObjRenderCamera[camera]) m_ObjRenderCamera[camera]->Owner()->SetLocalPosition(pos);
}
void BtlModelCharaMain::SetSkillAtkRenderCameraPos() {
    PlaceCamera(RENDER_CAMERA_SKILL_ATK_NO, RENDER_CAMERA_SKILL_ATK_NO);
}
void BtlModelCharaMain::SetMvpRenderCameraPos() {
    PlaceCamera(RENDER_CAMERA_ATTACK_NO, RENDER_CAMERA_MVP_NO);
    SetSkillRenderCameraUse(true);
}

// --- Frame by frame

void BtlModelCharaMain::ContMain() {
    switch (m_CalcMain.m_StepMain) {
        case Step::CONT_RESULT_MAIN:
            if (m_CalcMain.m_CntStepMain == 0) SpinePool::Prefab::Regulate();
            break;
        case Step::WAVE_FINISH:
            for (auto& unit : m_CharaUnit[1]) unit->ContWaveFinish();
            break;
        case Step::INIT_WAVE_LOAD:
            if (ContInitWave()) m_CalcMain.m_UnitModelLoadFg = true;
            break;
        default:
            break;
    }
    if (m_CalcMain.m_UnitModelLoadFg) {
        ContEnemyTargetUpdate();
        for (auto& team : m_CharaUnit)
            for (auto& unit : team) unit->ContMain();
    }
    ModSpine::SetRootAnimSpeed(1);
}

bool BtlModelCharaMain::ContInitWave() {
    if (m_CalcMain.m_CntStepMain == 0) m_StepInit = eStepInit::START;
    if (m_StepInit == eStepInit::START) {
        ChkInitWaveData();
        m_StepInit = eStepInit::WAIT_INIT;
        return false;
    }
    if (m_StepInit == eStepInit::WAIT_INIT) {
        bool ready = true;
        for (int32_t team = 0; team < 2; team++)
            for (auto& unit : m_CharaUnit[team]) {
                if (unit->m_ModelId < 0 || !unit->m_CharaOne) continue;
                bool boss = unit->Unit().m_BossFg && m_CalcMain.GetBattleKind() == eBattleKind::PvP;
                if (unit->m_CharaOne->ContLoadAndInitMain(unit->m_ModelId, unit->m_ModelType, team, boss)) continue;
                ready = false;
                break;
            }
        if (ready) {
            SpinePool::Prefab::Regulate();
            m_StepInit = eStepInit::COMPLETE;
        }
        return false;
    }
    for (auto& team : m_CharaUnit)
        for (auto& unit : team) unit->InitWaveStart(false);
    return true;
}

void BtlModelCharaMain::InitPlayerModels(int32_t& next) {
    bool first = m_CalcMain.m_BattleMain->m_Setting->m_WaveNo == 1;
    for (auto& unit : m_CharaUnit[0]) {
        const auto* data = unit->Unit().m_UnitData;
        if (first) {
            unit->m_ModelId = data ? data->GetSpineNo() : -1;
            unit->SetCharaOneAdress(data ? m_CharaOne[next].Get() : nullptr);
        }
        if (data) next++;
    }
}

// The player's models come first and stay for all waves. An enemy who stood there in the wave before stands there
// again; the others take places that nobody needs any more.
void BtlModelCharaMain::ChkInitWaveData() {
    int32_t first = 0;
    InitPlayerModels(first);
    std::array<bool, MODEL_NUM> used{};
    for (auto& unit : m_CharaUnit[1]) {
        unit->m_ModelId = -1;
        unit->m_ModelType = 0;
        unit->SetCharaOneAdress(nullptr);
        const auto* data = unit->Unit().m_UnitData;
        if (!data) continue;
        int32_t id = data->GetSpineNo(), type = data->GetParam(Data::TYPE, true);
        if (m_CalcMain.GetBattleKind() == eBattleKind::GVG) {
            if (data->GetParam(Data::HP, true) - data->m_HpMinus < 1) continue;
            if (unit->m_UnitPos == 0 && GameBattle::m_GvGFakeAppearanceID >= 0) {
                const auto* shown = GameParam::GetCharaFromDataIdOrNull(GameBattle::m_GvGFakeAppearanceID);
                id = shown ? shown->GetSpineNo() : 0;
                type = shown ? shown->GetParam(ParamChara::TYPE) : 0;
            }
        }
        if (id < 0) continue;
        unit->m_ModelId = id;
        unit->m_ModelType = type;
    }
    auto take = [&](BtlModelCharaUnit& unit, auto fits) {
        for (int32_t no = first; no < MODEL_NUM; no++) {
            if (used[no] || !fits(*m_CharaOne[no])) continue;
            used[no] = true;
            return unit.SetCharaOneAdress(m_CharaOne[no]);
        }
    };
    for (auto& unit : m_CharaUnit[1])
        if (unit->m_ModelId >= 0)
            take(*unit, [&](auto& one) {
                return one.m_EnemySide && one.m_ModelId == unit->m_ModelId && one.m_ModelType == unit->m_ModelType;
            });
    for (int32_t no = first; no < MODEL_NUM; no++)
        if (!used[no]) m_CharaOne[no]->SetRelease();
    for (auto& unit : m_CharaUnit[1])
        if (unit->m_ModelId >= 0 && !unit->m_CharaOne) take(*unit, [](auto&) { return true; });
}

// The mark stays for a moment on who has just fallen.
void BtlModelCharaMain::ContEnemyTargetUpdate() {
    const auto& battle = *m_CalcMain.m_BattleMain;
    int32_t &now = m_EnemyTargetUnitPos, &old = m_EnemyTargetUnitPosOld;
    if (now >= 0) old = now;
    if (battle.m_CntWinSlowMotion >= 0) {
        now = old;
    } else if (battle.m_BtlItemCutinAllRange) {
        now = -1;
    } else if (battle.m_TargetUnitPos[0] != now && m_CalcMain.m_WaveIntervalBgFg) {
        if (old >= 0) {
            const auto& unit = battle.Unit(1, old);
            bool falls = unit.m_UnitStatReq == BtlCalcDefine::eUnitStat::DEAD &&
                         unit.m_UnitStat != BtlCalcDefine::eUnitStat::DEAD;
            if (falls || (unit.IsDead() && unit.m_SecUnitStat < TARGET_STAY_SEC)) {
                now = old;
                return;
            }
        }
        now = battle.m_TargetUnitPos[0];
    }
}
