#pragma once
#include "ui/UiScrollListBase.h"

// A list of any length on a few cells: item i is shown by cell i modulo their number. When more items are in view than
// there are cells, more are made. All items are as large as the cells.
//
//   m_List = UiScrollList::Create(ui->UguiRuntime(), ui->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
//   m_List->Initialize<MemberCell>(8, 1, 0, 0, 0, 0);
//   if (m_List->ContLoadMain()) …                                // once a frame until it is true
//   m_List->SetItemList(count, [this](int32_t i) { return m_Members[i]; }, true);
//   m_List->ContReleaseMain();
class UiScrollList : public UiScrollListBase {
public:
    static UiScrollList* Create(LayoutUGUIRuntime* runtime, LayoutUGUIScrollSupport* scrollSupport,
                                eDirection direction);

    template <class T>
    void Initialize(int32_t cacheCount, int32_t rowPerCell, float cellBaseH, float cellBaseV, float cellTailMargineH,
                    float cellTailMargineV, const ScrollValue& option = {}) {
        MakeCells<T>(cacheCount);
        m_CellSize.assign(m_Cells.size(), Vec2());
        InitValues(rowPerCell, cellBaseH, cellBaseV, cellTailMargineH, cellTailMargineV, option);
        m_ItemIndex = 0;
    }

    // Without a reset call ForceUpdateCells afterwards.
    void SetItemList(int32_t count, GetItemDelegate getItemDelegate, bool isResetScroll);
    void ForceUpdateCells();  // shows the items in view anew
    void ForceHideCells() { HideCells(0); }
    void UpDataContensSize(int32_t count, bool isResetScroll);

    void ScrollTo(int32_t index, float interpTime);
    // 1 crosses the list in 20 seconds, to the right or upwards.
    void AutoScroll(float scrollSpeed);
    void SetScrollSpeed(float scrollSpeed) { m_scrollSpeed = scrollSpeed; }
    void EndAutoScroll() { m_IsAutoScroll = false; }
    bool IsScroll() const { return m_IsScroll; }
    void SetAutoDrag(bool inEnable) { m_AutoDragScroll = inEnable; }  // after a drag it comes to rest on an item
    void SetEnableScrollH(bool inEnable);
    void SetEnableScrollV(bool inEnable);
    int32_t GetItemIndex() const { return m_ItemIndex; }
    int32_t GetItemMaxNum() const { return static_cast<int32_t>(m_Items.size()); }
    void OnEndDrag();

private:
    Vec2 ConnectPlace(int32_t index) override;
    void ScrollChanged() override { OnScroll(); }
    void ShowAnew() override { ForceUpdateCells(); }
    void DragEnded() override { OnEndDrag(); }
    void ReleaseCells() override {
        UiScrollListBase::ReleaseCells();
        m_IsScroll = m_IsAutoScroll = m_AutoScrollChk = false;
    }
    float Sum(float Vec2::*axis, int32_t count) const;
    float GetCellX(int32_t index) const;
    float GetCellY(int32_t index) const;
    Vec2 NeededSize(int32_t count) const;
    void ApplyScroll(bool isResetScroll);
    void OnScroll();
    void UpDataItemIndex();
    std::optional<float> SnapPosition(int32_t index) const;
    void Snap();
    Task ScrollToTask(int32_t index, float interpTime);
    Task AutoScrollTask();

    std::vector<Vec2> m_CellSize;
    Vec2 m_NormalizedScrollPosCache{0, 1};
    float m_scrollSpeed = 0;
    int32_t m_ItemIndex = 0;
    bool m_IsScroll = false, m_IsAutoScroll = false, m_AutoDragScroll = false, m_AutoScrollChk = false;
};
