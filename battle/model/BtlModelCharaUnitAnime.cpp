#include <algorithm>
#include <cmath>

#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/model/BtlModelCharaUnit.h"
#include "data/master/GameParam.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "game/GameUpdate.h"
#include "presentation/EffectDefine.h"

namespace {
using Anime = BtlModelCharaOne::eCharaAnimeType;
using Skin = BtlModelCharaOne::eCharaSkinType;
using Use = BtlModelCharaOne::eAnimUseType;
using Type = BtlModelCharaUnit::eAnimeType;
using Place = BtlModelCharaUnit::ePlUnitPosType;
using Atk = BtlModelCharaUnit::eStepAtkAnime;
using Dead = BtlModelCharaUnit::eStepDeadAnime;
using Swing = BtlModelCharaUnit::eStepDamageAnime;
using Paralysis = BtlModelCharaUnit::eStepParalysis;
using Step = BtlCalcMain::eStepMain;
using Request = BtlCalcUnitMain::eCharaAnimeItem;
using State = eAbnormalStateType;
using Sound = GameParam::eSpineOtherAtkType;

constexpr float ATTACK_SEC[]{0.05f, 0.15f, 0.23f, 0.25f, 0.7f, 0.8f, 0.9f}, SKILL_ATTACK_SEC[]{0, 0.1f, 0.3f, 1.35f},
    ENEMY_ATTACK_SEC = 0.1f, SKIN_SEC = 0.25f, HIT_SKIN_SEC = 0.5f, BLANK_SEC = 2, HEAD_SWING = 1.5f,
    SWING_BACK = -0.3f, QUARTER_TURN = 1.57079633f;
// The beginning, the sinking from and to, the end; of common units and of bosses.
constexpr float DEAD_SEC[][4]{{0.15f, 0.7f, 1, 1.5f}, {0.15f, 1.7f, 2, 2.5f}};
constexpr float SWING_BASE = 3, SWING_RANDOM = 3;  // degrees

struct Shake {
    float sec, x, y;
};
constexpr Shake SHAKES[]{{0.2f, 0.2f, 0.1f}, {0.3f, 0.2f, 0.1f},  {0.2f, 0.2f, 0.1f},   {0.3f, 0.2f, 0.1f},
                         {0.2f, 0.2f, 0.1f}, {0.2f, 0.1f, 0.08f}, {0.3f, 0.07f, 0.04f}, {0.5f, 0.07f, 0.04f},
                         {0.2f, 0.2f, 0.1f}, {0.2f, 0.2f, 0.1f}};

float Part(float now, float from, float to) { return std::clamp((now - from) / (to - from), 0.0f, 1.0f); }
float RandomSec(int32_t min, int32_t max) { return static_cast<float>(RandomInt(min, max)) * 0.001f; }
}  // namespace

void BtlModelCharaUnit::Play(int32_t type, bool loop, eAnimUseType use) {
    m_CharaOne->SetAnimeType(type, loop, IsDamaged(), use);
}
int32_t BtlModelCharaUnit::IdleType() const {
    return IsEnemy() && Unit().m_HeatActionChargeFg ? Anime::CHARGE : Anime::WAIT;
}
void BtlModelCharaUnit::PlayOnce(int32_t type, eAnimUseType use) {
    Play(type, false, use);
    m_CharaOne->SetNextAnimeType(IdleType(), true, IsDamaged());
}
void BtlModelCharaUnit::SetShake(int32_t row) {
    m_DamageShake.SetShakeReq(SHAKES[row].sec, SHAKES[row].x, SHAKES[row].y, 0);
}
void BtlModelCharaUnit::SetVoice(int32_t voice) { Calc().SetPlayVoice(m_TeamNo, m_UnitPos, voice); }

// --- What to do

void BtlModelCharaUnit::ContAnimeUpdate() {
    auto& unit = Unit();
    ContParalisysUpdate();
    if (unit.m_CharaAnimeReq != Request::NONE)
        TakeAnimeReq();
    else if (IsEnemy())
        ContEnemyIdle();
    const bool first = !IsEnemy() && m_UnitPos == 0;
    if (first) Calc().m_TutoUnit1AtkMotFg = false;

    m_AttackMotionFg = false;
    switch (m_AnimeType) {
        case Type::ATTACK:
        case Type::SKILL_ATTACK:
            ContAttack();
            break;
        case Type::DAMAGE:
            ContDamage();
            break;
        case Type::DEAD:
        case Type::APPARENT_DEATH:
            ContDead();
            break;
        case Type::DAMAGE_PIYO:
            m_ColorReq = {1, 1, 1};
            m_AlphaReq = 1;
            if (IsEnemy()) {
                Play(Anime::DAMAGE_PIYO, true);
                m_WaitChargeFg = false;
                m_WaitPiyoFg = true;
            }
            m_AnimeType = Type::NONE;
            break;
        case Type::PROVOCATION:
        case Type::REVIVAL:
        case Type::CONTINUE:
            ContCheer();
            break;
        default:
            break;
    }
    if (m_AnimeType == Type::NONE && unit.m_ModelShakeReq) SetShake(eShake::REQUEST);
    if (unit.m_ModelShakeFractureOrDrunkReq) SetShake(IsEnemy() ? eShake::STATE_ENEMY : eShake::STATE_PLAYER);
    unit.m_ModelShakeReq = unit.m_ModelShakeFractureOrDrunkReq = false;
    m_SecAnimeType += BattleSec();
    ContWaitAnimeUpdate();
    ContDamageAnimeUpdate();
    unit.m_StepModelAtkAnime = m_StepAtkAnime;
}

void BtlModelCharaUnit::StartAnime(int32_t type) {
    m_SecAnimeType = 0;
    m_AnimeType = type;
    m_WaitPiyoFg = false;
}

void BtlModelCharaUnit::TakeAnimeReq() {
    auto& unit = Unit();
    if (!IsEnemy() && m_AnimeType == Type::SKILL_ATTACK) SetPlayerUnitPanelData();
    const int32_t request = std::exchange(unit.m_CharaAnimeReq, Request::NONE);
    if (m_AnimeType == Type::ATTACK || m_AnimeType == Type::DEAD) return;
    switch (request) {
        case Request::DAMAGE:
            if (m_WaitPiyoFg) return SetShake(eShake::HIT);
            m_DamageSkillUseType = unit.m_DamageSkillUseType;
            return StartAnime(Type::DAMAGE);
        case Request::ATTACK:
        case Request::SKILL_ATTACK:
            m_StepAtkAnime = Atk::START;
            return StartAnime(request == Request::ATTACK ? Type::ATTACK : Type::SKILL_ATTACK);
        case Request::DEAD:
        case Request::APPARENT_DEATH:
            m_StepDeadAnime = Dead::START;
            SetVoice(eVoice::BTL_DEAD);
            return StartAnime(request == Request::DEAD ? Type::DEAD : Type::APPARENT_DEATH);
        case Request::DAMAGE_PIYO:
            return StartAnime(Type::DAMAGE_PIYO);
        case Request::PROVOCATION:
            return StartAnime(Type::PROVOCATION);
        case Request::REVIVAL:
            return StartAnime(Type::REVIVAL);
        case Request::CONTINUE:
            return StartAnime(Type::CONTINUE);
        default:
            return;
    }
}

void BtlModelCharaUnit::ContEnemyIdle() {
    const bool charges = Unit().m_HeatActionChargeFg;
    if (charges) {
        if (std::exchange(m_WaitChargeFg, true)) return;
        Play(Anime::CHARGE, true);
        return SetVoice(eVoice::BTL_ACCUME);
    }
    if (std::exchange(m_WaitChargeFg, false)) Play(Anime::WAIT, true);
    auto& taunt = m_Provocation;
    if (m_AnimeType != Type::NONE || m_CharaOne->m_MotPlayNow == Anime::WAIT2 || m_ParalysisMotStopFg || m_WaitPiyoFg ||
        taunt.min <= 0)
        return;
    if (taunt.rest < 0) taunt.rest = RandomSec(taunt.min, taunt.max);
    if (Calc().m_StepMain == Step::CONT_BATTLE_MAIN) taunt.rest -= BattleSec();
    if (taunt.rest > 0) return;
    StartAnime(Type::PROVOCATION);
    taunt.rest = RandomSec(taunt.next, taunt.max);
}

// --- Attacks

void BtlModelCharaUnit::ContAttack() {
    m_ColorReq = {1, 1, 1};
    m_AlphaReq = 1;
    if (IsEnemy()) return ContEnemyAttack();
    if (m_AnimeType == Type::SKILL_ATTACK) return ContPlayerSkillAttack();
    ContPlayerAttack();
    if (m_UnitPos == 0 && m_StepAtkAnime != Atk::NONE) Calc().m_TutoUnit1AtkMotFg = true;
}

void BtlModelCharaUnit::ContEnemyAttack() {
    if (m_SecAnimeType < ENEMY_ATTACK_SEC) return;
    PlayOnce(Anime::ATTACK, m_AnimeType == Type::ATTACK ? Use::BTL_ATK_NORMAL : Use::BTL_ATK_SKILL);
    SetAtkMotionAddEffect(Sound::NORMAL);
    m_AnimeType = Type::NONE;
    m_AttackMotionFg = true;
}

// Rises from below the panels, strikes, and fades away.
void BtlModelCharaUnit::ContPlayerAttack() {
    const auto& at = ATTACK_SEC;
    const float now = m_SecAnimeType;
    auto move = [&](ePlUnitPosType from, ePlUnitPosType to, float sec) {
        SetPlayerPos(from);
        SetPlayerPos(to, true, sec);
    };
    if (m_StepAtkAnime == Atk::START) {
        Calc().m_EffectMain->SetUnitPanelEffectReq(EffectDefine::EFF_BTL_AT_PTURN_FLASH, m_TeamNo, m_UnitPos);
        m_CharaMain.SetAttackRenderCameraPos(m_UnitPos);
        m_CharaMain.SetSkillRenderCameraUse(true);
        m_CharaMain.m_PlayerSkillAttackNum++;
        SetPlayerPos(Place::POP_ST);
        m_AlphaReq = 0;
        m_StepAtkAnime = Atk::WAIT_BEFORE;
        return;
    }
    if (m_StepAtkAnime == Atk::WAIT_BEFORE || m_StepAtkAnime == Atk::WAIT_MOVE1) m_AlphaReq = Part(now, at[0], at[1]);
    if (m_StepAtkAnime == Atk::WAIT_OUT2) m_AlphaReq = 1 - Part(now, at[5], at[6]);
    constexpr int32_t ends[]{0, 0, 1, 3, 4, 5, 6};  // by step
    if (m_StepAtkAnime == Atk::NONE || now < at[ends[m_StepAtkAnime]]) return;
    switch (m_StepAtkAnime) {
        case Atk::WAIT_BEFORE:
            m_CharaOne->SetActiveFg(true);
            m_AlphaReq = 0;
            move(Place::POP_ST, Place::POP_ED1, at[1] - at[0]);
            break;
        case Atk::WAIT_MOVE1:
            m_AlphaReq = 1;
            move(Place::POP_ED1, Place::POP_ED2, at[2] - at[1]);
            break;
        case Atk::WAIT_MOVE2:
            PlayOnce(Anime::ATTACK, Use::BTL_ATK_NORMAL);
            SetAtkMotionAddEffect(Sound::NORMAL);
            m_CharaOne->SetAnimeSpeed(Battle().m_BattleSpeedRate);
            break;
        case Atk::WAIT_ANIME:
            move(Place::POP_ED2, Place::POP_OUT1, at[5] - at[4]);
            break;
        case Atk::WAIT_OUT1:
            move(Place::POP_OUT1, Place::POP_OUT2, at[6] - at[5]);
            break;
        default:
            return SetPlayerUnitPanelData();
    }
    m_StepAtkAnime++;
}

void BtlModelCharaUnit::ContPlayerSkillAttack() {
    const auto& at = SKILL_ATTACK_SEC;
    switch (m_StepAtkAnime) {
        case Atk::START:
            m_CharaMain.SetSkillAtkRenderCameraPos();
            m_CharaMain.SetSkillRenderCameraUse(true);
            m_CharaMain.m_PlayerSkillAttackNum++;
            SetPlayerPos(Place::SKILL_ATTACK);
            m_AlphaReq = 0;
            m_StepAtkAnime = Atk::WAIT_BEFORE;
            return;
        case Atk::WAIT_BEFORE:
            m_AlphaReq = 0;
            if (m_SecAnimeType > at[1]) m_StepAtkAnime = Atk::WAIT_MOVE1;
            return;
        case Atk::WAIT_MOVE1:
            if (m_SecAnimeType <= at[2]) return;
            PlayOnce(Anime::ATTACK, Use::BTL_ATK_SKILL);
            SetAtkMotionAddEffect(Sound::SKILL_ATTACK);
            m_CharaOne->SetAnimeSpeed(Battle().m_BattleSpeedRate);
            m_StepAtkAnime = Atk::WAIT_MOVE2;
            return;
        default:
            if (m_SecAnimeType > at[3]) SetPlayerUnitPanelData();
    }
}

// The model's last row for this kind of attack that says when.
void BtlModelCharaUnit::SetAtkMotionAddEffect(int32_t kind) {
    static const char* labels[]{
        "攻撃全般",          "通常攻撃",          "スキルアタック",    "ヒートアクション1", "ヒートアクション2",
        "ヒートアクション3", "ヒートアクション4", "ヒートアクション5", "ヒートアクション6", "ヒートアクション全般"};
    using Item = GameParam::eSpineOtherItem;
    for (const auto* row :
         GameParam::GetSpineOtherTypeAllDataString(GameParam::eSpineOtherType::SE_ATTACK, m_ModelId)) {
        const std::string& label = (*row)[Item::VALUE1];
        const bool fits = label == labels[Sound::HEAT_ACTION_ALL]
                              ? kind >= Sound::HEAT_ACTION1
                              : label == labels[kind] || label == labels[Sound::ALL];
        const auto milli = ParseInt((*row)[Item::VALUE3]);
        if (!fits || !milli) continue;
        return Calc().m_Sound->SetPlaySeQueName((*row)[Item::VALUE2], static_cast<float>(*milli) * 0.001f);
    }
}

// --- Hits and falls

void BtlModelCharaUnit::ContDamage() {
    using From = eSkillUseType;
    auto& one = *m_CharaOne;
    const int32_t from = m_DamageSkillUseType;
    m_ColorReq = {1, 1, 1};
    m_AlphaReq = 1;
    m_AnimeType = Type::NONE;
    const bool strong =
        from == From::BTL_SKILL_ATTACK || from == From::BTL_HEAT_ACTION || from == From::BTL_SKILL_DROP_ITEM;
    if (IsEnemy() && (m_WaitChargeFg || m_ParalysisMotStopFg)) {
        SetShake(eShake::HIT);
    } else if (one.m_MotionDamageFg && (!IsEnemy() || strong)) {
        PlayOnce(Anime::DAMAGE, Use::BTL_DAMAGE);
        if (!IsEnemy())
            SetShake(eShake::HIT_MOTION);
        else if (from == From::BTL_SKILL_DROP_ITEM)
            SetShake(eShake::PLAYER_DEAD);
        m_SecStepDamageAnime = 0;
    } else {
        Play(IdleType(), true);
        if (IsEnemy()) one.SetSkinType(Anime::DAMAGE, IsDamaged(), HIT_SKIN_SEC, true);
        m_StepDamageAnime = Swing::NONE;  // a new hit swings anew
        m_StepDamageAnimeReq = Swing::STEP1;
        SetShake(eShake::HIT);
    }
    SetVoice(from == From::BTL_HEAT_ACTION ? eVoice::BTL_DAMAGE_L : eVoice::BTL_DAMAGE_S);
}

void BtlModelCharaUnit::ContDead() {
    if (IsEnemy()) return ContEnemyDead();
    m_CharaOne->SetAnimeSpeed(0);
    SetShake(eShake::PLAYER_DEAD);
    m_CharaOne->SetSkinType(Anime::DAMAGE, IsDamaged(), HIT_SKIN_SEC, false);
    m_AnimeType = Type::NONE;
}

void BtlModelCharaUnit::ContEnemyDead() {
    auto& one = *m_CharaOne;
    const auto* data = Unit().m_UnitData;
    const bool boss = data && data->m_CharaMasterType == eCharaMasterType::ENEMY;
    const auto& at = DEAD_SEC[boss];
    const float now = m_SecAnimeType;
    switch (m_StepDeadAnime) {
        case Dead::START:
            if (now < at[0]) return;
            if (boss)
                Play(Anime::DAMAGE_PIYO, true);
            else
                Play(Anime::DAMAGE, true, Use::BTL_DAMAGE);
            SetShake(eShake::ENEMY_DEAD);
            SetEffectBloodStasisReq();
            m_StepDeadAnime = Dead::WAIT_ANIME;
            return;
        case Dead::WAIT_ANIME:
            if (now >= at[1]) m_StepDeadAnime = Dead::WAIT_OUT;
            return;
        case Dead::WAIT_OUT: {
            const float part = Part(now, at[1], at[2]);
            m_EnemyDamageOffsetY = ENEMY_DEAD_MOVE_Y * part;
            if (m_AnimeType == Type::APPARENT_DEATH) {
                one.SetAnimeSpeed(0);
                if (part >= 1) m_StepDeadAnime = Dead::NONE;
                return;
            }
            m_AlphaReq = 1 - part;
            m_ColorReq = {m_AlphaReq, m_AlphaReq, m_AlphaReq};
            if (part >= 1) Play(Anime::WAIT, true);
            if (now < at[3]) return;
            one.SetActiveFg(false);
            Calc().m_TutoEnemyDeathFg = true;
            m_StepDeadAnime = Dead::NONE;
            return;
        }
        default:
            if (!Unit().m_UnitAliveFg) return;
            one.SetActiveFg(true);
            Play(Anime::WAIT, false);
            one.SetAnimeSpeed(1);
            m_ColorReq = {1, 1, 1};
            m_AlphaReq = 1;
            one.TestSetMoveBackColor(true);
            m_AnimeType = Type::NONE;
    }
}

void BtlModelCharaUnit::SetEffectBloodStasisReq() {
    if (GameParam::GetSpineOtherTypeData(GameParam::eSpineOtherType::EFFECT_BLOOD, m_ModelId) &&
        m_CharaOne->m_ModCharactor)
        m_CharaOne->m_ModCharactor->SetEffectAddBoneReq(CharactorDrawBase::eBoneEffectType::BLOOD_STASIS_01);
}

void BtlModelCharaUnit::ContCheer() {
    m_ColorReq = {1, 1, 1};
    m_AlphaReq = 1;
    m_CharaOne->SetAnimeSpeed(1);
    PlayOnce(Anime::PROVOCATION, m_AnimeType == Type::PROVOCATION ? Use::BTL_PIYO_FUKKI : Use::BTL_FUKKI);
    if (m_AnimeType == Type::PROVOCATION) SetVoice(eVoice::BTL_PROVOKE);
    if (m_AnimeType == Type::REVIVAL) SetVoice(eVoice::BTL_CONTINUE);
    m_AnimeType = Type::NONE;
}

// Who is hit swings: an enemy's card back and forth once, a figure twice.
void BtlModelCharaUnit::ContDamageAnimeUpdate() {
    const bool entered = m_StepDamageAnimeReq != m_StepDamageAnime;
    if (entered) m_SecStepDamageAnime = 0;
    m_StepDamageAnime = m_StepDamageAnimeReq;
    m_SecStepDamageAnime += BattleSec();
    const float now = m_SecStepDamageAnime, back = IsEnemy() ? 0.2f : 1 / 3.0f;
    auto& one = *m_CharaOne;
    switch (m_StepDamageAnime) {
        case Swing::STEP1:
            if (entered) {
                m_BoneAddDir = (m_BoneAddDir < 0 ? 1.0f : -1.0f) * (IsEnemy() ? 2 : 1);
                m_BoneAddRotBase.x = m_BoneAddDir * (SWING_BASE + SWING_RANDOM * RandomValue());
                m_BoneAddRotBase.y = HEAD_SWING * m_BoneAddRotBase.x;
                m_BoneAddRotNow = m_BoneAddRotBase;
            }
            if (BattleSec() > 0) {
                m_DamageVibOffset.x = RandomValue() * DAMAGE_VIB_RANGE;
                m_DamageVibOffset.y = RandomValue() * DAMAGE_VIB_RANGE;
            }
            if (now >= (IsEnemy() ? 0.1f : 1 / 6.0f)) m_StepDamageAnimeReq = Swing::STEP2;
            break;
        case Swing::STEP2:
        case Swing::STEP3:
            if (entered) {
                m_DamageVibOffset = {};
                if (m_StepDamageAnime == Swing::STEP3) m_BoneAddRotBase *= SWING_BACK;
            }
            m_BoneAddRotNow = m_BoneAddRotBase * std::max(std::cos(now * QUARTER_TURN / back), 0.0f);
            if (now >= back)
                m_StepDamageAnimeReq = !IsEnemy() && m_StepDamageAnime == Swing::STEP2 ? Swing::STEP3 : Swing::NONE;
            break;
        default:
            m_BoneAddRotNow = {};
            m_DamageVibOffset = {};
            one.SetBoneAngleClear();
    }
    one.SetBoneAngleAdd(m_BoneAddRotNow.x, m_BoneAddRotNow.y);
    m_DamageShake.ContShakeUpdate(GameUpdate::GetFrameSec());
}

// --- While nothing happens

void BtlModelCharaUnit::ContWaitAnimeUpdate() {
    auto& one = *m_CharaOne;
    const auto& unit = Unit();
    const bool waits = one.ChkPlayAnimeType(Anime::WAIT);
    if (auto& other = m_BossWait2; one.m_MotionWait2Fg && other.min >= 0) {
        if (waits) {
            if (m_SecMotionWait <= 0) other.rest = RandomSec(other.min, other.max);
            m_SecMotionWait += BattleSec();
            if (other.rest > 0 && m_SecMotionWait >= other.rest) {
                Play(Anime::WAIT2, false);
                one.SetNextAnimeType(Anime::WAIT, true, IsDamaged());
                other.rest = -1;
            }
        } else {
            m_SecMotionWait = 0;
        }
    }
    if (Calc().m_StepMain == Step::CONT_RESULT_MAIN || !waits) return;
    auto has = [&](int32_t state) { return unit.m_AbnormalState >> state & 1; };
    auto face = [&](Skin skin) { one.SetSkinType(skin, IsDamaged(), SKIN_SEC); };
    if (unit.ChkBuffEffect(BtlCalcDefine::eSkillEffItem::BUFF_PROVOCATION))
        face(Skin::ANG);
    else if (has(State::CONFUSION))
        face(Skin::SPR);
    else if (has(State::SEALED) || has(State::BLEEDING) || has(State::BRUISE) || has(State::FRACTURE) ||
             has(State::RESTRANINT))
        face(Skin::SRW);
}

void BtlModelCharaUnit::ContParalisysUpdate() {
    auto& one = *m_CharaOne;
    if (!Unit().ChkAbnormalStateCheck(State::PARALYSIS) || Calc().m_StepMvp >= 0) {
        if (std::exchange(m_ParalysisMotStopFg, false)) {
            one.SetAnimeSpeed(m_ParalysisMotSpeed);
            Play(Anime::WAIT, true);
        }
        m_StepParalysis = Paralysis::NONE;
        return;
    }
    if (!std::exchange(m_ParalysisMotStopFg, true)) m_ParalysisMotSpeed = one.GetAnimeSpeed();
    auto enter = [&](int32_t step) {
        m_StepParalysis = step;
        m_SecStepParalysis = 0;
        m_ParalysisFirstFg = true;
    };
    const auto* data = Unit().m_UnitData;
    const bool boss = data && data->m_CharaMasterType == eCharaMasterType::ENEMY;
    const int32_t shake = boss ? eShake::PARALYSIS_ENEMY : eShake::PARALYSIS_UNIT;
    if (m_StepParalysis == Paralysis::NONE) {
        if (boss)
            Play(Anime::DAMAGE_PIYO, true, Use::BTL_DAMAGE);
        else
            Play(Anime::WAIT, true);
        return enter(Paralysis::WAIT_PARALYSIS);
    }
    const bool held = m_StepParalysis == Paralysis::WAIT_PARALYSIS;
    if (std::exchange(m_ParalysisFirstFg, false)) {
        if (held) {
            Calc().m_EffectMain->SetUnitPanelEffectReq(EffectDefine::EFF_BTL_FREEZE_01, m_TeamNo, m_UnitPos);
            SetShake(shake);
        }
        one.SetAnimeSpeed(held ? 0 : m_ParalysisMotSpeed);
    }
    one.SetSkinType(Skin::SRW, IsDamaged(), SKIN_SEC);
    m_SecStepParalysis += BattleSec();
    if (held && m_SecStepParalysis >= SHAKES[shake].sec)
        enter(Paralysis::WAIT_BLANK);
    else if (!held && m_SecStepParalysis >= BLANK_SEC && Calc().m_StepMain != Step::CONT_RESULT_MAIN)
        enter(Paralysis::WAIT_PARALYSIS);
}
