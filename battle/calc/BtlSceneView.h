#pragma once
#include "battle/core/BtlView.h"

class BtlCalcMain;
class BtlFormUiMain;

// Takes the fight's requests to effects, panels and sounds, to the options, the tutorial and the record of the battle.
class BtlSceneView : public BtlView {
public:
    BtlCalcMain* m_CalcMain = nullptr;

    void SetEffectAttackReq(int32_t teamNo, int32_t unitPos, int32_t actionType, int32_t skillId, int32_t target,
                            float addDelay, float timeOne) override;
    void SetEffectBuffStartReq(int32_t teamNo, int32_t unitPos, int32_t effect, int32_t valueFix, int32_t valueLevel,
                               bool failed) override;
    void SetEffectRecoverStartReq(int32_t teamNo, int32_t unitPos, int32_t size, int32_t hp) override;
    void SetEffectRevivalStartReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectReleaseRestranintReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectDeadReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectEnemyBreakReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectAbnormalStateProtectStartReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectMinusEffectProtectStartReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectSpecialEffectProtectStartReq(int32_t teamNo, int32_t unitPos) override;
    void SetEffectInhibitionStartReq(int32_t teamNo, int32_t unitPos, int32_t kind) override;
    void SetUnitPanelEffectReq(int32_t teamNo, int32_t unitPos, int32_t effectNo) override;
    void SetCameraShakeReq(float sec) override;

    void SetPlayerPanelAbilityReq(int32_t unitPos, int32_t abilityNo, int32_t equipNo, int32_t level,
                                  bool equipFg) override;
    void SetAbilityPanelBuffImmortalityReq(int32_t unitPos) override;
    void SetStatEffectReq(int32_t teamNo, int32_t unitPos, int32_t statEffType) override;

    void SetPlaySe(int32_t seNo, float delay) override;
    int32_t SetPlaySeLoop(int32_t seNo, float delay) override;
    void SetStopSeLoop(int32_t bufNo) override;
    void SetPlayVoice(int32_t teamNo, int32_t unitPos, int32_t voiceType) override;
    void SetBgmFadeout(float sec) override;

    void SetMvpUnitPos(int32_t unitPos) override;
    void SetResultData(int32_t result) override;
    void SetParamAfterBattle(int32_t result, int32_t areaUnlock) override;
    void SetOptionBtlSpeed(int32_t speed) override;
    void SetOptionBtlAuto(int32_t aiLevel) override;

    bool ChkTutoPlay() override;
    bool ChkPlayId(int32_t tutoId) override;
    int32_t GetTutoForced() override;

private:
    BtlFormUiMain* Form() const;  // none before the battle's screen exists
};
