#include "features/guild/top/TurningPanels.h"

#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"

void TurningPanels::SetUp(Ptr<GameUiObject> strip, const std::string& layer, Fill fill) {
    m_Strip = std::move(strip);
    m_Fill = std::move(fill);
    m_Strip->SetInOutLayer(layer);
    m_Strip->SetActive(false);
}

void TurningPanels::SetCount(int32_t count) {
    m_Count = count;
    m_Strip->SetActive(count > 0);
    if (count == 0) return;
    m_Shown = std::min(m_Shown, count - 1);
    Show(m_Shown, "e_00", "e_00");
}

void TurningPanels::Show(int32_t index, const char* from, const char* to) {
    const bool back = std::string_view(to) == "s_00";
    m_Fill(0, back ? index : m_Shown);
    m_Fill(1, back ? m_Shown : index);
    m_Shown = index;
    m_Strip->SetInOutAnimReq(from, to);
    m_Rest = TURN_SEC;
}

void TurningPanels::Update() {
    if (m_Hold || m_Count < 2) return;
    m_Rest -= GameUpdate::GetFrameSec();
    if (m_Rest <= 0) Turn(false);
}

void TurningPanels::Turn(bool back) {
    if (m_Count < 2) return;
    if (back)  // the same way in reverse
        Show((m_Shown + m_Count - 1) % m_Count, "e_00", "s_00");
    else
        Show((m_Shown + 1) % m_Count, "s_00", "e_00");
}
