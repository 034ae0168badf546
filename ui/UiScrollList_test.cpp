/*
 * Drives both kinds of lists through a real scene and game loop, without drawing. The fixture
 * builds a view of 300 by 200 with a content object, and a test makes a list on it, gives it items
 * and moves the scroll position. Its cells log each call of Show into the static s_Shown, and the
 * tests compare that log, the content size or the position with what they expect. Since the log
 * and the counters are static, SetUp has to empty them for each test. Sizes are 100 by 50 unless a
 * test fills s_Sizes.
 */
#include "ui/UiScrollList.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/device/GameLoop.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "ui/UiVariableSizeScrollList.h"

namespace {
// Counted by the operator new below, so it stays 0 in builds with the address sanitizer, where
// that operator is left out.
int64_t g_Allocations = 0;

// One call of Show: which cell showed which item, and at what offset within the content.
struct Shown {
    int32_t cell, item;
    Vec2 place;
};

struct Lists : testing::Test {
    static inline std::vector<Shown> s_Shown;
    static inline std::vector<Vec2> s_Sizes;  // of the items, where they differ
    // s_Made numbers the cells in the order they are made. s_Restless, once it is not 0, gives
    // every call of GetSize another answer.
    static inline int32_t s_Made, s_Restless;

    // Notes what it shows.
    struct Cell : UiScrollCell {
        // SetUp sets the counter back, so in the first list of a test the number is also the index
        // in Cells().
        int32_t number = s_Made++, item = -1;
        Ref<SceneObject> object;
        bool hidden = false;
        void Create(const ScrollValue&) override { object = SceneObject::CreateRect("cell " + ToText(number)); }
        bool IsReady() override { return object; }
        void Release() override { object->Destroy(); }
        Vec2 GetSize() override {
            // The remainder goes through 0 to 6, so heights run from 20 to 26 and two calls in a
            // row never agree.
            if (s_Restless) return {100, float(20 + ++s_Restless % 7)};
            // The size belongs to the item shown last; before the first Show, item is -1 and the
            // cell answers 100 by 50, which the lists take as their estimate.
            return item >= 0 && item < int32_t(s_Sizes.size()) ? s_Sizes[item] : Vec2{100, 50};
        }
        void ConnectScroll(LayoutUGUIScrollSupport* support, float x, float y) override {
            support->AddView(object, x, y, false);
        }
        void Show(ScrollArea* area, const ScrollValue& value, float x, float y) override {
            item = *value.Get<int32_t>();
            hidden = false;
            // Stops at the reserved capacity instead of growing, as growing would count as an
            // allocation in the test that allows none.
            if (s_Shown.size() < s_Shown.capacity()) s_Shown.push_back({number, item, {x, y}});
            // The static form is needed, because this cell keeps its element in object and not in
            // m_UiObject.
            UiScrollCell::UpdateOffset(area, object, x, y);
        }
        void Hide() override { hidden = true; }
    };

    void SetUp() override {
        Clock::Reset();
        Clock::FollowFrames(DateTime(2026, 1, 1));
        s_Shown.reserve(4096);
        Clear();
        s_Sizes.clear();
        s_Made = s_Restless = 0;
        auto* canvas = SceneObject::CreateRect("Canvas");
        canvas->Add<Canvas>();
        auto* object = SceneObject::CreateRect("list", canvas);
        // With rows of 50, exactly four fill the view.
        object->GetRect()->SetSizeDelta({300, 200});
        auto* content = SceneObject::CreateRect("Content", object)->GetRect();
        // Anchor and pivot both lie in the upper left corner, so an anchored position of 0, 0 is
        // the start of the list.
        content->SetAnchors({0, 1});
        content->SetPivot({0, 1});
        content->SetAnchoredPosition({0, 0});
        area = object->Add<ScrollArea>([&](ScrollArea& made) { made.m_Content = content; });
        support = object->Add<LayoutUGUIScrollSupport>();
        runtime = SceneObject::Create("runtime")->Add<LayoutUGUIRuntime>();
        runtime->SetIsReady(true);
        runtime->SetEnabled(false);
    }
    void TearDown() override {
        ScenePlayer::Reset();
        Clock::Reset();
    }
    static void Clear() { s_Shown.clear(); }
    // Each frame lasts a thirtieth of a second: Run(150) is five seconds.
    static void Run(int32_t frames = 1) {
        while (frames--) GameLoop::Frame(1 / 30.0, GameLoop::eDrawing::SKIP);
    }
    template <class L>
    L* Make(int32_t cells, int32_t row = 1, UiScrollListBase::eDirection direction = UiScrollListBase::eDirection::V) {
        // Create hands back a list of this type that already exists on the support, so a second
        // Make in a test initializes the same list again.
        L* list = L::Create(runtime, support, direction);
        list->template Initialize<Cell>(cells, row, 0, 0, 0, 0);
        while (!list->ContLoadMain()) Run();
        return list;
    }
    static int32_t Number(int32_t i) { return i; }
    // "1:7 2:8": the cells with what they have shown since the last look.
    static std::string Seen() {
        // Empties the log as well, so each call tells only what was shown since the one before.
        std::string text;
        for (auto& one : s_Shown) text += (text.empty() ? "" : " ") + ToText(one.cell) + ":" + ToText(one.item);
        Clear();
        return text;
    }
    Ref<ScrollArea> area;
    Ref<LayoutUGUIScrollSupport> support;
    Ref<LayoutUGUIRuntime> runtime;
};
}  // namespace

#ifndef __SANITIZE_ADDRESS__
// Replaces the global operator for the whole program, so that allocations of lists and engine are
// counted along with those of the test.
[[gnu::noinline]] void* operator new(size_t size) {
    ++g_Allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
// The compiler may choose the sized form, so it too must free what malloc gave.
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

TEST_F(Lists, ItemsTakeTurnsOnTheCells) {
    auto* list = Make<UiScrollList>(6);
    list->SetItemList(20, Number, true);
    EXPECT_EQ(Seen(), "0:0 1:1 2:2 3:3") << "an item that only touches the view's edge is not shown";
    // 20 rows are 1000 high and 800 of that is out of view, so this puts the view at 175 to 375.
    // Items 3 to 7 lie in it; 3 is still on show, and the new ones take cell index % 6, which
    // gives 6 to cell 0.
    area->SetVerticalPosition(1 - 175.0f / 800);
    EXPECT_EQ(Seen(), "4:4 5:5 0:6 1:7");
    area->SetVerticalPosition(1);
    EXPECT_EQ(Seen(), "0:0 1:1 2:2") << "item 3 never left the view";
    Rect content = area->m_Content->LocalRect();
    // Child 2 belongs to cell 2, which shows item 2 again, 100 below the content's upper edge.
    EXPECT_EQ(area->m_Content->Owner()->Child(2)->LocalPosition().y, content.YMax() - 100);

    list->SetItemList(22, Number, false);
    // Without a reset, items that stay in view are not shown again, even though the count and the
    // delegate are new.
    EXPECT_EQ(Seen(), "");
    list->ForceUpdateCells();
    EXPECT_EQ(Seen(), "0:0 1:1 2:2 3:3");
    area->SetVerticalPosition(0);
    list->SetItemList(21, Number, false);
    // The list may have made more cells than the 6 asked for, hence the remainder by their present
    // number.
    EXPECT_TRUE(static_cast<Cell*>(list->Cells()[21 % list->Cells().size()].Get())->hidden) << "the last item went";
    area->SetVerticalPosition(1);
    Clear();
    list->SetItemList(3, Number, false);
    EXPECT_EQ(support->ContentHeight(), 0) << "all of it fits";
    EXPECT_FALSE(area->m_Vertical);
    EXPECT_TRUE(static_cast<Cell*>(list->Cells()[3].Get())->hidden);
    // The other direction changes nothing: the list that is there comes back.
    EXPECT_EQ(UiScrollList::Create(runtime, support, UiScrollList::eDirection::H), list);

    list->ContReleaseMain();
    EXPECT_FALSE(list->IsReady());
    area->SetVerticalPosition(0);
    EXPECT_EQ(Seen(), "");
}

// Whoever waits for a list that has nothing to show would wait for ever.
TEST_F(Lists, AnEmptyOneGetsReadyToo) {
    auto* list = UiScrollList::Create(runtime, support, UiScrollList::eDirection::V);
    EXPECT_FALSE(list->ContLoadMain()) << "nobody knows yet what it is to show";
    // The same list goes through all three rounds, so an empty start must also work after a
    // release.
    for (int32_t cells : {0, 2, 0}) {
        list->Initialize<Cell>(cells, 1, 0, 0, 0, 0);
        EXPECT_FALSE(list->IsReady());
        for (int32_t i = 0; i < 3; ++i) list->ContLoadMain(), Run();
        EXPECT_TRUE(list->IsReady()) << cells;
        list->SetItemList(cells, Number, true);
        list->ContReleaseMain();
    }
}

TEST_F(Lists, LinesHoldSeveralItems) {
    auto* list = Make<UiScrollList>(8, 3);
    list->SetItemList(5, Number, true);
    ASSERT_EQ(s_Shown.size(), 5u);
    // With three to a line, item 4 is the second one of the second line.
    EXPECT_EQ(s_Shown[4].place, (Vec2{100, 50}));
    auto* columns = Make<UiScrollList>(8, 0, UiScrollList::eDirection::V);
    Clear();
    columns->SetItemList(2, Number, true);
    EXPECT_EQ(s_Shown.at(1).place, (Vec2{0, 50})) << "a line holds at least one";
}

TEST_F(Lists, AThousandRowsScrollWithoutAllocating) {
    auto* list = Make<UiScrollList>(6);
    list->SetItemList(1000, Number, true);
    EXPECT_EQ(area->m_Content->Owner()->ChildCount(), 6);
    int64_t before = g_Allocations;
    // Each step moves the view by 49.8, less than a row, so no item can be skipped.
    for (int32_t i = 1000; i >= 0; --i) area->SetVerticalPosition(float(i) / 1000);
    EXPECT_EQ(g_Allocations - before, 0);
    // Items 4 to 999 have to come into view, which makes 996; the first four were on show before.
    EXPECT_GE(s_Shown.size(), 996u);
    EXPECT_EQ(s_Shown.back().item, 999);
}

// On tall screens, and of short messages, more are in view than their screen thought of.
TEST_F(Lists, MakeMoreCellsForAllThatIsInView) {
    const auto cellsInUse = [](auto& list) {
        // Cells that were asked for need some frames to load before they can show anything.
        Run(3);
        Clear();
        list.ForceUpdateCells();
        // A set, as a cell may be logged more than once while sizes are still changing.
        std::set<int32_t> cells;
        for (auto& one : s_Shown) cells.insert(one.cell);
        return cells.size();
    };
    auto* list = Make<UiScrollList>(2);
    list->SetItemList(20, Number, true);
    EXPECT_EQ(cellsInUse(*list), 4u);
    list->ContReleaseMain();
    // Rows of 20 put ten into the view of 200, though the four cells first suggest rows of 50.
    s_Sizes.assign(30, {100, 20});
    auto* messages = Make<UiVariableSizeScrollList>(4);
    messages->SetItemList(30, Number, true);
    EXPECT_EQ(cellsInUse(*messages), 10u);
}

TEST_F(Lists, ScrollToAnItemOverSomeTime) {
    auto* list = Make<UiScrollList>(6);
    list->SetItemList(20, Number, true);
    // Item 8 begins at 400 of the 800 that can be scrolled, hence the position 0.5.
    list->ScrollTo(8, 0.5f);
    EXPECT_TRUE(list->IsScroll());
    Run(8);
    // Eight frames are about 0.27 seconds, so the move is still under way.
    EXPECT_GT(area->NormalizedPosition().y, 0.5f);
    Run(10);
    EXPECT_FALSE(list->IsScroll());
    EXPECT_NEAR(area->NormalizedPosition().y, 0.5f, 1e-4f);
    // Item 19 begins at 950, further than the content can go, so the list has to stop at its end.
    list->ScrollTo(19, 0);
    Run(2);
    EXPECT_NEAR(area->NormalizedPosition().y, 0, 1e-4f);
    list->ScrollTo(0, 0);
    Run(2);
    Clear();
    list->ScrollTo(0, 1);
    Run(2);
    EXPECT_FALSE(list->IsScroll()) << "it is there already";
    // A single row leaves nothing to scroll; dividing by that distance could give NaN.
    list->SetItemList(1, Number, true);
    list->ScrollTo(0, 0.1f);
    Run(5);
    EXPECT_FALSE(std::isnan(area->NormalizedPosition().y));
}

TEST_F(Lists, ScrollByThemselvesUntilTheEnd) {
    auto* list = Make<UiScrollList>(6);
    list->SetItemList(20, Number, true);
    list->AutoScroll(-2);
    list->AutoScroll(-100);
    Run(150);  // 5 seconds at a tenth a second
    EXPECT_NEAR(area->NormalizedPosition().y, 0.5f, 0.01f) << "the first speed holds";
    // The new speed applies to the whole time since the start: five seconds at 0.2 a second lead
    // from 1 to 0.
    list->SetScrollSpeed(-4);
    Run(2);
    EXPECT_NEAR(area->NormalizedPosition().y, 0, 0.02f) << "a speed counts from the start on";
    Run(5);
    EXPECT_FALSE(list->IsScroll());
}

TEST_F(Lists, ComeToRestOnAnItemAfterADrag) {
    auto* list = Make<UiScrollList>(6);
    list->SetItemList(20, Number, true);
    list->SetAutoDrag(true);
    // Divides by 950, the offset of item 19, and not by the 800 that can be scrolled: item 3 gives
    // about 0.842 here, yet comes to rest at 1 - 150 / 800 = 0.8125.
    auto at = [](int32_t index) { return 1 - float(index) * 50 / 950; };  // where that item begins the view
    for (int32_t i = 0; i < 4; ++i) area->SetVerticalPosition(at(3) - 0.01f - float(i) * 0.0001f);
    EXPECT_EQ(list->GetItemIndex(), 3);
    area->StopMovement();
    // Called by hand, since no touch takes part in the test.
    list->OnEndDrag();
    EXPECT_TRUE(list->IsScroll());
    Run(10);
    EXPECT_FALSE(list->IsScroll());
    EXPECT_NEAR(area->NormalizedPosition().y, 1 - 150.0f / 800, 1e-3f);
}

TEST_F(Lists, ItemsHaveSizesOfTheirOwn) {
    s_Sizes = {{100, 50}, {100, 80}, {100, 20}, {100, 50}, {100, 50}, {100, 90}};
    auto* list = Make<UiVariableSizeScrollList>(8);
    list->SetItemList(6, Number, true);
    ASSERT_GE(s_Shown.size(), 4u);
    // Takes the last place logged, because an item can be shown again in a later pass.
    auto last = [&](int32_t item) {
        Vec2 place{-1, -1};
        for (auto& one : s_Shown)
            if (one.item == item) place = one.place;
        return place;
    };
    EXPECT_EQ(last(2), (Vec2{0, 130}));
    EXPECT_EQ(last(3), (Vec2{0, 150}));
    area->SetVerticalPosition(0);
    // The sum of the six heights; item 5 was only estimated at 50 until it came into view and
    // proved to be 90.
    EXPECT_EQ(support->ContentHeight(), 340);
    EXPECT_EQ(last(5), (Vec2{0, 250}));

    s_Sizes.clear();
    // Only the first size is given; the other two come from what cell 0 answers now, which is also
    // 100 by 50.
    list->SetItemList(3, Number, true, false, {{100, 50}});
    Clear();
    list->ForceUpdateCells();
    EXPECT_EQ(Seen(), "0:0 1:1 2:2") << "known sizes are shown once";
    s_Restless = 1;
    Clear();
    list->ForceUpdateCells();
    EXPECT_LE(s_Shown.size(), 3u * UiVariableSizeScrollList::PASSES_MAX)
        << "a size that never settles costs a few passes";
}

TEST_F(Lists, AChatOpensAtItsEnd) {
    for (int32_t i = 0; i < 30; ++i) s_Sizes.push_back({100, float(30 + i % 5 * 10)});
    auto* list = Make<UiVariableSizeScrollList>(10);
    list->SetItemList(30, Number, true, true);
    // All 30 are measured at once, though there are only ten cells to do it with.
    EXPECT_GE(s_Shown.size(), 30u);
    EXPECT_EQ(support->ContentHeight(), 1500);
    Run(1);
    // The jump to the end takes two frames: the first only prepares it, the second moves.
    EXPECT_EQ(area->NormalizedPosition().y, 1);
    Run(2);
    EXPECT_NEAR(area->NormalizedPosition().y, 0, 1e-4f);
    EXPECT_EQ(s_Shown.back().item, 29);

    s_Sizes = {{100, 50}, {100, 50}};
    list->SetItemList(2, Number, true, true);
    Run(3);
    EXPECT_EQ(area->m_Content->AnchoredPosition(), Vec2()) << "a short one lies at the top, whatever was there before";

    list->ContReleaseMain();
    // The test keeps its own pointer to the cell. Had the list called Release, the object would be
    // destroyed and IsReady would answer false.
    std::vector<Ptr<UiScrollCell>> lent{New<Cell>()};
    list->Initialize(lent, 1, 0, 0, 0, 0);
    while (!list->ContLoadMain()) Run();
    list->ContReleaseMain();
    EXPECT_TRUE(lent[0]->IsReady()) << "cells that were lent stay with their owner";
}
