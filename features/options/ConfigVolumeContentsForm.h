#pragma once
#include <array>

#include "features/options/ConfigPageForm.h"
#include "features/options/MenuConfig2Types.h"

// The first page: how loud music, sounds and voices are, whether guilds may ask the player to join, and the low mode.
class ConfigVolumeContentsForm : public ConfigPageForm, public MenuConfig2Types {
public:
    static constexpr int32_t VOICE_ID = 1;
    std::function<void()> PushVolumeResetBtnFunc, PushMuteBtnFunc, PushScoutOnBtnFunc, PushScoutOffBtnFunc,
        PushChangeLowModeFunc;

    Ptr<ConfigVolumeContentsForm> Setup(GameUiObject* obj);
    void Destroy() override;
    void SetAddGageLayout(const std::vector<Ptr<GameUiObject>>& obj);

    const std::array<bool, eGauge::NUM>& MuteFlg() const { return m_MuteFlg; }
    void SetText(int32_t volume, eGauge gage);
    void SetVolumeText(int32_t volume, eGauge gage);  // 0 mutes, and anything else brings the sound back
    void SetButtonOnSelect() { ShowPair(7, true); }
    void SetButtonOffSelect() { ShowPair(7, false); }
    void SetButtonOnSelect_LowMode() { ShowPair(9, true); }
    void SetButtonOffSelect_LowMode() { ShowPair(9, false); }

private:
    void TextInitSet() override;
    void InitLayout() override;
    void CallBackBtnOnClick(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    void VolumeInfoSet(eGauge gage, bool muteFlg);
    void MuteSet(eGauge gage, bool muteFlg);
    void BtnVisibleSet(eGauge gage, bool muteFlg);
    void ShowPair(int32_t button, bool on);
    void ConfirmLowMode(bool lowMode);

    std::array<bool, eGauge::NUM> m_MuteFlg{};
};
