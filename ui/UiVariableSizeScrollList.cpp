/*
 * Lays out items whose sizes are known only once a cell has shown them. SetItemList fills
 * m_SizeList with given or estimated sizes, parallel to m_Items. OnScroll then has Draw walk over
 * all places, show what has come into view and write the measured sizes back, and repeats this
 * while sizes change, up to PASSES_MAX. Cells must have been set through Initialize before
 * SetItemList, which otherwise does nothing. A list that opens at its end gets there later, in
 * Update.
 */
#include "ui/UiVariableSizeScrollList.h"

#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"

UiVariableSizeScrollList* UiVariableSizeScrollList::Create(LayoutUGUIRuntime* runtime,
                                                           LayoutUGUIScrollSupport* scrollSupport,
                                                           eDirection direction) {
    if (!scrollSupport) return nullptr;
    // A list that is already there comes back as it is; runtime and direction count only for a new
    // one.
    if (auto* found = scrollSupport->Owner()->GetBelow<UiVariableSizeScrollList>()) return found;
    return scrollSupport->Owner()->Add<UiVariableSizeScrollList>(
        [&](UiVariableSizeScrollList& list) { list.Place(runtime, scrollSupport, direction); });
}

void UiVariableSizeScrollList::Initialize(std::vector<Ptr<CellBase>> cells, int32_t rowPerCell, float cellBaseH,
                                          float cellBaseV, float cellTailMargineH, float cellTailMargineV,
                                          const ScrollValue& option) {
    m_Cells = std::move(cells);
    // Marks the cells as the caller's, so that ReleaseCells drops the pointers without releasing
    // them.
    m_MakeCell = nullptr;
    Initialize(rowPerCell, cellBaseH, cellBaseV, cellTailMargineH, cellTailMargineV, option);
}
void UiVariableSizeScrollList::Initialize(int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                                          float cellTailMargineV, const ScrollValue& option) {
    // Leaves m_Cells alone; both other forms fill it before they come here.
    InitValues(rowPerCell, cellBaseH, cellBaseV, cellTailMargineH, cellTailMargineV, option);
    m_IsCheckPosition = eAdjustPositionList::NONE;
}

void UiVariableSizeScrollList::ReleaseCells() {
    if (m_MakeCell)
        UiScrollListBase::ReleaseCells();
    else
        m_Cells.clear();
    // With no sizes, OnScroll returns at once, so scrolling after a release shows nothing until
    // SetItemList is called again.
    m_SizeList.clear();
    m_IsCheckPosition = eAdjustPositionList::NONE;
}

// --- Places

// Without measured sizes, or for an item beyond them, all are as large as this one.
Vec2 UiVariableSizeScrollList::InitialPlace(int32_t index, Vec2 size) const {
    Vec2 place{m_CellBaseH, m_CellBaseV};
    bool vertical = m_Direction == eDirection::V;
    // Pointers to members let one loop serve both directions: within runs across a line, along
    // from line to line.
    auto within = vertical ? &Vec2::x : &Vec2::y, along = vertical ? &Vec2::y : &Vec2::x;
    auto at = [&](int32_t i) { return static_cast<size_t>(i) < m_SizeList.size() ? m_SizeList[i] : size; };
    // The first item of the same line; only those from there to index push this one sideways. With
    // one item to a line and heights 50, 80 and 20, item 3 lands at 150.
    int32_t first = LineOf(index) * m_RowPerCell;
    for (int32_t i = first; i < index; ++i) place.*within += at(i).*within;
    for (int32_t last = m_RowPerCell - 1; last < first; last += m_RowPerCell) place.*along += at(last).*along;
    return place;
}
// While the cells are being connected no item need be measured yet, so the cell's own size stands
// in.
Vec2 UiVariableSizeScrollList::ConnectPlace(int32_t index) { return InitialPlace(index, m_Cells[index]->GetSize()); }

// Calls each(index, place) in order; what it changes in the item's size counts for the next ones.
template <class F>
void UiVariableSizeScrollList::ForPlaces(F each) const {
    bool vertical = m_Direction == eDirection::V;
    auto within = vertical ? &Vec2::x : &Vec2::y, along = vertical ? &Vec2::y : &Vec2::x;
    Vec2 start{m_CellBaseH, m_CellBaseV}, place = start;
    for (int32_t i = 0, first = 0; i < static_cast<int32_t>(m_Items.size()); ++i) {
        if (i > 0 && i % m_RowPerCell == 0) {
            place.*within = start.*within;
            // Read only after each has dealt with that line. When Draw finds an item 80 high
            // instead of 50, the next one is placed 80 further on in the same pass.
            place.*along += m_SizeList[first].*along;
            first = i;
        }
        each(i, place);
        place.*within += m_SizeList[i].*within;
    }
}

// --- Items

void UiVariableSizeScrollList::SetItemList(int32_t count, GetItemDelegate getItemDelegate, bool isResetScroll,
                                           bool isReverse, std::vector<Vec2> sizeList) {
    if (m_Cells.empty() || !m_ScrollSupport) return;
    count = std::max(count, 0);
    // The estimate for every item whose size is neither given nor already measured.
    Vec2 normal = m_Cells[0]->GetSize();
    size_t given = sizeList.size();
    m_SizeList = std::move(sizeList);
    m_SizeList.resize(count, normal);
    // What stays on show was measured before.
    for (size_t i = given; i < std::min(m_Items.size(), m_SizeList.size()); ++i)
        if (!isResetScroll && m_Items[i].IsVisible()) m_SizeList[i] = m_Items[i].m_CellRect.Size();
    size_t before = m_Items.size();
    // Has to come before the resize, which throws away the items beyond count and with them what
    // was visible.
    HideCells(count);
    m_Items.resize(count);
    // Only new items get a rectangle here; older ones keep theirs, and Draw moves them.
    ForPlaces([&](int32_t i, Vec2 place) {
        if (static_cast<size_t>(i) >= before)
            m_Items[i].m_CellRect = {place.x, place.y, m_SizeList[i].x, m_SizeList[i].y};
    });
    m_GetItemDelegate = std::move(getItemDelegate);

    bool vertical = m_Direction == eDirection::V;
    float lines = static_cast<float>(LineCount(count)), across = static_cast<float>(m_RowPerCell);
    // A first guess from the estimate, which Draw replaces by the real extent. An axis that fits
    // counts as 0: 20 rows of 50 in a view of 200 give 1000, 3 rows give 0.
    Vec2 area = AreaSize(),
         needed = Vec2{m_CellBaseH, m_CellBaseV} + normal * (vertical ? Vec2{across, lines} : Vec2{lines, across});
    m_ScrollSupport->SetContentSize({(needed.x > area.x ? needed.x : 0) + m_CellTailMargineH,
                                     (needed.y > area.y ? needed.y : 0) + m_CellTailMargineV});
    // Shows every item once, so that Fits below judges by measured sizes and not by the estimate.
    if (isReverse) OnScroll(true);
    if (isResetScroll) {
        // Only notes the jump to the end; Update carries it out.
        if (isReverse) m_IsCheckPosition = eAdjustPositionList::CHECK;
        if (!isReverse || Fits()) ToStart();
        return ForceUpdateCells();
    }
    if (!m_ScrollRect) return;
    // An axis with nothing to scroll is put to its start, or to its end for a reversed list. The
    // values differ because x grows to the right from 0, while y is 1 at the top and 0 at the
    // bottom.
    Vec2 content = ContentSize(), position = m_ScrollRect->NormalizedPosition();
    if (content.x <= area.x) position.x = isReverse ? 1 : 0;
    if (content.y <= area.y) position.y = isReverse ? 0 : 1;
    m_ScrollRect->SetNormalizedPosition(position);
}

bool UiVariableSizeScrollList::Fits() const {
    const Vec2 area = AreaSize(), content = ContentSize();
    return m_Direction == eDirection::V ? content.y <= area.y : content.x <= area.x;
}
void UiVariableSizeScrollList::ToStart() {
    if (!m_ScrollRect || !m_ScrollRect->m_Content) return;
    // Otherwise leftover momentum could carry the content away from the start again.
    m_ScrollRect->StopMovement();
    m_ScrollRect->m_Content->SetAnchoredPosition({0, 0});
}

void UiVariableSizeScrollList::ForceUpdateCells() {
    if (m_Items.empty()) return;
    // UpdateVisible answers true only for items that come into view, so forgetting what was
    // visible makes Draw show all of them again.
    for (auto& item : m_Items) item.ResetVisible();
    OnScroll(false);
}

void UiVariableSizeScrollList::OnScroll(bool is_force_disp_bottom) {
    if (m_Cells.empty() || m_Items.empty() || !m_GetItemDelegate || m_SizeList.empty() || !m_ScrollRect) return;
    // Draw runs in the condition, at most four times, and only the first pass may show items out
    // of view. The last pass is not followed by hiding, so its cells stay on show even when sizes
    // never settle.
    for (int32_t pass = 1; Draw(is_force_disp_bottom && pass == 1) && pass < PASSES_MAX; ++pass) {
        // The places are out of date now, so the next pass has to show everything in view anew.
        HideCells(0);
        for (auto& item : m_Items) item.ResetVisible();
    }
    CheckCells();
}

// One pass; true when an item turned out to have another size, so that all must be placed anew.
bool UiVariableSizeScrollList::Draw(bool all) {
    Rect view = View(m_ScrollRect->NormalizedPosition());
    bool changed = false;
    ForPlaces([&](int32_t i, Vec2 place) {
        Item& item = m_Items[i];
        // The offset must be set first, as UpdateVisible compares the rectangle with the view.
        item.SetOffset(place.x, place.y);
        // UpdateVisible stands first so that it also notes visibility when all items are to be
        // shown.
        if (!item.UpdateVisible(view) && !all) return;
        // Neighbouring items get different cells: with 8 cells, item 9 goes to cell 1. Items in
        // view share none as long as they are no more than the cells.
        auto& cell = m_Cells[i % m_Cells.size()];
        cell->Show(m_ScrollRect, m_GetItemDelegate(i), place.x, place.y);
        // Asked only after Show, since the size depends on the item the cell now holds.
        Vec2 size = cell->GetSize();
        // SetSize has to run for every item shown, so it stands left of the ||, and |= does not
        // skip it when changed is already true.
        changed |= item.SetSize(size.x, size.y) || size != m_SizeList[i];
        m_SizeList[i] = size;
    });
    if (changed) ForPlaces([&](int32_t i, Vec2 place) { m_Items[i].SetOffset(place.x, place.y); });
    const Rect& last = m_Items.back().m_CellRect;
    bool vertical = m_Direction == eDirection::V;
    // The end of the last item gives the length: an item at 250 with a height of 90 makes 340,
    // plus the margin.
    m_ScrollSupport->SetContentSize({last.x + (vertical ? 0 : last.width) + m_CellTailMargineH,
                                     last.y + (vertical ? last.height : 0) + m_CellTailMargineV});
    return changed;
}

// --- Scrolling by itself

void UiVariableSizeScrollList::Update() {
    UiScrollListBase::Update();
    // Takes two calls: the first moves CHECK on to ADJUST, the second goes to the end, or to the
    // start if all fits.
    if (m_IsCheckPosition == eAdjustPositionList::CHECK) {
        m_IsCheckPosition = eAdjustPositionList::ADJUST;
    } else if (m_IsCheckPosition == eAdjustPositionList::ADJUST) {
        m_IsCheckPosition = eAdjustPositionList::NONE;
        Fits() ? ToStart() : SetPositionAlong(m_Direction == eDirection::V ? 0 : 1);
    }
}

void UiVariableSizeScrollList::ScrollTo(int32_t index, float interpTime) {
    if (m_Items.empty()) return;
    // A new target replaces a move that is still running, so that two tasks never pull at the
    // position.
    StopTask(m_ScrollTask);
    m_ScrollTask = StartTask(ScrollToTask(std::clamp(index, 0, static_cast<int32_t>(m_Items.size()) - 1), interpTime));
}
Task UiVariableSizeScrollList::ScrollToTask(int32_t index, float interpTime) {
    co_await NextFrame();
    // The list may have been given fewer items during the frame just waited for.
    if (static_cast<size_t>(index) >= m_SizeList.size()) co_return;
    float start = PositionAlong(), target = start;
    // hidden is how far the content can move. If that is not above 0, target stays at start, which
    // also avoids dividing by 0. A place of 400 with 800 hidden gives 0.5.
    Vec2 place = InitialPlace(index, m_SizeList[index]), hidden = ContentSize() - AreaSize();
    if (m_Direction == eDirection::V && hidden.y > 0) target = 1 - place.y / hidden.y;
    if (m_Direction == eDirection::H && hidden.x > 0) target = place.x / hidden.x;
    if (std::abs(start - target) > 1e-4f)
        co_await MoveTo(start, target, interpTime);
    else
        OnScroll(false);
}

// --- Switches

void UiVariableSizeScrollList::SetTouchActive(bool active, bool set_scroll_active_flg) {
    for (auto& cell : m_Cells) cell->SetTouchActive(active);
    if (set_scroll_active_flg && m_ScrollRect) m_ScrollRect->SetEnabled(active);
}

void UiVariableSizeScrollList::SetVisible(bool visible) {
    if (m_Cells.empty() || !m_ScrollSupport) return;
    if (!visible) return m_ScrollSupport->RemoveAllView(false);
    // The cells are lined up one after another only for the time being; ForceUpdateCells then
    // moves those in use to their items' places.
    float along = 0;
    bool vertical = m_Direction == eDirection::V;
    for (auto& cell : m_Cells) {
        cell->ConnectScroll(m_ScrollSupport, vertical ? 0 : along, vertical ? along : 0);
        along += vertical ? cell->GetSize().y : cell->GetSize().x;
    }
    ForceUpdateCells();
}

void UiVariableSizeScrollList::SetTailMargineV(float below) {
    m_CellTailMargineV = below;
    // Draw works the margin into the content size. Without items nothing is drawn, and the margin
    // counts from the next SetItemList on.
    ForceUpdateCells();
}
void UiVariableSizeScrollList::SetScrollVertical(bool inActive) {
    // The value is taken over as it is: true allows scrolling, whatever the parameter's name
    // suggests.
    if (m_ScrollRect) m_ScrollRect->m_Vertical = inActive;
}
void UiVariableSizeScrollList::SetScrollHorizontal(bool inActive) {
    if (m_ScrollRect) m_ScrollRect->m_Horizontal = inActive;
}
