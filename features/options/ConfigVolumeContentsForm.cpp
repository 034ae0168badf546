#include "features/options/ConfigVolumeContentsForm.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "features/options/ConfigGaugeForm.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"

using namespace ConfigSwitch;

namespace {
constexpr int32_t VOLUME_TEXT = 4, MUTE_BUTTONS = 6;
}

Ptr<ConfigVolumeContentsForm> ConfigVolumeContentsForm::Setup(GameUiObject* obj) {
    m_UiObj = obj;
    return this;
}
void ConfigVolumeContentsForm::Destroy() {
    FormBase::Destroy();
    GameSound::Instance()->UnloadAllVoiceFile();
}
void ConfigVolumeContentsForm::SetAddGageLayout(const std::vector<Ptr<GameUiObject>>& obj) {
    for (size_t i = 0; i < obj.size(); ++i)
        m_UiObj->SetAddView(obj[i], "sw_set_mw_option_00_mw_option_gauge_" + ToTextPadded(static_cast<int64_t>(i), 2));
}

void ConfigVolumeContentsForm::TextInitSet() {
    SetComTexts({619, -1, -1, -1, -1, -1, -1, 620, 611, 612, 613, 614, 615});
    const char* names[] = {"BGM", "SE", "VOICE"};
    const int32_t kept[] = {GameOption::m_SaveVolBgm, GameOption::m_SaveVolSe, GameOption::m_SaveVolVoice};
    for (eGauge gage : {eGauge::BGM, eGauge::SE, eGauge::VOICE}) {
        m_UiObj->SetText(1 + gage, names[gage]);
        SetText(kept[gage], gage);
    }
}

void ConfigVolumeContentsForm::InitLayout() {
    const int32_t applied[] = {GameOption::m_VolBgm, GameOption::m_VolSe, GameOption::m_VolVoice};
    for (eGauge gage : {eGauge::BGM, eGauge::SE, eGauge::VOICE})
        BtnVisibleSet(gage, m_MuteFlg[gage] = applied[gage] < 1);
    GameSound::Instance()->UnloadVoiceFile(0);
    GameSound::Instance()->LoadVoice("gv_morwick", VOICE_ID);

    m_UiObj->SetBtnText(eUiBtnType::Btn06, UiMes(ui_VolumeDefault));
    m_UiObj->SetBtnText(eUiBtnType::Btn07, UiMes(ui_On));
    m_UiObj->SetBtnText(eUiBtnType::Btn08, UiMes(ui_Off));
    m_UiObj->SetBtnText(eUiBtnType::Btn09, ComMes(common_LowModeOn));
    m_UiObj->SetBtnText(eUiBtnType::Btn10, ComMes(common_LowModeOff));
    const bool guilds = GameTuto::Instance()->ChkClear(GameTuto::eTutoDef::STEP_TUTO_FLAG013);
    for (auto type : {eUiBtnType::Btn07, eUiBtnType::Btn08}) {
        m_UiObj->SetButtonForceOff(type, guilds);
    }
    ShowPair(9, GameOption::LowModeFlg());
}

// --- Volumes

void ConfigVolumeContentsForm::SetText(int32_t volume, eGauge gage) {
    if (gage < eGauge::NUM) m_UiObj->SetText(VOLUME_TEXT + gage, volume);
}
void ConfigVolumeContentsForm::SetVolumeText(int32_t volume, eGauge gage) {
    SetText(volume, gage);
    if (const bool silent = volume < 1; silent != m_MuteFlg[gage]) VolumeInfoSet(gage, silent);
}
void ConfigVolumeContentsForm::VolumeInfoSet(eGauge gage, bool muteFlg) {
    BtnVisibleSet(gage, muteFlg);
    MuteSet(gage, muteFlg);
}
void ConfigVolumeContentsForm::MuteSet(eGauge gage, bool muteFlg) {
    m_MuteFlg[gage] = muteFlg;
    PushMuteBtnFunc();
}
void ConfigVolumeContentsForm::BtnVisibleSet(eGauge gage, bool muteFlg) {
    for (bool mutes : {true, false}) m_UiObj->SetButtonVisible(Btn(2 * gage + !mutes), mutes != muteFlg);
}

// --- Buttons

void ConfigVolumeContentsForm::ShowPair(int32_t button, bool on) {
    SetLook(*m_UiObj, button, true, on ? CHOSEN : PLAIN);
    SetLook(*m_UiObj, button + 1, false, on ? PLAIN : CHOSEN);
}

void ConfigVolumeContentsForm::CallBackBtnOnClick(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button >= MUTE_BUTTONS) return;
    const auto gage = static_cast<eGauge>(button / 2);
    const bool mutes = button % 2 == 0;
    MuteSet(gage, mutes);
    if (gage == eGauge::VOICE && !mutes) ConfigGaugeForm::PlaySample(gage);
}

void ConfigVolumeContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button >= 0 && button < MUTE_BUTTONS) return BtnVisibleSet(static_cast<eGauge>(button / 2), button % 2 == 0);
    switch (button) {
        case 6:
            return PushVolumeResetBtnFunc();
        case 7:
            SetButtonOnSelect();
            return PushScoutOnBtnFunc();
        case 8:
            SetButtonOffSelect();
            return PushScoutOffBtnFunc();
        case 9:
        case 10:
            return ConfirmLowMode(button == 9);
        default:
            break;
    }
}

// --- The low mode

void ConfigVolumeContentsForm::ConfirmLowMode(bool lowMode) {
    if (lowMode == GameOption::LowModeFlg()) return;
    Ask({.text = ComMes(common_LowModeConfirm),
         .header = GameTextData::GetTextData(GameTextData::eTextNo::TITLE_CONFIRM)},
        this, [this, lowMode](eUiBtnType answer) {
            if (answer != eUiBtnType::Yes) return;
            ShowPair(9, lowMode);
            GameOption::SetLowModeFlg(lowMode);
            PushChangeLowModeFunc();
        });
}
