#include "features/status/MenuUiStatusUnitRes.h"

#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"

void MenuUiStatusUnitRes::ContLoad() { NotBuilt("MenuUiStatusUnitRes::ContLoad"); }
void MenuUiStatusUnitRes::ContInit() {}
void MenuUiStatusUnitRes::Destroy() { HomeResBase::Destroy(); }
void MenuUiStatusUnitRes::SetUi() {}
void MenuUiStatusUnitRes::UpdateSkillList(bool) {}
void MenuUiStatusUnitRes::SetTexture(int32_t, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t, int32_t) {}
void MenuUiStatusUnitRes::SetExSkillButtonVisible(const GameCardDataAdapter&) {}
void MenuUiStatusUnitRes::SetExButtonUnVisible() {}
void MenuUiStatusUnitRes::SetCardTraitText(const ParamCharaTrait*) {}
