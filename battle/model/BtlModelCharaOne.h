#pragma once
#include "presentation/CharactorDrawBase.h"

class BtlCalcMain;
class SceneObject;
class SkelPlayer;
class SpineColorCorrectionAnimator;
struct BtlCardAsset;

// A place for one model on the field: a figure for the player's units, a card that carries one for the enemies. Loads
// it over several frames, moves it, and gives it motions, faces, colours and marks.
class BtlModelCharaOne : public Object {
public:
    static constexpr int32_t SET_LAYER_UNDER = 9, SET_LAYER_OVER = 11, SET_LAYER_SPINE = 15, SET_LAYER_RT_SPINE = 16;
    ENUM(eStepInit, START, WAIT_LOAD, WAIT_LOAD2, WAIT_INIT, COMPLETE, NUM);
    ENUM(eCharaAnimeType, NONE, WAIT, WAIT2, DAMAGE, ATTACK, CHARGE, DAMAGE_PIYO, PROVOCATION, ATTACK2, ATTACK3,
         ATTACK4, NUM);
    ENUM(eCharaSkinType, NML, ANG, SPR, SRW, NUM);
    using eAnimUseType = CharactorDrawBase::eAnimUseType;

    BtlModelCharaOne(BtlCalcMain& calcMain, int32_t listId) : m_CalcMain(calcMain), m_ListId(listId) {}

    // One step a call; true once the model stands there. What cannot be loaded is replaced by the common model.
    bool ContLoadAndInitMain(int32_t modelId, int32_t modelType, int32_t teamNo, bool isPvPBoss);
    void InitStart();  // of a wave
    void ContMain();
    void SetRelease();
    void SetActiveFg(bool active);

    void SetAnimeType(int32_t type, bool loop, bool damaged, eAnimUseType use = eAnimUseType::NONE);
    void SetNextAnimeType(int32_t type, bool loop, bool damaged, eAnimUseType use = eAnimUseType::NONE);
    int32_t GetCharaAnimeName(const std::string& name) const;  // eCharaAnimeType
    bool ChkPlayAnimeType(int32_t type) const;
    // Faces alone, for some seconds or for good (-1). `other`: the model's own table may name another one.
    void SetSkinType(int32_t animeType, bool damaged, float sec, bool other);
    void SetSkinType(eCharaSkinType skin, bool damaged, float sec);
    void SetAnimeSpeed(float speed);
    float GetAnimeSpeed() const { return m_ModCharactor ? m_ModCharactor->GetAnimSpeed() : 1; }

    void SetPos(Vec3 pos);
    void SetMovePos(Vec3 pos, float sec, float scale = -1);
    Vec3 GetModelPos() const { return m_ModPos + m_ModOffsetPos; }
    void SetPosToBackupReq();
    void SetBackupReqToPos();
    void SetPosRotFromModel();  // after somebody else has placed it
    void SetScale(Vec3 scale);
    void SetSubScale(Vec3 scale);
    void SetColor(float r, float g, float b);
    void SetAlpha(float alpha);
    void SetBoneAngleAdd(float base, float head);
    void SetBoneAngleClear();
    void SetLayer(int32_t layer);
    void SetOrderInLayer(int32_t layer, int32_t subLayer);
    void SetTarget(bool target);
    void SetImpossibleTarget(bool impossible);
    bool IsEffectDisable() const;  // small figures in the panels show none

    // Colours: of the place for who stands back, and a blink for who is hurt again and again.
    void TestResetSpineCCAnim();
    void TestSetMoveBackColor(bool on);
    void TestSetDoTColor(bool on);

    BtlCalcMain& m_CalcMain;
    const int32_t m_ListId;
    int32_t m_TeamNo = -1, m_Gender = 0, m_ModelId = -1, m_ModelType = 0, m_MotPlayNow = eCharaAnimeType::NONE;
    bool m_EnemySide = false, m_ActiveFg = false;
    bool m_MotionWait2Fg = false, m_MotionPiyoMotionFg = false, m_MotionDamageFg = false;  // the model has them
    Ref<CharactorDrawBase> m_ModCharactor, m_ModCharactorSub;
    Ref<SkelPlayer> m_ModSkeletonAnime;  // of the player's side
    Ref<SpineColorCorrectionAnimator> m_TestSpineCCAnim;
    Vec3 m_ModPos{0, -12, 0}, m_ModSubPos{0, -12, 0}, m_ModMovePos, m_ModOffsetPos, m_ModRot, m_ModSubRot;
    float m_ModMoveSec = 0, m_ModMoveScale = 1;
    int32_t m_StepInit = eStepInit::START;

private:
    void InitModelStart(int32_t modelId, int32_t modelType, bool isPvPBoss);
    bool ContLoadFailed(bool idle);
    bool TestInitSpineCCAnim();
    void TestDeleteSpineCCAnim();
    void ContModPosUpdate(float sec);
    std::string SkinOf(int32_t type, bool damaged, bool other) const;
    std::string Either(const char* skin, const char* damagedSkin, bool damaged) const;
    void SetSkinFor(const std::string& skin, bool damaged, float sec);

    Ref<SceneObject> m_PrefabCharaSpine;
    std::shared_ptr<const BtlCardAsset> m_BtlCardAsset;
    int32_t m_LoadId = -1, m_LoadFailures = 0;
    Vec3 m_ModBackupPos, m_ModBackupScale;
    float m_SecSkinRest = -1;  // until the face changes back
    bool m_SecSkinNextDamage = false, m_TestDotAnimFlag = false;
};
