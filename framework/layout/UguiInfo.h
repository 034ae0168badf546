#pragma once
#include "engine/canvas/CanvasRect.h"
#include "framework/layout/ViewBase.h"

class CanvasMask;
class CanvasText;
class Graphic;
class ImageBase;
class AreaBar;

// Binds one view to one canvas object and copies placement, visibility, colour and blending each frame.
class UguiInfo : public Object {
public:
    Ref<ViewBase> m_view;
    Ref<CanvasRect> m_rectTrans;
    Ref<ImageBase> m_image;
    Ref<CanvasText> m_text;
    bool m_isMaskChild = false;

    // `own`: the view's own binding, which its update calls.
    UguiInfo(ViewBase* view, CanvasRect* rect, bool own = true);
    ViewBase* View() const { return m_view; }
    CanvasRect* RectTrans() const { return m_rectTrans; }

    // Layout space (y down, radians) to canvas space (y up, degrees).
    static Vec2 GetViewPos(const ViewBase& view);
    static float GetViewRot(const ViewBase& view);
    static Vec2 GetViewScale(const ViewBase& view) { return view.m_transformData.m_Scale; }
    void SetRectTrans();
    virtual void Update();

protected:
    void SetColorAndBlend(ImageBase& image) const;

private:
    bool KeepUnderMask(SceneObject& object);
};

class UguiInfoMask : public UguiInfo {
public:
    Ref<CanvasMask> m_mask;
    Ref<Graphic> m_maskGraphic;
    Ref<SceneObject> m_child;  // holds the content below the mask

    UguiInfoMask(ViewBase* view, CanvasRect* rect);
    void Update() override;
};

class UguiInfoScrollbar : public UguiInfo {
public:
    std::vector<Ref<ImageBase>> m_images;
    Ref<AreaBar> m_scrollbar;

    UguiInfoScrollbar(ViewBase* view, CanvasRect* rect);
    void Update() override;
    void UpdateColor();
};
