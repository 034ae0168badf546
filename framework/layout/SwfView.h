#pragma once
#include "framework/layout/ViewBase.h"

class SwfBase;
class SwfManager;
class TexUVData;
class TexUVList;

// Names a sprite animation and holds its player once the layout is bound to a SwfManager. Copies share the player.
class SwfView : public ViewBase {
public:
    std::string SwfId;
    Ptr<SwfBase> swf;
    bool m_IsDraw = true;
    float m_viewWidth = 0, m_viewHeight = 0;
    bool m_IsMask = false;

    PROPERTY(bool, IsDraw, m_IsDraw)
    PROPERTY(float, ViewWidth, m_viewWidth)
    PROPERTY(float, ViewHeight, m_viewHeight)
    PROPERTY(bool, IsMask, m_IsMask)
    void SetSwfFormSwfId(SwfManager* swfMan);
    void ReplaceDirectTex(const std::string& hSrcImgId, TexUVList* uvList, TexUVData* uvData);  // always refuses
    void Clear() override;
    void CopyTo(ViewBase& view) const override;
    Ptr<ViewBase> DeepClone() const override;
    void SetMaskFromView(ViewBase*) {}
    void SetMaskRect(const Rect&) {}
};
