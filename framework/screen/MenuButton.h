#pragma once
#include <array>

#include "engine/base/Base.h"
#include "framework/screen/UiButtonTypes.h"

class GameUiObject;

// The buttons of one menu with the screen's handlers. A click, a touch and the end of a click animation pass only while
// no button of any menu has had one in the last 0.2 s.
class MenuButton : public Object {
public:
    static constexpr float INPUT_THRESHOLD_SEC = 0.2f;
    using Handler = UiButtonHandler;
    using StateHandler = UiButtonTypes::StateHandler;

    // A button that is registered already stays as it is.
    void AddButton(UiButtonAnimeBase* button, Handler onClick = {}, int32_t id = 0);
    void AddButton(const std::vector<Ref<UiButtonAnimeBase>>& buttons, Handler onClick = {}, int32_t id = 0);
    void AddButton(GameUiObject* uiObject, Handler onClick = {}, int32_t id = 0);
    void AddButton(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick, int32_t id = 0);
    void SetCallbackAll(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick,
                        int32_t id = 0);
    void SetCallbackAll(GameUiObject* uiObject, Handler onInitLayout, Handler onAnimEnd, Handler onClick,
                        StateHandler onChangeState, int32_t id = 0);

    // For registered buttons; others are left alone.
    void SetCallbackOnInitLayout(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackOnClick(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackOnDown(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackOnExit(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackOnAnimEnd(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackOnUpdate(UiButtonAnimeBase* button, Handler handler, int32_t id = 0);
    void SetCallbackStateChange(UiButtonAnimeBase* button, StateHandler action);

    void SetEnableTouch(UiButtonAnimeBase* button, bool enable);
    void SetEnableTouch(bool enable);
    // Off for a while: each button keeps its own setting, unless it is set in the meantime.
    void SetTempEnableTouch(bool enable);
    PROPERTY(bool, UseAutoEnable, m_UseAutoEnable)  // whether SetTempEnableTouch acts
    void SetUseEventCueue(bool use);

    void Clear();
    bool IsInputDisableWait() const { return m_InputDisableSec > 0; }
    void Update();

    float m_InputDisableSec = 0;

private:
    enum Event { INIT_LAYOUT, CLICK, DOWN, EXIT, ANIM_END, UPDATE, EVENTS };
    struct Entry {
        Ref<UiButtonAnimeBase> m_Button;
        std::array<Handler, EVENTS> handlers;
        bool m_IsUseTempEnableTouch = false;
        bool m_TempEnableTouch = false;
        void SetEnableTouch(bool enable);
        void TempTouchOff();
        void TempTouchRecover();
    };
    Entry* Find(UiButtonAnimeBase* button);
    Entry* Register(UiButtonAnimeBase* button);  // none when it is registered already
    void SetCallback(Event event, UiButtonAnimeBase* button, Handler handler, int32_t id);
    void Receive(Event event, UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);

    std::vector<Entry> m_MenuUiButtonAnimeBaseList;
    bool m_UseAutoEnable = true;
};

// The registries of all menus.
class MenuButtonMan {
public:
    Ptr<MenuButton> CreateMenuButton();
    void DestroyMenuButton(MenuButton* menuButton);
    void ExecMenuButton();
    bool IsInputDisableWait() const;
    void SetAllInputEnable(bool enable) { m_IsAllInputEnable = enable; }
    bool IsAllInputEnable() const { return m_IsAllInputEnable; }

private:
    std::vector<Ptr<MenuButton>> m_MenuButtonList;
    bool m_IsAllInputEnable = true;
};
