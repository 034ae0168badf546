#include "engine/canvas/ScrollArea.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/ScenePlayer.h"

namespace {
template <class V>
auto& Axis(V& v, int axis) {
    return axis ? v.y : v.x;
}

// The further the content is pulled beyond its end, the less it follows.
float Rubber(float beyond, float view) {
    return (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1.0f : 1.0f);
}

// A critically damped spring towards the target.
float Spring(float from, float to, float& velocity, float time, float seconds) {
    float omega = 2 / std::max(time, 0.0001f), x = omega * seconds;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float change = from - to, step = (velocity + omega * change) * seconds;
    velocity = (velocity - omega * step) * decay;
    float result = to + (change + step) * decay;
    if ((to > from) == (result > to)) result = to, velocity = 0;
    return result;
}

Vec2 LocalPoint(const Component& area, Vec2 pixel) {
    Canvas* canvas = area.Owner()->GetAbove<Canvas>();
    Vec3 world = canvas ? canvas->Owner()->ToWorld(Canvas::ToCanvas(pixel)) : Vec3(Canvas::ToCanvas(pixel));
    return area.Owner()->ToLocal(world).XY();
}
}  // namespace

ScrollArea::Box ScrollArea::ContentBox() const {
    Box box{{1e30f, 1e30f}, {-1e30f, -1e30f}};
    Matrix44 toView = Owner()->World().Inverse();
    for (Vec3 corner : m_Content->WorldCorners()) {
        Vec2 p = toView.Point(corner).XY();
        box.min = {std::min(box.min.x, p.x), std::min(box.min.y, p.y)};
        box.max = {std::max(box.max.x, p.x), std::max(box.max.y, p.y)};
    }
    return box;
}

// How far the content must move to lie within its ends again, were it first moved by `delta`.
Vec2 ScrollArea::Beyond(Vec2 delta) const {
    Vec2 beyond;
    Box content = ContentBox();
    Rect view = Owner()->GetRect()->LocalRect();
    if (m_Horizontal) {
        float left = content.min.x + delta.x - view.x, right = content.max.x + delta.x - view.XMax();
        if (left > 0.001f)
            beyond.x = -left;
        else if (right < -0.001f)
            beyond.x = std::min(-right, -left);
    }
    if (m_Vertical) {
        float top = content.max.y + delta.y - view.YMax(), bottom = content.min.y + delta.y - view.y;
        if (top < -0.001f)
            beyond.y = -top;
        else if (bottom > 0.001f)
            beyond.y = std::max(-bottom, -top);
    }
    return beyond;
}

Vec2 ScrollArea::NormalizedPosition() const {
    if (!m_Content || !Owner()->GetRect()) return {0, 1};
    Box content = ContentBox();
    Rect view = Owner()->GetRect()->LocalRect();
    Vec2 position, low{view.x, view.y}, size = view.Size();
    for (int axis : {0, 1}) {
        float hidden = Axis(content.max, axis) - Axis(content.min, axis) - Axis(size, axis);
        float before = Axis(low, axis) - Axis(content.min, axis);
        // Content that fits lies at one side or the other.
        Axis(position, axis) = hidden > 0.001f ? before / hidden : before > 0.001f ? 1.0f : 0.0f;
    }
    return position;
}

void ScrollArea::SetNormalizedPosition(Vec2 position) {
    if (!m_Content || !Owner()->GetRect()) return;
    Box content = ContentBox();
    Rect view = Owner()->GetRect()->LocalRect();
    Vec2 low{view.x, view.y}, size = view.Size(), move, now = NormalizedPosition();
    for (int axis : {0, 1}) {
        float hidden = Axis(content.max, axis) - Axis(content.min, axis) - Axis(size, axis);
        const bool whole = Axis(content.min, axis) >= Axis(low, axis) - 0.01f &&
                           Axis(content.max, axis) <= Axis(low, axis) + Axis(size, axis) + 0.01f;
        if (whole && Axis(position, axis) == Axis(now, axis)) continue;  // it stays where it is seen
        Axis(move, axis) = Axis(low, axis) - Axis(position, axis) * hidden - Axis(content.min, axis);
        if (std::abs(Axis(move, axis)) <= 0.01f)
            Axis(move, axis) = 0;
        else
            Axis(m_Velocity, axis) = 0;
    }
    if (move == Vec2{}) return;
    m_Content->SetAnchoredPosition(m_Content->AnchoredPosition() + move);
    Report();
}

void ScrollArea::MoveContent(Vec2 position) {
    Vec2 now = m_Content->AnchoredPosition();
    m_Content->SetAnchoredPosition({m_Horizontal ? position.x : now.x, m_Vertical ? position.y : now.y});
}

void ScrollArea::Report() {
    UpdateBars(Beyond({}));
    Vec2 position = NormalizedPosition();
    m_LastContent = m_Content->AnchoredPosition();
    m_OnValueChanged.Call(position);
}

void ScrollArea::UpdateBars(Vec2 beyond) {
    Box content = ContentBox();
    Vec2 view = Owner()->GetRect()->Size(), size = content.max - content.min, position = NormalizedPosition();
    AreaBar* bars[] = {m_HorizontalBar, m_VerticalBar};
    for (int axis : {0, 1}) {
        if (!bars[axis]) continue;
        float whole = Axis(size, axis);
        bars[axis]->Show(Axis(position, axis),
                         whole > 0 ? (Axis(view, axis) - std::abs(Axis(beyond, axis))) / whole : 1.0f);
    }
}

void ScrollArea::OnEnable() {
    AreaBar* bars[] = {m_HorizontalBar, m_VerticalBar};
    for (int axis : {0, 1})
        if (bars[axis]) bars[axis]->m_Area = this;
}
void ScrollArea::OnDisable() {
    m_Dragging = false;
    m_Velocity = {};
}

void ScrollArea::BeginDrag(const PointerData& pointer) {
    if (!IsRunning() || !m_Content) return;
    m_DragStart = LocalPoint(*this, pointer.m_Position);
    m_ContentStart = m_LastContent = m_Content->AnchoredPosition();
    m_Velocity = {};
    m_Dragging = true;
}

void ScrollArea::Drag(const PointerData& pointer) {
    if (!m_Dragging || !m_Content) return;
    Vec2 position = m_ContentStart + LocalPoint(*this, pointer.m_Position) - m_DragStart;
    Vec2 beyond = Beyond(position - m_Content->AnchoredPosition()), view = Owner()->GetRect()->Size();
    position += beyond;
    if (m_Elastic)
        for (int axis : {0, 1})
            if (Axis(beyond, axis) != 0) Axis(position, axis) -= Rubber(Axis(beyond, axis), Axis(view, axis));
    MoveContent(position);
}

void ScrollArea::EndDrag(const PointerData&) {
    if (!m_Dragging) return;
    m_Dragging = false;
    m_OnEndDrag.Call();
}

bool ScrollArea::Handles(ePointerEvent kind) const {
    return kind >= ePointerEvent::BEGIN_DRAG && kind <= ePointerEvent::SCROLL;
}

void ScrollArea::OnPointer(ePointerEvent kind, const PointerData& pointer) {
    if (kind == ePointerEvent::BEGIN_DRAG) return BeginDrag(pointer);
    if (kind == ePointerEvent::DRAG) return Drag(pointer);
    if (kind == ePointerEvent::END_DRAG) return EndDrag(pointer);
    if (kind != ePointerEvent::SCROLL || !m_Content) return;
    Vec2 step = m_Vertical ? Vec2{0, -pointer.m_Scroll} : Vec2{pointer.m_Scroll, 0};
    Vec2 position = m_Content->AnchoredPosition() + step * m_ScrollSensitivity;
    MoveContent(position + Beyond(position - m_Content->AnchoredPosition()));
}

void ScrollArea::LateUpdate() {
    CanvasRect* view = Owner()->GetRect();
    float seconds = ScenePlayer::FrameSeconds();
    if (!m_Content || !view || seconds <= 0) return;
    Vec2 position = m_Content->AnchoredPosition();
    if (!m_Dragging) {
        bool resting = m_Velocity == Vec2{} && position == m_LastContent && view->Size() == m_LastView &&
                       m_Content->Size() == m_LastSize;
        if (resting) return;
        Vec2 beyond = Beyond({}), next = position;
        for (int axis : {0, 1}) {
            float& speed = Axis(m_Velocity, axis);
            float& at = Axis(next, axis);
            if (m_Elastic && Axis(beyond, axis) != 0) {
                at = Spring(at, at + Axis(beyond, axis), speed, m_Elasticity, seconds);
                if (std::abs(speed) < 1) speed = 0, at = Axis(position, axis) + Axis(beyond, axis);
            } else if (m_Inertia) {
                speed *= std::pow(m_DecelerationRate, seconds);
                if (std::abs(speed) < 1) speed = 0;
                at += speed * seconds;
            } else {
                speed = 0;
            }
        }
        if (!m_Elastic) next += Beyond(next - position);
        MoveContent(next);
    } else if (m_Inertia) {
        Vec2 speed = (position - m_LastContent) / seconds;
        m_Velocity = Lerp(m_Velocity, speed, seconds * 10);
    }
    position = m_Content->AnchoredPosition();
    bool changed = position != m_LastContent || view->Size() != m_LastView || m_Content->Size() != m_LastSize;
    m_LastView = view->Size(), m_LastSize = m_Content->Size();
    if (changed) Report();
}

// --- The bar

void AreaBar::Show(float value, float size) {
    value = std::clamp(value, 0.0f, 1.0f), size = std::clamp(size, 0.0f, 1.0f);
    if (m_Value == value && m_Size == size) return;
    m_Value = value, m_Size = size;
    Place();
}

void AreaBar::SetValue(float value) {
    value = std::clamp(value, 0.0f, 1.0f);
    if (m_Value == value) return;
    m_Value = value;
    Place();
    if (m_Area) {
        if (m_IsVertical)
            m_Area->SetVerticalPosition(value);
        else
            m_Area->SetHorizontalPosition(value);
    }
    m_OnValueChanged.Call(value);
}

void AreaBar::SetSize(float size) { Show(m_Value, size); }

void AreaBar::Place() {
    if (!m_Handle) return;
    Vec2 low = m_Handle->AnchorMin(), high = m_Handle->AnchorMax();
    Axis(low, m_IsVertical) = m_Value * (1 - m_Size);
    Axis(high, m_IsVertical) = Axis(low, m_IsVertical) + m_Size;
    m_Handle->SetAnchorMin(low), m_Handle->SetAnchorMax(high);
}

bool AreaBar::Handles(ePointerEvent kind) const {
    return kind == ePointerEvent::DOWN || kind == ePointerEvent::BEGIN_DRAG || kind == ePointerEvent::DRAG;
}

void AreaBar::OnPointer(ePointerEvent kind, const PointerData& pointer) {
    CanvasRect* rect = Owner()->GetRect();
    if (!rect || m_Size >= 1) return;
    Rect box = rect->LocalRect();
    Vec2 point = LocalPoint(*this, pointer.m_Position);
    float at = m_IsVertical ? (point.y - box.y) / box.height : (point.x - box.x) / box.width;
    float low = m_Value * (1 - m_Size);
    // Beside the handle: its middle jumps there; on it: it is moved from where it was taken.
    if (kind == ePointerEvent::DOWN) m_Grip = at >= low && at <= low + m_Size ? at - low : m_Size / 2;
    SetValue((at - m_Grip) / (1 - m_Size));
}

void ContentSize::SetMin(Vec2 size) {
    m_Min = size;
    if (Owner() && Owner()->GetRect()) Owner()->GetRect()->SetSize(size);
}
