#include "ui/UiButtonAnimeBase.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/EventTrigger.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/UiSoundWrap.h"

bool UiButtonAnimeBase::InitializeFromLayout(Layout* layout, TexUVListManager* uvlist) {
    if (auto* runtime = Owner()->GetAbove<LayoutUGUIRuntime>()) {
        auto viewOf = [&](SceneObject* object) {
            return object && object->GetRect() ? runtime->FindViewBase(object->GetRect()) : nullptr;
        };
        m_ViewAbsLayout = As<AbsoluteLayout>(viewOf(m_AnimTarget));
        m_ViewBase = viewOf(Owner());
    }
    if (m_ViewAbsLayout) PlayLabel(IsEnableTouch() ? "st_wait" : "st_bot_imp");
    if (m_FuncInitLayout) m_FuncInitLayout(this, UiButtonAnimeInitLayoutEventArgs(m_UiBtnType, layout, uvlist, 0));
    m_InitFg = true;
    return true;
}

void UiButtonAnimeBase::Update() {
    if (m_FuncUpdate) m_FuncUpdate(this, UiButtonAnimeUpdateEventArgs(m_UiBtnType, m_State, m_Id));
    if (m_State == eState::Down && !IsPlayingAnimDown())
        OnFinishAnimeDown();
    else if (m_State == eState::Off && !IsPlayingAnimOff()) {
        if (UiButtonNotifyBase::m_Clicked != this)
            OnFinishAnimeOff();
        else if (!UiButtonNotifyBase::EndClick())
            UiButtonNotifyBase::LeaveHeld();  // it was pressed on what this one has left, or after it had paid
    } else if (m_State == eState::Exit && !IsPlayingAnimExit())
        OnFinishAnimeExit();
    if (m_ActionQueue.empty()) return;
    eAction action = m_ActionQueue.front();
    bool handled = action == eAction::Down   ? UpdateActionDown()
                   : action == eAction::Exit ? UpdateActionExit()
                                             : UpdateActionOnClick();
    if (handled && !m_ActionQueue.empty()) m_ActionQueue.pop_front();
}

void UiButtonAnimeBase::ResetCallback() {
    for (Handler* slot : {&m_FuncInitLayout, &m_FuncUpdate, &m_FuncAnimEnd, &m_FuncOnClick, &m_FuncExit, &m_FuncDown})
        *slot = nullptr;
}

void UiButtonAnimeBase::Fire(const Handler& handler) {
    // By copy: a screen may take its callbacks away from inside one.
    if (Handler call = handler) call(this, UiButtonAnimeEventArgs(m_UiBtnType, m_Id));
}

UiButtonNotifyBase* UiButtonAnimeBase::ButtonNotify() {
    if (!m_ButtonNotify && m_HitTarget) m_ButtonNotify = m_HitTarget->Get<UiButtonNotifyBase>();
    return m_ButtonNotify;
}
EventTrigger* UiButtonAnimeBase::EventTrigger() {
    if (!m_EventTrigger && ButtonNotify()) m_EventTrigger = m_ButtonNotify->EventTrigger();  // where touches arrive
    return m_EventTrigger;
}
void UiButtonAnimeBase::SetTouchLayer(int32_t layer) {
    m_TouchLayer = layer;
    if (m_ButtonNotify) m_ButtonNotify->SetTouchLayer(layer);
}
void UiButtonAnimeBase::SetOnClickSeReq(int32_t se_type, SoundCategory category) {
    m_OnClickSeReq = se_type;
    m_SoundCategory = category;
}
void UiButtonAnimeBase::SetState(eState state) {
    CallbackChangeState(m_State, state);
    m_State = state;
}
bool UiButtonAnimeBase::IsEnableTouch() { return ButtonNotify() && m_ButtonNotify->IsEnableTouch(); }
void UiButtonAnimeBase::SetEnableTouch(bool enable) {
    if (ButtonNotify()) m_ButtonNotify->SetIsEnableTouch(enable);
}
void UiButtonAnimeBase::SetVisible(bool visible) {
    if (m_ViewBase) m_ViewBase->SetEnabled(visible);
    if (!visible && ButtonNotify()) m_ButtonNotify->ResetTapFlag();
}
void UiButtonAnimeBase::SetImpAnim() {
    if (m_ViewAbsLayout) m_ViewAbsLayout->StartSiblingAnimGoStop("st_bot_imp", "st_bot_imp");
}

void UiButtonAnimeBase::SetButtonRaycastTarget(bool enable) {
    m_ActionQueue.clear();
    if (!ButtonNotify()) return;
    m_ButtonNotify->SetIsEnableLayer(enable);
    for (auto* image : m_ButtonNotify->Owner()->GetAllBelow<RawImageEx>(eSearch::ACTIVE))
        image->SetRaycastTarget(enable);
}
void UiButtonAnimeBase::SetRaycastTarget(bool) {
    for (auto* image : Owner()->GetAllBelow<ImageBase>()) image->SetRaycastTarget(true);
}

void UiButtonAnimeBase::Reset() {
    SetEnableTouch(true);
    m_ActionQueue.clear();
    SetState(eState::OffIdle);
    m_IsPushFlg = false;
}
void UiButtonAnimeBase::Force(const char* label) {
    Reset();
    PlayLabel(label);
}
void UiButtonAnimeBase::ForceWaitState() {
    Reset();
    if (m_ViewAbsLayout) m_ViewAbsLayout->StartSiblingAnimLoop("logo_act", "loen_act");
}
void UiButtonAnimeBase::ForceOffNoEnable(bool enable) {
    bool change = IsEnableTouch() != enable;
    if (change) SetEnableTouch(enable);  // a held button leaves first
    m_ActionQueue.clear();
    if (!change) return;
    SetState(enable ? eState::OffIdle : eState::None);
    m_IsPushFlg = !enable;
    if (m_ViewAbsLayout) {
        const char* label = enable ? "st_wait" : "st_bot_imp";
        m_ViewAbsLayout->StartSiblingAnimGoStop(label, label);
    }
}

void UiButtonAnimeBase::Act(eAction action) {
    if (m_IsUseEventCueue) {
        m_ActionQueue.push_back(action);
    } else if (action == eAction::OnClick) {
        UpdateActionOnClick();
    } else if (action == eAction::Exit) {
        Fire(m_FuncExit);
        // A held one may leave because it was switched off.
        if (IsEnableTouch() || m_State == eState::Down || m_State == eState::DownIdle) PlayLabel("st_wait");
        SetState(eState::Exit);
    } else if (!m_IsPushFlg) {
        if (m_FuncDown && !UiButtonNotifyBase::EndClick()) return;
        Fire(m_FuncDown);
        if (m_State == eState::None) return;  // greyed by it, as "+" is at the most: nobody holds it
        PlayAnimDown();
        SetState(eState::Down);
    }
}

bool UiButtonAnimeBase::UpdateActionDown() {
    if (m_IsPushFlg) return true;
    Fire(m_FuncDown);
    if (m_State != eState::Down && m_State != eState::None) {
        SetState(eState::Down);
        PlayAnimDown();
    }
    return true;
}
bool UiButtonAnimeBase::UpdateActionOnClick() {
    const auto held = [this] { return (m_State == eState::Down || m_State == eState::DownIdle) && !m_IsPushFlg; };
    if (!held()) return true;
    // Who presses two buttons at once means the first: where that one opens something or closes the screen, the other
    // one is not heard any more.
    const auto* area = m_HitTarget ? m_HitTarget->Get<Graphic>() : nullptr;
    const bool open = area && area->RaycastTarget();
    if (!UiButtonNotifyBase::EndClick() || (open && !area->RaycastTarget())) return UpdateActionExit();
    if (!held()) return true;
    Fire(m_FuncOnClick);
    UiSoundWrap::SetSeButtonOnClick(m_UiBtnType, m_SoundCategory, m_OnClickSeReq);
    m_IsPushFlg = true;
    UiButtonNotifyBase::m_Clicked = this;
    PlayAnimOnClick();
    SetState(eState::Off);
    return true;
}
bool UiButtonAnimeBase::UpdateActionExit() {
    Fire(m_FuncExit);
    if (m_State != eState::Down && m_State != eState::DownIdle) return true;
    SetState(eState::Exit);
    if (auto* layer = ShownLayer()) layer->StartSiblingAnimGoStop("st_wait");
    return true;
}

AbsoluteLayout* UiButtonAnimeBase::ShownLayer() { return IsEnableTouch() ? m_ViewAbsLayout.Get() : nullptr; }
void UiButtonAnimeBase::Play(const char* from, const char* to) {
    if (auto* layer = ShownLayer()) layer->StartSiblingAnimGoStop(from, to);
}
void UiButtonAnimeBase::PlayLabel(const char* label) {
    if (m_ViewAbsLayout) m_ViewAbsLayout->StartSiblingAnimGoStop(label);
}
bool UiButtonAnimeBase::IsPlaying() const { return m_ViewAbsLayout && m_ViewAbsLayout->IsPlaying(); }
void UiButtonAnimeBase::PlayAnimOnClick() {
    if (!ShownLayer()) {  // switched off by its own click: the pulse of a held button would never end
        if (m_State != eState::None) PlayLabel("st_wait");  // a greyed one stays grey
        return;
    }
    Play("go_bot_decide", "st_bot_decide");
    m_AnimState = eAnimState::OnClick;
}

void UiButtonAnimeBase::OnFinishAnimeDown() {
    SetState(eState::DownIdle);
    auto* layer = ShownLayer();
    if (!layer) return;
    if (m_ViewBase && m_ViewBase->ChkSearchLabel("logo_bot"))
        layer->StartSiblingAnimLoop("logo_bot", "loen_bot");
    else
        layer->StartSiblingAnimGoStop("st_wait", "st_wait");
}
void UiButtonAnimeBase::OnFinishAnimeOff() {
    if (UiButtonNotifyBase::m_Clicked == this) UiButtonNotifyBase::m_Clicked = nullptr;
    Fire(m_FuncAnimEnd);
    SetState(eState::OffIdle);
    m_ActionQueue.clear();
    if (auto* layer = ShownLayer()) layer->StartSiblingAnimGoStop("st_wait");
    m_IsPushFlg = false;
}
void UiButtonAnimeBase::OnFinishAnimeExit() {
    SetState(eState::OffIdle);
    if (!m_IsUseEventCueue) m_IsPushFlg = false;
}
