#include "battle/model/BtlResModelMain.h"

#include "battle/calc/BtlCalcMain.h"
#include "battle/model/BtlModelCharaMain.h"
#include "battle/scene/SceneBtl.h"

BtlResModelMain::BtlResModelMain() : m_ModelCharaMain(New<BtlModelCharaMain>(*SceneBtl::CalcMain())) {
    JobAdd(&BtlResModelMain::CallbackLayoutInitAll);
}
BtlResModelMain::~BtlResModelMain() = default;
bool BtlResModelMain::IsReady() { return true; }
void BtlResModelMain::Destroy() { ResBase::Destroy(); }
void BtlResModelMain::CallbackLayoutInitAll() { NotBuilt("the effects' templates in a battle"); }

BtlFormModelMain::BtlFormModelMain() { JobAdd(&BtlFormModelMain::CallbackContUpdate); }
BtlFormModelMain::~BtlFormModelMain() = default;
void BtlFormModelMain::SetResModelMain(BtlResModelMain* res) { m_ResModelMain = res; }
// Until there are models, all of them are ready at once.
void BtlFormModelMain::CallbackContUpdate() {
    NotBuilt("the battle's models");
    if (auto* calc = SceneBtl::CalcMain()) calc->m_UnitModelLoadFg = true;
}
