#include "features/options/ConfigPages.h"

#include <algorithm>

#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "ui/UiButtonAnimeBase.h"

using namespace ConfigSwitch;

namespace {
// Runs what belongs to the pressed button.
void Press(eUiBtnType type, std::initializer_list<const std::function<void()>*> actions) {
    const int32_t button = Number(type);
    if (button < 0 || button >= static_cast<int32_t>(actions.size())) return;
    if (auto& act = **(actions.begin() + button)) act();
}
std::string OnOff(bool on) { return UiMes(on ? ui_On : ui_Off); }
bool Contains(const std::array<bool, 4>& switches, bool flg) {
    return std::ranges::find(switches, flg) != switches.end();
}
}  // namespace

// --- Notices: Btn00 and Btn01 for all, then a pair for each switch

bool ConfigPushContentsForm::IsPushNoticeEitherFlg(bool flg) const { return Contains(m_PushNoticeFlg, flg); }

void ConfigPushContentsForm::TextInitSet() {
    m_PushNoticeFlg = GameOption::m_PushNoticeFg;
    SetComTexts({621, 622, 631, 623, 624, 626, 627, 625});
}
void ConfigPushContentsForm::BtnInitialize(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button > 9) return;
    m_UiObj->SetBtnText(type, OnOff(button % 2 == 0));
    if (button < 2) {
        m_UiObj->GetButton(type)->SetOnClickSeReq(eSeSys::TAB_SELECT);
        ShowAll(*m_UiObj, m_PushNoticeFlg);
    } else if (button % 2 == 0) {
        BtnSet(*m_UiObj, m_PushNoticeFlg[static_cast<size_t>(button / 2 - 1)] ? button : button + 1);
    }
}
void ConfigPushContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button > 9) return;
    for (int32_t i = 0; i < 4; ++i) {
        const int32_t pair = 2 * i + 2;
        if (button > 1 && button / 2 != i + 1) continue;
        m_PushNoticeFlg[static_cast<size_t>(i)] = button % 2 == 0;
        BtnSet(*m_UiObj, pair + button % 2);
    }
    PushNoticeBtnFunc();
    ShowAll(*m_UiObj, m_PushNoticeFlg);
}

// --- Vibration: a pair for all of it, and one for the end of a fight that rests without the first

void ConfigVibrationContentsForm::TextInitSet() {
    m_VibrationSettingMaster = GameOption::m_VibrationSettingMaster;
    m_VibrationSettingBE = GameOption::m_VibrationSettingBE;
    SetComTexts({681, 682, 683, 684, 685});
}
void ConfigVibrationContentsForm::Grey() {
    for (int32_t button : {2, 3}) {
        SetLook(*m_UiObj, button, button == 2, PLAIN);
        m_UiObj->SetButtonEnableTouchAndGray(Btn(button), false);
    }
}
void ConfigVibrationContentsForm::BtnInitialize(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button > 3) return;
    m_UiObj->SetBtnText(type, OnOff(button % 2 == 0));
    const bool master = m_VibrationSettingMaster > 0;
    if (button < 2)
        SetLook(*m_UiObj, button, button == 0, master == (button == 0) ? CHOSEN : PLAIN);
    else if (button == 3)
        master ? BtnSet(*m_UiObj, m_VibrationSettingBE > 0 ? 2 : 3) : Grey();
}
void ConfigVibrationContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button > 3) return;
    const Vibration value = button % 2 == 0 ? Vibration::ON : Vibration::OFF;
    BtnSet(*m_UiObj, button);
    m_VibrationSettingBE = value;
    if (button < 2) {
        m_VibrationSettingMaster = value;
        if (value == Vibration::ON) {
            for (int32_t half : {2, 3}) m_UiObj->SetButtonForceOff(Btn(half), true);
            BtnSet(*m_UiObj, 2);
        } else {
            Grey();
        }
        GameOption::SetVibrationSettingMasterSave(value);
    }
    GameOption::SetVibrationSettingBE(value);
}

// --- Pages of buttons

void ConfigDownLoadContentsForm::TextInitSet() {
    SetComTexts({632, 633, -1, 635, 634});
    m_UiObj->SetBtnText(eUiBtnType::Btn00, UiMes(ui_DownloadStart));
}
void ConfigDownLoadContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    Press(type, {&PushVoiceDLBtn, &PushNoVoiceDLBtn});
}

void ConfigOtherContentsForm::TextInitSet() {
    SetComTexts({637, 638, 639, 640, 641, 656, 657, 658, 659, 669, 670, 671, 672, 2696, 2697});
    for (int32_t button = 0; int32_t message : {44, 46, 43, 45, 48, 49})
        m_UiObj->SetBtnText(Btn(button++), UiMes(message));
    m_UiObj->SetBtnText(eUiBtnType::Btn06, ComMes(common_Read));
}
void ConfigOtherContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    Press(type, {&PushDataResetBtn, &PushContactUsBtn, &PushDataInheritanceBtn, &PushLicenseBtn, &PushContractBtn,
                 &PushPrivacyPolicyBtn, &PushDataSendRuleBtn});
}

void ConfigItemCodeContentsForm::TextInitSet() {
    SetComTexts({666, 667, 668});
    m_UiObj->SetBtnText(eUiBtnType::Btn00, UiMes(ui_EnterCode));
}
void ConfigItemCodeContentsForm::CallBackBtnDecideLayout(eUiBtnType type) { Press(type, {&CodeInputBtnFunc}); }

// --- All settings on a page

ConfigContentsForm::ConfigContentsForm() : m_BgTexture(New<UiDLTexture>()) {}
ConfigContentsForm::~ConfigContentsForm() = default;
void ConfigContentsForm::Destroy() {
    FormBase::Destroy();
    m_BgTexture->Release();
}
bool ConfigContentsForm::IsPushNoticeEitherFlg(bool flg) const { return Contains(m_PushNoticeFlg, flg); }
void ConfigContentsForm::SetVolumeText(int32_t volume, eGauge gage) {
    if (gage < eGauge::NUM) m_UiObj->SetText(4 + gage, volume);
}
void ConfigContentsForm::SetAddGageLayout(const std::vector<Ptr<GameUiObject>>& obj) {
    for (size_t i = 0; i < obj.size(); ++i)
        m_UiObj->SetAddLayout("mw_option_gauge_" + ToTextPadded(static_cast<int64_t>(i), 2), obj[i]);
}

void ConfigContentsForm::TextInitSet() {
    m_PushNoticeFlg = GameOption::m_PushNoticeFg;
    m_UiObj->SetInOutLayer("sub_mw_option_layout_root");
    m_UiObj->SetInOutAnimInReq();
    SetComTexts({619, -1, -1, -1, -1, -1, -1, 620, 621, 622, 623, 624, 625, 628, 631, 632, 633, -1, 635});
    const std::pair<const char*, int32_t> volumes[] = {
        {"BGM", GameOption::m_VolBgm}, {"SE", GameOption::m_VolSe}, {"VOICE", GameOption::m_VolVoice}};
    for (int32_t gage = 0; gage < eGauge::NUM; ++gage) {
        SetText(1 + gage, volumes[gage].first);
        SetVolumeText(volumes[gage].second, static_cast<eGauge>(gage));
    }
    m_BgTexture->LoadAsyncBG("res_bg_0000000_set", [self = Ref<ConfigContentsForm>(this)](UiDLTexture* texture) {
        auto* image = self ? self->m_UiObj->GetTexture("res_bg") : nullptr;
        if (!image) return;
        texture->GetTextureData(image);
        image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
    });
}
void ConfigContentsForm::BtnInitialize(eUiBtnType type) {
    if (type == eUiBtnType::Btn00) BtnSet(*m_UiObj, m_PushNoticeFlg[0] ? 0 : 1);
}
void ConfigContentsForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const int32_t button = Number(type);
    if (button < 0 || button > 7) return;
    const bool on = button % 2 == 0;
    if (button < 2) {
        for (int32_t pair : {0, 2, 4, 6}) BtnSet(*m_UiObj, pair + !on);
        m_PushNoticeFlg.fill(on);
    } else if (button < 4) {
        BtnSet(*m_UiObj, button);
        m_PushNoticeFlg[0] = on;
    }
    ShowAll(*m_UiObj, m_PushNoticeFlg);
}
