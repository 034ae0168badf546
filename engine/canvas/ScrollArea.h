#pragma once
#include "engine/canvas/PointerEvents.h"
#include "engine/scene/Component.h"

class AreaBar;
class CanvasRect;

// Moves its content inside its own rectangle: by dragging, with inertia and elastic ends, by the wheel and by its bars.
// The normalised position has (0, 1) = top left; content that fits reads 0 or 1 by the side on which it lies.
class ScrollArea : public Component, public PointerHandler {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::LAYOUT;

    Ref<CanvasRect> m_Content;
    bool m_Horizontal = true, m_Vertical = true;
    Ref<AreaBar> m_HorizontalBar, m_VerticalBar;
    float m_ScrollSensitivity = 1;
    bool m_Elastic = true;  // else the content stops at its ends
    bool m_Inertia = true;
    float m_Elasticity = 0.1f;          // seconds, roughly, to come back
    float m_DecelerationRate = 0.135f;  // what is left of the speed after a second
    Listeners<Vec2> m_OnValueChanged;   // the normalised position
    Listeners<> m_OnEndDrag;

    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);  // raises value-changed inside the call when it moves the content
    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, NormalizedPosition().y}); }
    void SetVerticalPosition(float position) { SetNormalizedPosition({NormalizedPosition().x, position}); }
    Vec2 Velocity() const { return m_Velocity; }  // units a second
    void StopMovement() { m_Velocity = {}; }
    bool IsDragging() const { return m_Dragging; }

    // Also called by a child that passes its drag on.
    void BeginDrag(const PointerData& pointer);
    void Drag(const PointerData& pointer);
    void EndDrag(const PointerData& pointer);

    bool Handles(ePointerEvent kind) const override;
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;
    void LateUpdate() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Box {
        Vec2 min, max;
    };
    Box ContentBox() const;
    Vec2 Beyond(Vec2 delta) const;
    void MoveContent(Vec2 position);
    void UpdateBars(Vec2 beyond);
    void Report();

    Vec2 m_Velocity, m_DragStart, m_ContentStart, m_LastContent, m_LastView, m_LastSize;
    bool m_Dragging = false;
};

// A scroll bar: its handle covers `size` of the bar at `value`.
class AreaBar : public Component, public PointerHandler {
public:
    Ref<CanvasRect> m_Handle;
    bool m_IsVertical = true;
    Listeners<float> m_OnValueChanged;

    float Value() const { return m_Value; }  // 0 = left or bottom
    void SetValue(float value);
    float Size() const { return m_Size; }  // of the handle, as a fraction of the bar
    void SetSize(float size);
    void Show(float value, float size);  // without telling anybody

    bool Handles(ePointerEvent kind) const override;
    void OnPointer(ePointerEvent kind, const PointerData& pointer) override;

private:
    friend class ScrollArea;
    void Place();
    Ref<ScrollArea> m_Area;
    float m_Value = 0, m_Size = 1, m_Grip = 0;
};

// The least size that its object wants: the object has it from the moment in which it is set.
class ContentSize : public Component {
public:
    float MinWidth() const { return m_Min.x; }
    float MinHeight() const { return m_Min.y; }
    void SetMin(Vec2 size);

private:
    Vec2 m_Min;
};
