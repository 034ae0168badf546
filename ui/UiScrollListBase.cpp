/*
 * Loads the cells of a scroll list over several frames, places them in the scroll area and passes
 * its events on to the derived list. After InitValues, ContLoadMain has to be called until it
 * returns true; ContReleaseMain takes the list back to a state from which it can be loaded again.
 * When a scroll brings more items into view than there are cells, CheckCells orders new ones and
 * Update takes them in once they are ready. The item rectangles and the view share one coordinate
 * system, with y counted downwards from the top.
 */
#include "ui/UiScrollListBase.h"

#include "engine/base/Clock.h"
#include "engine/base/FrameRoom.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"

// --- Cells

Ptr<GameUiObject> UiScrollCell::CreateUi(const std::string& path) {
    return GameUiObject::Create(path, GameUiObject::eCanvasType::NONE);
}
bool UiScrollCell::IsReady() { return m_UiObject && m_UiObject->ChkInitLayout(); }
void UiScrollCell::Release() { UtilGame::SafeRelease(m_UiObject); }
Vec2 UiScrollCell::SizeOf(const GameUiObject* object) {
    auto* root = object ? object->Root() : nullptr;
    auto* column = root ? root->FindBelow("col (ImageView)") : nullptr;
    // Stands in as the size while there is no object or it has no such child. Otherwise the scale
    // counts too: 200 by 80 at scale 0.5 gives 100 by 40.
    if (!column) return {10, 10};
    Vec3 scale = column->LocalScale();
    return column->GetRect()->Size() * Vec2{scale.x, scale.y};
}
void UiScrollCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    if (m_UiObject) scrollSupport->AddView(m_UiObject->Root(), offsetX, offsetY);
}
void UiScrollCell::Hide() {
    if (m_UiObject) m_UiObject->SetActive(false);
}
void UiScrollCell::UpdateOffset(ScrollArea* scrollRect, SceneObject* t, float offsetX, float offsetY) {
    if (!scrollRect || !scrollRect->m_Content || !t) return;
    Rect content = scrollRect->m_Content->LocalRect();
    // Offsets run down from the top edge while local y runs up: with the top at 0, an offset of
    // 120 becomes y = -120.
    t->SetLocalPosition({content.x + offsetX, content.YMax() - offsetY, 0});
}
void UiScrollCell::UpdateOffset(ScrollArea* scrollRect, float offsetX, float offsetY) {
    if (m_UiObject) UpdateOffset(scrollRect, m_UiObject->Root(), offsetX, offsetY);
}

// --- Items

bool UiScrollListBase::Item::UpdateVisible(const Rect& rect) {
    bool before = m_IsVisible;
    // Edges that merely touch do not count: an item from 0 to 50 is out of a view that begins at
    // 50.
    m_IsVisible = m_CellRect.x < rect.XMax() && rect.x < m_CellRect.XMax() && m_CellRect.y < rect.YMax() &&
                  rect.y < m_CellRect.YMax();
    // True only on the change from hidden to visible, so that a cell is not filled again at every
    // scroll event.
    return m_IsVisible && !before;
}
bool UiScrollListBase::Item::SetSize(float size_x, float size_y) {
    bool changed = m_CellRect.width != size_x || m_CellRect.height != size_y;
    m_CellRect.width = size_x, m_CellRect.height = size_y;
    return changed;
}

// --- Loading

void UiScrollListBase::Place(LayoutUGUIRuntime* runtime, LayoutUGUIScrollSupport* scrollSupport, eDirection direction) {
    m_Runtime = runtime;
    m_ScrollSupport = scrollSupport;
    // There may be no scroll area, which is why the other methods test for it.
    m_ScrollRect = scrollSupport->Owner()->GetBelow<ScrollArea>();
    m_Direction = direction;
}

void UiScrollListBase::InitValues(int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                                  float cellTailMargineV, const ScrollValue& option) {
    // Item indices are taken modulo this number, so it must not be 0.
    m_RowPerCell = std::max(rowPerCell, 1);
    m_CellBaseH = cellBaseH, m_CellBaseV = cellBaseV;
    m_CellTailMargineH = cellTailMargineH, m_CellTailMargineV = cellTailMargineV;
    m_Option = option;
    // A click handler has to be set after this call, or it is lost.
    m_OnClick = {};
    m_Items.clear();
    m_LoadState = eLoadState::LOAD;
    m_Made = 0;
}

bool UiScrollListBase::ContLoadMain() {
    if (m_LoadState == eLoadState::NONE || m_LoadState == eLoadState::DONE) return m_LoadState == eLoadState::DONE;
    if (m_LoadState == eLoadState::LOAD) {
        // m_Made remembers how far the last call came. If a frame has room for 3 of 8 cells, it
        // goes 3, 6, 8 over three calls.
        for (; m_Made < m_Cells.size(); ++m_Made) {
            if (IsFrameFull()) return false;
            m_Cells[m_Made]->Create(m_Option);
        }
        m_LoadState = eLoadState::WAIT;
        return false;
    }
    if (!m_Runtime || !m_Runtime->IsReady()) return false;
    for (auto& cell : m_Cells)
        if (!cell->IsReady()) return false;
    // Placing a cell measures it, so all of them must be ready first. Events are listened to only
    // afterwards, when every cell has its place.
    Connect(0);
    Listen(true);
    m_LoadState = eLoadState::DONE;
    return true;
}
void UiScrollListBase::Connect(size_t from) {
    for (size_t i = from; i < m_Cells.size(); ++i) {
        Vec2 place = ConnectPlace(static_cast<int32_t>(i));
        m_Cells[i]->ConnectScroll(m_ScrollSupport, place.x, place.y);
        m_Cells[i]->Hide();
    }
}

void UiScrollListBase::CheckCells() {
    // One batch at a time: while new cells are still loading, no more are ordered.
    if (!m_MakeCell || m_LoadState != eLoadState::DONE || !m_NewCells.empty()) return;
    auto seen = [](auto& item) { return item.IsVisible(); };
    const auto first = std::ranges::find_if(m_Items, seen);
    const auto last = std::find_if(m_Items.rbegin(), std::make_reverse_iterator(first), seen).base();
    // The span from the first to the last visible item counts, because two items that are as far
    // apart as the number of cells would share one. With nothing in view both ends meet and the
    // span is 0.
    if (last - first <= std::ssize(m_Cells)) return;
    // Two lines more than the span are provided. A span of 7 with 2 per line and 6 cells orders 7
    // + 4 - 6 = 5, which makes 11.
    for (auto missing = last - first + 2 * m_RowPerCell - std::ssize(m_Cells); missing > 0; --missing) {
        m_NewCells.push_back(m_MakeCell());
        m_NewCells.back()->Create(m_Option);
    }
}

void UiScrollListBase::Update() {
    if (m_NewCells.empty() || !AllReady(m_NewCells)) return;
    const size_t before = m_Cells.size();
    for (auto& cell : std::exchange(m_NewCells, {})) {
        // SetOnClickEevnt reaches only the cells already in the list, so the newcomers get the
        // handler here.
        if (m_OnClick) cell->SetClickEvent(m_OnClick);
        m_Cells.push_back(cell);
    }
    Connect(before);
    // A new number of cells gives items other cells: item 7 moves from cell 1 to cell 7 when 6
    // become 11. Everything is therefore hidden and shown anew.
    HideCells(0);
    ShowAnew();
}

void UiScrollListBase::Listen(bool listen) {
    if (!m_ScrollRect) return;
    // Old handlers go first, so that listening twice does not deliver an event twice.
    m_ScrollRect->m_OnValueChanged.Remove(m_OnChanged);
    m_ScrollRect->m_OnEndDrag.Remove(m_OnEndDrag);
    m_OnChanged = m_OnEndDrag = 0;
    if (!listen) return;
    m_OnChanged = m_ScrollRect->m_OnValueChanged.Add(Bind([this](Vec2) { ScrollChanged(); }));
    m_OnEndDrag = m_ScrollRect->m_OnEndDrag.Add(Bind([this] { DragEnded(); }));
}

void UiScrollListBase::ReleaseCells() {
    // The cells stay in the list and can be created again; those still loading are dropped
    // altogether.
    for (auto& cell : m_Cells) cell->Release();
    for (auto& cell : std::exchange(m_NewCells, {})) cell->Release();
}
void UiScrollListBase::ContReleaseMain() {
    // The task goes first, since it would keep moving a list that has no items left.
    StopTask(m_ScrollTask);
    m_Items.clear();
    m_GetItemDelegate = {};
    ReleaseCells();
    Listen(false);
    // With cells at hand ContLoadMain can start over without another initialization.
    m_LoadState = m_Cells.empty() ? eLoadState::NONE : eLoadState::LOAD;
    m_Made = 0;
}

void UiScrollListBase::SetOnClickEevnt(const UiScrollCell::ClickEvent& onClickEvent) {
    m_OnClick = onClickEvent;
    for (auto& cell : m_Cells) cell->SetClickEvent(onClickEvent);
}
void UiScrollListBase::SetScrollSensitivity(float inSensitivity) {
    if (m_ScrollRect) m_ScrollRect->m_ScrollSensitivity = inSensitivity;
}
void UiScrollListBase::HideCells(size_t from) {
    // Cells from this number on are hidden directly. Beyond them an item is hidden through the
    // cell it shares: with 8 cells, visible item 11 hides cell 3.
    for (size_t i = from; i < m_Cells.size(); ++i) m_Cells[i]->Hide();
    // Later items take turns on the cells.
    for (size_t i = std::max(from, m_Cells.size()); i < m_Items.size() && !m_Cells.empty(); ++i)
        if (m_Items[i].IsVisible()) m_Cells[i % m_Cells.size()]->Hide();
}

// --- Places

Vec2 UiScrollListBase::AreaSize() const { return m_ScrollRect ? m_ScrollRect->Owner()->GetRect()->Size() : Vec2(); }
Vec2 UiScrollListBase::ContentSize() const { return m_ScrollSupport ? m_ScrollSupport->ContentSize() : Vec2(); }

Rect UiScrollListBase::View(Vec2 position) const {
    Vec2 area = AreaSize(), content = ContentSize();
    // Turns a position into an offset: content 1000 and area 400 leave 600 to scroll, so y = 0.75
    // begins the view at 150. Content smaller than the area gives 0, not a negative offset.
    return {position.x * std::max(content.x - area.x, 0.0f), (1 - position.y) * std::max(content.y - area.y, 0.0f),
            area.x, area.y};
}

float UiScrollListBase::PositionAlong() const {
    // Without a scroll area this is the beginning of the list, top or left.
    if (!m_ScrollRect) return m_Direction == eDirection::V ? 1 : 0;
    Vec2 position = m_ScrollRect->NormalizedPosition();
    return m_Direction == eDirection::V ? position.y : position.x;
}
void UiScrollListBase::SetPositionAlong(float position) {
    if (!m_ScrollRect) return;
    if (m_Direction == eDirection::V)
        m_ScrollRect->SetVerticalPosition(position);
    else
        m_ScrollRect->SetHorizontalPosition(position);
}

Task UiScrollListBase::MoveTo(float start, float target, float interpTime) {
    for (float time = 0;;) {
        // Time is added before the first step, so the movement begins in the same frame. Over 0.1
        // seconds from 1 to 0.5, a frame of 0.025 gives t = 0.25 and position 0.875.
        time += Clock::FrameSeconds();
        // From the end of the time on t is exactly 1, so the last step lands on the target. A time
        // of 0 jumps there at once.
        float t = time < interpTime && interpTime > 0 ? time / interpTime : 1;
        SetPositionAlong(start * (1 - t) + target * t);
        if (time >= interpTime) co_return;
        co_await NextFrame();
    }
}
