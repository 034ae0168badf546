#pragma once
#include "ui/UiScrollListBase.h"

// A list whose items have sizes of their own: after a cell has shown an item, GetSize tells how large that one is.
// Otherwise it is used like a UiScrollList.
class UiVariableSizeScrollList : public UiScrollListBase {
public:
    static constexpr int32_t PASSES_MAX = 4;  // of drawing, in one go, while sizes still change
    ENUM(eAdjustPositionList, NONE, CHECK, ADJUST);
    ENUM(eOrder, NORMAL, REVERSE);

    static UiVariableSizeScrollList* Create(LayoutUGUIRuntime* runtime, LayoutUGUIScrollSupport* scrollSupport,
                                            eDirection direction);

    template <class T>
    void Initialize(int32_t cacheCount, int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                    float cellTailMargineV, const ScrollValue& option = {}) {
        MakeCells<T>(cacheCount);
        Initialize(rowPerCell, cellBaseH, cellBaseV, cellTailMargineH, cellTailMargineV, option);
    }
    // With cells of the caller, who also releases them.
    void Initialize(std::vector<Ptr<CellBase>> cells, int32_t rowPerCell, float cellBaseH, float cellBaseV,
                    float cellTailMargineH, float cellTailMargineV, const ScrollValue& option = {});
    void Initialize(int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                    float cellTailMargineV, const ScrollValue& option = {});

    // isReverse: measures every item at once and opens at the end, as a chat does. sizeList: what is known of the
    // sizes.
    void SetItemList(int32_t count, GetItemDelegate getItemDelegate, bool isResetScroll, bool isReverse = false,
                     std::vector<Vec2> sizeList = {});
    const std::vector<Vec2>& Sizes() const { return m_SizeList; }  // as far as they were shown
    void ForceUpdateCells();                                       // shows the items in view anew
    void OnScroll(bool is_force_disp_bottom = false);
    void ScrollTo(int32_t index, float interpTime);
    void SetTouchActive(bool active, bool set_scroll_active_flg = false);
    void SetVisible(bool visible);
    void SetTailMargineV(float below);  // room below the last item
    void SetScrollVertical(bool inActive);
    void SetScrollHorizontal(bool inActive);

    void Update() override;

private:
    Vec2 ConnectPlace(int32_t index) override;
    void ScrollChanged() override { OnScroll(); }
    void ShowAnew() override { ForceUpdateCells(); }
    void ReleaseCells() override;
    Vec2 InitialPlace(int32_t index, Vec2 size) const;
    template <class F>
    void ForPlaces(F each) const;
    bool Draw(bool all);
    bool Fits() const;  // all of it is seen at once
    void ToStart();
    Task ScrollToTask(int32_t index, float interpTime);

    std::vector<Vec2> m_SizeList;
    eAdjustPositionList m_IsCheckPosition = eAdjustPositionList::NONE;
};
