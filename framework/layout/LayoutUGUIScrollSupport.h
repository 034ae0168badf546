#pragma once
#include "engine/canvas/ScrollArea.h"

class EventTrigger;
class LayoutUGUIRuntime;
class ScrollView;

// On the scroll area of a layout: takes other layouts as its content and fits bars and directions to it. Offsets count
// from the content's upper left corner, y down.
class LayoutUGUIScrollSupport : public Component {
public:
    static constexpr float SCROLL_SENSITIVITY = 100, BAR_MIN_SIZE = 0.15f;

    Ref<ScrollArea> m_scrollRect;
    Ref<CanvasRect> m_scrollRange;  // holds the added objects
    Ref<LayoutUGUIRuntime> m_parentLUR;
    Ref<ScrollView> m_scrollView;  // found on first use
    Vec2 m_range, m_contentSize;
    Ref<::ContentSize> m_contentLayout;

    void Initialize();
    Vec2 ContentSize() const { return m_contentSize; }
    void SetContentSize(Vec2 size);
    float ContentWidth() const { return m_contentSize.x; }
    void SetContentWidth(float width) { SetContentSize({width, m_contentSize.y}); }
    float ContentHeight() const { return m_contentSize.y; }
    void SetContentHeight(float height) { SetContentSize({m_contentSize.x, height}); }
    Vec2 RangeSize() const { return m_range; }

    void AddView(SceneObject* obj, float offsetX, float offsetY, bool addScrEvent = true);
    void BeginAddView() {}
    void AddViewV(SceneObject* obj, float sizeX, float sizeY);  // below what is there
    void AddViewH(SceneObject* obj, float sizeX, float sizeY);  // right of what is there
    void EndAddView();
    int32_t GetChildCount() const;
    SceneObject* GetChild(int32_t index) const;
    void RemoveView(int32_t index, bool isDestroy = true);
    void RemoveAllView(bool isDestroy = true);
    void ResetPosition();
    void MoveWheelScroll(float amount);
    void CheckScrollBarsIze(Vec2 position);

    void Awake() override;
    void Start() override;

private:
    void UpdateContent();
    void AddWheel(EventTrigger& trigger);
    bool m_Listening = false;
};
