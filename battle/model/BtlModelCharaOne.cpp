#include "battle/model/BtlModelCharaOne.h"

#include <algorithm>

#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/hud/BtlUiBg.h"
#include "battle/scene/BtlMenuMain.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/EffectManager.h"
#include "presentation/ModCard.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineColorCorrection.h"

namespace {
using Anime = BtlModelCharaOne::eCharaAnimeType;
using Step = BtlModelCharaOne::eStepInit;
using Correction = SpineColorCorrectionTypes::eCorrection;
constexpr int32_t COMMON_MODEL = 1399999, LOAD_TRIES = 3;
constexpr float CHARA_SCALE = 0.4f, BACK_COLOR_SEC = 0.5f;

struct Row {
    const char *name, *skin, *damagedSkin;
};
constexpr std::array<Row, Anime::NUM> ANIME{{{"", "", ""},
                                             {"00_wait", "00_nml", "01_nml_dmg"},
                                             {"01_wait_02", "00_nml", "01_nml_dmg"},
                                             {"30_dmg", "40_srw", "41_srw_dmg"},
                                             {"10_atk", "20_ang", "21_ang_dmg"},
                                             {"20_atk_pre", "20_ang", "21_ang_dmg"},
                                             {"40_down", "30_spr", "31_spr_dmg"},
                                             {"50_prv", "10_sml", "11_sml_dmg"},
                                             {"11_atk_02", "20_ang", "21_ang_dmg"},
                                             {"12_atk_03", "20_ang", "21_ang_dmg"},
                                             {"13_atk_04", "20_ang", "21_ang_dmg"}}};
constexpr Row FEMALE_DAMAGE{"30_dmg", "30_spr", "31_spr_dmg"};
constexpr std::array<Row, BtlModelCharaOne::eCharaSkinType::NUM> SKINS{{{"", "00_nml", "01_nml_dmg"},
                                                                        {"", "20_ang", "21_ang_dmg"},
                                                                        {"", "30_spr", "31_spr_dmg"},
                                                                        {"", "40_srw", "41_srw_dmg"}}};

// The player's units carry no second figure.
class NoFigure : public CharactorDrawBase {
public:
    void Delete() override { Owner()->Destroy(); }
};

const Row& RowOf(int32_t type, int32_t gender) {
    return type == Anime::DAMAGE && gender == 1 ? FEMALE_DAMAGE : ANIME[type];
}
}  // namespace

// --- Loading

bool BtlModelCharaOne::ContLoadFailed(bool idle) {
    if (!idle || ++m_LoadFailures <= LOAD_TRIES) return false;  // the first idle call only begins the load
    m_LoadFailures = 0;
    if (m_LoadId == COMMON_MODEL) return true;
    LogWarning("the model " + std::to_string(m_LoadId) + " is replaced by the common one");
    m_LoadId = COMMON_MODEL;
    return false;
}

bool BtlModelCharaOne::ContLoadAndInitMain(int32_t modelId, int32_t modelType, int32_t teamNo, bool isPvPBoss) {
    std::string asset, name;
    switch (m_StepInit) {
        case Step::START:
            if (modelId == m_ModelId && modelType == m_ModelType) {
                SetBoneAngleAdd(0, 0);
                SetBoneAngleClear();
                return true;
            }
            SetRelease();
            m_TeamNo = teamNo;
            m_LoadId = modelId;
            m_LoadFailures = 0;
            m_PrefabCharaSpine = nullptr;
            m_BtlCardAsset = nullptr;
            m_StepInit = Step::WAIT_LOAD;
            return false;
        case Step::WAIT_LOAD: {
            ParamChara::GetSpineNameFromSpineNo(asset, name, GameParam::GetBossCardSpineID(m_LoadId));
            bool idle = !ModSpine::IsLoading();
            m_PrefabCharaSpine = ModSpine::CreateFromAssetbundle(asset, name);
            if (!m_PrefabCharaSpine && !ContLoadFailed(idle)) return false;
            m_LoadFailures = 0;
            m_StepInit = m_EnemySide ? Step::WAIT_LOAD2 : Step::WAIT_INIT;
            return false;
        }
        case Step::WAIT_LOAD2: {
            ParamChara::GetCardNameFromSpineNo(asset, name, m_LoadId);
            bool idle = !ModCard::IsLoading(asset, name);
            m_BtlCardAsset = ModCard::CreateFromAssetbundle(asset, name);
            if (m_BtlCardAsset || ContLoadFailed(idle)) m_StepInit = Step::WAIT_INIT;
            return false;
        }
        case Step::WAIT_INIT:
            InitModelStart(modelId, modelType, isPvPBoss);
            m_StepInit = Step::COMPLETE;
            return false;
        default:
            m_StepInit = Step::START;
            return true;
    }
}

void BtlModelCharaOne::InitModelStart(int32_t modelId, int32_t modelType, bool isPvPBoss) {
    TestDeleteSpineCCAnim();
    bool gvg = m_CalcMain.GetBattleKind() == eBattleKind::GVG;
    auto category = !gvg          ? SpinePool::eCategory::Battle
                    : m_EnemySide ? SpinePool::eCategory::None
                                  : SpinePool::eCategory::GvG;
    auto* figure = ModSpine::Create(m_PrefabCharaSpine, {}, {}, true, GameParam::GetEffectData(modelId), category);
    m_PrefabCharaSpine = nullptr;
    m_ModelId = modelId;
    m_ModelType = modelType;
    if (!figure) return;  // the fight goes on without it
    auto* player = figure->SkAnime();
    auto has = [&](int32_t type) {
        auto& clips = player->m_Data->m_Clips;
        return std::ranges::any_of(clips, [&](auto& clip) { return clip.name == ANIME[type].name; });
    };
    if (m_EnemySide) {
        m_ModCharactorSub = figure;
        auto* aura = isPvPBoss ? EffectManager::GetSpineEffectPrefab("card_aura") : nullptr;
        m_ModCharactor = ModCard::Create(m_BtlCardAsset, aura, modelType, {}, {}, figure);
    } else {
        m_ModCharactor = figure;
        m_ModCharactorSub = SceneObject::Create("btl_model_sub")->Add<NoFigure>();
        m_ModSkeletonAnime = player;
        if (player) GameSpineUtility::SetDefaultSpineAnimBrend(modelId, player, true);
    }
    bool known = player && player->m_Data;
    m_MotionWait2Fg = known && !m_EnemySide && has(Anime::WAIT2);
    m_MotionPiyoMotionFg = known && !m_EnemySide && has(Anime::DAMAGE_PIYO);
    m_MotionDamageFg = known && !m_EnemySide && has(Anime::DAMAGE);

    for (auto* drawn : {m_ModCharactor.Get(), m_ModCharactorSub.Get()}) {
        drawn->SetLocalScale({CHARA_SCALE, CHARA_SCALE, CHARA_SCALE});
        drawn->SetLayer(SET_LAYER_UNDER);
        drawn->IsEffectDisable = [self = Ref<BtlModelCharaOne>(this)] { return self && self->IsEffectDisable(); };
    }
    m_ModCharactor->SetPosition(GetModelPos());
    m_ModCharactor->SetRotationXYZ(m_ModRot);
    m_ModCharactorSub->SetPosition(m_ModSubPos);
    m_ModCharactorSub->SetRotationXYZ(m_ModSubRot);
    m_ModCharactorSub->SetActive(false);
    SetAlpha(0);
    SetBoneAngleAdd(0, 0);
    SetBoneAngleClear();
    m_ActiveFg = false;
    SetActiveFg(true);
    m_SecSkinRest = -1;
    TestInitSpineCCAnim();
}

void BtlModelCharaOne::SetRelease() {
    TestDeleteSpineCCAnim();
    CharactorDrawBase::Delete(m_ModCharactor);
    CharactorDrawBase::Delete(m_ModCharactorSub);
    m_ModSkeletonAnime = nullptr;
    m_ModelId = -1;
    m_ModelType = 0;
    m_StepInit = Step::START;
}

void BtlModelCharaOne::InitStart() {
    SetAnimeType(Anime::WAIT, true, false);
    TestResetSpineCCAnim();
    if (m_ModCharactor) m_ModCharactor->Enter();
}

void BtlModelCharaOne::SetActiveFg(bool active) {
    if (m_ActiveFg == active) return;
    m_ActiveFg = active;
    if (m_ModCharactor) m_ModCharactor->SetActive(active);
}

// --- Motions and faces

std::string BtlModelCharaOne::Either(const char* skin, const char* damagedSkin, bool damaged) const {
    return damaged && m_ModCharactor && m_ModCharactor->ChkSkin(damagedSkin) ? damagedSkin : skin;
}
std::string BtlModelCharaOne::SkinOf(int32_t type, bool damaged, bool other) const {
    const Row& row = RowOf(type, m_Gender);
    std::string plain, hurt;
    if (other && GameParam::GetSpineAnimData(plain, hurt, std::to_string(m_ModelId), row.name,
                                             GameParam::eSpineAnimType::BATTLE))
        return damaged && hurt != "0" ? hurt : plain;
    return Either(row.skin, row.damagedSkin, damaged);
}

// A figure of the player's strikes by moving as a whole: its own motion would swing twice.
void BtlModelCharaOne::SetAnimeType(int32_t type, bool loop, bool damaged, eAnimUseType use) {
    if (!m_ModCharactor) return;
    std::string name = type == Anime::ATTACK && !m_EnemySide ? "10_atk_dummy" : ANIME[type].name;
    m_ModCharactor->SetAnimation(name, loop, SkinOf(type, damaged, true), use);
    m_SecSkinRest = -1;
}
void BtlModelCharaOne::SetNextAnimeType(int32_t type, bool loop, bool damaged, eAnimUseType use) {
    if (m_ModCharactor) m_ModCharactor->SetNextAnimation(ANIME[type].name, loop, SkinOf(type, damaged, true), use);
}
int32_t BtlModelCharaOne::GetCharaAnimeName(const std::string& name) const {
    for (int32_t type = Anime::WAIT; type < Anime::NUM; type++)
        if (name == ANIME[type].name) return type;
    return Anime::NONE;
}
bool BtlModelCharaOne::ChkPlayAnimeType(int32_t type) const {
    return m_ModCharactor && m_ModCharactor->AnimNameNow() == ANIME[type].name;
}

void BtlModelCharaOne::SetSkinFor(const std::string& skin, bool damaged, float sec) {
    if (m_ModCharactor) m_ModCharactor->SetSkin(skin);
    if (sec <= 0) return;
    m_SecSkinRest = sec;
    m_SecSkinNextDamage = damaged;
}
void BtlModelCharaOne::SetSkinType(int32_t animeType, bool damaged, float sec, bool other) {
    SetSkinFor(SkinOf(animeType, damaged, other), damaged, sec);
}
void BtlModelCharaOne::SetSkinType(eCharaSkinType skin, bool damaged, float sec) {
    SetSkinFor(Either(SKINS[skin].skin, SKINS[skin].damagedSkin, damaged), damaged, sec);
}
void BtlModelCharaOne::SetAnimeSpeed(float speed) {
    if (m_ModCharactor) m_ModCharactor->SetAnimSpeed(speed);
}

// --- Place and looks

void BtlModelCharaOne::SetPos(Vec3 pos) {
    m_ModPos = m_ModMovePos = pos;
    m_ModMoveSec = 0;
    m_ModMoveScale = -1;
}
void BtlModelCharaOne::SetMovePos(Vec3 pos, float sec, float scale) {
    m_ModMovePos = pos;
    m_ModMoveSec = sec;
    if (scale >= 0) m_ModMoveScale = scale;
}
void BtlModelCharaOne::SetPosToBackupReq() {
    m_ModBackupPos = m_ModPos;
    if (m_ModCharactor) m_ModBackupScale = m_ModCharactor->LocalScale();
}
void BtlModelCharaOne::SetBackupReqToPos() {
    m_ModPos = m_ModBackupPos;
    SetScale(m_ModBackupScale);
}
void BtlModelCharaOne::SetPosRotFromModel() {
    if (!m_ModCharactor) return;
    SetPos(m_ModCharactor->Position());
    m_ModRot = m_ModCharactor->RotationXYZ();
}
void BtlModelCharaOne::SetScale(Vec3 scale) {
    if (m_ModCharactor) m_ModCharactor->SetLocalScale(scale);
}
void BtlModelCharaOne::SetSubScale(Vec3 scale) {
    if (m_ModCharactorSub) m_ModCharactorSub->SetLocalScale(scale);
}
void BtlModelCharaOne::SetColor(float r, float g, float b) {
    if (m_ModSkeletonAnime && m_ModSkeletonAnime->Pose()) {
        auto& color = m_ModSkeletonAnime->Pose()->m_Color;
        color = {r, g, b, color.a};
    }
    for (auto* drawn : {m_ModCharactor.Get(), m_ModCharactorSub.Get()})
        if (drawn) drawn->SetColor(r, g, b);
}
void BtlModelCharaOne::SetAlpha(float alpha) {
    if (m_ModSkeletonAnime && m_ModSkeletonAnime->Pose()) m_ModSkeletonAnime->Pose()->m_Color.a = alpha;
    for (auto* drawn : {m_ModCharactor.Get(), m_ModCharactorSub.Get()})
        if (drawn) drawn->SetAlpha(alpha);
}
void BtlModelCharaOne::SetBoneAngleAdd(float base, float head) {
    if (!m_ModCharactor) return;
    m_ModCharactor->SetBoneAddRotBase(base);
    m_ModCharactor->SetBoneAddRotHead(head);
}
void BtlModelCharaOne::SetBoneAngleClear() {
    if (m_ModCharactor) m_ModCharactor->SetBoneAddRotReset();
}
void BtlModelCharaOne::SetLayer(int32_t layer) {
    if (m_ModCharactor) m_ModCharactor->SetLayer(layer);
}
void BtlModelCharaOne::SetOrderInLayer(int32_t layer, int32_t subLayer) {
    if (m_ModCharactor) m_ModCharactor->SetOrderInLayer(layer);
    if (m_ModCharactorSub) m_ModCharactorSub->SetOrderInLayer(subLayer);
}
void BtlModelCharaOne::SetTarget(bool target) {
    if (m_ModCharactor) m_ModCharactor->SetTarget(target);
}
void BtlModelCharaOne::SetImpossibleTarget(bool impossible) {
    if (m_ModCharactor) m_ModCharactor->SetImpossibleTarget(impossible);
}
bool BtlModelCharaOne::IsEffectDisable() const {
    return m_ModCharactor && m_ModCharactor->GetLayer() == SET_LAYER_RT_SPINE &&
           m_ModCharactor->GetAnimUseType() != eAnimUseType::BTL_ATK_SKILL;
}

// --- Frame by frame

void BtlModelCharaOne::ContMain() {
    if (m_ModelId < 0 || !m_ActiveFg || !m_ModCharactor) return;
    float sec = m_CalcMain.m_BattleMain->m_BattleSpeedSec;
    ContModPosUpdate(sec);
    m_MotPlayNow = GetCharaAnimeName(m_ModCharactor->AnimNameNow());
    if (m_SecSkinRest >= 0 && (m_SecSkinRest -= sec) <= 0) {
        m_SecSkinRest = -1;
        SetSkinType(Anime::WAIT, m_SecSkinNextDamage, -1, true);
    }
}

void BtlModelCharaOne::ContModPosUpdate(float sec) {
    if (m_ModMoveSec > sec) {
        float part = sec / m_ModMoveSec, scale = m_ModCharactor->LocalScale().x;
        m_ModPos = m_ModPos + (m_ModMovePos - m_ModPos) * part;
        m_ModMoveSec -= sec;
        if (m_ModMoveScale >= 0) scale += part * (m_ModMoveScale - scale), SetScale({scale, scale, scale});
    } else if (m_ModMoveSec > 0) {
        m_ModPos = m_ModMovePos;
        if (m_ModMoveScale >= 0) SetScale({m_ModMoveScale, m_ModMoveScale, m_ModMoveScale});
    }
    m_ModCharactor->SetPosition(GetModelPos());
    m_ModCharactor->SetRotationXYZ(m_ModRot);
    if (!m_ModCharactorSub) return;
    m_ModCharactorSub->SetPosition(m_ModSubPos + m_ModOffsetPos);
    m_ModCharactorSub->SetRotationXYZ(m_ModSubRot);
}

// --- Colours

bool BtlModelCharaOne::TestInitSpineCCAnim() {
    if (!m_TestSpineCCAnim && m_ModCharactor)
        m_TestSpineCCAnim = SpineColorCorrectionAnimator::Create(m_ModCharactor->Owner());
    return m_TestSpineCCAnim;
}
void BtlModelCharaOne::TestDeleteSpineCCAnim() {
    if (m_TestSpineCCAnim) {
        m_TestSpineCCAnim->Reset();  // the model may go back to the pool
        m_TestSpineCCAnim->Destroy();
    }
    m_TestSpineCCAnim = nullptr;
    m_TestDotAnimFlag = false;
}
void BtlModelCharaOne::TestResetSpineCCAnim() {
    if (!m_TestSpineCCAnim) return;
    m_TestSpineCCAnim->Reset();
    m_TestDotAnimFlag = false;
}
void BtlModelCharaOne::TestSetMoveBackColor(bool on) {
    if (!TestInitSpineCCAnim()) return;
    if (!on) return m_TestSpineCCAnim->ClearColor(BACK_COLOR_SEC);
    auto* menu = m_CalcMain.m_MenuMain;
    int32_t place = menu && menu->m_FormUiMain ? menu->m_FormUiMain->m_Bg->m_BgTexListNo : -1, type = 0;
    if (place >= 0 && place < BtlCalcMain::WAVE_NUM) type = GameParam::GetBgCCType(m_CalcMain.m_WaveBgTexNo[place]);
    m_TestSpineCCAnim->SetColor(type ? static_cast<Correction>(type) : Correction::DepthNightCool, BACK_COLOR_SEC);
}
void BtlModelCharaOne::TestSetDoTColor(bool on) {
    if (m_TestDotAnimFlag == on) return;
    if (TestInitSpineCCAnim()) {
        if (on)
            m_TestSpineCCAnim->SetBlink(Correction::EffAbnormal, 1);
        else
            m_TestSpineCCAnim->ClearBlink(0.5f);
    }
    m_TestDotAnimFlag = on;
}
