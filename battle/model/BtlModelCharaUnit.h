#pragma once
#include "battle/calc/BtlCalcShake.h"
#include "battle/model/BtlModelCharaOne.h"
#include "framework/util/NewShape.h"

class BtlCalcBattleMain;
class BtlCalcUnitMain;
class BtlModelCharaMain;

// Shows what one unit of the fight does: where its model stands, how it moves, is hit, falls, and celebrates. Its
// operations stand in one file a subject: BtlModelCharaUnit.cpp, ...Anime.cpp, ...Cutin.cpp.
class BtlModelCharaUnit : public Object {
public:
    ENUM(eAnimeType, NONE, ATTACK, DAMAGE, DEAD, DAMAGE_PIYO, PROVOCATION, APPARENT_DEATH, REVIVAL, CONTINUE,
         SKILL_ATTACK, NUM);
    ENUM(eStepAtkAnime, NONE = -1, START, WAIT_BEFORE, WAIT_MOVE1, WAIT_MOVE2, WAIT_ANIME, WAIT_OUT1, WAIT_OUT2, NUM);
    ENUM(eStepDeadAnime, NONE = -1, START, WAIT_ANIME, WAIT_OUT, NUM);
    ENUM(eStepDamageAnime, NONE = -1, STEP1, STEP2, STEP3, NUM);
    ENUM(ePlUnitPosType, FACE, POP_ST, POP_ED1, POP_ED2, POP_OUT1, POP_OUT2, ATK_EFF, SKILL_ATTACK, NUM);
    ENUM(eStepParalysis, NONE, INIT_START, WAIT_PARALYSIS, WAIT_BLANK, NUM);
    ENUM(eStepQteCutin, NONE = -1, INIT_START, WAIT_BEFORE_ATTACK, WAIT_AFTER_ATTACK, NUM);
    using eAnimUseType = BtlModelCharaOne::eAnimUseType;
    static constexpr float ENEMY_TARGET_MOVE_SEC = 0.25f, ENEMY_TARGET_DEAD_AFTER_SEC = 0.5f, ENEMY_DEAD_MOVE_Y = -4,
                           DAMAGE_SKIN_HP_PER = 0.5f, DAMAGE_VIB_RANGE = 0.6f, MAIN_CAMERA_OFFSET_Y = 1001,
                           BTL_CAMERA5_OFFSET_Y = 500;

    BtlModelCharaUnit(BtlModelCharaMain& charaMain, int32_t teamNo, int32_t unitPos);
    void SetCharaOneAdress(BtlModelCharaOne* one);
    void InitWaveStart(bool free);
    void ContWaveFinish();
    void ContMain();
    BtlCalcUnitMain& Unit() const;

    BtlModelCharaMain& m_CharaMain;
    const int32_t m_TeamNo, m_UnitPos;
    Ptr<BtlModelCharaOne> m_CharaOne;  // of this wave; may be none
    int32_t m_ModelId = -1, m_ModelType = 0;
    bool m_AttackMotionFg = false;  // an enemy's attack has begun in this frame
    bool m_WaitChargeFg = false;    // it charges its heat action
    Vec4 m_RtKizunaPos;             // where the result board shows the unit whose bond has grown

private:
    // A shake by row of the table in ...Anime.cpp.
    ENUM(eShake, HIT, HIT_LONG, HIT_MOTION, ENEMY_DEAD, PLAYER_DEAD, REQUEST, PARALYSIS_UNIT, PARALYSIS_ENEMY,
         STATE_PLAYER, STATE_ENEMY, NUM);
    struct Base {
        Vec3 pos, rot, scale{1, 1, 1};
    };
    struct Idle {  // seconds; below 0: not drawn, or none
        int32_t min = -1, next = -1, max = -1;
        float rest = -1;
    };

    BtlCalcMain& Calc() const;
    BtlCalcBattleMain& Battle() const;
    float BattleSec() const;
    bool IsEnemy() const { return m_TeamNo != 0; }
    bool IsDamaged() const;  // looks it

    // Frame by frame
    bool ContResultStep();
    void ContColor();
    void SetOffset(bool fights);

    // Places
    void SetPlayerBaseUnitPos();
    void SetPlayerPos(ePlUnitPosType type, bool move = false, float sec = 0);
    void SetFacePos(const Vec4& at, bool onStage = false);
    void SetPlayerUnitPanelData();
    void SetEnemyBaseUnitPosCard();
    void SetEnemyBaseUnitPos();  // the same from the places of the figure itself
    void SetEnemyBaseSubUnitPos();
    void PlaceAgain();
    static Base PlaceOf(int32_t model, const char* place);
    void ContEnemyTargetUpdate(int32_t target);
    void PlaceAt(const char* place, bool useCamera);

    // Motions
    void ContAnimeUpdate();
    void TakeAnimeReq();
    void ContEnemyIdle();
    void StartAnime(int32_t type);
    void ContAttack();
    void ContPlayerAttack();
    void ContPlayerSkillAttack();
    void ContEnemyAttack();
    void ContDamage();
    void ContDead();
    void ContEnemyDead();
    void ContCheer();
    void ContDamageAnimeUpdate();
    void ContWaitAnimeUpdate();
    void ContParalisysUpdate();
    void Play(int32_t type, bool loop, eAnimUseType use = eAnimUseType::NONE);
    void PlayOnce(int32_t type, eAnimUseType use);  // then the idle motion
    int32_t IdleType() const;
    void SetShake(int32_t row);
    void SetVoice(int32_t voice);
    void SetAtkMotionAddEffect(int32_t kind);  // its sound, by eSpineOtherAtkType
    void SetEffectBloodStasisReq();

    // Heat actions and results
    void ContSkillCutinUpdate();
    void InitSkillCutin();
    void ContSkillCutinEasy();
    void SetSkillCutinEnemyAttackAnime(int32_t heatNo);
    void ContSkillCutinFinish();
    void ContResultMain();
    void ContResultMvpMain();

    BtlCalcShake m_DamageShake;
    Vec3 m_DamageVibOffset, m_ColorReq{1, 1, 1};
    float m_AlphaReq = 1;
    Vec4 m_RtPos, m_RtSkillPos;                // the player's places in the shared texture
    Base m_BaseBack, m_BaseFoward, m_BaseSub;  // on the stage or in the rear row; as a target; the figure of a card
    int32_t m_PosNo = 0;                       // of an enemy: the target for which he was placed, plus 1
    NewShape m_NewShape{[this] { PlaceAgain(); }};
    float m_BaseMotSpeed = 1;

    int32_t m_AnimeType = eAnimeType::NONE;
    float m_SecAnimeType = 0;
    int32_t m_StepAtkAnime = eStepAtkAnime::NONE, m_StepDeadAnime = eStepDeadAnime::NONE;
    int32_t m_StepDamageAnime = eStepDamageAnime::NONE, m_StepDamageAnimeReq = eStepDamageAnime::NONE;
    float m_SecStepDamageAnime = 0;
    int32_t m_DamageSkillUseType = -1;
    Vec2 m_BoneAddRotBase, m_BoneAddRotNow;  // body and head: the swing's size, and its angles
    float m_BoneAddDir = 1, m_EnemyDamageOffsetY = 0;
    Idle m_Provocation, m_BossWait2;  // `next` bounds the later ones
    float m_SecMotionWait = 0;
    bool m_WaitPiyoFg = false;

    int32_t m_StepParalysis = eStepParalysis::NONE;
    float m_SecStepParalysis = 0, m_ParalysisMotSpeed = 1;
    bool m_ParalysisMotStopFg = false, m_ParalysisFirstFg = false;

    bool m_SkillCutinFg = false, m_SkillCutinDispFg = false, m_SkillCutinBeforeActiveFg = false,
         m_QteCutinBeforeFg = false, m_KizunaInitFg = false;
    int32_t m_StepSkillCutin = -1, m_StepQteCutin = eStepQteCutin::NONE;
    Vec3 m_MoveTargetPos;
    float m_MvpOffsetPosX = 0;
};
