#include "battle/panel/BtlUiHpGauge.h"

#include "ui/GameUiObject.h"

void HpGaugeAnim::Init(float, float) { NotBuilt("HpGaugeAnim::Init"); }
void HpGaugeAnim::Reset() { NotBuilt("HpGaugeAnim::Reset"); }
bool HpGaugeAnim::Update(int32_t, int32_t, float) {
    NotBuilt("HpGaugeAnim::Update");
    return false;
}
void UiHpGauge::Init(GameUiObject*, const std::string&, const std::string&, const std::string&, float, float) {
    NotBuilt("UiHpGauge::Init");
}
void UiHpGauge::Reset() { NotBuilt("UiHpGauge::Reset"); }
void UiHpGauge::UpdateBarrier(const BtlCalcUnitMain&, float, bool) { NotBuilt("UiHpGauge::UpdateBarrier"); }
void UiHpGauge::Update(int32_t, int32_t, float, bool) { NotBuilt("UiHpGauge::Update"); }
void UiHpGauge::SetVisible(bool) { NotBuilt("UiHpGauge::SetVisible"); }
