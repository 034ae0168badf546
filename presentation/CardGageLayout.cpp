/*
 * Turns a percentage or a running hold timer into a frame of the ring's animation. SetLayout takes
 * or creates the element, and GageInitLayout finds the animated layer once that element is
 * initialised. Until then the drawing calls do nothing. The timer belongs to the caller, who
 * passes it to Hold every frame.
 */
#include "presentation/CardGageLayout.h"

#include <algorithm>

#include "engine/base/Late.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/GameUpdate.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr int32_t FRAME_EMPTY = 2, PERCENT = 100;
}  // namespace

void CardGageLayout::SetLayout(Ptr<GameUiObject> obj) {
    m_IsReadyLayout = false;
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
    if (m_RootLayout->ChkInitLayout()) return GageInitLayout();
    m_RootLayout->SetCallbackInitLayout(Late(this, &CardGageLayout::GageInitLayout));
}
void CardGageLayout::GageInitLayout() {
    // The late callback can arrive after ReleaseLayout has cleared the element.
    if (!m_RootLayout) return;
    m_LongTapGaugeAnim = m_RootLayout->GetAbsoluteLayer("sub_res_card_gage_res_card_gage_ef");
    ShowEmpty();
    m_IsReadyLayout = true;
}
void CardGageLayout::ReleaseLayout() {
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
    m_LongTapGaugeAnim = nullptr;
}

void CardGageLayout::StartGageSiblingAnimeGotoStop(const std::string& start, const std::string& end) {
    if (m_LongTapGaugeAnim) m_LongTapGaugeAnim->StartSiblingAnimGoStop(start, end);
}
void CardGageLayout::StartGageSiblingAnimeGotoStop(int32_t start, int32_t end) {
    if (m_LongTapGaugeAnim) m_LongTapGaugeAnim->StartSiblingAnimGoStop(start, end);
}
void CardGageLayout::SetGauge(int32_t rate) {
    if (rate <= 0) return ShowEmpty();
    // Frames 3 to 102 stand for 1 to 100 percent; a rate of 250 is held at 102.
    int32_t frame = std::min(rate, PERCENT) + FRAME_EMPTY;
    StartGageSiblingAnimeGotoStop(frame, frame);
}

bool CardGageLayout::NestInto(GameUiObject* card) {
    if (!card || !m_RootLayout || !card->ChkInitLayout() || !m_RootLayout->ChkInitLayout()) return false;
    card->SetAddLayout("res_card_gage", m_RootLayout);
    return true;
}

bool CardGageLayout::Hold(UiButtonAnimeBase* button, UiButtonTypes::eState stat, float& timer, eHoldOrder order) {
    using eState = UiButtonTypes::eState;
    // Each of these states starts the count again, so a broken hold leaves no time behind.
    if (stat == eState::Down || stat == eState::Off || stat == eState::Exit) {
        timer = HOLD_SECONDS;
        ShowEmpty();
    }
    if (stat != eState::DownIdle) return false;
    if (order == eHoldOrder::COUNT_FIRST) timer -= GameUpdate::GetFrameSec();
    // With 0.35 of the 0.7 seconds left, half is filled: 50 + 2 gives frame 52.
    int32_t frame = ToInt(std::min(100.0f, (HOLD_SECONDS - timer) / HOLD_SECONDS * 100)) + FRAME_EMPTY;
    StartGageSiblingAnimeGotoStop(frame, frame);
    if (order == eHoldOrder::SHOW_FIRST) timer -= GameUpdate::GetFrameSec();
    if (timer > 0) return false;
    // Set back before the button is let go, so the next hold counts from the full time.
    timer = HOLD_SECONDS;
    if (button) button->ForceOffIdle();
    return true;
}
