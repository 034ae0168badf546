/*
 * Places, cuts and draws textured rectangles, gathering their corners in one batch that is common
 * to all sprites. Update combines a parent matrix with size and centre, and Render appends the
 * transformed quad to the batch. End draws the batch with the material of the sprite it is called
 * on. A run therefore goes from Begin through Render to End, and has to be closed when IsChange
 * reports that the next element looks different.
 */
#include "framework/layout/WyxSprite.h"

#include <algorithm>

#include "engine/render/Graphics.h"

Mesh WyxSprite::s_Batch;

const Shader* WyxSprite::Pass(int32_t type) {
    // The shaders are registered once, at the first call, in the order of WyxSpriteRenderType.
    static const std::array<const Shader*, 3> passes = [] {
        Shader plain, add, grey;
        plain.m_Name = WyxSprite::DEFAULT_SHADER;
        add.m_Name = plain.m_Name + "/Add";
        add.m_Blend = eBlend::ADD;
        grey.m_Name = plain.m_Name + "/Monochrome";
        // The weights add up to 1, so white stays white, while pure red becomes a grey of 0.3.
        // Alpha is kept.
        grey.m_Fragment =
            "vec4 Shade() { vec4 c = Picture() * color; return vec4(vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), c.a); }";
        return std::array{Shader::Add(plain), Shader::Add(add), Shader::Add(grey)};
    }();
    // Unknown (-1) is out of range and throws.
    return passes.at(type);
}

WyxSprite::WyxSprite(const std::string& shaderName) {
    Pass(0);  // else there is no shader of the default name yet
    mCreatedMaterial = std::make_shared<Material>(shaderName);
    Initialize(mCreatedMaterial);
}

void WyxSprite::Initialize(MaterialPtr material) {
    mMaterial = std::move(material);
    SetSize(DEFAULT_POLYGON_WIDTH, DEFAULT_POLYGON_HEIGHT);
    renderType = WyxSpriteRenderType::Default;
    enabled = isDraw = true;
    isFlipX = isFlipY = false;
    mCenter = {DEFAULT_CENTER_X, DEFAULT_CENTER_Y};
    mBaseColor = {};
    mOffsetColor = {0, 0, 0, 0};
    mMtx = m_SizeCenterMtx = Matrix23(0);
    m_IsChangedBaseColor = m_IsChangedUVPos = m_IsChangedUVSize = m_IsRectHit = false;
    m_UV = {{0, 0}, {1, 1}};
    // The name is read from the material, so it must not be null.
    shaderHashCode = static_cast<int32_t>(std::hash<std::string>()(mMaterial->ShaderName()));
}

void WyxSprite::SetTextureWrapMode(eTextureWrap wrapMode) {
    // The mode belongs to the texture, so other sprites that show it change as well.
    if (auto shown = texture()) shown->SetWrap(wrapMode);
}

void WyxSprite::Clear() {
    ReleaseTexture();
    // mMaterial still holds the material, so the accessors keep working after this.
    mCreatedMaterial = nullptr;
}

void WyxSprite::SetSize(float x, float y) {
    mSize = {x, y};
    mHalfSize = mSize * 0.5f;
}
void WyxSprite::SetCenter(float x, float y) { mCenter = {std::clamp(x, 0.0f, 1.0f), std::clamp(y, 0.0f, 1.0f)}; }

// Maps the unit square to pixels around the centre: size 100 by 50 with centre (0.5, 0.5) puts
// corner (0, 0) at (-50, -25) and (1, 1) at (50, 25).
void WyxSprite::UpdateCenterMatrix() {
    m_SizeCenterMtx._00 = mSize.x;
    m_SizeCenterMtx._11 = mSize.y;
    m_SizeCenterMtx._02 = -mCenter.x * mSize.x;
    m_SizeCenterMtx._12 = -mCenter.y * mSize.y;
}
void WyxSprite::Update(const Matrix23& hMtx) {
    UpdateCenterMatrix();
    // Size and centre apply first, then the parent's placement; swapped, the parent's offset would
    // be scaled by the size.
    mMtx = hMtx * m_SizeCenterMtx;
}
void WyxSprite::Update(float x, float y, float, float zRadian) {
    Matrix23 parent;
    parent.TransRot({x, y}, zRadian);
    Update(parent);
}

// Compares with the upper left and lower right corners, edges included. This needs a matrix
// without rotation and with positive scales.
bool WyxSprite::IsHit(float x, float y) const {
    Vec2 p0 = mMtx * Vec2{0, 0}, p1 = mMtx * Vec2{1, 1};
    return x >= p0.x && x <= p1.x && y >= p0.y && y <= p1.y;
}

namespace {
bool SetChanged(Vec2& field, Vec2 value) {
    bool changed = field != value;
    field = value;
    return changed;
}
}  // namespace
// Half a texel inside the given corner, ending exactly at the far edge. Without a texture nothing changes.
void WyxSprite::SetUVPos(float u, float v) {
    Vec2 size{static_cast<float>(GetTextureWidth()), static_cast<float>(GetTextureHeight())};
    // The size checks come first and keep the division from meeting a zero. At a width of 64, u =
    // 0 gives 0.5 / 64; a usize of 64 in SetUVSize gives 63.5 / 64, and together they reach 1.
    m_IsChangedUVPos = size.x > 0 && size.y > 0 && SetChanged(m_UV.pos, {(u + 0.5f) / size.x, (v + 0.5f) / size.y});
}
void WyxSprite::SetUVSize(float usize, float vsize) {
    Vec2 size{static_cast<float>(GetTextureWidth()), static_cast<float>(GetTextureHeight())};
    m_IsChangedUVSize =
        size.x > 0 && size.y > 0 && SetChanged(m_UV.size, {(usize - 0.5f) / size.x, (vsize - 0.5f) / size.y});
}

void WyxSprite::SetBaseColor(const Color& color) {
    m_IsChangedBaseColor = mBaseColor != color;
    mBaseColor = color;
}

void WyxSprite::UpdateInGroupRect(const Rect& groupRect, const Matrix23& hMtx, Vec2 size, Vec2 uvPos, Vec2 uvSize,
                                  Vec2 texSize) {
    Matrix23 moved = hMtx;
    // One axis: cuts `length` and moves `start`; false when the sprite lies outside.
    auto cut = [](float& start, float scale, float& length, float from, float to) {
        // A scale of 0 does not get to the divisions: start would then have to lie outside the
        // range, which returns here.
        if (start + scale * length < from || start > to) return false;
        // With start 10, scale 1, length 100 and a range from 30 to 80, the length becomes 70
        // here, then 50 with start 30.
        if (start + length * scale > to) length = (to - start) / scale;
        if (start < from) {
            length -= (from - start) / scale;
            start = from;
        }
        return true;
    };
    Vec2 left = size;
    isDraw = cut(moved._02, hMtx._00, left.x, groupRect.x, groupRect.XMax()) &&
             cut(moved._12, hMtx._11, left.y, groupRect.y, groupRect.YMax());
    // Leaves the old size, UV and matrix in place, and keeps zeros out of the divisions below.
    if (!isDraw || size.x == 0 || size.y == 0 || hMtx._00 == 0 || hMtx._11 == 0) return;
    // The share cut off at the near side moves the UV by the same share, then turns into texels:
    // in the example (30 - 10) / 100 = 0.2 of uvSize.
    SetUVPos((uvPos.x + uvSize.x * ((moved._02 - hMtx._02) / hMtx._00) / size.x) * texSize.x,
             (uvPos.y + uvSize.y * ((moved._12 - hMtx._12) / hMtx._11) / size.y) * texSize.y);
    SetUVSize(uvSize.x * left.x / size.x * texSize.x, uvSize.y * left.y / size.y * texSize.y);
    SetSize(left);
    // Needs the new size from the line above. The cut takes the matrix's origin as the upper left
    // corner, which fits a centre of (0, 0).
    Update(moved);
}

bool WyxSprite::Equals(const WyxSprite* other) const {
    return other && other->texture() == texture() && other->renderType == renderType &&
           other->shaderHashCode == shaderHashCode;
}
// An element of another class gives null in the cast and counts as a change.
bool WyxSprite::IsChange(const IRenderElement& next) const { return !Equals(dynamic_cast<const WyxSprite*>(&next)); }

void WyxSprite::Begin() { s_Batch.Clear(); }

bool WyxSprite::Render() {
    if (!enabled || !isDraw) return false;
    const Vec2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    const Vec2 uvs[] = {{UVLeft(), UVTop()}, {UVRight(), UVTop()}, {UVRight(), UVBottom()}, {UVLeft(), UVBottom()}};
    // End leaves the batch filled, so Begin has to empty it before more is added.
    if (s_Batch.m_Vertices.size() > 65000) End(), Begin();  // a mesh counts its vertices in 16 bits
    auto first = static_cast<uint16_t>(s_Batch.m_Vertices.size());
    // Corners are transformed here, so sprites with different matrices fit into one mesh.
    for (int i = 0; i < 4; ++i) s_Batch.m_Vertices.push_back({mMtx * corners[i], mBaseColor, uvs[i], {}});
    for (int corner : {0, 1, 2, 0, 2, 3}) s_Batch.m_Indices.push_back(static_cast<uint16_t>(first + corner));
    return true;
}

void WyxSprite::End() {
    if (s_Batch.m_Indices.empty()) return;
    auto* own = mMaterial->Shader();
    // A material with a shader of its own keeps it, whatever the render type.
    bool passes = own == Pass(0) && renderType > 0;
    if (passes) mMaterial->SetShader(Pass(renderType));
    Graphics::DrawMesh(s_Batch, PostRenderManager::s_PixelMatrix, {mMaterial});
    // Put back because the material may be shared, and because the next End compares it with
    // Pass(0) again.
    if (passes) mMaterial->SetShader(own);
}
