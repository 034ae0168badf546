/*
 * Advances touch widgets by one step per updateTouchInfo call, from one touch event or from none.
 * Next works out the new state of a view from its old state and the hit, Enter stores it and calls
 * the matching event method, and a release on the view goes through the virtual Released. Check
 * box, list box and switch override Released to change their own value, while the scroll widgets
 * override the event methods. The state lives in mTouchedInfoList, whose order other lists and
 * index tests rely on.
 */
#include "framework/layout/BaseUIC.h"

namespace {
using State = BaseUIC::eTouchState;
}

BaseUIC::BaseUIC(Layout* layout, const std::string& id, eSEType type) : m_layout(layout), m_se_type(type) {
    SetTouchedInfo(id);
}

// Adds an entry even when the layout is null or the id is not found, so that the indices still
// follow the order of the calls. The button stays null then, and also for a view that is no
// ImageButton; GetAtariView looks again later.
void BaseUIC::SetTouchedInfo(const std::string& id) {
    TouchedInfo& info = mTouchedInfoList.emplace_back();
    info.id = id;
    ViewBase* view = m_layout ? m_layout->FindViewById(id) : nullptr;
    info.isInit = view;
    info.button = As<ImageButton>(view);
}

void BaseUIC::SetIsEnable(bool enable) {
    m_is_enable = enable;
    for (size_t i = 0; i < mTouchedInfoList.size(); ++i)
        if (ImageView* view = GetAtariView(static_cast<int32_t>(i))) view->m_IsTouchCheck = enable;
}

// Looks the view up on first need and accepts an ImageView here, not just an ImageButton. A
// success is kept in the entry, a failure is tried again at the next call. An index out of range
// throws.
ImageView* BaseUIC::GetAtariView(int32_t idx) {
    TouchedInfo& info = mTouchedInfoList.at(static_cast<size_t>(idx));
    if (!info.button && m_layout) info.button = As<ImageView>(m_layout->FindViewById(info.id));
    return info.button;
}

void BaseUIC::PlaySound() {
    if (m_se_type != eSEType::None && releaseInSoundPlayer) releaseInSoundPlayer(m_se_type);
}

// Only an ImageButton has the two looks; a plain ImageView still goes through the states but its
// picture stays as it is.
void BaseUIC::SetLook(TouchedInfo& view, bool touched) {
    if (auto* button = As<ImageButton>(view.button))
        button->SetState(touched ? ImageButton::State::touch : ImageButton::State::untouch);
}

// Drops a touch in progress without calling a release event. Since is_touch is cleared, a finger
// that is still down is ignored until a new touch begins.
void BaseUIC::ResetState() {
    for (auto& view : mTouchedInfoList) EnterSilently(view, State::None);
}

BaseUIC::eTouchState BaseUIC::Next(const TouchedInfo& view, const TouchInfo* touch, bool on) {
    // Without an event a held view is released where it was last seen, and other states fall back
    // to None. This also ends a ReleaseIn or ReleaseOut after one step.
    if (!touch) {
        if (view.state == State::TouchIn || view.state == State::PressIn) return State::ReleaseIn;
        return view.state == State::PressOut ? State::ReleaseOut : State::None;
    }
    if (touch->isBegan()) return on ? State::TouchIn : State::TouchOut;
    // A finger that began elsewhere never presses this view when it slides over it.
    if (!view.is_touch) return State::None;
    if (touch->isMoved()) return on ? State::PressIn : State::PressOut;
    // Whatever neither begins nor moves counts as the end of the touch. Begin on the view, move
    // off it and lift there gives TouchIn, PressOut, ReleaseOut, then None once no touch arrives.
    return on ? State::ReleaseIn : State::ReleaseOut;
}

void BaseUIC::EnterSilently(TouchedInfo& view, eTouchState state) {
    view.last_state = view.state;
    view.state = state;
    // The flag stays set through the press and release states and is cleared by the None or
    // TouchOut that follows, which is what Next relies on.
    if (state == State::TouchIn) view.is_touch = true;
    if (state == State::TouchOut || state == State::None) view.is_touch = false;
    SetLook(view, state == State::TouchIn || state == State::PressIn);
}

void BaseUIC::Enter(TouchedInfo& view, eTouchState state, const TouchInfo& info) {
    // The state is stored before the event is called, so a handler already sees the new state and
    // finds the previous one in last_state.
    EnterSilently(view, state);
    switch (state) {
        case State::TouchIn:
            return eventTouchIn(view.id, info);
        case State::TouchOut:
            return eventTouchOut(view.id, info);
        case State::PressIn:
            return eventPressMove(view.id, info);
        case State::PressOut:
            return eventPressMoveOut(view.id, info);
        case State::ReleaseIn:
            return Released(view, info);
        case State::ReleaseOut:
            return eventTouchReleaseOut(view.id, info);
        default:
            return;
    }
}

void BaseUIC::updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) {
    if (!m_is_enable) return ResetState();
    // Handlers run inside this loop and hold a reference to the entry, so they must not add views
    // to the widget. A hit needs both the layout and the id to match, as the same id may occur in
    // two layouts.
    for (auto& view : mTouchedInfoList)
        Enter(view, Next(view, touch ? &info : nullptr, root_lay == m_layout && id == view.id), info);
}

CheckBoxBaseUIC::CheckBoxBaseUIC(Layout* layout, const std::string& id, TexUVListManager& textures,
                                 const std::string& on, const std::string& off)
    : BaseUIC(layout, id), check_on_id(on), check_off_id(off) {
    uv_data_on = textures.GetTextureData(on, uv_list_on);
    uv_data_off = textures.GetTextureData(off, uv_list_off);
}

// Changes the value and the picture without calling an event, so CheckOn and CheckOff from code
// stay silent.
void CheckBoxBaseUIC::Set(uint8_t state) {
    check_state = state;
    bool on = state == CHECK_ON;
    if (ImageView* view = GetAtariView(0))
        view->SetTexture(on ? uv_list_on : uv_list_off, on ? uv_data_on : uv_data_off);
}

void CheckBoxBaseUIC::updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) {
    if (mTouchedInfoList.size() != 1) return;
    // Must be stored before the base call, because Released runs inside it and reads the flag.
    m_HasTouch = touch;
    BaseUIC::updateTouchInfo(touch, info, root_lay, id);
}

void CheckBoxBaseUIC::Released(TouchedInfo& view, const TouchInfo& info) {
    // A release that Next derived from a missing event does not flip the box; it only raises the
    // ordinary release event.
    if (!m_HasTouch) return BaseUIC::Released(view, info);
    bool wasOn = check_state == CHECK_ON;
    Set(wasOn ? CHECK_OFF : CHECK_ON);
    if (wasOn)
        eventTouchReleaseInCheckOff(view.id, info);
    else
        eventTouchReleaseInCheckON(view.id, info);
}

void CheckBoxBaseUIC::eventTouchReleaseInCheckON(const std::string&, const TouchInfo&) {
    PlaySound();
    // The local copy keeps the function alive while it runs, even if it replaces or clears the
    // stored callback.
    if (Event event = m_event_check_on_call) event();
}
void CheckBoxBaseUIC::eventTouchReleaseInCheckOff(const std::string&, const TouchInfo&) {
    PlaySound();
    if (Event event = m_event_check_off_call) event();
}

void LinkButtonUIC::AddListItem(Layout* layout, const std::string& id) {
    // Set first because SetTouchedInfo searches this layout. Entry i of layout_list belongs to
    // entry i of mTouchedInfoList, so items have to be added through this method.
    m_layout = layout;
    SetTouchedInfo(id);
    layout_list.push_back(layout);
}

void LinkButtonUIC::updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) {
    if (!m_is_enable) return ResetState();
    bool on = false;
    // A hit on one of the views counts as a hit for them all.
    for (size_t i = 0; i < layout_list.size(); ++i) on |= layout_list[i] == root_lay && mTouchedInfoList[i].id == id;
    bool began = touch && info.isBegan();
    for (size_t i = 0; i < mTouchedInfoList.size(); ++i) {
        TouchedInfo& view = mTouchedInfoList[i];
        eTouchState next = Next(view, touch ? &info : nullptr, on);
        // When a touch begins, only the first view calls the event; the others take the state and
        // the look silently, so one touch does not start several times.
        if (began && i > 0)
            EnterSilently(view, next);
        else
            Enter(view, next, info);
    }
}

void ListBoxUIC::AddListItem(Layout* layout, const std::string& id) {
    m_layout = layout;
    SetTouchedInfo(id);
    layout_list.push_back(layout);
    active_list.push_back(true);
}
void ListBoxUIC::SetActive(int32_t no, bool active) {
    if (no >= 0 && no < ListCount()) active_list[static_cast<size_t>(no)] = active;
}
void ListBoxUIC::EventListSelect(int32_t) {
    PlaySound();
    // Reports select_list_no and not the argument, so the new selection has to be stored before
    // this call, as Released does.
    if (auto event = list_select_event) event(select_list_no);
}

void ListBoxUIC::Released(TouchedInfo& view, const TouchInfo&) {
    // The index comes from the address, so the view must be an element of mTouchedInfoList itself
    // and not a copy. Releasing the third item gives 2; if 2 is selected already, neither sound
    // nor event follows.
    auto index = static_cast<int32_t>(&view - mTouchedInfoList.data());
    if (index == select_list_no) return;
    select_list_no = index;
    EventListSelect(index);
}

void ListBoxUIC::updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) {
    if (!m_is_enable) return ResetState();
    bool pressed = false;
    for (size_t i = 0; i < layout_list.size(); ++i) {
        TouchedInfo& view = mTouchedInfoList[i];
        // An inactive item is treated as not hit: a touch that begins on it gives TouchOut, and
        // one that is deactivated while held goes to PressOut.
        Enter(view, Next(view, touch ? &info : nullptr, active_list[i] && layout_list[i] == root_lay && view.id == id),
              info);
        pressed |= view.state == State::TouchIn || view.state == State::PressIn;
    }
    // Enter has just reset the looks, so the selected item is lit again here, after the loop.
    // While a finger is on an item only that one is lit; sliding off it brings the selection back.
    if (select_list_no >= 0 && select_list_no < ListCount() && !pressed)
        SetLook(mTouchedInfoList[static_cast<size_t>(select_list_no)], true);
}

SwitchBaseUIC::SwitchBaseUIC(Layout* layout, const std::string& off, const std::string& on) : BaseUIC(layout, off) {
    SetTouchedInfo(on);
    setSwitchView(is_state);
}

void SwitchBaseUIC::setSwitchView(bool state) {
    SetLook(mTouchedInfoList[0], !state);
    SetLook(mTouchedInfoList[1], state);
}

void SwitchBaseUIC::CallSwitch(eSwitchEventType type) {
    if (Event event = m_event_switch_call[type]) event();
}

void SwitchBaseUIC::Released(TouchedInfo& view, const TouchInfo& info) {
    // The first entry is the off view and the second the on view. With the switch off, a release
    // on the second gives true, exchange returns the old false, and the on event is called; a
    // release on the view of the current state changes nothing.
    bool state = &view != &mTouchedInfoList[0];
    if (std::exchange(is_state, state) == state) return;
    if (state)
        eventOnTouchReleaseIn(view.id, info);
    else
        eventOffTouchReleaseIn(view.id, info);
}

void SwitchBaseUIC::updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) {
    if (mTouchedInfoList.size() != 2) return;
    BaseUIC::updateTouchInfo(touch, info, root_lay, id);
    // Enter sets the looks by touch, so they are painted over afterwards to show the value of the
    // switch, also when the widget is disabled.
    setSwitchView(is_state);
}

ScrollAreaUIC::ScrollAreaUIC(Layout* layout, const std::string& id)
    : BaseUIC(layout, id, eSEType::None), scr_view_id(id) {
    scroll_view = layout ? As<ScrollView>(layout->FindViewById(id)) : nullptr;
}

void ScrollAreaUIC::Judge(Vec2 moved, bool horizontal, bool vertical) {
    // Movement along a direction that cannot scroll is ignored. Once the rest exceeds active_len
    // the flag stays set, even if the finger comes back: with a length of 5, a move of (5, 0) is
    // not enough and (6, 0) is.
    if (!horizontal) moved.x = 0;
    if (!vertical) moved.y = 0;
    m_IsActive |= moved.Length() > active_len;
}

void ScrollbarBaseUIC::eventTouchIn(const std::string& id, const TouchInfo& touch) {
    m_IsActive = false;
    if (scroll_view) {
        start_pos = scroll_view->m_ScrollPos;
        scroll_view->SetTouchData(touch.x(), touch.y());
    }
    BaseUIC::eventTouchIn(id, touch);
}
void ScrollbarBaseUIC::Move(const TouchInfo& touch) {
    if (!scroll_view) return;
    // The scroll view has to take the finger's position first, because the distance is measured
    // from its scroll position and not from the finger.
    scroll_view->SetTouchMoveData(touch.x(), touch.y());
    Judge(scroll_view->m_ScrollPos - start_pos, scroll_view->ContentWidth() > scroll_view->Width(),
          scroll_view->ContentHeight() > scroll_view->Height());
}
void ScrollbarBaseUIC::End(const TouchInfo& touch) {
    if (scroll_view) scroll_view->SetTouchEndData(touch.x(), touch.y());
}
void ScrollbarBaseUIC::eventPressMove(const std::string& id, const TouchInfo& touch) {
    Move(touch);
    BaseUIC::eventPressMove(id, touch);
}
void ScrollbarBaseUIC::eventPressMoveOut(const std::string& id, const TouchInfo& touch) {
    // Scrolling goes on when the finger leaves the view during a press.
    Move(touch);
    BaseUIC::eventPressMoveOut(id, touch);
}
void ScrollbarBaseUIC::eventTouchReleaseIn(const std::string& id, const TouchInfo& touch) {
    End(touch);
    BaseUIC::eventTouchReleaseIn(id, touch);
}
void ScrollbarBaseUIC::eventTouchReleaseOut(const std::string& id, const TouchInfo& touch) {
    End(touch);
    BaseUIC::eventTouchReleaseOut(id, touch);
}

SlideAreaBaseUIC::SlideAreaBaseUIC(Layout* layout, const std::string& id) : ScrollAreaUIC(layout, id) {
    if (scroll_view) scroll_view->m_IsTouchSimple = true;
}
void SlideAreaBaseUIC::Slide(eEventType type) {
    if (SlideEvent event = slide_event_call[type]) event(offset_pos.x, offset_pos.y);
}
void SlideAreaBaseUIC::eventTouchIn(const std::string&, const TouchInfo& touch) {
    m_IsActive = false;
    start_pos = touch.position.XY();
    offset_pos = {};
    Slide(eEventType::TouchIn);
}
void SlideAreaBaseUIC::Move(const TouchInfo& touch) {
    // Points from the finger back to the start: from (100, 50) to (90, 50) gives (10, 0). The
    // offset stays zero until the move counts as a slide, then takes the full distance at once.
    Vec2 moved = start_pos - touch.position.XY();
    Judge(moved, true, true);
    if (m_IsActive) offset_pos = moved;
}
void SlideAreaBaseUIC::eventPressMove(const std::string&, const TouchInfo& touch) {
    Move(touch);
    Slide(eEventType::PressMove);
}
void SlideAreaBaseUIC::eventPressMoveOut(const std::string&, const TouchInfo& touch) {
    Move(touch);
    Slide(eEventType::PressMoveOut);
}
