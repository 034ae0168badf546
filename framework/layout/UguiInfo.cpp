#include "framework/layout/UguiInfo.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasMask.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/AbsoluteLayout.h"

UguiInfo::UguiInfo(ViewBase* view, CanvasRect* rect, bool own) : m_view(view), m_rectTrans(rect) {
    m_isMaskChild = view->Parent() && view->Parent()->IsMaskView();
    if (own) view->m_UguiInfo = this;
    m_image = rect->Get<ImageBase>();
    if (m_image) m_image->SetMaterial(m_image->m_MaterialMul);
    if (!m_image) m_text = rect->Get<CanvasText>();
}

Vec2 UguiInfo::GetViewPos(const ViewBase& view) {
    auto& data = view.m_transformData;
    return {data.m_Pos.x + data.m_Center.x + data.m_Move.x, -(data.m_Pos.y + data.m_Center.y + data.m_Move.y)};
}
float UguiInfo::GetViewRot(const ViewBase& view) { return -view.m_transformData.m_Rot * 57.29578f; }

void UguiInfo::SetRectTrans() {
    m_rectTrans->SetScale(GetViewScale(*m_view));
    m_rectTrans->SetTurn(GetViewRot(*m_view));
    m_rectTrans->SetAnchoredPosition(GetViewPos(*m_view));
}

void UguiInfo::SetColorAndBlend(ImageBase& image) const {
    image.SetColor(m_view->m_CurrentColor);
    image.SetMaterial(m_view->m_BlendType == ViewBase::EBlendType::add ? image.m_MaterialAdd : image.m_MaterialMul);
}

void UguiInfo::Update() {
    CanvasRect* rect = m_rectTrans;
    ViewBase* view = m_view;
    if (!rect || !view) return;
    auto* object = rect->Owner();
    if (!view->IsVisible()) {
        if (object->ActiveInHierarchy()) object->SetActive(false);
        return;
    }
    if (!object->ActiveSelf()) object->SetActive(true);
    if (!m_isMaskChild || !KeepUnderMask(*object)) SetRectTrans();
    if (auto* image = m_image.Get()) SetColorAndBlend(*image);
    if (auto* text = m_text.Get()) text->SetColor(view->m_CurrentColor);
}

// The mask moves like a window over content that stays: its children are placed in the space of the mask's parent.
bool UguiInfo::KeepUnderMask(SceneObject& object) {
    auto* holder = object.Parent();
    auto* mask = holder ? holder->Parent() : nullptr;
    auto* outer = mask && mask->Parent() ? mask->Parent()->GetRect() : nullptr;
    if (!outer) return false;
    Rect area = outer->LocalRect();
    Vec2 position = GetViewPos(*m_view), scale = GetViewScale(*m_view);
    Matrix44 place =
        Matrix44::TRS({area.x + position.x, area.YMax() + position.y}, Quat::RotZ(GetViewRot(*m_view)), {1, 1, 1});
    Matrix44 local = holder->World().Inverse() * (outer->Owner()->World() * place);
    Vec3 at, skew;
    Quat turn;
    local.Split(at, turn, skew);
    object.SetLocalPosition(at);
    object.SetLocalRotation(turn);
    object.SetLocalScale({scale.x, scale.y, 1});
    return true;
}

UguiInfoMask::UguiInfoMask(ViewBase* view, CanvasRect* rect) : UguiInfo(view, rect) {
    auto* object = rect->Owner();
    m_mask = rect->Get<CanvasMask>();
    m_maskGraphic = rect->Get<Graphic>();
    m_child = object->Child(0);
    object->SetActive(true);
}

void UguiInfoMask::Update() {
    CanvasRect* rect = m_rectTrans;
    ViewBase* view = m_view;
    if (!rect || !view) return;
    SetRectTrans();
    Vec2 scale = GetViewScale(*view);
    bool clips = scale.x != 0 && scale.y != 0;
    if (!clips) rect->SetScale(scale = {1, 1});
    clips = clips && view->IsVisible();
    if (m_mask) m_mask->SetEnabled(clips);
    if (m_maskGraphic) m_maskGraphic->SetEnabled(clips);
    if (m_child) m_child->SetLocalScale({1 / scale.x, 1 / scale.y, 1});
}

UguiInfoScrollbar::UguiInfoScrollbar(ViewBase* view, CanvasRect* rect) : UguiInfo(view, rect, false) {
    for (auto* image : rect->Owner()->GetAllBelow<ImageBase>()) {
        image->SetMaterial(image->m_MaterialMul);
        m_images.push_back(image);
    }
    m_scrollbar = rect->Get<AreaBar>();
}

void UguiInfoScrollbar::Update() {
    CanvasRect* rect = m_rectTrans;
    if (!rect || !m_view) return;
    auto* object = rect->Owner();
    if (!m_view->IsVisible() || !m_scrollbar || !m_scrollbar->IsEnabled()) {
        if (object->ActiveInHierarchy()) object->SetActive(false);
        return;
    }
    if (!object->ActiveSelf()) object->SetActive(true);
    UpdateColor();
}
void UguiInfoScrollbar::UpdateColor() {
    for (auto& image : m_images)
        if (image) SetColorAndBlend(*image);
}
