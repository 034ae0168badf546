#pragma once
// What the fight asks of those who show it and of the game around it. This base shows nothing and answers "none", which
// is all that a fight without a screen needs. No answer but those marked (rule) changes the fight.
#include "battle/core/BtlCalcDefine.h"

class BtlView {
public:
    virtual ~BtlView() = default;

    // Effects on a unit.
    virtual void SetEffectAttackReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*actionType*/,
                                    int32_t /*skillId*/, int32_t /*target*/, float /*addDelay*/, float /*timeOne*/) {}
    virtual void SetEffectBuffStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*effect*/,
                                       int32_t /*valueFix*/, int32_t /*valueLevel*/, bool /*failed*/) {}
    virtual void SetEffectRecoverStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*size*/, int32_t /*hp*/) {}
    virtual void SetEffectRevivalStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectReleaseRestranintReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectDeadReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectEnemyBreakReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectAbnormalStateProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectMinusEffectProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectSpecialEffectProtectStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/) {}
    virtual void SetEffectInhibitionStartReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*kind*/) {}
    // An effect of the catalogue at the unit's effect anchor.
    virtual void SetUnitPanelEffectReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*effectNo*/) {}
    virtual void SetCameraShakeReq(float /*sec*/) {}

    // The player's panels.
    virtual void SetPlayerPanelAbilityReq(int32_t /*unitPos*/, int32_t /*abilityNo*/, int32_t /*equipNo*/,
                                          int32_t /*level*/, bool /*equipFg*/) {}
    virtual void SetAbilityPanelBuffImmortalityReq(int32_t /*unitPos*/) {}
    virtual void SetStatEffectReq(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*statEffType*/) {}

    // Sound.
    virtual void SetPlaySe(int32_t /*seNo*/, float /*delay*/) {}
    virtual int32_t SetPlaySeLoop(int32_t /*seNo*/, float /*delay*/) { return 0; }
    virtual void SetStopSeLoop(int32_t /*bufNo*/) {}
    virtual void SetPlayVoice(int32_t /*teamNo*/, int32_t /*unitPos*/, int32_t /*voiceType*/) {}
    virtual void SetBgmFadeout(float /*sec*/) {}

    // What the fight hands out.
    virtual void SetMvpUnitPos(int32_t /*unitPos*/) {}
    virtual void SetResultData(int32_t /*result*/) {}
    virtual void SetParamAfterBattle(int32_t /*result*/, int32_t /*areaUnlock*/) {}
    virtual void SetOptionBtlSpeed(int32_t /*speed*/) {}
    virtual void SetOptionBtlAuto(int32_t /*aiLevel*/) {}

    // The tutorial (rule).
    virtual bool ChkTutoPlay() { return false; }
    virtual bool ChkPlayId(int32_t /*tutoId*/) { return false; }
    virtual int32_t GetTutoForced() { return 0; }
    virtual bool ChkTutoActionReq() { return false; }
};
