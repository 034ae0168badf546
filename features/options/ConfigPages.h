#pragma once
#include <array>

#include "features/options/ConfigPageForm.h"
#include "features/options/MenuConfig2Types.h"

class UiDLTexture;

template <class T>
class ConfigPage : public ConfigPageForm {
public:
    Ptr<T> Setup(GameUiObject* obj) {
        m_UiObj = obj;
        return static_cast<T*>(this);
    }
};

// Which notices the device may show.
class ConfigPushContentsForm : public ConfigPage<ConfigPushContentsForm> {
public:
    std::function<void()> PushNoticeBtnFunc;
    const std::array<bool, 4>& PushNoticeFlg() const { return m_PushNoticeFlg; }
    bool IsPushNoticeEitherFlg(bool flg) const;

private:
    void TextInitSet() override;
    void BtnInitialize(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    std::array<bool, 4> m_PushNoticeFlg{};
};

// Whether the device trembles at all, and at the end of a fight. It saves by itself.
class ConfigVibrationContentsForm : public ConfigPage<ConfigVibrationContentsForm> {
public:
    ENUM(Vibration, OFF, ON);

private:
    void TextInitSet() override;
    void BtnInitialize(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    void Grey();
    int32_t m_VibrationSettingMaster = Vibration::OFF, m_VibrationSettingBE = Vibration::OFF;
};

// Pages whose buttons each do one thing.
class ConfigDownLoadContentsForm : public ConfigPage<ConfigDownLoadContentsForm> {
public:
    std::function<void()> PushVoiceDLBtn, PushNoVoiceDLBtn;

private:
    void TextInitSet() override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
};
class ConfigOtherContentsForm : public ConfigPage<ConfigOtherContentsForm> {
public:
    std::function<void()> PushContactUsBtn, PushDataResetBtn, PushDataInheritanceBtn, PushLicenseBtn, PushContractBtn,
        PushPrivacyPolicyBtn, PushDataSendRuleBtn;

private:
    void TextInitSet() override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
};
class ConfigItemCodeContentsForm : public ConfigPage<ConfigItemCodeContentsForm> {
public:
    std::function<void()> CodeInputBtnFunc;
    void SetCodeText(const std::string& txt) { m_UiObj->SetText(1, txt); }

private:
    void TextInitSet() override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
};

// All settings on a single page, which keeps what is chosen to itself. The options have no tab for it, nor for the
// other.
class ConfigContentsForm : public ConfigPage<ConfigContentsForm>, public MenuConfig2Types {
public:
    ConfigContentsForm();
    ~ConfigContentsForm() override;
    void Destroy() override;
    const std::array<bool, 4>& PushNoticeFlg() const { return m_PushNoticeFlg; }
    bool IsPushNoticeEitherFlg(bool flg) const;
    void SetText(int32_t index, const std::string& text) { m_UiObj->SetText(index, text); }
    void SetVolumeText(int32_t volume, eGauge gage);
    void SetAddGageLayout(const std::vector<Ptr<GameUiObject>>& obj);

private:
    void TextInitSet() override;
    void BtnInitialize(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    std::array<bool, 4> m_PushNoticeFlg{};
    Ptr<UiDLTexture> m_BgTexture;
};
class ConfigPointerContentsForm : public FormBase {};
