#include "battle/panel/BtlUiHpGauge.h"

#include <algorithm>

#include "battle/core/BtlCalcUnitMain.h"
#include "ui/GameUiObject.h"

void HpRedBar::Move(float& red, float green, float& wait, float sec) const {
    if (red != green && (wait -= sec) <= 0) {
        float step = sec / m_GaugeFullSec;
        if (red > green)
            red = std::max(red - step, green);
        else
            red = m_JumpsUp ? green : std::min(red + step, green);
    }
    if (red == green) wait = m_LevelWaitSec;
}

void HpGaugeAnim::Init(float redWaitSec, float gaugeFullSec) {
    m_RedWaitSec = redWaitSec;
    m_GaugeFullSec = gaugeFullSec;
    Reset();
}
void HpGaugeAnim::Reset() { m_ValueMax = 0, m_GreenRate = m_RedRate = m_WaitSec = 0; }

bool HpGaugeAnim::Update(int32_t now, int32_t max, float sec) {
    if (max < 1) {
        m_WaitSec = m_RedWaitSec;
        return false;
    }
    if (std::exchange(m_ValueMax, max) != max) {  // a new barrier begins full
        m_RedRate = 1;
        m_WaitSec = m_RedWaitSec;
    }
    m_GreenRate = static_cast<float>(now) / static_cast<float>(max);
    if (m_GreenRate > 0) m_GreenRate = std::max(m_GreenRate, 0.01f);
    HpRedBar{m_GaugeFullSec, 0.65f, true}.Move(m_RedRate, m_GreenRate, m_WaitSec, sec);
    return true;
}

void UiHpGauge::Init(GameUiObject* object, const std::string& root, const std::string& green, const std::string& red,
                     float redWaitSec, float gaugeFullSec) {
    m_UiObj = object;
    m_RootExId = root, m_GreenAnimExId = green, m_RedAnimExId = red;
    m_HpGaugeAnim.Init(redWaitSec, gaugeFullSec);
}
void UiHpGauge::Reset() {
    m_HpGaugeAnim.Reset();
    SetVisible(false);
}
void UiHpGauge::UpdateBarrier(const BtlCalcUnitMain& unit, float sec, bool visible) {
    int32_t size = 0, rest = 0;
    unit.GetBuffEffectValue(BtlCalcDefine::eSkillEffItem::BUFF_BARRIER, size, rest);
    Update(rest, size, sec, visible);
}
void UiHpGauge::Update(int32_t now, int32_t max, float sec, bool visible) {
    bool shown = m_HpGaugeAnim.Update(now, max, sec) && visible;
    SetVisible(shown);
    if (!shown || !m_UiObj) return;
    m_UiObj->SetSibilingLayerAnimeLabelPer(m_GreenAnimExId, "s_00", "e_00", m_HpGaugeAnim.m_GreenRate);
    m_UiObj->SetSibilingLayerAnimeLabelPer(m_RedAnimExId, "s_00", "e_00", m_HpGaugeAnim.m_RedRate);
}
void UiHpGauge::SetVisible(bool visible) {
    if (m_UiObj) m_UiObj->SetLayerDisp(m_RootExId, visible);
}
