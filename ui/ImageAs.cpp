#include "ui/ImageAs.h"

#include <algorithm>

#include "engine/canvas/CanvasRect.h"
#include "engine/render/Texture.h"
#include "framework/sys/SystemManager.h"

TexturePtr ImageAs::Texture() const { return SpriteRgb ? SpriteRgb->m_Texture : nullptr; }

void ImageAs::Build(MeshBuilder& mesh) {
    mesh.SetTexture(Texture(), SpriteAlpha ? SpriteAlpha->m_Texture : nullptr);
    mesh.AddQuad(Owner()->GetRect()->LocalRect(), {}, Color());
    mesh.ToVertices();
    auto corner = [](const ::Sprite& sprite, size_t vertex) {
        Rect uv = sprite.Uv();
        const Vec2 corners[] = {{uv.x, uv.YMax()}, {uv.XMax(), uv.y}, {uv.XMax(), uv.YMax()}, {uv.x, uv.y}};
        return corners[conv_tbl[vertex]];
    };
    for (size_t i = 0; i < std::min(mesh.m_Vertices.size(), std::size(conv_tbl)); ++i) {
        if (SpriteRgb) mesh.m_Vertices[i].uv = corner(*SpriteRgb, i);
        if (SpriteAlpha) mesh.m_Vertices[i].uv2 = corner(*SpriteAlpha, i);
    }
}

void PinLayout::SetTargetPosition(Vec2 pos) {
    m_TargetPos = {pos.x + SystemManager::BaseScreenHalfSize.x, pos.y - SystemManager::BaseScreenHalfSize.y};
    MarkDirty();
}

bool PinLayout::IsStale() const {
    return Owner()->GetRect()->AnchoredPosition() != m_BuiltAt || Owner()->LocalScale().XY() != m_BuiltScale;
}

void PinLayout::Build(MeshBuilder& mesh) {
    auto* rect = Owner()->GetRect();
    m_BuiltAt = rect->AnchoredPosition();
    m_BuiltScale = Owner()->LocalScale().XY();
    if (m_BuiltScale.x == 0 || m_BuiltScale.y == 0) return;
    auto byte = [](float part) { return static_cast<uint8_t>(std::nearbyint(std::clamp(part, 0.0f, 1.0f) * 255)); };
    Color32 color(byte(Color().r), byte(Color().g), byte(Color().b), byte(Color().a));
    Vec2 way = m_TargetPos - m_BuiltAt, foot{0, -rect->SizeDelta().y / 2};
    CanvasVertex target{{way.x / m_BuiltScale.x, way.y / m_BuiltScale.y}, {}, {}, color};
    CanvasVertex own{{}, {}, {}, color}, low{foot, {}, {}, color};
    for (int32_t i = 0; i < 2; ++i) mesh.AddQuad({target, own, low, low});
}
