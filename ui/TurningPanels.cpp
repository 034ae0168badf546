#include "ui/TurningPanels.h"

#include "assets/GameSound.h"
#include "game/GameUpdate.h"
#include "ui/ComInput.h"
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
    if (!ComInput::Instance()->ChkTouchNow()) m_Hold = m_Swiped = false;
    if (m_Hold || m_Count < 2) return;
    m_Rest -= GameUpdate::GetFrameSec();
    if (m_Rest <= 0) Turn(false);
}

void TurningPanels::Swipe() {
    using State = ComInput::eSwipeState;
    m_Hold = true;
    const auto swipe = ComInput::Instance()->ChkSwipe(ComInput::eDirection::HORIZONAL);
    if (m_Swiped || m_Count < 2 || (swipe != State::LEFT && swipe != State::RIGHT)) return;
    m_Swiped = true;
    Turn(swipe == State::RIGHT);
    GameSound::Instance()->PlaySeSys(eSeSys::BANNER_SLIDE);
}

void TurningPanels::Turn(bool back) {
    if (back)  // the same way in reverse
        Show((m_Shown + m_Count - 1) % m_Count, "e_00", "s_00");
    else
        Show((m_Shown + 1) % m_Count, "s_00", "e_00");
}
