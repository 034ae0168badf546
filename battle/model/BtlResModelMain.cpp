/*
 * Brings the battle's models up in two jobs: one steps the resource to COMPLETE, the other runs
 * BtlModelCharaMain once the start has been granted. Both jobs do nothing while SceneBtl has no
 * BtlCalcMain, but the constructor of BtlResModelMain dereferences it, so it must exist first.
 * SetResModelMain has to be called before the form reaches CONT_UPDATE.
 */
#include "battle/model/BtlResModelMain.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/scene/SceneBtl.h"
#include "presentation/EffectManager.h"

BtlResModelMain::BtlResModelMain() : m_ModelCharaMain(New<BtlModelCharaMain>(*SceneBtl::CalcMain())) {
    JobAdd(&BtlResModelMain::CallbackLayoutInitAll);
}
BtlResModelMain::~BtlResModelMain() = default;
bool BtlResModelMain::IsReady() { return m_StepInit == eStepInit::COMPLETE; }
void BtlResModelMain::Destroy() {
    m_ModelCharaMain->SetRelease();
    ResBase::Destroy();
}
void BtlResModelMain::CallbackLayoutInitAll() {
    const auto* calc = SceneBtl::CalcMain();
    if (!calc || m_StepInit == eStepInit::COMPLETE) return;
    // A failed start skips the remaining steps, so whoever waits on IsReady is not held up.
    if (calc->m_BtlStartFailedType != BtlCalcMain::eBtlStartFailedType::NONE)
        m_StepInit = eStepInit::COMPLETE;
    else if (m_StepInit != eStepInit::START || EffectManager::InitEffectParamAll())
        m_StepInit++;
}

BtlFormModelMain::BtlFormModelMain() { JobAdd(&BtlFormModelMain::CallbackContUpdate); }
BtlFormModelMain::~BtlFormModelMain() = default;
void BtlFormModelMain::SetResModelMain(BtlResModelMain* res) { m_ResModelMain = res; }
void BtlFormModelMain::CallbackContUpdate() {
    const auto* calc = SceneBtl::CalcMain();
    if (!calc) return;  // the battle is over
    if (m_StepMain != m_StepMainReq) {
        m_StepMain = m_StepMainReq;
        // The increment below turns -1 into 0 for a step's first frame.
        m_CntStepMain = -1;
    }
    if (m_CntStepMain < INT32_MAX) m_CntStepMain++;
    if (m_StepMain == eStepMain::CONT_UPDATE)
        m_ResModelMain->m_ModelCharaMain->ContMain();
    else if (calc->m_BtlStartAccessFg && calc->m_BtlStartFailedType == BtlCalcMain::eBtlStartFailedType::NONE)
        m_StepMainReq = eStepMain::CONT_UPDATE;
}
