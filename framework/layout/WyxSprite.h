/*
 * Describes a sprite as a unit square that a matrix maps to pixels, along with the part of the
 * texture it shows. Setters for size and centre only store values; they take effect in mMtx with
 * the next Update, and Render and IsHit read that matrix. Texture, render queue and shader live in
 * the material, so setting them through one sprite also changes others that share it.
 */
#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "framework/gfx/PostRenderManager.h"
#include "framework/layout/Matrix23.h"

// The values from 0 on serve as indices into the passes; Unknown is none of them.
ENUM(WyxSpriteRenderType, Unknown = -1, Default, Add, Monochrome);  // the material's pass

// A textured rectangle with a material of its own. Its corner (0, 0) is the upper left one, y runs down.
class WyxSprite : public Object, public IRenderElement {
public:
    static constexpr const char* DEFAULT_SHADER = "WyxLib/SpriteShader";
    static constexpr float DEFAULT_POLYGON_WIDTH = 64, DEFAULT_POLYGON_HEIGHT = 64;
    static constexpr float DEFAULT_CENTER_X = 0, DEFAULT_CENTER_Y = 0;
    struct stUV {
        Vec2 pos, size;
    };

    // SetSize keeps mHalfSize in step; writing mSize directly would leave it stale.
    Vec2 mSize, mHalfSize, mCenter;  // the centre is a fraction of the size
    Color mBaseColor, mOffsetColor{0, 0, 0, 0};
    // mCreatedMaterial is filled only when the sprite is made from a shader name; with a material
    // handed in it stays null.
    MaterialPtr mMaterial, mCreatedMaterial;
    Matrix23 mMtx{0}, m_SizeCenterMtx{0};
    // Fractions of the texture, with y counted from its top.
    stUV m_UV{{0, 0}, {1, 1}};
    // Each change flag tells about the latest call of its setter only: setting the same value
    // again turns it back to false.
    bool m_IsChangedBaseColor = false, m_IsChangedUVPos = false, m_IsChangedUVSize = false, m_IsRectHit = false;
    // Render needs both enabled and isDraw. UpdateInGroupRect overwrites isDraw, so a sprite
    // hidden for other reasons needs enabled.
    bool enabled = true, isDraw = true, isFlipX = false, isFlipY = false;
    int32_t shaderHashCode = 0;
    WyxSpriteRenderType renderType = WyxSpriteRenderType::Default;

    explicit WyxSprite(const std::string& shaderName = DEFAULT_SHADER);
    explicit WyxSprite(MaterialPtr material) { Initialize(std::move(material)); }
    void Initialize(MaterialPtr material);
    static const Shader* Pass(int32_t type);  // the sprite shader's, by render type: as it is, additive, in grey

    const MaterialPtr& material() const { return mMaterial; }
    int32_t renderQueue() const { return mMaterial->RenderQueue(); }
    void SetRenderQueue(int32_t queue) { mMaterial->SetRenderQueue(queue); }
    TexturePtr texture() const { return mMaterial->MainTexture(); }
    void SetTexture(TexturePtr to) { mMaterial->SetMainTexture(std::move(to)); }
    // The 0 without a texture is what SetUVPos and SetUVSize test for.
    int32_t GetTextureWidth() const { return texture() ? texture()->Width() : 0; }
    int32_t GetTextureHeight() const { return texture() ? texture()->Height() : 0; }
    void SetTextureWrapMode(eTextureWrap wrapMode);
    void ReleaseTexture() { SetTexture(nullptr); }
    void Clear();
    void ChangeShader(const Shader* newShader) { mMaterial->SetShader(newShader); }

    void SetSize(float x, float y);
    void SetSize(Vec2 size) { SetSize(size.x, size.y); }
    void SetCenter(float x, float y);
    void SetCenter(Vec2 center) { SetCenter(center.x, center.y); }
    // The centre lands on the matrix's origin.
    void Update(const Matrix23& hMtx);
    void Update(float x, float y, float z, float zRadian);
    void Update(float tx, float ty) { Update(Matrix23(tx, ty)); }
    void Update(Vec3 position) { Update(position.x, position.y); }
    void Update() {}
    void UpdateMaterial() {}
    void DrawMesh() {}
    void UpdateCenterMatrix();
    // Replaces the whole matrix, size and centre included, until the next Update.
    void SetMatrix(const Matrix23& matrix) { mMtx = matrix; }
    const Matrix23& GetMatrix() const { return mMtx; }
    // This is where the upper left corner lies, not the centre: width 100 with centre 0.5 placed
    // at x 200 gives 150.
    Vec2 GetPosition() const { return {mMtx._02, mMtx._12}; }
    bool IsHit(float x, float y) const;
    bool IsHit(Vec3 point) const { return IsHit(point.x, point.y); }

    // Texels.
    void SetUVPos(float u, float v);
    void SetUVSize(float usize, float vsize);
    Vec2 GetUVPos() const { return m_UV.pos; }
    Vec2 GetUVSize() const { return m_UV.size; }
    // Flipping swaps the two edges: position 0.25 and size 0.5 give left 0.25 and right 0.75, or
    // 0.75 and 0.25 when flipped.
    float UVLeft() const { return m_UV.pos.x + (isFlipX ? m_UV.size.x : 0); }
    float UVRight() const { return m_UV.pos.x + (isFlipX ? 0 : m_UV.size.x); }
    // Subtracting from 1 turns the downward y into an upward one: position 0.25 and size 0.5 give
    // top 0.75 and bottom 0.25.
    float UVTop() const { return 1 - m_UV.pos.y - (isFlipY ? m_UV.size.y : 0); }
    float UVBottom() const { return 1 - m_UV.pos.y - (isFlipY ? 0 : m_UV.size.y); }
    void SetBaseColor(float r, float g, float b, float a) { SetBaseColor(Color{r, g, b, a}); }
    void SetBaseColor(const Color& color);
    void SetOffsetColor(float r, float g, float b, float a) { mOffsetColor = {r, g, b, a}; }
    void SetOffsetColor(const Color& color) { mOffsetColor = color; }
    const Color& GetBaseColor() const { return mBaseColor; }
    const Color& GetOffsetColor() const { return mOffsetColor; }
    // Cuts the sprite at a rectangle; the parent has no rotation.
    void UpdateInGroupRect(const Rect& groupRect, const Matrix23& hMtx, Vec2 size, Vec2 uvPos, Vec2 uvSize,
                           Vec2 texSize);

    bool Equals(const WyxSprite* other) const;
    int32_t renderElementType() const override { return 0; }
    void Begin() override;
    bool Render() override;
    void End() override;
    bool IsChange(const IRenderElement& next) const override;

private:
    // Only one run can be open at a time, since Begin throws away whatever End has not drawn yet.
    static Mesh s_Batch;  // what was rendered since Begin
};
