#pragma once
#include "presentation/CharactorDrawBase.h"

class BtlCalcMain;
class SkelPlayer;
class SpineColorCorrectionAnimator;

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
    // One step a call; true once the model stands there.
    bool ContLoadAndInitMain(int32_t /*modelId*/, int32_t /*modelType*/, int32_t /*teamNo*/, bool /*isPvPBoss*/) {
        NotBuilt("BtlModelCharaOne::ContLoadAndInitMain");
        return true;
    }
    void InitStart() { NotBuilt("BtlModelCharaOne::InitStart"); }
    void ContMain() { NotBuilt("BtlModelCharaOne::ContMain"); }
    void SetRelease() { NotBuilt("BtlModelCharaOne::SetRelease"); }
    void SetActiveFg(bool /*active*/) { NotBuilt("BtlModelCharaOne::SetActiveFg"); }

    void SetAnimeType(int32_t /*type*/, bool /*loop*/, bool /*damaged*/, eAnimUseType /*use*/ = eAnimUseType::NONE) {
        NotBuilt("BtlModelCharaOne::SetAnimeType");
    }
    void SetNextAnimeType(int32_t /*type*/, bool /*loop*/, bool /*damaged*/,
                          eAnimUseType /*use*/ = eAnimUseType::NONE) {
        NotBuilt("BtlModelCharaOne::SetNextAnimeType");
    }

    BtlCalcMain& m_CalcMain;
    const int32_t m_ListId;
    int32_t m_TeamNo = -1, m_Gender = 0, m_ModelId = -1, m_ModelType = 0, m_MotPlayNow = eCharaAnimeType::NONE;
    bool m_EnemySide = false, m_ActiveFg = false;
    Ref<CharactorDrawBase> m_ModCharactor, m_ModCharactorSub;
    Ref<SkelPlayer> m_ModSkeletonAnime;
    Ref<SpineColorCorrectionAnimator> m_TestSpineCCAnim;
    Vec3 m_ModPos{0, -12, 0}, m_ModSubPos{0, -12, 0}, m_ModMovePos, m_ModOffsetPos, m_ModRot, m_ModSubRot;
    float m_ModMoveSec = 0, m_ModMoveScale = 1;
};
