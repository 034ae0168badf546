/*
 * Declares a view for one atlas slice and a button that adds a second slice for its touched state.
 * SetTexture chooses the normal slice and SetPushTexture the pushed one; SetState then switches
 * between them by raising m_IsInitTexture.
 */
#pragma once
#include "framework/layout/TexUVList.h"
#include "framework/layout/ViewBase.h"

// A leaf that shows one slice of an atlas.
class ImageView : public ViewBase {
public:
    using TouchDelegate = std::function<void(ImageView&, Vec2)>;

    TouchDelegate m_onTouchBeginDelegate, m_onTouchMoveDelegate, m_onTouchEndDelegate;  // stored only
    std::string m_ImageName;
    Ptr<TexUVList> m_Tex;
    Ptr<TexUVData> m_UVData;
    // Raised when the texture pair or the button's picture changes; Clear does not touch it.
    bool m_IsInitTexture = false;
    bool m_IsRender = true;
    bool m_IsFlipX = false, m_IsFlipY = false;
    bool m_IsDraw = true;
    float m_viewWidth = 0, m_viewHeight = 0;
    bool m_IsMask = false;

    PROPERTY(const std::string&, ImageName, m_ImageName)
    PROPERTY(TexUVList*, Tex, m_Tex)
    PROPERTY(TexUVData*, UVData, m_UVData)
    PROPERTY(bool, IsRender, m_IsRender)
    PROPERTY(bool, IsFlipX, m_IsFlipX)
    PROPERTY(bool, IsFlipY, m_IsFlipY)
    PROPERTY(bool, IsDraw, m_IsDraw)
    PROPERTY(float, ViewWidth, m_viewWidth)
    PROPERTY(float, ViewHeight, m_viewHeight)
    PROPERTY(bool, IsMask, m_IsMask)
    TouchDelegate& onTouchBeginDelegate() { return m_onTouchBeginDelegate; }
    TouchDelegate& onTouchMoveDelegete() { return m_onTouchMoveDelegate; }
    TouchDelegate& onTouchEndDelegete() { return m_onTouchEndDelegate; }

    void SetTexture(TexUVList* tex, TexUVData* uvdata);
    // Looks the slice up by name in tex; a null tex gives a null slice.
    void SetTexture(TexUVList* tex, const std::string& name);
    // m_IsRender hides the image on its own, without changing what ViewBase checks.
    bool IsVisible() const override { return ViewBase::IsVisible() && m_IsRender; }
    void Update(const Matrix23& parentMat, const Color& parentCol) override;
    void Clear() override;
    void CopyTo(ViewBase& view) const override;
    // Each class overrides this so that CloneOf sees its own type; a derived class without it
    // would be cloned as its base.
    Ptr<ViewBase> DeepClone() const override;
    void SetMaskFromView(ViewBase*) {}
    void SetMaskRect(const Rect&) {}
    void SetMonochrome(bool) {}
};

// An image that also holds a pushed picture, named like its own with "_push" behind it.
class ImageButton : public ImageView {
public:
    ENUM(State, touch, untouch);
    static constexpr const char* PushTexStr = "_push";

    State m_State = State::untouch;
    Ptr<TexUVList> m_PushTex;
    Ptr<TexUVData> m_PushUVData;

    // Unlike a plain ImageView, a button switches the touch check on from the start.
    ImageButton() { m_IsTouchCheck = true; }
    State sta() const { return m_State; }
    PROPERTY(TexUVList*, PushTex, m_PushTex)
    PROPERTY(TexUVData*, PushUVData, m_PushUVData)
    void SetState(State state);
    // Does not raise m_IsInitTexture, even while the state is touch; the next change of state
    // does.
    void SetPushTexture(TexUVList* tex, TexUVData* uvdata);
    void Clear() override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
};
