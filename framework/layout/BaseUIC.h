/*
 * Declares a family of touch widgets on a common state machine. A caller registers views by id,
 * sets callbacks, and then calls updateTouchInfo regularly, also when no touch arrived, since that
 * is how a press ends and a release returns to None. Subclasses hook in at two places: the event
 * methods, which call the stored callbacks by default, and Released, which decides what a release
 * on the view means. Widgets with several views keep parallel lists that are matched by index.
 */
#pragma once
#include "framework/layout/Layout.h"
#include "framework/layout/ScrollView.h"
#include "framework/layout/TouchInfo.h"

// Turns views of a layout into touch widgets: each view goes through the states of a touch, image buttons show them,
// and the callbacks of the events are called.
class BaseUIC : public Object {
public:
    // Not interchangeable with eEventType: the states have a None in front, and the callbacks are
    // indexed by the event type alone.
    ENUM(eTouchState, None, TouchIn, TouchOut, PressIn, PressOut, ReleaseIn, ReleaseOut);
    // Num sizes the callback arrays, so a new event has to go before it.
    ENUM(eEventType, TouchIn, TouchOut, PressMove, PressMoveOut, ReleaseIn, ReleaseOut, Num);
    ENUM(eSEType, None, DecideMain, DecideSub, CancelMain, CancelSub, Num);
    using Event = std::function<void()>;
    struct TouchedInfo {
        std::string id;
        // The last state is the one before the latest step, which may equal the current one while
        // a finger is held.
        eTouchState state = eTouchState::None, last_state = eTouchState::None;
        bool is_touch = false;  // the touch began here
        Ref<ImageView> button;
        // Whether the id was found when the view was registered; a later lookup in GetAtariView
        // leaves it unchanged.
        bool isInit = false;
    };

    // Shared by all widgets. As long as it is empty, PlaySound does nothing.
    static inline std::function<void(eSEType)> releaseInSoundPlayer;
    Ref<Layout> m_layout;
    std::vector<TouchedInfo> mTouchedInfoList;

    BaseUIC() = default;
    BaseUIC(Layout* layout, const std::string& id, eSEType type = eSEType::DecideMain);
    void SetTouchedInfo(const std::string& id);
    // Holds one callback per event: a new one replaces the old, and an empty function removes it.
    void SetEventCallObjecet(eEventType event_type, Event eventcall) { m_eventcall[event_type] = std::move(eventcall); }
    bool IsEnable() const { return m_is_enable; }
    // Also switches the touch check of the views it can find. The touch states are reset only at
    // the next updateTouchInfo.
    void SetIsEnable(bool enable);
    void SetSeType(eSEType type) { m_se_type = type; }
    ImageView* GetAtariView(int32_t idx);

    // The defaults ignore the id and the touch and just run the callback, so an override that does
    // not call its base version turns the callback off.
    virtual void eventTouchIn(const std::string&, const TouchInfo&) { Call(eEventType::TouchIn); }
    virtual void eventTouchOut(const std::string&, const TouchInfo&) { Call(eEventType::TouchOut); }
    virtual void eventPressMove(const std::string&, const TouchInfo&) { Call(eEventType::PressMove); }
    virtual void eventPressMoveOut(const std::string&, const TouchInfo&) { Call(eEventType::PressMoveOut); }
    // The sound is requested before the callback runs.
    virtual void eventTouchReleaseIn(const std::string&, const TouchInfo&) { PlaySound(), Call(eEventType::ReleaseIn); }
    virtual void eventTouchReleaseOut(const std::string&, const TouchInfo&) { Call(eEventType::ReleaseOut); }
    virtual void eventBaseUpdate() {}
    virtual void eventUpdate() {}
    virtual void eventCompleteRequestNetData() {}
    virtual void eventEnable() {}
    virtual void eventDisable() {}
    // One frame: whether a touch arrived, which, and the layout and view that it hit.
    virtual void updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id);
    // Puts the views back to None without events; updateTouchInfo uses it while the widget is
    // disabled.
    virtual void ResetState();

protected:
    void Call(eEventType type) {
        // Runs a copy, so a callback may replace or clear itself through SetEventCallObjecet.
        if (Event event = m_eventcall[type]) event();
    }
    void PlaySound();
    // The next state of a view; `touch` is none when no event arrived.
    static eTouchState Next(const TouchedInfo& view, const TouchInfo* touch, bool on);
    void Enter(TouchedInfo& view, eTouchState state, const TouchInfo& info);
    void EnterSilently(TouchedInfo& view, eTouchState state);
    // Called for ReleaseIn in place of the event method. The view must be the element of
    // mTouchedInfoList itself, as overrides tell the views apart by address.
    virtual void Released(TouchedInfo& view, const TouchInfo& info) { eventTouchReleaseIn(view.id, info); }
    static void SetLook(TouchedInfo& view, bool touched);

    std::array<Event, eEventType::Num> m_eventcall;
    bool m_is_enable = true;
    eSEType m_se_type = eSEType::DecideMain;
};
using ButtonBaseUIC = BaseUIC;

// Exactly one view, which shows one of two pictures.
class CheckBoxBaseUIC : public BaseUIC {
public:
    enum : uint8_t { CHECK_OFF, CHECK_ON };
    uint8_t check_state = CHECK_OFF;
    std::string check_on_id, check_off_id;
    // Both pictures are fetched in the constructor, so a change of state needs no further lookup.
    Ptr<TexUVList> uv_list_on, uv_list_off;
    Ptr<TexUVData> uv_data_on, uv_data_off;

    CheckBoxBaseUIC(Layout* layout, const std::string& id, TexUVListManager& textures, const std::string& on,
                    const std::string& off);
    void CheckOn() { Set(CHECK_ON); }
    void CheckOff() { Set(CHECK_OFF); }
    uint8_t CheckState() const { return check_state; }
    void SetCheckOnEvnet(Event event) { m_event_check_on_call = std::move(event); }
    void SetCheckOffEvnet(Event event) { m_event_check_off_call = std::move(event); }
    // This and its counterpart play the sound and run the callback; an override takes over both.
    virtual void eventTouchReleaseInCheckON(const std::string&, const TouchInfo&);
    virtual void eventTouchReleaseInCheckOff(const std::string&, const TouchInfo&);
    void updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) override;

protected:
    void Released(TouchedInfo& view, const TouchInfo& info) override;

private:
    void Set(uint8_t state);
    Event m_event_check_on_call, m_event_check_off_call;
    // Whether the current updateTouchInfo call brought a touch; Released reads it to tell a real
    // release from a derived one.
    bool m_HasTouch = false;
};

// Several views, each in a layout of its own, that are touched as one.
class LinkButtonUIC : public BaseUIC {
public:
    // Runs parallel to mTouchedInfoList: entry i is the layout of view i.
    std::vector<Ref<Layout>> layout_list;
    void AddListItem(Layout* layout, const std::string& id);
    void updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) override;
};

// One of several views is the selected one.
class ListBoxUIC : public BaseUIC {
public:
    // Index into mTouchedInfoList, or -1 as long as nothing is selected.
    int32_t select_list_no = -1;
    std::vector<Ref<Layout>> layout_list;
    // Parallel to the other lists. An inactive item cannot be pressed, but a selection it already
    // has stays.
    std::vector<bool> active_list;
    std::function<void(int32_t)> list_select_event;

    void AddListItem(Layout* layout, const std::string& id);
    int32_t ListCount() const { return static_cast<int32_t>(mTouchedInfoList.size()); }
    PROPERTY(int32_t, SelectListNo, select_list_no)
    void SetListSelectEventCall(std::function<void(int32_t)> event) { list_select_event = std::move(event); }
    // An index outside the list is ignored, here and in SetInActiveNo.
    void SetActiveNo(int32_t no) { SetActive(no, true); }
    void SetInActiveNo(int32_t no) { SetActive(no, false); }
    void EventListSelect(int32_t index);
    void updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) override;

protected:
    void Released(TouchedInfo& view, const TouchInfo& info) override;

private:
    void SetActive(int32_t no, bool active);
};

// Two views: off and on.
class SwitchBaseUIC : public BaseUIC {
public:
    // Named after the state that the switch has just changed to.
    ENUM(eSwitchEventType, OFF_ReleaseIn, ON_ReleaseIn, Num);
    static constexpr bool SWITCH_OFF = false, SWITCH_ON = true;
    bool is_state = SWITCH_OFF;

    SwitchBaseUIC(Layout* layout, const std::string& off, const std::string& on);
    bool IsON() const { return is_state; }
    bool IsOFF() const { return !is_state; }
    void SetSwitchEventCallObjecet(eSwitchEventType type, Event event) { m_event_switch_call[type] = std::move(event); }
    // Changes only the look. The next updateTouchInfo paints it again from is_state, so a lasting
    // change has to set that too.
    void setSwitchView(bool state);
    virtual void eventOffTouchReleaseIn(const std::string&, const TouchInfo&) {
        CallSwitch(eSwitchEventType::OFF_ReleaseIn);
    }
    virtual void eventOnTouchReleaseIn(const std::string&, const TouchInfo&) {
        CallSwitch(eSwitchEventType::ON_ReleaseIn);
    }
    void updateTouchInfo(bool touch, const TouchInfo& info, Layout* root_lay, const std::string& id) override;

protected:
    void Released(TouchedInfo& view, const TouchInfo& info) override;

private:
    void CallSwitch(eSwitchEventType type);
    std::array<Event, eSwitchEventType::Num> m_event_switch_call;
};

// One scroll view that follows the finger; active once it has moved far enough.
class ScrollAreaUIC : public BaseUIC {
public:
    std::string scr_view_id;
    // Null when the id names no ScrollView; the shown users test it before each access.
    Ref<ScrollView> scroll_view;
    // ScrollbarBaseUIC keeps a scroll position here, SlideAreaBaseUIC the position of the finger.
    Vec2 start_pos;
    // The distance must be greater than this, not equal to it.
    float active_len = 5;

protected:
    ScrollAreaUIC(Layout* layout, const std::string& id);
    void Judge(Vec2 moved, bool horizontal, bool vertical);
    // Cleared when a touch begins and kept after its end, so a release callback can still tell a
    // drag from a tap.
    bool m_IsActive = false;
};

// Passes the finger on to the scroll view and then raises the usual events. Content that fits the
// view in both directions never makes it active.
class ScrollbarBaseUIC : public ScrollAreaUIC {
public:
    ScrollbarBaseUIC(Layout* layout, const std::string& id) : ScrollAreaUIC(layout, id) {}
    bool IsScroll() const { return m_IsActive; }
    void eventTouchIn(const std::string& id, const TouchInfo& touch) override;
    void eventPressMove(const std::string& id, const TouchInfo& touch) override;
    void eventPressMoveOut(const std::string& id, const TouchInfo& touch) override;
    void eventTouchReleaseIn(const std::string& id, const TouchInfo& touch) override;
    void eventTouchReleaseOut(const std::string& id, const TouchInfo& touch) override;

private:
    void Move(const TouchInfo& touch);
    void End(const TouchInfo& touch);
};

// Reports the finger's offset to callbacks of its own instead of moving the scroll view. Its event
// methods do not call the base versions, so callbacks set with SetEventCallObjecet are not run and
// no sound is played.
class SlideAreaBaseUIC : public ScrollAreaUIC {
public:
    using SlideEvent = std::function<void(float x, float y)>;
    Vec2 offset_pos;  // from the finger to where it began
    SlideAreaBaseUIC(Layout* layout, const std::string& id);
    bool IsSlide() const { return m_IsActive; }
    void SetSlideEventCallObjecet(eEventType type, SlideEvent event) { slide_event_call[type] = std::move(event); }
    void eventTouchIn(const std::string& id, const TouchInfo& touch) override;
    void eventTouchOut(const std::string&, const TouchInfo&) override { Slide(eEventType::TouchOut); }
    void eventPressMove(const std::string& id, const TouchInfo& touch) override;
    void eventPressMoveOut(const std::string& id, const TouchInfo& touch) override;
    // Passes the offset of the last move; the position of the release itself is not read.
    void eventTouchReleaseIn(const std::string&, const TouchInfo&) override { Slide(eEventType::ReleaseIn); }
    void eventTouchReleaseOut(const std::string&, const TouchInfo&) override { Slide(eEventType::ReleaseOut); }

private:
    void Slide(eEventType type);
    void Move(const TouchInfo& touch);
    std::array<SlideEvent, eEventType::Num> slide_event_call;
};
