#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"

class BtlModelCharaMain;

// Makes the models' driver and loads the effects' templates.
class BtlResModelMain : public ResBase {
public:
    ENUM(eStepInit, START, WAIT_BG_LOAD, WAIT_CHARA_LOAD, COMPLETE, NUM);
    BtlResModelMain();
    ~BtlResModelMain() override;
    bool IsReady() override;
    void Destroy() override;

    Ptr<BtlModelCharaMain> m_ModelCharaMain;
    int32_t m_StepInit = eStepInit::START;

private:
    void CallbackLayoutInitAll();
};

// Runs the driver once the battle has been granted.
class BtlFormModelMain : public FormBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, CONT_UPDATE, FINISH, NUM);
    BtlFormModelMain();
    ~BtlFormModelMain() override;
    void SetResModelMain(BtlResModelMain* res);

    Ptr<BtlResModelMain> m_ResModelMain;
    int32_t m_StepMain = eStepMain::NONE, m_StepMainReq = eStepMain::INIT_START, m_CntStepMain = -1;

private:
    void CallbackContUpdate();
};
