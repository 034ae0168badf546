#pragma once
#include "battle/core/BtlView.h"

class BtlCalcMain;

// Takes the fight's requests to the sounds, the options, the tutorial and the record of the battle. The units' effects
// and panels belong to the battle's screens.
class BtlSceneView : public BtlView {
public:
    BtlCalcMain* m_CalcMain = nullptr;

    void SetCameraShakeReq(float sec) override;
    void SetPlaySe(int32_t seNo, float delay) override;
    int32_t SetPlaySeLoop(int32_t seNo, float delay) override;
    void SetStopSeLoop(int32_t bufNo) override;
    void SetBgmFadeout(float sec) override;

    void SetMvpUnitPos(int32_t unitPos) override;
    void SetResultData(int32_t result) override;
    void SetParamAfterBattle(int32_t result, int32_t areaUnlock) override;
    void SetOptionBtlSpeed(int32_t speed) override;
    void SetOptionBtlAuto(int32_t aiLevel) override;

    bool ChkTutoPlay() override;
    bool ChkPlayId(int32_t tutoId) override;
    int32_t GetTutoForced() override;
};
