#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "ui/ScrollValue.h"

class GameUiObject;
class LayoutUGUIRuntime;
class LayoutUGUIScrollSupport;
class ScrollArea;

// One row of a list, used again for every item that it can show. Screens derive their rows from it; most only make
// their element in Create and fill it in Show, and have the rest as it stands here.
class UiScrollCell : public Object {
public:
    using ClickEvent = std::function<void(const ScrollValue& item)>;

    virtual void Create(const ScrollValue& option) = 0;  // m_UiObject = CreateUi(path)
    virtual bool IsReady();
    virtual void Release();
    virtual Vec2 GetSize() { return SizeOf(m_UiObject); }
    virtual void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY);
    // Shows the item and moves to its place: ends with UpdateOffset.
    virtual void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) = 0;
    virtual void Hide();
    virtual void SetClickEvent(ClickEvent) {}
    virtual void SetTouchActive(bool /*active*/) {}

    // Offsets count from the content's upper left corner, y down.
    static void UpdateOffset(ScrollArea* scrollRect, SceneObject* t, float offsetX, float offsetY);
    void UpdateOffset(ScrollArea* scrollRect, float offsetX, float offsetY);
    static Ptr<GameUiObject> CreateUi(const std::string& path);
    static Vec2 SizeOf(const GameUiObject* object);  // that of its picture "col"

    Ptr<GameUiObject> m_UiObject;
};

// What the two kinds of lists share: the cells and their loading.
class UiScrollListBase : public Component {
public:
    ENUM(eDirection, V, H);
    ENUM(eLoadState, NONE, LOAD, WAIT, DONE);  // NONE: nobody has said yet what it is to show
    using CellBase = UiScrollCell;
    using GetItemDelegate = std::function<ScrollValue(int32_t index)>;

    // An item's place within the content, y down.
    struct Item {
        Rect m_CellRect;
        bool m_IsVisible = false;
        bool IsVisible() const { return m_IsVisible; }
        float OffsetX() const { return m_CellRect.x; }
        float OffsetY() const { return m_CellRect.y; }
        bool UpdateVisible(const Rect& rect);      // true when it has just come into view
        bool SetSize(float size_x, float size_y);  // true when it was another
        void SetOffset(float x, float y) { m_CellRect.x = x, m_CellRect.y = y; }
        void ResetVisible() { m_IsVisible = false; }
    };

    bool ContLoadMain();  // once a frame until it answers true; an empty list gets ready, too
    bool IsReady() const { return m_LoadState == eLoadState::NONE || m_LoadState == eLoadState::DONE; }
    void SetOnClickEevnt(const UiScrollCell::ClickEvent& onClickEvent);
    void SetScrollSensitivity(float inSensitivity);
    void ContReleaseMain();

    const std::vector<Ptr<CellBase>>& Cells() const { return m_Cells; }  // more of them may come
    ScrollArea* ScrollRect() const { return m_ScrollRect; }
    LayoutUGUIScrollSupport* ScrollSupport() const { return m_ScrollSupport; }

    void Update() override;

protected:
    template <class T>
    void MakeCells(int32_t count) {
        m_MakeCell = []() -> Ptr<CellBase> { return New<T>(); };
        m_Cells.clear();
        while (count-- > 0) m_Cells.push_back(m_MakeCell());
    }
    // Where cell `index` first stands.
    virtual Vec2 ConnectPlace(int32_t index) = 0;
    virtual void ScrollChanged() = 0;
    virtual void DragEnded() {}
    virtual void ReleaseCells();
    virtual void ShowAnew() = 0;

    // Has more cells made when there are fewer than items in view, as on tall screens and with short messages.
    void CheckCells();
    void Place(LayoutUGUIRuntime* runtime, LayoutUGUIScrollSupport* scrollSupport, eDirection direction);
    void InitValues(int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                    float cellTailMargineV, const ScrollValue& option);
    void HideCells(size_t from);
    Vec2 AreaSize() const;
    Vec2 ContentSize() const;
    Rect View(Vec2 position) const;
    int32_t LineOf(int32_t index) const { return index / m_RowPerCell; }
    int32_t LineCount(int32_t count) const { return (count + m_RowPerCell - 1) / m_RowPerCell; }
    float PositionAlong() const;
    void SetPositionAlong(float position);
    Task MoveTo(float start, float target, float interpTime);

    Ref<LayoutUGUIScrollSupport> m_ScrollSupport;
    Ref<ScrollArea> m_ScrollRect;
    eDirection m_Direction = eDirection::V;
    Ref<LayoutUGUIRuntime> m_Runtime;
    std::vector<Ptr<CellBase>> m_Cells, m_NewCells;
    Ptr<CellBase> (*m_MakeCell)() = nullptr;  // none: the cells are the caller's
    int32_t m_RowPerCell = 1;
    float m_CellBaseH = 0, m_CellBaseV = 0, m_CellTailMargineH = 0, m_CellTailMargineV = 0;
    ScrollValue m_Option;
    eLoadState m_LoadState = eLoadState::NONE;
    GetItemDelegate m_GetItemDelegate;
    std::vector<Item> m_Items;
    TaskId m_ScrollTask = 0;

private:
    void Listen(bool listen);
    void Connect(size_t from);
    int32_t m_OnChanged = 0, m_OnEndDrag = 0;
    size_t m_Made = 0;  // cells
    UiScrollCell::ClickEvent m_OnClick;
};
