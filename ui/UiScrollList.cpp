/*
 * Lays out a list of items along one direction and shows those in view on a smaller number of
 * cells. SetItemList gives each item a rectangle, and OnScroll compares these with the view and
 * fills a cell for each item that has just come in. The same pass keeps track of the current item,
 * on which the list can come to rest after a drag. ScrollTo and AutoScroll move the list through
 * one shared task, so starting one stops the other.
 */
#include "ui/UiScrollList.h"

#include "engine/base/Clock.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"

namespace {
constexpr float SNAP_SPEED = 500, SNAP_SECONDS = 0.1f;
}

UiScrollList* UiScrollList::Create(LayoutUGUIRuntime* runtime, LayoutUGUIScrollSupport* scrollSupport,
                                   eDirection direction) {
    if (!scrollSupport) return nullptr;
    // A list that is already there is returned as it is; the runtime and direction passed in are
    // then ignored.
    if (auto* found = scrollSupport->Owner()->GetBelow<UiScrollList>()) return found;
    return scrollSupport->Owner()->Add<UiScrollList>(
        [&](UiScrollList& list) { list.Place(runtime, scrollSupport, direction); });
}

// --- Places. A line is a row of a vertical list and a column of a horizontal one.

float UiScrollList::Sum(float Vec2::*axis, int32_t count) const {
    float sum = 0;
    // Lines beyond the measured cells count as large as cell 0. With 3 cells of height 50, five
    // lines give 150 + 2 * 50 = 250. Cell 0 is read even when nothing is missing, so m_CellSize
    // must not be empty.
    int32_t known = std::min(count, static_cast<int32_t>(m_CellSize.size()));
    for (int32_t i = 0; i < known; ++i) sum += m_CellSize[i].*axis;
    return sum + static_cast<float>(count - known) * m_CellSize[0].*axis;
}
float UiScrollList::GetCellX(int32_t index) const {
    return m_CellBaseH + Sum(&Vec2::x, m_Direction == eDirection::V ? index % m_RowPerCell : LineOf(index));
}
float UiScrollList::GetCellY(int32_t index) const {
    return m_CellBaseV + Sum(&Vec2::y, m_Direction == eDirection::V ? LineOf(index) : index % m_RowPerCell);
}
Vec2 UiScrollList::ConnectPlace(int32_t index) {
    // Cells can be added later, so the sizes grow along. The place of a cell is the sum of sizes
    // before it, which is why cells must be connected in ascending order.
    m_CellSize.resize(m_Cells.size());
    m_CellSize[index] = m_Cells[index]->GetSize();
    return {GetCellX(index), GetCellY(index)};
}
Vec2 UiScrollList::NeededSize(int32_t count) const {
    int32_t lines = LineCount(count);
    bool vertical = m_Direction == eDirection::V;
    return {Sum(&Vec2::x, vertical ? m_RowPerCell : lines) + m_CellBaseH,
            Sum(&Vec2::y, vertical ? lines : m_RowPerCell) + m_CellBaseV};
}

// --- Items

void UiScrollList::SetItemList(int32_t count, GetItemDelegate getItemDelegate, bool isResetScroll) {
    if (m_Cells.empty() || !m_ScrollSupport) return;
    count = std::max(count, 0);
    m_Items.reserve(count);
    // Only missing items are added. Those already there keep their visible flag, so without a
    // reset they are not fetched again while they stay in view.
    while (GetItemMaxNum() < count) {
        int32_t i = GetItemMaxNum();
        Vec2 size = m_CellSize[i % m_Cells.size()];
        m_Items.push_back({{GetCellX(i), GetCellY(i), size.x, size.y}, false});
    }
    // Must come before the resize: HideCells reads the flags of the items that are about to go.
    HideCells(count);
    m_Items.resize(count);
    m_GetItemDelegate = std::move(getItemDelegate);
    Vec2 needed = NeededSize(count) + Vec2{m_CellTailMargineH, m_CellTailMargineV}, area = AreaSize();
    // An axis on which everything fits gets 0. In an area of 300, a need of 280 with margins gives
    // 0 and one of 330 gives 330.
    m_ScrollSupport->SetContentSize({needed.x > area.x ? needed.x : 0, needed.y > area.y ? needed.y : 0});
    ApplyScroll(isResetScroll);
}

void UiScrollList::UpDataContensSize(int32_t count, bool isResetScroll) {
    if (m_Cells.empty() || !m_ScrollSupport) return;
    for (size_t i = 0; i < m_Cells.size(); ++i) m_CellSize[i] = m_Cells[i]->GetSize();
    Vec2 needed = NeededSize(std::max(count, 0)), area = AreaSize();
    // Here the margin is added on top of the larger of area and need: area 300, need 250 and
    // margin 20 give 320.
    m_ScrollSupport->SetContentSize(
        {std::max(area.x, needed.x) + m_CellTailMargineH, std::max(area.y, needed.y) + m_CellTailMargineV});
    ApplyScroll(isResetScroll);
    ForceUpdateCells();
}

void UiScrollList::ApplyScroll(bool isResetScroll) {
    Vec2 content = ContentSize(), area = AreaSize();
    Vec2 position = m_ScrollRect ? m_ScrollRect->NormalizedPosition() : m_NormalizedScrollPosCache;
    // The beginning of the list is 0 across but 1 upwards. An axis whose content fits is put back
    // there even without a reset.
    if (isResetScroll || content.x <= area.x) position.x = m_NormalizedScrollPosCache.x = 0;
    if (isResetScroll || content.y <= area.y) position.y = m_NormalizedScrollPosCache.y = 1;
    if (m_ScrollRect) m_ScrollRect->SetNormalizedPosition(position);
    if (isResetScroll) ForceUpdateCells();
}

void UiScrollList::ForceUpdateCells() {
    // UpdateVisible reports an item only when it comes into view, so the flags are dropped to have
    // those in view reported again.
    for (auto& item : m_Items) item.ResetVisible();
    OnScroll();
}

void UiScrollList::OnScroll() {
    if (m_Cells.empty() || m_Items.empty() || !m_GetItemDelegate || !m_ScrollRect) return;
    // While the scroll area is inactive the last known position is used. An axis that is locked
    // counts as 1, which View turns into offset 0 if the content fits.
    if (m_ScrollRect->Owner()->ActiveInHierarchy()) {
        Vec2 position = m_ScrollRect->NormalizedPosition();
        m_NormalizedScrollPosCache = {m_ScrollRect->m_Horizontal ? position.x : 1,
                                      m_ScrollRect->m_Vertical ? position.y : 1};
    }
    Rect view = View(m_NormalizedScrollPosCache);
    // With 8 cells, item 11 takes over cell 3 from item 3. An item that leaves the view is not
    // hidden here; its cell stays until another item takes it.
    for (size_t i = 0; i < m_Items.size(); ++i)
        if (m_Items[i].UpdateVisible(view))
            m_Cells[i % m_Cells.size()]->Show(m_ScrollRect, m_GetItemDelegate(static_cast<int32_t>(i)),
                                              m_Items[i].OffsetX(), m_Items[i].OffsetY());
    // CheckCells relies on the flags just set, and Snap below on the index that UpDataItemIndex
    // has just brought up to date.
    CheckCells();
    UpDataItemIndex();
    Vec2 velocity = m_ScrollRect->Velocity();
    if (m_AutoScrollChk && m_AutoDragScroll &&
        std::abs(m_Direction == eDirection::V ? velocity.y : velocity.x) < SNAP_SPEED)
        Snap();
}

// --- The current item, and coming to rest on it

// The scroll position at which an item begins the view; none where the list cannot be scrolled that far.
std::optional<float> UiScrollList::SnapPosition(int32_t index) const {
    bool vertical = m_Direction == eDirection::V;
    auto axis = vertical ? &Vec2::y : &Vec2::x;
    Vec2 size = static_cast<size_t>(index) < m_CellSize.size() ? m_CellSize[index] : m_CellSize[0];
    float base = vertical ? m_CellBaseV : m_CellBaseH, tail = vertical ? m_CellTailMargineV : m_CellTailMargineH;
    // The items are spread over the whole scroll range. Ten rows of 50 with base 10 and tail 20
    // make a content of 530 and a room of 450: item 3 lies at 1 - 150 / 450 = 0.67, and the last
    // one at 0.
    float room = ContentSize().*axis - (size.*axis + base + tail);
    if (room <= 0) return std::nullopt;
    float part = ((vertical ? GetCellY(index) : GetCellX(index)) - base) / room;
    return vertical ? 1 - part : part;
}

void UiScrollList::UpDataItemIndex() {
    bool vertical = m_Direction == eDirection::V;
    if ((vertical ? ContentSize().y : ContentSize().x) <= 0) return;
    // The list must not be empty here, or the upper bound would be -1; OnScroll sees to that.
    m_ItemIndex = std::clamp(m_ItemIndex, 0, GetItemMaxNum() - 1);
    auto now = SnapPosition(m_ItemIndex);
    if (!now) return;
    // Measured so that it grows with the item numbers.
    auto along = [&](float position) { return vertical ? -position : position; };
    float position = along(vertical ? m_NormalizedScrollPosCache.y : m_NormalizedScrollPosCache.x);
    auto middle = [&](int32_t other) { return along((*now + SnapPosition(other).value_or(*now)) / 2); };
    // The index changes once the position passes the middle between two items, by at most one step
    // per call. With items 3 and 4 at 0.67 and 0.56, a vertical list goes on to item 4 below about
    // 0.61.
    if (m_ItemIndex + 1 < GetItemMaxNum() && position > middle(m_ItemIndex + 1))
        ++m_ItemIndex;
    else if (m_ItemIndex > 0 && position < middle(m_ItemIndex - 1))
        --m_ItemIndex;
}

void UiScrollList::Snap() {
    // Cleared first, because the movement itself leads to OnScroll, which would otherwise snap
    // again and restart the task.
    m_AutoScrollChk = false;
    ScrollTo(m_ItemIndex, SNAP_SECONDS);
}
void UiScrollList::OnEndDrag() {
    if (!m_AutoDragScroll || !m_ScrollRect) return;
    m_AutoScrollChk = true;
    Vec2 velocity = m_ScrollRect->Velocity();
    // Without any speed no further scroll event may follow, so it snaps now; otherwise OnScroll
    // does so once the list is slow enough.
    if ((m_Direction == eDirection::V ? velocity.y : velocity.x) == 0) Snap();
}

// --- Scrolling by itself

void UiScrollList::ScrollTo(int32_t index, float interpTime) {
    if (m_Cells.empty() || m_Items.empty()) return;
    StopTask(m_ScrollTask);
    // Set here because a stopped task no longer reaches its own last line, where the flag is
    // cleared.
    m_IsScroll = true;
    m_IsAutoScroll = false;
    m_ItemIndex = std::clamp(index, 0, GetItemMaxNum() - 1);
    m_ScrollTask = StartTask(ScrollToTask(m_ItemIndex, interpTime));
}

Task UiScrollList::ScrollToTask(int32_t index, float interpTime) {
    co_await NextFrame();
    float start = PositionAlong(), target = start;
    if (m_Direction == eDirection::V) {
        float hidden = ContentSize().y - AreaSize().y;
        // With 1000 of content in an area of 400, 600 are hidden: an item at 300 gives 0.5, and
        // one at 800 would give -0.33 and is held at the end, 0.
        if (hidden > 0) target = 1 - GetCellY(index) / hidden;
        target = std::max(target, 0.0f);
    } else {
        target = SnapPosition(index).value_or(start);
    }
    if (std::abs(start - target) > 1e-4f)
        co_await MoveTo(start, target, interpTime);
    else
        OnScroll();
    m_IsScroll = false;
}

void UiScrollList::AutoScroll(float scrollSpeed) {
    // A running auto scroll keeps its speed; SetScrollSpeed changes it.
    if (m_IsAutoScroll) return;
    StopTask(m_ScrollTask);
    m_IsScroll = m_IsAutoScroll = true;
    m_scrollSpeed = scrollSpeed;
    m_ScrollTask = StartTask(AutoScrollTask());
}

Task UiScrollList::AutoScrollTask() {
    float start = PositionAlong(), time = 0;
    while (m_IsAutoScroll) {
        time += Clock::FrameSeconds();
        float position = start + time * (m_scrollSpeed * 0.05f);
        // Reaching either end stops it without waiting another frame. After EndAutoScroll the loop
        // ends when the task next resumes, and IsScroll stays true until then.
        if (position >= 1 || position <= 0) m_IsAutoScroll = false;
        SetPositionAlong(std::clamp(position, 0.0f, 1.0f));
        if (m_IsAutoScroll) co_await NextFrame();
    }
    m_IsScroll = false;
}

void UiScrollList::SetEnableScrollH(bool inEnable) {
    if (m_ScrollRect) m_ScrollRect->m_Horizontal = inEnable;
}
void UiScrollList::SetEnableScrollV(bool inEnable) {
    if (m_ScrollRect) m_ScrollRect->m_Vertical = inEnable;
}
