/*
 * Declares views that show part of a larger content, and the bars that go with them. Children are
 * added through the stacking calls, which lay them out and measure the content; then the position
 * moves, by touch and inertia in ScrollView and by itself in AutoScrollView. Each Update pass
 * hands the position on to the bars and the mask object. Speeds count per pass, waits in seconds.
 */
#pragma once
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/ImageView.h"
#include "framework/layout/Matrix23.h"
#include "framework/layout/TextView.h"

// One picture for the track, held by ImageView, and a second one here for the thumb. A ScrollView
// owns two of them and writes their ranges and values on each pass, so changes made from outside
// do not last.
class ScrollBar : public ImageView {
public:
    bool m_IsHorizon = false;
    std::string m_BarImageName;  // the thumb; ImageName is the track
    Ptr<TexUVList> m_BarTex;
    // Belongs to m_BarTex; the two are set together through SetBarTexture.
    Ptr<TexUVData> m_BarUVData;
    // m_ContentSize is the length of the view here, not that of the content.
    float m_ValueMin = 0, m_ValueMax = 0, m_ContentSize = 0, m_Value = 0;

    PROPERTY(bool, IsHorizon, m_IsHorizon)
    PROPERTY(const std::string&, BarImageName, m_BarImageName)
    PROPERTY(TexUVList*, BarTex, m_BarTex)
    PROPERTY(TexUVData*, BarUVData, m_BarUVData)
    PROPERTY(float, ValueMin, m_ValueMin)
    PROPERTY(float, ValueMax, m_ValueMax)
    PROPERTY(float, ContentSize, m_ContentSize)
    PROPERTY(float, Value, m_Value)
    void SetBarTexture(TexUVList* tex, TexUVData* uvdata);
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void Clear() override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
};

// Keeps a position over a content larger than itself. It does not move its children: the canvas does.
class ScrollView : public AbsoluteLayout {
public:
    static constexpr int OldTouchSaveNum = 5;
    // Applied once per update pass, whatever time it took, so a glide lasts a number of passes and
    // not of seconds.
    static constexpr float InertialStopVal = 0.01f, InertialDecRate = 0.99f;

    // From the view's own space to that of the parent matrix's target; as fresh as the last
    // Update.
    Matrix23 m_DispMtx{0};
    // The content's point at the view's top left corner. Setting it directly skips the clamp,
    // which ScrollView applies on its next pass.
    Vec2 m_ScrollPos;
    // Written by Stack, which sets only width and height.
    Rect m_ContentSize;
    Ptr<ScrollBar> m_ScrollBarV, m_ScrollBarH;
    // Old is the last touch that moved the position, Base the one that began the drag and from
    // which the slack is measured.
    float m_OldTouchX = 0, m_OldTouchY = 0, m_BaseTouchX = 0, m_BaseTouchY = 0;
    // How far a touch may stray on either axis before it scrolls, in the units of the touch data.
    float m_MoveAsobi = 5;
    bool m_IsTouchSimple = false, m_IsMaskUpdate = false;
    std::array<float, OldTouchSaveNum> m_OldTouchXList{}, m_OldTouchYList{};  // newest first
    float m_inertiaV = 0, m_inertiaH = 0;                                     // layout pixels an update pass
    int32_t RTIndexBarH = 0, RTIndexBarV = 0;                                 // 0 = none

    ScrollView();
    const Matrix23& dispMtx() const { return m_DispMtx; }
    PROPERTY(float, ScrollPosX, m_ScrollPos.x)
    PROPERTY(float, ScrollPosY, m_ScrollPos.y)
    PROPERTY(const Rect&, ContentSize, m_ContentSize)
    PROPERTY(float, ContentWidth, m_ContentSize.width)
    PROPERTY(float, ContentHeight, m_ContentSize.height)
    PROPERTY(bool, IsTouchSimple, m_IsTouchSimple)
    PROPERTY(bool, IsMaskUpdate, m_IsMaskUpdate)
    ScrollBar* ScrollBarV() const { return m_ScrollBarV; }
    ScrollBar* ScrollBarH() const { return m_ScrollBarH; }

    // Runs after each stacked child is added or removed. Call it as well when a child's size
    // changes, since nothing in the update pass does.
    virtual void CalcContentMemberPosition();
    void AddViewInContentsY(Ptr<ViewBase> child) { AddStacked(std::move(child), 1); }
    void AddViewInContentsX(Ptr<ViewBase> child) { AddStacked(std::move(child), 2); }
    void RemoveViewFromContents(ViewBase* child);
    void SetTouchData(float x, float y);
    void SetTouchMoveData(float x, float y);
    void SetTouchEndData(float x, float y);
    void ResetOldTouchXY(float x, float y);
    void PushOldTouchXY(float x, float y);
    // SetTouchData leaves the inertia alone, so a touch that should halt a glide needs this call
    // too.
    void StopInertia() { m_inertiaH = m_inertiaV = 0; }
    static std::string GetScrollBarHName(const std::string& name);
    static std::string GetScrollBarAccessoryName(const std::string& name);
    // Follows the vertical bar's thumb, for both bars.
    std::string GetScrollBarAccessoryName() const { return GetScrollBarAccessoryName(m_ScrollBarV->m_BarImageName); }

    void AddView(Ptr<ViewBase> child) override;
    void InsertView(int32_t index, Ptr<ViewBase> child) override;
    void SettingTexture(TexUVListManager& texManager) override;
    void SetDrawLayer(int32_t layer) override;
    using AbsoluteLayout::SetViewMaskEx;
    void SetViewMaskEx(ViewBase* maskView, ViewBase* view) override;
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
    void StartGameObject() override { m_Mask.Start("Layout/ScrollMask"); }
    void RemoveGameObject() override { m_Mask.Remove(); }
    void SetActiveGameObject(bool flag) override;
    SceneObject* GetMask() const { return m_Mask.Get(); }
    void AddChildGameObject(SceneObject* object);  // under the mask object

protected:
    // The object that clips the children; its rect follows the view in UpdateBars.
    ViewGameObject m_Mask;
    void AddStacked(Ptr<ViewBase> child, int32_t direction);
    // Lays the children out from start and sets the content size; isXScroll may be null, else it
    // receives the axis of the last stacked child.
    void Stack(Vec2 start, bool* isXScroll);
    void ClampPosition();
    void ComposeMatrix(const Matrix23& parentMat);
    void UpdateBars(Vec2 range, bool show, const Matrix23& parentMat, const Color& parentCol);
};

// Moves its position by itself.
class AutoScrollView : public ScrollView, public AutoScrollTypes {
public:
    // Decides where the children are stacked, so set it before adding them: full lets the content
    // enter and leave the view, content keeps the run within it.
    ENUM(EScrollArea, full, content);

    EMode m_mode = EMode::auto_;
    EScrollType m_ScrollType = EScrollType::normal;
    EScrollArea m_ScrollArea = EScrollArea::full;
    // Matters in manual mode only: StartScroll sets it and the end of a run puts it back to wait.
    EState m_state = EState::wait;
    // Seconds, used by the scroll type that rests at both ends; the normal type ignores them.
    float m_WaitTime = 2.5f, m_WaitCount = 0;
    EStartEndWaitStep m_SEWaitStep = EStartEndWaitStep::start_wait;
    bool m_IsAutoScroll = true;
    // Layout pixels a pass; only the one for the current axis is used.
    float m_AutoScrollSpeedX = 1, m_AutoScrollSpeedY = 0.25f;
    // The axis is overwritten whenever a stacked child is laid out, so a value set before that is
    // lost.
    bool m_IsXScroll = true, m_ScrollBarDraw = false;

    PROPERTY(EMode, Mode, m_mode)
    PROPERTY(EScrollType, ScrollType, m_ScrollType)
    PROPERTY(EScrollArea, ScrollArea, m_ScrollArea)
    PROPERTY(EState, State, m_state)
    PROPERTY(float, WaitTime, m_WaitTime)
    PROPERTY(bool, IsAutoScroll, m_IsAutoScroll)
    PROPERTY(float, AutoScrollSpeedX, m_AutoScrollSpeedX)
    PROPERTY(float, AutoScrollSpeedY, m_AutoScrollSpeedY)
    PROPERTY(bool, IsXScroll, m_IsXScroll)
    PROPERTY(bool, IsScrollBarDraw, m_ScrollBarDraw)
    void StartScroll() { m_state = EState::scroll; }
    // Auto mode runs regardless of the state; m_IsAutoScroll can still hold either mode back.
    bool IsAutoScrollMove() const { return m_mode == EMode::auto_ || m_state == EState::scroll; }
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void CalcContentMemberPosition() override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;

private:
    void Scroll();
};
