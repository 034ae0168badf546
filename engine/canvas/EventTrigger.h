#pragma once
#include "engine/canvas/PointerEvents.h"
#include "engine/scene/Component.h"

// A list of (event kind, callback). Switched off it gets nothing.
class EventTrigger : public Component, public PointerHandler {
public:
    using Callback = std::function<void(const PointerData&)>;
    void Add(ePointerEvent kind, Callback callback) { m_Entries[kind].Add(std::move(callback)); }
    bool Has(ePointerEvent kind) const { return !m_Entries[kind].IsEmpty(); }
    void Clear(ePointerEvent kind) { m_Entries[kind].Clear(); }
    void Call(ePointerEvent kind, const PointerData& pointer = {}) { m_Entries[kind].Call(pointer); }

    bool Handles(ePointerEvent kind) const override { return Has(kind); }
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override { Call(kind, pointer); }

private:
    Listeners<const PointerData&> m_Entries[ePointerEvent::NUM];
};
