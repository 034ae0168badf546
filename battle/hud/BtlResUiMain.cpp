#include "battle/hud/BtlResUiMain.h"

BtlResUiMain::BtlResUiMain() { JobAdd(&BtlResUiMain::CallbackLayoutInitAll); }
BtlResUiMain::~BtlResUiMain() = default;
bool BtlResUiMain::IsReady() { return true; }
void BtlResUiMain::Destroy() { ResBase::Destroy(); }
void BtlResUiMain::CallbackLayoutInitAll() { NotBuilt("the layouts of the battle's panels"); }
