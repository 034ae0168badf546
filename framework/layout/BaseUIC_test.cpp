/*
 * Drives touch widgets frame by frame with short strings such as "bMm" and checks what they report
 * and how their views look. The fixture builds a layout of two buttons and a scroll view, Feed
 * turns each letter into one updateTouchInfo call, and the callbacks append to calls, so that the
 * order of events can be compared as text. A widget keeps its state between two Feed calls, so a
 * test may split one touch over several.
 */
#include "framework/layout/BaseUIC.h"

#include <gtest/gtest.h>

namespace {
struct Widgets : testing::Test {
    Ptr<Layout> layout = New<Layout>();
    std::string calls;
    Widgets() {
        for (auto id : {"a", "b"}) {
            auto view = New<ImageButton>();
            view->SetID(id);
            layout->m_Root->AddView(view);
        }
        auto scroll = New<ScrollView>();
        scroll->SetID("s");
        layout->m_Root->AddView(scroll);
    }
    // One letter a frame: b(egan), m(oved), e(nded) on view `id`, capitals beside it, "-" without a touch.
    void Feed(BaseUIC& widget, const std::string& frames, const std::string& id = "a", float step = 0) {
        TouchInfo touch;
        for (char frame : frames) {
            // Setting bit 32 turns an ASCII capital into its small letter and leaves '-' as it is,
            // so frame == kind means on the view.
            char kind = static_cast<char>(frame | 32);
            touch.state = kind == 'b' ? TouchState::BEGAN : kind == 'm' ? TouchState::MOVED : TouchState::ENDED;
            widget.updateTouchInfo(frame != '-', touch, layout, frame == kind ? id : "nothing");
            // The step comes after the call, so the first frame stays at the start: "bm" with step
            // 4 begins at 0 and moves to 4.
            touch.position.x += step;
        }
    }
    void Note(BaseUIC& widget) {
        for (int i = 0; i < BaseUIC::eEventType::Num; ++i)
            widget.SetEventCallObjecet(static_cast<BaseUIC::eEventType>(i), [this, i] { calls += std::to_string(i); });
    }
    ImageButton::State Look(const std::string& id) { return As<ImageButton>(layout->FindViewById(id))->m_State; }
};

TEST_F(Widgets, AButtonFollowsTheFinger) {
    auto button = New<BaseUIC>(layout.Get(), "a");
    Note(*button);
    Feed(*button, "bMm");
    EXPECT_EQ(Look("a"), ImageButton::State::touch);
    Feed(*button, "e-");
    EXPECT_EQ(calls, "0324");
    EXPECT_EQ(Look("a"), ImageButton::State::untouch);
    calls.clear();
    Feed(*button, "Bme");  // began beside it
    EXPECT_EQ(calls, "1");
    calls.clear();
    Feed(*button, "b-");  // the end of the touch was missed
    EXPECT_EQ(calls, "04");
    button->SetIsEnable(false);
    calls.clear();
    Feed(*button, "be");
    EXPECT_EQ(calls, "");
}

TEST_F(Widgets, AListSelectsActiveItems) {
    auto list = New<ListBoxUIC>();
    list->AddListItem(layout, "a");
    list->AddListItem(layout, "b");
    list->SetListSelectEventCall([this](int32_t no) { calls += std::to_string(no); });
    Feed(*list, "be", "b");
    // A second tap on the selected item reports nothing, so calls holds a single "1".
    Feed(*list, "be", "b");
    EXPECT_EQ(calls, "1");
    EXPECT_EQ(Look("b"), ImageButton::State::touch);
    list->SetInActiveNo(0);
    // The list has items 0 and 1; a number past its end must be tolerated.
    list->SetInActiveNo(9);
    Feed(*list, "be", "a");
    EXPECT_EQ(calls, "1");
}

TEST_F(Widgets, ASwitchAndACheckBoxChangeOnRelease) {
    auto toggle = New<SwitchBaseUIC>(layout.Get(), "a", "b");
    toggle->SetSwitchEventCallObjecet(SwitchBaseUIC::eSwitchEventType::ON_ReleaseIn, [this] { calls += "on"; });
    Feed(*toggle, "be", "b");
    Feed(*toggle, "be", "b");
    EXPECT_TRUE(toggle->IsON());
    EXPECT_EQ(calls, "on");
    EXPECT_EQ(Look("b"), ImageButton::State::touch);

    auto textures = New<TexUVListManager>();
    auto box = New<CheckBoxBaseUIC>(layout.Get(), "a", *textures, "on", "off");
    Feed(*box, "be");
    EXPECT_EQ(box->CheckState(), CheckBoxBaseUIC::CHECK_ON);
    // A touch that vanishes without its end does not toggle the box.
    Feed(*box, "b-");
    EXPECT_EQ(box->CheckState(), CheckBoxBaseUIC::CHECK_ON);
    // After this a tap on "a" no longer toggles the box.
    box->SetTouchedInfo("b");
    Feed(*box, "be");
    EXPECT_EQ(box->CheckState(), CheckBoxBaseUIC::CHECK_ON);
}

TEST_F(Widgets, ASlideBeginsPastFiveUnits) {
    auto slide = New<SlideAreaBaseUIC>(layout.Get(), "s");
    Feed(*slide, "bm", "s", 4);
    EXPECT_FALSE(slide->IsSlide());
    Feed(*slide, "bm", "s", 6);
    EXPECT_TRUE(slide->IsSlide());
    // The offset is the start minus the present position: 0 - 6.
    EXPECT_EQ(slide->offset_pos.x, -6);
}
}  // namespace
