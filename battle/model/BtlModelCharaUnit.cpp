#include "battle/model/BtlModelCharaUnit.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/menu/BtlResultSteps.h"
#include "battle/model/BtlModelCharaMain.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "engine/render/Camera.h"
#include "game/GameUpdate.h"
#include "presentation/SpineDispSetting.h"
#include "ui/GameUiSpine.h"

namespace {
using One = BtlModelCharaOne;
using Anime = One::eCharaAnimeType;
using Step = BtlCalcMain::eStepMain;
using Win = BtlResultLogoWinTypes;
using Data = BtlCalcUnitData;
using Place = BtlModelCharaUnit::ePlUnitPosType;
constexpr float GREY = 0.3f, CAMERA_SHAKE = 0.02f, MODEL_Z = 10, TARGET_Z = 5, CARD_SCALE = 5, TARGET_SCALE = 1.1f;

struct EnemyPlace {
    const char *rear, *front;
    float scale, shift;
    int32_t order, subOrder;
};
constexpr EnemyPlace ENEMY_PLACES[]{{"btl_enemy_b3", "btl_enemy_f3", 1.15f, 0, -2, 101},
                                    {"btl_enemy_b2", "btl_enemy_f2", 1.25f, 0.1f, -3, 102},
                                    {"btl_enemy_b4", "btl_enemy_f4", 1.25f, -0.1f, -3, 102},
                                    {"btl_enemy_b1", "btl_enemy_f1", 1.35f, 0, -4, 103},
                                    {"btl_enemy_b5", "btl_enemy_f5", 1.35f, 0, -4, 103}};
constexpr float STAGE_X[]{993.7f, 1097.35f, 1200, 1302.65f, 1406.3f};
}  // namespace

BtlModelCharaUnit::BtlModelCharaUnit(BtlModelCharaMain& charaMain, int32_t teamNo, int32_t unitPos)
    : m_CharaMain(charaMain), m_TeamNo(teamNo), m_UnitPos(unitPos) {
    auto* textures = RenderTextureMan::Instance();
    if (IsEnemy() || !textures) return;
    m_RtPos = textures->EnableDrawRect(BtlModelCharaMain::GetRtType(unitPos));
    m_RtSkillPos = textures->EnableDrawRect(RenderTextureMan::TYPE::BATTLE_SKILL);
}

BtlCalcMain& BtlModelCharaUnit::Calc() const { return m_CharaMain.m_CalcMain; }
BtlCalcBattleMain& BtlModelCharaUnit::Battle() const { return *Calc().m_BattleMain; }
BtlCalcUnitMain& BtlModelCharaUnit::Unit() const { return Battle().Unit(m_TeamNo, m_UnitPos); }
float BtlModelCharaUnit::BattleSec() const { return Battle().m_BattleSpeedSec; }
bool BtlModelCharaUnit::IsDamaged() const { return Unit().HpPer() <= DAMAGE_SKIN_HP_PER; }

void BtlModelCharaUnit::SetCharaOneAdress(BtlModelCharaOne* one) {
    m_CharaOne = one;
    if (one) one->m_EnemySide = IsEnemy();
}

// --- Waves

void BtlModelCharaUnit::InitWaveStart(bool free) {
    if (free) m_CharaOne = nullptr;
    if (!m_CharaOne) return;
    auto& one = *m_CharaOne;
    const auto* data = Unit().m_UnitData;
    m_AnimeType = eAnimeType::NONE;
    if (!Unit().m_UnitAliveFg) {
        if (!data)
            m_CharaOne = nullptr;
        else if (!IsEnemy())
            SetPlayerPos(Place::FACE);
        return;
    }
    one.m_Gender = data->GetParam(Data::GENDER, false);
    one.InitStart();
    m_ColorReq = {1, 1, 1};
    m_AlphaReq = 1;
    m_PosNo = 0;
    m_Provocation = m_BossWait2 = {};
    if (IsEnemy()) {
        SetEnemyBaseUnitPosCard();
        SetEnemyBaseSubUnitPos();
        one.SetPos(m_BaseBack.pos);
        one.m_ModSubPos = m_BaseSub.pos;
        one.m_ModRot = m_BaseBack.rot;
        one.m_ModSubRot = m_BaseSub.rot;
        one.SetScale(m_BaseBack.scale);
        one.SetSubScale(m_BaseSub.scale);
        one.SetAnimeSpeed(m_BaseMotSpeed);
        one.SetLayer(One::SET_LAYER_UNDER);
        one.SetOrderInLayer(ENEMY_PLACES[m_UnitPos].order, ENEMY_PLACES[m_UnitPos].subOrder);
        using Type = GameParam::eSpineOtherType;
        using Item = GameParam::eSpineOtherItem;
        if (auto row = GameParam::GetSpineOtherTypeData(Type::ENEMY_PROV, m_ModelId))
            m_Provocation = {row[Item::VALUE3], row[Item::VALUE1], row[Item::VALUE2]};
        if (auto row = GameParam::GetSpineOtherTypeData(Type::BOSS_WAIT_SP, m_ModelId))
            m_BossWait2 = {row[Item::VALUE1], row[Item::VALUE1], row[Item::VALUE2]};
    } else {
        SetPlayerBaseUnitPos();
        SetPlayerPos(Place::FACE);
    }
    one.SetColor(1, 1, 1);
    one.SetAlpha(1);
    one.SetActiveFg(true);
    one.SetSkinType(Anime::WAIT, IsDamaged(), -1, true);
    one.SetBoneAngleAdd(0, 0);
    m_DamageVibOffset = {};
    m_BoneAddRotBase = m_BoneAddRotNow = {};
    m_SecAnimeType = m_SecMotionWait = m_EnemyDamageOffsetY = 0;
    m_WaitChargeFg = m_WaitPiyoFg = m_ParalysisMotStopFg = false;
    m_StepAtkAnime = eStepAtkAnime::NONE;
    m_StepDeadAnime = eStepDeadAnime::NONE;
    m_StepDamageAnime = m_StepDamageAnimeReq = eStepDamageAnime::NONE;
    m_StepParalysis = eStepParalysis::NONE;
}

void BtlModelCharaUnit::ContWaveFinish() {
    if (IsEnemy() && m_CharaOne) m_CharaOne->SetActiveFg(false);
}

// --- Frame by frame

void BtlModelCharaUnit::ContMain() {
    if (!m_CharaOne) return;
    auto& calc = Calc();
    auto& one = *m_CharaOne;
    m_EnemyDamageOffsetY = 0;
    const bool result = calc.m_StepMain == Step::CONT_RESULT_MAIN, cutin = calc.m_CntSkillCutin >= 0;
    if (calc.m_StepMain == Step::FINISH_ALL) {
        if (calc.GetBattleKind() == eBattleKind::TOWER && IsEnemy()) {
            Battle().m_ImpossibleTargetUnitFg[1][m_UnitPos] = false;
            one.SetImpossibleTarget(false);
            one.SetActiveFg(false);
        }
    } else if (result) {
        if (!ContResultStep()) return;
    } else if (cutin) {
        ContSkillCutinUpdate();
    } else {
        if (m_SkillCutinFg) ContSkillCutinFinish();
        if (IsEnemy()) ContEnemyTargetUpdate(-1);
        ContAnimeUpdate();
        SetOffset(true);
    }
    ContColor();
    if (Battle().m_CntWinSlowMotion >= 0) one.SetAnimeSpeed(Battle().m_BattleSpeedRate);
    using State = eAbnormalStateType;
    constexpr int32_t HURTS = 1 << State::BLEEDING | 1 << State::BRUISE | 1 << State::FRACTURE;
    one.TestSetDoTColor(Unit().m_UnitAliveFg && !result && !cutin && (Unit().m_AbnormalState & HURTS));
    one.ContMain();
    Vec3 pos = one.GetModelPos();
    Unit().m_SpineModelPos = {pos.x, pos.y, pos.z};
}

bool BtlModelCharaUnit::ContResultStep() {
    int32_t logo = Calc().m_ResultLogoWinStepMain;
    bool drama = logo >= Win::eStepMain::INIT_DRAMA && logo <= Win::eStepMain::FINISH_DRAMA;
    if (drama || (IsEnemy() && logo > 0 && Calc().GetBattleKind() == eBattleKind::PvP)) {
        m_CharaOne->SetActiveFg(false);
        return false;
    }
    ContAnimeUpdate();
    ContResultMain();
    if (IsEnemy()) SetOffset(false);
    return true;
}

void BtlModelCharaUnit::SetOffset(bool fights) {
    Vec3 offset = fights ? m_DamageShake.ShakeData() : Vec3();
    if (IsEnemy()) {
        offset = offset + m_DamageVibOffset + Vec3{0, m_EnemyDamageOffsetY, 0};
        if (fights) offset = offset + Calc().m_Shake.ShakeData() * CAMERA_SHAKE;
    }
    m_CharaOne->m_ModOffsetPos = offset;
}

void BtlModelCharaUnit::ContColor() {
    auto& one = *m_CharaOne;
    auto& unit = Unit();
    Vec3 color = m_ColorReq;
    float alpha = m_AlphaReq;
    if (Calc().m_StepMain == Step::CONT_RESULT_MAIN && Calc().m_StepMvp != Win::eStepMvp::NONE) {
        color = {1, 1, 1};
        alpha = IsEnemy() ? 0 : 1;
    } else if (unit.m_GuardBossHideFg) {
        color = {GREY, GREY, GREY};
    } else if (!IsEnemy() && !unit.m_UnitAliveFg) {
        color = {GREY, GREY, GREY};
        one.SetAnimeSpeed(0);
    } else if (m_AnimeType == eAnimeType::APPARENT_DEATH) {
        color = {GREY, GREY, GREY};
        if (unit.m_TeamMain->m_AliveUnitNum == 1) alpha = 0;
    }
    one.SetColor(color.x, color.y, color.z);
    one.SetAlpha(alpha);
}

// --- Places of the player's units: a part of the shared texture, or the stage of attacks

void BtlModelCharaUnit::SetPlayerBaseUnitPos() {
    GameUiSpine::GetDispPos(m_BaseBack.pos, m_BaseBack.rot, m_BaseBack.scale, m_BaseMotSpeed, m_ModelId,
                            "btl_player_atk", MODEL_Z);
    m_BaseBack.pos = m_BaseBack.pos + Vec3{STAGE_X[m_UnitPos], BTL_CAMERA5_OFFSET_Y, 0};
    m_CharaOne->SetOrderInLayer(0, 0);
}

// With its face on a point: in a part of the shared texture, whose size is `at.w`, or under the stage before it rises.
void BtlModelCharaUnit::SetFacePos(const Vec4& at, bool onStage) {
    auto& one = *m_CharaOne;
    float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, m_ModelId, GameParamSpine::eKindType::BASE_FACE);
    one.SetPos(onStage ? Vec3{at.x, at.y, at.z} : Vec3{at.x + offx * at.w, at.y + offy * at.w, at.z});
    one.SetScale(Vec3{1, 1, 1} * (scale * at.w));
    one.m_ModRot.z = rotz;
    one.SetAnimeSpeed(speed);
    one.SetLayer(onStage ? One::SET_LAYER_SPINE : One::SET_LAYER_RT_SPINE);
}

void BtlModelCharaUnit::SetPlayerPos(ePlUnitPosType type, bool move, float sec) {
    auto& one = *m_CharaOne;
    constexpr float RISE_Y = -5.5f, RISEN_Y = -0.5f;
    const float below = type == Place::POP_ST ? RISE_Y : type == Place::POP_ED1 ? RISEN_Y : 0;
    const Vec3 stage = m_BaseBack.pos + Vec3{0, below, 0};
    if (!move) {
        m_PosNo = type;
        if (type == Place::FACE) return SetFacePos(m_RtPos);
        if (type == Place::SKILL_ATTACK) return SetFacePos(m_RtSkillPos);
        if (type == Place::POP_ST) return SetFacePos({stage.x, stage.y, stage.z, 1}, true);
        one.SetLayer(One::SET_LAYER_SPINE);
    }
    one.SetMovePos(stage, sec);
    one.m_ModRot.z = m_BaseBack.rot.z;
    one.SetScale(m_BaseBack.scale);
    one.SetAnimeSpeed(m_BaseMotSpeed);
}

void BtlModelCharaUnit::SetPlayerUnitPanelData() {
    SetPlayerPos(Place::FACE);
    m_AlphaReq = 1;
    Play(Anime::WAIT, true);
    if (--m_CharaMain.m_PlayerSkillAttackNum <= 0) {
        m_CharaMain.m_PlayerSkillAttackNum = 0;
        m_CharaMain.SetSkillRenderCameraUse(false);
    }
    m_AnimeType = eAnimeType::NONE;
    m_StepAtkAnime = eStepAtkAnime::NONE;
}

// Puts it at a named place in front of the attack camera, or in the shared texture.
void BtlModelCharaUnit::PlaceAt(const char* place, bool useCamera) {
    auto& one = *m_CharaOne;
    auto* camera = useCamera ? m_CharaMain.AttackCamera() : nullptr;
    if (camera) {
        m_CharaMain.SetSkillRenderCameraUse(true);
        camera->m_Orthographic = true;
    }
    GameUiSpine::GetDispPos(m_ModelId, place, one.m_ModCharactor, camera, MODEL_Z);
    one.SetPosRotFromModel();
}

// --- Places of enemies: a row, of which the target steps forward

void BtlModelCharaUnit::SetEnemyBaseUnitPosCard() {
    const auto& place = ENEMY_PLACES[m_UnitPos];
    auto* settings = SpineDispSetting::Instance();
    const auto* at = settings ? settings->GetSpinePos(place.rear) : nullptr;
    if (!at) return;
    Vec4 info = SpineDispSetting::GetDispInfo(*at);
    const float fit = info.w / at->scale;  // 1, or less where the panels below are smaller
    const float x = info.x + place.shift * fit, y = info.y + MAIN_CAMERA_OFFSET_Y;
    const float scale = info.w * CARD_SCALE * place.scale, front = scale * TARGET_SCALE;
    m_BaseBack = {{x, y + 3 * fit, MODEL_Z}, {}, {scale, scale, scale}};
    m_BaseFoward = {{x, y + 3.1f * fit, TARGET_Z}, {}, {front, front, front}};
    m_BaseMotSpeed = 1;
}
void BtlModelCharaUnit::SetEnemyBaseUnitPos() {
    m_BaseBack = PlaceOf(m_ModelId, ENEMY_PLACES[m_UnitPos].rear);
    m_BaseFoward = PlaceOf(m_ModelId, ENEMY_PLACES[m_UnitPos].front);
}
void BtlModelCharaUnit::SetEnemyBaseSubUnitPos() {
    m_BaseSub = PlaceOf(GameParam::GetBossCardSpineID(m_ModelId), ENEMY_PLACES[m_UnitPos].front);
}
BtlModelCharaUnit::Base BtlModelCharaUnit::PlaceOf(int32_t model, const char* place) {
    Base base;
    float speed = 1;
    GameUiSpine::GetDispPos(base.pos, base.rot, base.scale, speed, model, place, MODEL_Z);
    base.pos.y += MAIN_CAMERA_OFFSET_Y;
    return base;
}

// At once: the fight may stand still for a lesson or the pause.
void BtlModelCharaUnit::PlaceAgain() {
    if (!m_CharaOne || !Unit().m_UnitData) return;
    auto& one = *m_CharaOne;
    if (!IsEnemy()) return SetPlayerBaseUnitPos();
    SetEnemyBaseUnitPosCard();
    SetEnemyBaseSubUnitPos();
    one.m_ModSubPos = m_BaseSub.pos;
    one.SetSubScale(m_BaseSub.scale);
    const Base& to = m_PosNo == m_UnitPos + 1 ? m_BaseFoward : m_BaseBack;
    one.SetPos(to.pos);
    one.SetScale(to.scale);
}

void BtlModelCharaUnit::ContEnemyTargetUpdate(int32_t target) {
    auto& one = *m_CharaOne;
    one.SetImpossibleTarget(Battle().m_ImpossibleTargetUnitFg[1][m_UnitPos]);
    if (target < 0) target = m_CharaMain.m_EnemyTargetUnitPos;
    if (m_PosNo == target + 1) return;
    if (target == -1 && m_PosNo > 0) {
        const auto& last = Battle().Unit(1, m_PosNo - 1);
        if (last.IsDead() && last.m_SecUnitStat < ENEMY_TARGET_DEAD_AFTER_SEC) return;
    }
    const bool targeted = target == m_UnitPos;
    one.TestSetMoveBackColor(!targeted && !Battle().m_BtlItemCutinAllRange);
    m_PosNo = target + 1;
    const Base& to = targeted ? m_BaseFoward : m_BaseBack;
    one.SetMovePos(to.pos, ENEMY_TARGET_MOVE_SEC, to.scale.x);
    one.SetTarget(targeted);
    if (m_AnimeType != eAnimeType::APPARENT_DEATH) one.SetAnimeSpeed(m_BaseMotSpeed);
}
