#pragma once
#include "features/options/MenuConfig2Types.h"
#include "framework/screen/FormBase.h"
#include "ui/GameUiObject.h"

class RawImageEx;
class ViewFrameAnimation;

// A gauge of 0 to 100 whose knob follows the finger. It applies nothing itself.
class ConfigGaugeForm : public FormBase, public MenuConfig2Types {
public:
    ENUM(MODE, INIT, UPDATE, IDLE);
    using SetVolumeTextDelegate = std::function<void(int32_t volume, eGauge kind)>;
    SetVolumeTextDelegate SetVolumeText, SetVolumeTextUpdate;  // at the end of a drag, and in each of its frames
    std::function<void()> SetVolume, VolumeSetFunc;            // the same

    ConfigGaugeForm();
    Ptr<ConfigGaugeForm> Setup(GameUiObject* obj);
    void SetVolumeData(eGauge gageKind);  // takes over the kept volume
    void SetGauge(int32_t value);
    void SetActive(bool active) override;
    void Destroy() override;

    int32_t Volume() const { return m_Volume; }
    bool IsTouch() const { return m_IsTouch; }
    eGauge GageKind() const { return m_GageKind; }
    PROPERTY(bool, CanTouchFlg, m_CanTouchFlg)

    static int32_t ValueAt(float x, float left, float right);
    static int32_t ValueUnderFinger(RawImageEx* base);  // along the gauge that the image is
    static void PlaySample(eGauge kind);                // how loud that sound now is

private:
    void JobExec();
    void InitLayout();
    bool TouchCheckUpdate();
    void SePlay();

    Ptr<GameUiObject> m_UiObj;
    Ref<ViewFrameAnimation> m_ViewFrameAnim, m_BarAnim;  // of the knob and the bar
    float m_AnimTime = 0;
    int32_t m_Volume = 0, m_TouchState = 0;
    bool m_IsTouch = false, m_CanTouchFlg = true;
    eGauge m_GageKind = eGauge::BGM;
    MODE m_Mode = MODE::INIT;
};
