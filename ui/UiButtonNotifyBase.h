#pragma once
#include "engine/canvas/EventTrigger.h"
#include "framework/layout/LayoutUGUIScriptBase.h"

class ScrollArea;
class UiButtonAnimeBase;

// Takes the touches of a button's hit area. Only one in the whole game holds a touch; drags go on to the list around
// it.
class UiButtonNotifyBase : public LayoutUGUIScriptBase {
public:
    // Where its own down, click, exit and begin-drag events go. Others are named by Ref, so that copies have their own.
    std::vector<std::pair<ePointerEvent, std::function<void()>>> m_CallbackTrigger;
    Ref<SceneObject> m_NotifyTouchObj;  // whose button leaves when touch is switched off

    ::EventTrigger* EventTrigger();
    virtual int32_t TouchLayer() const { return m_TouchLayer; }
    virtual void SetTouchLayer(int32_t layer) { m_TouchLayer = layer; }
    virtual bool IsEnableLayer() const { return m_IsEnableLayer; }
    virtual void SetIsEnableLayer(bool enable) { m_IsEnableLayer = enable, UpdateEnable(); }
    virtual bool IsEnableTouch() const { return m_IsEnableTouch; }
    virtual void SetIsEnableTouch(bool enable) { m_IsEnableTouch = enable, UpdateEnable(); }
    bool IsMouseOver() const { return m_IsMouseOver; }
    virtual void UpdateEnable();

    virtual void OnDown() { Call(ePointerEvent::DOWN); }
    virtual void OnClick() { Call(ePointerEvent::CLICK); }
    virtual void OnExit() { Call(ePointerEvent::EXIT); }
    virtual void BeginDrag() { Call(ePointerEvent::BEGIN_DRAG); }
    void Call(ePointerEvent type);
    void ResetTapFlag();
    static void SetTapAnyButtonFree() {}
    // Most buttons act when their click animation has ended. Whatever acts at once, or changes what is shown, lets the
    // one that was touched last act first: it stands for what the player saw. False: that has opened or closed a
    // screen, and a later touch is void.
    static bool EndClick();
    static void LeaveHeld();  // a button that is pressed now acts no more
    static inline Ref<UiButtonAnimeBase> m_Clicked;

    void OnPointerDown(const PointerData& eventData);
    void OnPointerClick(const PointerData& eventData);
    void OnPointerExit(const PointerData& eventData);
    void OnBeginDrag(const PointerData& eventData);
    void OnDrag(const PointerData& eventData);
    void OnEndDrag(const PointerData& eventData);
    void OnMouseOver(const PointerData&) { m_IsMouseOver = true; }
    void OnMouseOff(const PointerData&) { m_IsMouseOver = false; }

    void OnEnable() override;
    void OnDisable() override;
    // Sends the trigger's events here; for templates.
    void ListenTo(::EventTrigger& trigger);

private:
    UiButtonAnimeBase* Button() const;

    Ref<::EventTrigger> m_EventTrigger;
    Ref<ScrollArea> m_ParentScrollRect;
    int32_t m_TouchLayer = 1;
    static inline Ref<UiButtonNotifyBase> m_TapAnyButton;  // holds the touch while it can
    bool m_IsEnableLayer = true, m_IsEnableTouch = true, m_IsPointerDown = false, m_IsMouseOver = false,
         m_TapMyButton = false;
};
