/*
 * Adds to an ordinary container a clipping picture, held as a texture list and one slice of it. A
 * layout record supplies the image name and the flips, while SetTexture brings the picture itself.
 */
#pragma once
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/TexUVList.h"

// A container whose picture is a stencil that clips its children. Its own colour never tints them.
class MaskView : public AbsoluteLayout {
public:
    std::string m_ImageName;
    Ptr<TexUVList> m_Tex;
    Ptr<TexUVData> m_UVData;
    bool m_IsFlipX = false, m_IsFlipY = false;
    // Raised by SetTexture when the list or the slice changes; Clear leaves it as it is.
    bool m_IsInitTexture = false;

    PROPERTY(const std::string&, ImageName, m_ImageName)
    PROPERTY(TexUVList*, Tex, m_Tex)
    PROPERTY(TexUVData*, UVData, m_UVData)
    PROPERTY(bool, IsFlipX, m_IsFlipX)
    PROPERTY(bool, IsFlipY, m_IsFlipY)

    void SetTexture(TexUVList* tex, TexUVData* uvdata);
    // Looks the slice up by name; a null tex gives a null slice as well.
    void SetTexture(TexUVList* tex, const std::string& name);
    void Clear() override;
    void UpdateAll(const Matrix23& parentMat, const Color& parentCol) override;
    bool UpdateAnim(float dt) override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
    bool IsMaskView() const override { return true; }
};
