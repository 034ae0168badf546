#pragma once
#include "features/options/ConfigRes.h"
#include "framework/screen/FormBase.h"

class ScrollArea;
class UiDLTexture;

// The frame of the options: the tabs, and the area that holds the page of the chosen one.
class ConfigLayoutForm : public FormBase, public ConfigLayoutFormTypes {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, IDLE);
    std::function<bool()> GageTouchDecision;      // a gauge is being dragged
    std::function<void(eTabKind)> TabChange;      // at first, and after every press of a tab
    std::function<void(eTabKind)> HidePanelFunc;  // before, with the page that goes

    ConfigLayoutForm();
    ~ConfigLayoutForm() override;
    Ptr<ConfigLayoutForm> Setup(Ptr<ConfigLayoutRes> res);
    void Destroy() override;
    void SetActive(bool active) override;

    GameUiObject* UiObj() const { return m_UiObj; }
    eTabKind TabKind() const { return m_TabKind; }
    void AddScroll(GameUiObject* obj);  // the only content from now on
    void AddScrollRange(const std::vector<Ptr<GameUiObject>>& obj, const std::vector<Vec2>& colSize);
    void SetOutAnim();
    void CallBackBtnDecideLayout(eUiBtnType type, int32_t index);

private:
    void JobExec();
    void InitBtnLayout(eUiBtnType btn, int32_t index);
    eTabKind FirstTab() const;
    void LoadBackground();
    void SetTab(int32_t index, int32_t button, bool chosen);
    void SetBandAnim(const char* from, const char* to);

    Ptr<GameUiObject> m_UiObj;
    Ptr<ConfigLayoutRes> m_Res;
    Ref<ScrollArea> m_ScrollRect;
    eTabKind m_TabKind = eTabKind::VOLUME;
    Ptr<UiDLTexture> m_BgTexture;
    MODE m_Mode = MODE::INIT;
    bool m_ScrollHeld = false;  // the area rests while a gauge is dragged
};
