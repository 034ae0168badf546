#include "features/status/UnitProfileCell.h"

#include "ui/GameUiObject.h"

void UnitProfileCell::Create(const ScrollValue&) { NotBuilt("UnitProfileCell::Create"); }
bool UnitProfileCell::IsReady() { return UiScrollCell::IsReady(); }
void UnitProfileCell::Show(ScrollArea*, const ScrollValue&, float, float) {}
void UnitProfileCell::StartInAnim() {}
void UnitProfileCell::ConfBtn(int32_t) {}
