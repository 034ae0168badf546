/*
 * Keeps the atlas slice of an image and the pushed slice of a button. Changes that call for
 * another picture raise m_IsInitTexture, and CopyTo passes the fields on level by level for
 * DeepClone.
 */
#include "framework/layout/ImageView.h"

void ImageView::SetTexture(TexUVList* tex, TexUVData* uvdata) {
    // Setting the same pair again must not raise the flag.
    if (m_Tex == tex && m_UVData == uvdata) return;
    m_IsInitTexture = true;
    m_Tex = tex;
    m_UVData = uvdata;
}
void ImageView::SetTexture(TexUVList* tex, const std::string& name) {
    SetTexture(tex, tex ? tex->GetUVData(name) : nullptr);
}

void ImageView::Update(const Matrix23& parentMat, const Color& parentCol) {
    ViewBase::Update(parentMat, parentCol);
    // An m_IsDraw of false lasts until the next Update of an enabled view.
    if (enabled()) m_IsDraw = true;
}

void ImageView::Clear() {
    m_Tex = nullptr;
    m_UVData = nullptr;
}

void ImageView::CopyTo(ViewBase& view) const {
    ViewBase::CopyTo(view);
    // The cast is unchecked: the target must be an ImageView.
    auto& target = static_cast<ImageView&>(view);
    target.m_ImageName = m_ImageName;
    target.SetTexture(m_Tex, m_UVData);
    target.m_IsRender = m_IsRender;
    target.m_IsFlipX = m_IsFlipX;
    target.m_IsFlipY = m_IsFlipY;
    target.m_IsDraw = m_IsDraw;
    target.m_viewWidth = m_viewWidth;
    target.m_viewHeight = m_viewHeight;
    target.m_IsMask = m_IsMask;
}
Ptr<ViewBase> ImageView::DeepClone() const { return CloneOf(*this); }

void ImageButton::SetState(State state) {
    if (state == m_State) return;
    m_State = state;
    // Without a slice for the new state the flag stays as it was.
    if (state == State::touch ? m_PushUVData : m_UVData) m_IsInitTexture = true;
}

void ImageButton::SetPushTexture(TexUVList* tex, TexUVData* uvdata) {
    m_PushTex = tex;
    m_PushUVData = uvdata;
}

void ImageButton::Clear() {
    ImageView::Clear();
    SetPushTexture(nullptr, nullptr);
}

void ImageButton::CopyTo(ViewBase& view) const {
    // m_State is not copied, so a newly made button starts as untouch.
    ImageView::CopyTo(view);
    static_cast<ImageButton&>(view).SetPushTexture(m_PushTex, m_PushUVData);
}
Ptr<ViewBase> ImageButton::DeepClone() const { return CloneOf(*this); }
