/*
 * Ties a view's pose, colours and animation together. Setters and the running animation both write
 * the pose, while the composed colour decides visibility. Calls with labels, frames or a range of
 * seconds go to the key-frame player; the target calls prepare a tween in both players, and
 * StartAnim with a time starts the one m_AnimType picks. UpdateAnim has to run before Update for
 * an animated colour to show in the same pass.
 */
#pragma once
#include "framework/layout/ViewAnimation.h"
#include "framework/layout/ViewFrameAnimation.h"

class AbsoluteLayout;
class Layout;
class UguiInfo;
struct Matrix23;

// A node of a layout's tree. The tree animates and composes colours; its canvas binding shows it.
class ViewBase : public Object {
public:
    ENUM(EAlignH, left, center, right, fit);
    ENUM(EAlignV, top, center, bottom, fit);
    ENUM(EBlendType, mul, add, dec);
    ENUM(EAnimType, interpolationAnim, frameAnim);

    // Labels are matched whole, so "lo_" finds a label of just these three characters and not one
    // that starts with them.
    static constexpr std::string_view ANIMLABEL_DEFAULT = "st_wait", ANIMLABEL_LOOP = "lo_", ANIMLABEL_ONCE = "one_",
                                      ANIMLABEL_IN_START = "go_in", ANIMLABEL_IN_END = "st_in",
                                      ANIMLABEL_OUT_START = "go_out", ANIMLABEL_OUT_END = "st_out";

    // Picks the player that UpdateAnim advances and IsPlaying asks; the other one stands still
    // even if it was started.
    EAnimType m_AnimType = EAnimType::frameAnim;
    ViewAnimation m_Animation;
    // Made in the constructor and used without a null check, so it must stay set.
    Ptr<ViewFrameAnimation> m_FrameAnimation;
    Ref<AbsoluteLayout> m_Parent;
    std::string m_ID, m_EXID, m_AnimID;
    // A playing animation overwrites its switched-on channels here at each UpdateAnim, so a value
    // set by hand lasts only in the other channels or after the end.
    ViewTransformData m_transformData;
    EAlignH m_AlignH = EAlignH::left;
    EAlignV m_AlignV = EAlignV::top;
    EBlendType m_BlendType = EBlendType::mul;
    std::string m_Label;
    int32_t m_tag = 0;
    // The view's own colour and the one multiplied with the parent's. Both start with alpha 0, so
    // a view is not visible until SetColor or Update has run.
    Color m_Color{0, 0, 0, 0}, m_CurrentColor{0, 0, 0, 0};
    bool m_enabled = true;
    Ref<::UguiInfo> m_UguiInfo;
    bool m_IsOutScreenUpdate = false, m_IsTouchCheck = false;
    int32_t m_DrawLayer = 0;
    int32_t m_in_scroll_view = 0;  // 1 = stacked vertically, 2 = horizontally
    int32_t RTIndex = 0;

    ViewBase();
    ~ViewBase() override;

    PROPERTY(const std::string&, ID, m_ID)
    PROPERTY(const std::string&, EXID, m_EXID)
    PROPERTY(const std::string&, AnimID, m_AnimID)
    PROPERTY(const std::string&, Label, m_Label)
    PROPERTY(int32_t, Tag, m_tag)
    AbsoluteLayout* Parent() const { return m_Parent; }
    void SetParent(AbsoluteLayout* parent);
    ViewTransformData& TransformData() { return m_transformData; }
    PROPERTY(float, X, m_transformData.m_Pos.x)
    PROPERTY(float, Y, m_transformData.m_Pos.y)
    PROPERTY(float, MoveX, m_transformData.m_Move.x)
    PROPERTY(float, MoveY, m_transformData.m_Move.y)
    PROPERTY(float, BaseX, m_transformData.m_BasePos.x)
    PROPERTY(float, BaseY, m_transformData.m_BasePos.y)
    PROPERTY(float, ScaleX, m_transformData.m_Scale.x)
    PROPERTY(float, ScaleY, m_transformData.m_Scale.y)
    PROPERTY(float, Rot, m_transformData.m_Rot)
    PROPERTY(const Color&, Col, m_transformData.m_Color)
    PROPERTY(float, CenterX, m_transformData.m_Center.x)
    PROPERTY(float, CenterY, m_transformData.m_Center.y)
    PROPERTY(EAlignH, AlignH, m_AlignH)
    PROPERTY(EAlignV, AlignV, m_AlignV)
    PROPERTY(EBlendType, BlendType, m_BlendType)
    PROPERTY(bool, IsOutScreenUpdate, m_IsOutScreenUpdate)
    PROPERTY(bool, IsTouchCheck, m_IsTouchCheck)
    PROPERTY(int32_t, DrawLayer, m_DrawLayer)
    PROPERTY(int32_t, InScrollView, m_in_scroll_view)
    PROPERTY(EAnimType, AnimType, m_AnimType)
    const Color& col() const { return m_Color; }
    const Color& currentCol() const { return m_CurrentColor; }
    ::UguiInfo* UguiInfo() const { return m_UguiInfo; }
    ViewAnimation& viewAnimation() { return m_Animation; }
    ViewFrameAnimation* FrameAnimation() const { return m_FrameAnimation; }

    float Width() const;  // a negative width stands for the parent's
    float Height() const;
    void SetWidth(float width) { m_transformData.m_Size.x = width; }
    void SetHeight(float height) { m_transformData.m_Size.y = height; }
    float Left() const { return m_transformData.Left(); }
    float Top() const { return m_transformData.Top(); }
    // Tests the resolved size, so a negative size counts as empty only if the size it stands for
    // is 0.
    bool isNoSize() const { return Width() == 0 || Height() == 0; }
    float TimeScale() const { return m_FrameAnimation->m_timeScale; }
    void SetTimeScale(float scale);
    void SetColor(float r, float g, float b, float a);
    void SetColorFromString(std::string_view colStr);  // eight hexadecimal digits, alpha first; FormatError otherwise

    // Uses the composed alpha, so a parent with alpha 0 hides its children too, after their next
    // Update.
    virtual bool IsVisible() const { return m_enabled && m_CurrentColor.a > 0; }
    virtual bool enabled() const { return m_enabled; }
    virtual void SetEnabled(bool enable) { m_enabled = enable; }
    virtual void Update(const Matrix23& parentMat, const Color& parentCol);
    virtual void Clear() {}
    virtual bool UpdateAnim(float dt);  // false when the view's own alpha is 0 or less
    virtual void CopyTo(ViewBase& view) const;
    // A subclass has to override this with CloneOf of its own type; otherwise the clone is a plain
    // ViewBase.
    virtual Ptr<ViewBase> DeepClone() const;
    virtual void StartGameObject() {}
    virtual void RemoveGameObject() {}
    virtual void SetActiveGameObject(bool) {}
    virtual AbsoluteLayout* AsContainer() { return nullptr; }

    // Animation of this view alone. Whole numbers are frames, floats are seconds, texts are labels.
    bool IsPlaying() const;
    bool IsAnimation() const { return IsPlaying(); }
    void StopAnim();
    // Plays from 0 with an open end and the last used stop or loop mode, so it runs until a key
    // with a stop action or StopAnim ends it.
    void StartAnim() { m_FrameAnimation->StartAnim(); }
    // The argument types pick the overload: (0, 30) means frames and lasts one second at the
    // default frame length of 1/30, (0.0f, 30.0f) lasts thirty seconds. An int mixed with a float
    // is ambiguous and does not compile.
    template <class... A>
    void StartAnimGoStop(const A&... from) {
        m_FrameAnimation->StartAnimGoStop(from...);
    }
    template <class... A>
    void StartAnimLoop(const A&... from) {
        m_FrameAnimation->StartAnimLoop(from...);
    }
    void StartAnimInverseGoStop(std::string_view label) { m_FrameAnimation->StartAnimInverseGoStop(label); }
    void SetAnimCount(std::string_view label) { m_FrameAnimation->SetAnimCount(label); }
    float GetAnimCount() const { return m_FrameAnimation->m_AnimCount; }
    float SearchLabelTime(std::string_view label) const { return m_FrameAnimation->SearchLabelTime(label); }
    bool ChkSearchLabel(std::string_view label) const { return m_FrameAnimation->ChkSearchLabel(label); }
    void StartAnimDefault() { StartAnimGoStop(ANIMLABEL_DEFAULT); }
    void StartAnimDecoLoop() { StartAnimLoop(ANIMLABEL_LOOP); }
    void StartAnimDecoOnce() { StartAnimGoStop(ANIMLABEL_ONCE); }
    void StartAnimIn();
    void StartAnimOut() { StartAnimGoStop(ANIMLABEL_OUT_START, ANIMLABEL_OUT_END); }
    // Shares the key frames instead of copying them and keeps the present play state, so a start
    // call is needed to play them from a known place.
    void SetFrameAnimation(const ViewFrameAnimation& animation) { animation.CopyTo(*m_FrameAnimation); }

    // From the present transform to a target over a time, without a layout animation.
    void InitAnimation();
    void SetAnimElm(bool isPos, bool isSize, bool isCenter, bool isScale, bool isRot, bool isCol);
    void StartAnim(float time);
    void SetAnimTargetPos(float x, float y);
    void SetAnimTargetScale(float x, float y);
    void SetAnimTargetRot(float rot);
    void SetAnimTargetColor(float r, float g, float b, float a);
    void SetAnimTargetColor(float r, float g, float b);
    void SetAnimTargetColAlpha(float a);
    void SetAnimTragetColor(float r, float g, float b, float a) { SetAnimTargetColor(r, g, b, a); }
    void SetAnimMove(float x, float y);
    void SetTargetTransform(const ViewTransformData& data);
    void SetLoop(ViewAnimation::LoopType loopType, int32_t loopNum);
    void SetInterpolationType(ViewAnimation::InterpolationType type);
    void SetAnimationFromView(const ViewBase& view);
    void SetAnimationFromLayout(Layout& layout);

protected:
    // The copy is made as a T and then filled by the virtual CopyTo, so T must be the view's real
    // class and needs a constructor without arguments.
    template <class T>
    static Ptr<ViewBase> CloneOf(const T& view) {
        auto copy = New<T>();
        view.CopyTo(*copy);
        return copy;
    }

private:
    template <class F>
    void EachTarget(F set);
};
