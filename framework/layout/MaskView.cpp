/*
 * Gives a clipping container its picture, passes frame updates on to its children and copies it.
 * Both forms of SetTexture and CopyTo end in one function, so a change of picture made by any of
 * them raises the init flag.
 */
#include "framework/layout/MaskView.h"

void MaskView::SetTexture(TexUVList* tex, TexUVData* uvdata) {
    if (m_Tex == tex && m_UVData == uvdata) return;
    // Reached on a real change; setting the same pair again leaves the flag as it was.
    m_IsInitTexture = true;
    m_Tex = tex;
    m_UVData = uvdata;
}
void MaskView::SetTexture(TexUVList* tex, const std::string& name) {
    SetTexture(tex, tex ? tex->GetUVData(name) : nullptr);
}

void MaskView::Clear() {
    AbsoluteLayout::Clear();
    m_Tex = nullptr;
    m_UVData = nullptr;
}

void MaskView::UpdateAll(const Matrix23& parentMat, const Color& parentCol) {
    Update(parentMat, parentCol);
    // Children get the parentCol that came in, not one mixed with the mask's own. Containers need
    // UpdateAll, since Update alone would not hand the call down.
    for (size_t i = 0; i < m_List.size(); ++i) {
        if (auto* container = m_List[i]->AsContainer())
            container->UpdateAll(parentMat, parentCol);
        else
            m_List[i]->Update(parentMat, parentCol);
    }
}

bool MaskView::UpdateAnim(float dt) {
    AbsoluteLayout::UpdateAnim(dt);
    // The base's result is dropped, so a mask reports true even when the base returns false.
    return true;
}

void MaskView::CopyTo(ViewBase& view) const {
    AbsoluteLayout::CopyTo(view);
    static_cast<MaskView&>(view).SetTexture(m_Tex, m_UVData);
}
Ptr<ViewBase> MaskView::DeepClone() const { return CloneOf(*this); }
