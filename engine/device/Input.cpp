#include "engine/device/Input.h"

#include "engine/device/DeviceWork.h"

namespace {
struct State {
    std::vector<DeviceTouch> waiting, touches;
    Vec2 pointer;
    float wheelWaiting = 0, wheel = 0;
    bool backWaiting = false, back = false;
    std::array<int32_t, 2> down{}, pressed{}, released{};  // frame-wise
    std::vector<std::pair<int32_t, bool>> buttonsWaiting;
    std::vector<TextEntry::Event> typedWaiting, typed;
    std::string composition;
    bool entry = false, multiTouch = true;
};
State g;

bool IsEnd(eTouchPhase phase) { return phase == eTouchPhase::ENDED || phase == eTouchPhase::CANCELLED; }
}  // namespace

const std::vector<DeviceTouch>& Input::Touches() { return g.touches; }
Vec2 Input::PointerPosition() { return g.pointer; }
float Input::Wheel() { return g.wheel; }
bool Input::IsButtonHeld(int32_t button) { return (button == 0 || button == 1) && g.down[size_t(button)]; }
bool Input::IsButtonPressed(int32_t button) { return (button == 0 || button == 1) && g.pressed[size_t(button)]; }
bool Input::IsButtonReleased(int32_t button) { return (button == 0 || button == 1) && g.released[size_t(button)]; }
bool Input::IsBackPressed() { return g.back; }
Vec3 Input::Acceleration() { return {0, -1, 0}; }

void Input::SetMultiTouch(bool enable) { g.multiTouch = enable; }

void Input::AddTouch(int32_t id, eTouchPhase phase, Vec2 position) { g.waiting.push_back({id, phase, position}); }
void Input::AddBack() { g.backWaiting = true; }
void Input::AddWheel(float lines) { g.wheelWaiting += lines; }
void DeviceWork::SetMouse(Vec2 position) { g.pointer = position; }
void DeviceWork::SetButton(int32_t button, bool held) { g.buttonsWaiting.emplace_back(button, held); }

void Input::BeginFrame() {
    g.pressed = g.released = {};
    std::erase_if(g.touches, [](auto& touch) { return IsEnd(touch.phase); });
    for (auto& touch : g.touches) touch.phase = eTouchPhase::STATIONARY;
    // A finger takes one step a frame: a quick tap is seen to begin, and to end in the next frame. A quick swipe begins
    // where the finger came down, and is seen to move before it ends.
    std::vector<DeviceTouch> later;
    for (const DeviceTouch& event : g.waiting) {
        auto same = [&](const DeviceTouch& other) { return other.id == event.id; };
        auto known = std::find_if(g.touches.begin(), g.touches.end(), same);
        bool waits = std::any_of(later.begin(), later.end(), same);
        if (!waits && known == g.touches.end()) {
            if (event.phase != eTouchPhase::BEGAN) continue;  // a finger that never came down
            if (!g.multiTouch && !g.touches.empty()) continue;
            g.touches.push_back(event);
            g.pressed[0] = 1, ++g.down[0];
        } else if (!waits && event.phase == eTouchPhase::MOVED &&
                   (known->phase == eTouchPhase::STATIONARY || known->phase == eTouchPhase::MOVED)) {
            known->phase = eTouchPhase::MOVED, known->position = event.position;
        } else if (!waits && known->phase == eTouchPhase::STATIONARY && IsEnd(event.phase)) {
            known->phase = event.phase, known->position = event.position;
            g.released[0] = 1, --g.down[0];
        } else {
            later.push_back(event);
            // Nobody has told that it was lifted, as when the window lost it: it would hold up all that follows.
            if (!waits && event.phase == eTouchPhase::BEGAN && known->phase != eTouchPhase::BEGAN &&
                !IsEnd(known->phase)) {
                known->phase = eTouchPhase::CANCELLED;
                g.released[0] = 1, --g.down[0];
            }
            continue;
        }
        g.pointer = event.position;
    }
    g.waiting = std::move(later);
    for (auto [button, held] : g.buttonsWaiting) {
        auto i = size_t(button);
        (held ? g.pressed : g.released)[i] = 1;
        g.down[i] = held;
    }
    g.buttonsWaiting.clear();
    g.wheel = std::exchange(g.wheelWaiting, 0.0f);
    g.back = std::exchange(g.backWaiting, false);
    g.typed = std::exchange(g.typedWaiting, {});
}

// --- Typing

void TextEntry::Start(const Rect& area) {
    if (!g.entry) g.typedWaiting.clear();
    g.entry = true;
    DeviceWork::OnTextEntry(true, area);
}
void TextEntry::Stop() {
    if (!g.entry) return;
    g.entry = false;
    g.composition.clear();
    DeviceWork::OnTextEntry(false, {});
}
bool TextEntry::IsActive() { return g.entry; }
const std::vector<TextEntry::Event>& TextEntry::Events() { return g.typed; }
const std::string& TextEntry::Composition() { return g.composition; }
void TextEntry::AddText(std::string text) { g.typedWaiting.push_back({eKey::NONE, false, std::move(text)}); }
void TextEntry::AddKey(eKey key, bool select) { g.typedWaiting.push_back({key, select, {}}); }
void DeviceWork::SetComposition(std::string text) { g.composition = std::move(text); }
