/*
 * Turns device touches into pointer events for the components of scene objects. For each touch,
 * Frame updates its Finger, finds the topmost graphic, sends exits and enters, then a press or a
 * drag, and finally the release. Press remembers which objects took the press and would take a
 * drag, and Move and Release act on these. The fingers live in a shared map from the start of a
 * touch to its end or to Reset.
 */
#include "engine/canvas/CanvasInput.h"

#include <map>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/InputField.h"
#include "engine/device/Input.h"

namespace {
struct Finger {
    PointerData data;
    Ref<SceneObject> over;  // the object of the graphic that it was over
    Ref<SceneObject> drag;  // would take the drag
};
// By touch id; an entry means that the finger is down and its start was seen.
std::map<int32_t, Finger> g_Pointers;
int32_t g_DragThreshold = 5;

std::vector<PointerHandler*> HandlersAt(const SceneObject& object, ePointerEvent kind) {
    std::vector<PointerHandler*> handlers;
    for (auto& component : object.Components())
        if (component->IsRunning())
            if (auto* handler = dynamic_cast<PointerHandler*>(component.Get()); handler && handler->Handles(kind))
                handlers.push_back(handler);
    return handlers;
}

// Tells whether the object had handlers for this kind, even if one of them threw.
bool SendTo(SceneObject* object, ePointerEvent kind, const PointerData& pointer) {
    if (!object) return false;
    // Holds the object while its handlers run, since one of them may destroy it.
    Ptr<SceneObject> held(object);
    auto handlers = HandlersAt(*object, kind);
    for (auto* handler : handlers) {
        auto* component = dynamic_cast<Component*>(handler);
        if (component->IsDestroyed()) continue;  // by the one before
        // A handler that throws is logged and passed over, so the remaining handlers and touches
        // still get their turn.
        try {
            handler->OnPointer(kind, pointer);
        } catch (const std::exception& error) {
            LogError("a touch on \"" + object->Name() + "\" failed: " + error.what());
        }
    }
    return !handlers.empty();
}

// Enter and exit go to every object between the graphic and the first one that has both the old and the new above it.
void MoveOver(Finger& pointer, SceneObject* now) {
    SceneObject* before = pointer.over;
    if (before == now) return;
    pointer.over = now;
    // Both paths are gathered before any event goes out, as handlers may change the tree. From an
    // icon in button A to button B of the same panel, the icon and A get EXIT, B gets ENTER, and
    // the panel gets nothing.
    std::vector<Ref<SceneObject>> left, entered;
    for (auto* o = before; o && !(now && now->IsBelow(o)); o = o->Parent()) left.push_back(o);
    for (auto* o = now; o && !(before && before->IsBelow(o)); o = o->Parent()) entered.push_back(o);
    for (auto& object : left) SendTo(object, ePointerEvent::EXIT, pointer.data);
    for (auto& object : entered) SendTo(object, ePointerEvent::ENTER, pointer.data);
}

void Press(Finger& pointer, SceneObject* hit) {
    PointerData& data = pointer.data;
    InputField* field = InputField::Focused();
    // A press outside the focused field takes the focus from it; one on something below the field
    // does not.
    if (field && !(hit && hit->IsBelow(field->Owner()))) field->Unfocus();
    Ref<SceneObject> target = hit;
    data.m_Pressed = CanvasInput::Send(target, ePointerEvent::DOWN, data);
    // When nothing takes DOWN, the object that would take the click counts as pressed, so Release
    // can still click it.
    if (!data.m_Pressed) data.m_Pressed = CanvasInput::HandlerOf(target, ePointerEvent::CLICK);
    pointer.drag = CanvasInput::HandlerOf(target, ePointerEvent::DRAG);
}

void Move(Finger& pointer) {
    PointerData& data = pointer.data;
    if (!pointer.drag || data.m_Delta == Vec2{}) return;
    if (!data.m_Dragging) {
        // Measured from the press, not from the last frame. With a threshold of 5, going from (10,
        // 10) to (13, 14) is a length of 5 and starts the drag; BEGIN_DRAG and the first DRAG then
        // come in the same frame.
        if ((data.m_Position - data.m_PressPosition).Length() < static_cast<float>(g_DragThreshold)) return;
        data.m_Dragging = true;
        data.m_Dragged = pointer.drag;
        SendTo(data.m_Dragged, ePointerEvent::BEGIN_DRAG, data);
    }
    SendTo(data.m_Dragged, ePointerEvent::DRAG, data);
}

void Release(Finger& pointer, SceneObject* hit, bool cancelled) {
    PointerData& data = pointer.data;
    Ref<SceneObject> over = hit;
    SendTo(data.m_Pressed, ePointerEvent::UP, data);
    // A list that was pulled by one of its rows does not press that row.
    bool taken = data.m_Dragging && data.m_Dragged != data.m_Pressed;
    // The release may be over another graphic than the press, as long as both lead up to the same
    // click handler, such as the label and the icon of one button.
    if (!cancelled && !taken && data.m_Pressed && CanvasInput::HandlerOf(over, ePointerEvent::CLICK) == data.m_Pressed)
        SendTo(data.m_Pressed, ePointerEvent::CLICK, data);
    if (data.m_Dragging) SendTo(data.m_Dragged, ePointerEvent::END_DRAG, data);
    data.m_Dragging = false;
    // The finger is gone, so everything that it was over gets its EXIT.
    MoveOver(pointer, nullptr);
}
}  // namespace

void CanvasInput::Frame() {
    // By copy: what a touch sets off may end up here again through a played script.
    std::vector<DeviceTouch> touches = Input::Touches();
    for (const DeviceTouch& touch : touches) {
        bool began = touch.phase == eTouchPhase::BEGAN;
        // A new touch may reuse an id, so it starts with a fresh entry. Any other touch without an
        // entry, as after Reset, is ignored until it begins anew.
        if (began)
            g_Pointers.erase(touch.id);
        else if (!g_Pointers.contains(touch.id))
            continue;
        Finger& pointer = g_Pointers[touch.id];
        PointerData& data = pointer.data;
        data.m_Id = touch.id;
        // A new touch has no earlier position to measure from.
        data.m_Delta = began ? Vec2{} : touch.position - data.m_Position;
        data.m_Position = touch.position;
        if (began) data.m_PressPosition = touch.position;
        data.m_Hit = Canvas::TopHit(touch.position);
        SceneObject* hit = data.m_Hit ? data.m_Hit->Owner() : nullptr;
        Ref<SceneObject> held = hit;
        MoveOver(pointer, hit);
        if (began)
            Press(pointer, held);
        else
            Move(pointer);
        // Move has already run for this touch, so its last movement reaches the dragged object
        // before the release.
        if (touch.phase == eTouchPhase::ENDED || touch.phase == eTouchPhase::CANCELLED) {
            Release(pointer, held, touch.phase == eTouchPhase::CANCELLED);
            g_Pointers.erase(touch.id);
        }
    }
    if (float lines = Input::Wheel()) {
        // The wheel uses a temporary pointer outside the map, so it causes no enter, press or
        // drag.
        PointerData data;
        data.m_Id = -1;
        data.m_Position = data.m_PressPosition = Input::PointerPosition();
        data.m_Scroll = lines;
        data.m_Hit = Canvas::TopHit(data.m_Position);
        if (data.m_Hit) Send(data.m_Hit->Owner(), ePointerEvent::SCROLL, data);
    }
}

// The search starts with the object itself and goes up through its parents; null gives null.
SceneObject* CanvasInput::HandlerOf(SceneObject* from, ePointerEvent kind) {
    for (auto* object = from; object; object = object->Parent())
        if (!HandlersAt(*object, kind).empty()) return object;
    return nullptr;
}

SceneObject* CanvasInput::Send(SceneObject* from, ePointerEvent kind, const PointerData& pointer) {
    Ref<SceneObject> handler = HandlerOf(from, kind);
    SendTo(handler, kind, pointer);
    return handler;
}

void CanvasInput::SetDragThreshold(int32_t pixels) { g_DragThreshold = pixels; }
// The result points into the map and is valid only until that finger is erased.
const PointerData* CanvasInput::Pointer(int32_t id) {
    auto found = g_Pointers.find(id);
    return found == g_Pointers.end() ? nullptr : &found->second.data;
}
// Sends no UP, EXIT or END_DRAG to the objects concerned.
void CanvasInput::Reset() { g_Pointers.clear(); }
