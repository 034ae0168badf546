#pragma once
#include <deque>

#include "assets/SoundTypes.h"
#include "framework/layout/LayoutUGUIScriptBase.h"
#include "framework/screen/UiButtonTypes.h"

class AbsoluteLayout;
class EventTrigger;
class UiButtonNotifyBase;
class ViewBase;

// A button of a layout: turns touches into states with their animations, its click sound and the screen's callbacks.
// Most screens act when the click animation has ended.
class UiButtonAnimeBase : public LayoutUGUIScriptBase, public UiButtonTypes {
public:
    using Handler = UiButtonHandler;
    using SoundCategory = GameSoundManTypes::SoundCategory;
    static constexpr const char *BTN_DEF_SET = "btn_def", *BTN_DEF_RECT_HIT_CHECK = "hit_check (AbsoluteLayout)",
                                *BTN_DEF_RECT_BTN = "btn (AbsoluteLayout)";

    // Given by the template.
    Ref<SceneObject> m_HitTarget;   // carries the relay of touches
    Ref<SceneObject> m_AnimTarget;  // whose view is the animated layer
    eUiBtnType m_UiBtnType = eUiBtnType::None;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvlist) override;
    bool ChkInitLayout() const { return m_InitFg; }
    void Update() override;

    // Each takes over the one id that all callbacks get.
    void SetCallbackInitLayout(Handler callback, int32_t id = 0) { Set(m_FuncInitLayout, std::move(callback), id); }
    void SetCallbackUpdate(Handler callback, int32_t id = 0) { Set(m_FuncUpdate, std::move(callback), id); }
    void SetCallbackDown(Handler callback, int32_t id = 0) { Set(m_FuncDown, std::move(callback), id); }
    void SetCallbackOnClick(Handler callback, int32_t id = 0) { Set(m_FuncOnClick, std::move(callback), id); }
    void SetCallbackAnimEnd(Handler callback, int32_t id = 0) { Set(m_FuncAnimEnd, std::move(callback), id); }
    void SetCallbackExit(Handler callback, int32_t id = 0) { Set(m_FuncExit, std::move(callback), id); }
    void ResetCallback();

    eUiBtnType UiBtnType() const { return m_UiBtnType; }
    UiButtonNotifyBase* ButtonNotify();
    ::EventTrigger* EventTrigger();
    virtual int32_t TouchLayer() const { return m_TouchLayer; }
    virtual void SetTouchLayer(int32_t layer);
    PROPERTY(const StateHandler&, ChangeState, m_ChangeState)
    PROPERTY(bool, DragKeepFlag, m_DragKeepFg)
    PROPERTY(bool, UseEventCueue, m_IsUseEventCueue)  // touches then wait for Update
    bool IsPushFlag() const { return m_IsPushFlg; }
    eState State() const { return m_State; }

    void SetOnClickSeReq(int32_t se_type, SoundCategory category = SoundCategory::SYSTEM);
    void SetState(eState state);
    bool IsEnableTouch();
    void SetEnableTouch(bool enable);
    void SetVisible(bool visible);
    void SetImpAnim();
    void SetButtonRaycastTarget(bool enable);
    void SetRaycastTarget(bool visible);
    virtual void ForceOffIdle() { Force("st_wait"); }
    virtual void ForceOnClick() { Force("st_bot_decide"); }
    virtual void ForceOffNoEnable(bool enable);  // false: greyed and untouchable
    void ForceOff(bool enable) { enable ? ForceOffIdle() : ForceOffNoEnable(false); }
    virtual void ForceWaitState();

    // What the relay reports.
    virtual void OnDown() { Act(eAction::Down); }
    virtual void OnClick() { Act(eAction::OnClick); }
    virtual void OnExit() { Act(eAction::Exit); }
    virtual void BeginDrag() {
        if (!m_DragKeepFg) OnExit();
    }
    void ActionExit() { Act(eAction::Exit); }

    virtual void CallbackChangeState(eState previous, eState next) {
        if (m_ChangeState && previous != next) m_ChangeState(previous, next);
    }
    virtual bool UpdateActionDown();
    virtual bool UpdateActionExit();
    virtual bool UpdateActionOnClick();
    virtual void PlayAnimDown() { Play("go_bot_on", "st_bot_on"); }
    virtual void PlayAnimExit() { Play("go_bot_off", "st_bot_off"); }
    virtual void PlayAnimOnClick();
    virtual bool IsPlayingAnimDown() const { return IsPlaying(); }
    virtual bool IsPlayingAnimExit() const { return IsPlaying(); }
    virtual bool IsPlayingAnimOff() const { return IsPlaying(); }
    virtual void OnFinishAnimeDown();
    virtual void OnFinishAnimeOff();
    virtual void OnFinishAnimeExit();

protected:
    Ref<ViewBase> m_ViewBase;             // of its own object
    Ref<AbsoluteLayout> m_ViewAbsLayout;  // of m_AnimTarget

private:
    void Set(Handler& slot, Handler callback, int32_t id) { slot = std::move(callback), m_Id = id; }
    void Fire(const Handler& handler);
    void Act(eAction action);
    void Force(const char* label);
    void Reset();
    void Play(const char* from, const char* to);
    void PlayLabel(const char* label);
    bool IsPlaying() const;
    AbsoluteLayout* ShownLayer();

    Ref<::EventTrigger> m_EventTrigger;
    Ref<UiButtonNotifyBase> m_ButtonNotify;
    Handler m_FuncInitLayout, m_FuncUpdate, m_FuncAnimEnd, m_FuncOnClick, m_FuncExit, m_FuncDown;
    StateHandler m_ChangeState;
    std::deque<eAction> m_ActionQueue;
    eState m_State = eState::OffIdle;
    eAnimState m_AnimState = eAnimState::None;
    int32_t m_TouchLayer = 1, m_OnClickSeReq = -2, m_Id = -1;
    SoundCategory m_SoundCategory = SoundCategory::SYSTEM;
    bool m_IsUseEventCueue = false, m_InitFg = false, m_IsPushFlg = false, m_DragKeepFg = false;
};
