#include "features/options/ConfigGaugeForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/gfx/RenderManager.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/ViewFrameAnimation.h"
#include "game/GameUpdate.h"
#include "ui/ComInput.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiSoundWrap.h"

namespace {
constexpr int32_t FULL = 100, VOICE_ID = 1;
constexpr const char *KNOB = "sub_mw_option_gauge_btn_mw_option_vol_00",
                     *BAR = "sub_mw_option_gauge_gauge_mw_option_vol_bar";

float TouchX(Vec3 world) {
    const Vec3 place = GameUpdate::GetCanvasUI()->Owner()->ToLocal(world);
    return RenderManager::EngineToAppPosition(Canvas::ToScreen(place.XY())).x;
}
}  // namespace

ConfigGaugeForm::ConfigGaugeForm() { JobAdd(&ConfigGaugeForm::JobExec); }
Ptr<ConfigGaugeForm> ConfigGaugeForm::Setup(GameUiObject* obj) {
    m_UiObj = obj;
    return this;
}

void ConfigGaugeForm::SetVolumeData(eGauge gageKind) {
    m_GageKind = gageKind;
    const int32_t kept[] = {GameOption::m_SaveVolBgm, GameOption::m_SaveVolSe, GameOption::m_SaveVolVoice};
    if (gageKind < eGauge::NUM) m_Volume = kept[gageKind];
    SetGauge(m_Volume);
}

void ConfigGaugeForm::SetGauge(int32_t value) {
    if (!m_ViewFrameAnim) return;
    m_Volume = std::clamp(value, 0, FULL);
    const float time = static_cast<float>(m_Volume) * 0.01f * m_AnimTime;
    for (auto& animation : {m_ViewFrameAnim, m_BarAnim})
        if (animation) animation->StartAnimGoStopTime(time, time);
}

void ConfigGaugeForm::SetActive(bool active) { m_UiObj->SetRaycastTargetTemp(active); }
void ConfigGaugeForm::Destroy() {
    m_Mode = MODE::IDLE;
    FormBase::Destroy();
}

void ConfigGaugeForm::JobExec() {
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetActive(true);
        InitLayout();
        m_Mode = MODE::UPDATE;
    } else if (m_Mode == MODE::UPDATE && m_CanTouchFlg && m_IsTouch) {
        if (m_TouchState > 0) {
            m_IsTouch = TouchCheckUpdate();
            SetVolumeTextUpdate(m_Volume, m_GageKind);
            VolumeSetFunc();
        }
        if (m_TouchState < INT32_MAX) ++m_TouchState;
    }
}

void ConfigGaugeForm::InitLayout() {
    m_UiObj->SetInOutLayer(KNOB);
    if (auto* area = m_UiObj->GetButton(eUiBtnType::Btn00)) {
        area->SetOnClickSeReq(eSeSys::NO_SOUND);
        area->SetCallbackDown([self = Ref<ConfigGaugeForm>(this)](UiButtonAnimeBase*, auto&) {
            if (!self) return;
            self->m_IsTouch = self->m_CanTouchFlg;
            self->m_TouchState = 0;
        });
    }
    m_UiObj->SetRaycastTarget("layer", false, "btn", "btn_mw_option_vol_00");
    m_UiObj->SetText(0, ComMes(common_Percent));
    if (auto* knob = m_UiObj->GetAbsoluteLayer(KNOB)) m_ViewFrameAnim = knob->FrameAnimation();
    if (auto* bar = m_UiObj->GetAbsoluteLayer(BAR)) m_BarAnim = bar->FrameAnimation();
    if (m_ViewFrameAnim)
        m_AnimTime = m_ViewFrameAnim->SearchLabelTime("e_00") - m_ViewFrameAnim->SearchLabelTime("s_00");
    SetGauge(m_Volume);
}

int32_t ConfigGaugeForm::ValueAt(float x, float left, float right) {
    if (x <= left) return 0;
    return x >= right ? FULL : ToInt((x - left) / (right - left) * FULL);
}

int32_t ConfigGaugeForm::ValueUnderFinger(RawImageEx* base) {
    int32_t x = 0, y = 0;
    ComInput::Instance()->GetTouchPos(x, y);
    const auto corners = base->Owner()->GetRect()->WorldCorners();
    return ValueAt(static_cast<float>(x), TouchX(corners[0]), TouchX(corners[3]));
}

// False when the finger has left.
bool ConfigGaugeForm::TouchCheckUpdate() {
    int32_t x = 0, y = 0;
    if (!ComInput::Instance()->GetTouchStartPos(x, y)) {
        SePlay();
        return false;
    }
    if (auto* base = m_UiObj->GetRawImageEx("layer", "gauge_mw_option_vol_base")) SetGauge(ValueUnderFinger(base));
    return true;
}

void ConfigGaugeForm::SePlay() {
    m_TouchState = 0;
    SetVolume();
    SetVolumeText(m_Volume, m_GageKind);
    PlaySample(m_GageKind);
}

void ConfigGaugeForm::PlaySample(eGauge kind) {
    if (kind == eGauge::VOICE) {
        const int32_t word = eVoice::TALK_CALL_CASUAL + RandomInt(0, 10);
        GameSound::Instance()->PlayVoice(static_cast<eVoice>(word), VOICE_ID, 1);
    } else if (kind == eGauge::SE) {
        UiSoundWrap::SetSeButtonOnClick(eUiBtnType::Ok, UiSoundWrap::SoundCategory::SYSTEM);
    }
}
