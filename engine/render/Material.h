/*
 * Holds what a draw needs besides the geometry: a shader, a render queue, the main texture's
 * offset and scale, and named values, textures and keywords. The setters for numbers, vectors and
 * colors pass through Set, which stores a Vec4 with its kind, and their getters read that Vec4
 * back through GetVector.
 */
#pragma once
#include <map>
#include <set>

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

class Material;
using MaterialPtr = std::shared_ptr<Material>;

// How something is drawn. Values have the names that the shader uses; "_MainTex" and "_Color" are the usual two.
class Material {
public:
    // An unknown shader is logged once and drawn like a plain picture.
    explicit Material(std::string_view shaderName = "Plain", std::string name = {});
    explicit Material(const ::Shader* shader);
    // The copy has its own values and keywords, but shares the shader and the texture objects with
    // this one.
    MaterialPtr Copy() const { return std::make_shared<Material>(*this); }

    std::string m_Name;
    // The leading :: is needed because this method hides the type of the same name inside the
    // class.
    const ::Shader* Shader() const { return m_Shader; }
    void SetShader(const ::Shader* shader);
    const std::string& ShaderName() const { return m_Shader->m_Name; }
    PROPERTY(int32_t, RenderQueue, m_RenderQueue)

    TexturePtr MainTexture() const { return GetTexture("_MainTex"); }
    void SetMainTexture(TexturePtr texture) { SetTexture("_MainTex", std::move(texture)); }
    Vec2 MainTextureOffset() const { return m_Offset; }
    Vec2 MainTextureScale() const { return m_Scale; }
    void SetMainTextureOffset(Vec2 offset) { m_Offset = offset; }
    void SetMainTextureScale(Vec2 scale) { m_Scale = scale; }
    ::Color Color() const { return HasProperty("_Color") ? GetColor("_Color") : ::Color{}; }
    void SetColor(const ::Color& color) { SetColor("_Color", color); }

    // What was never set reads as 0 or none.
    bool HasProperty(std::string_view name) const;
    float GetFloat(std::string_view name) const { return GetVector(name).x; }
    int32_t GetInt(std::string_view name) const { return ToInt(GetVector(name).x); }
    Vec4 GetVector(std::string_view name) const;
    ::Color GetColor(std::string_view name) const;
    TexturePtr GetTexture(std::string_view name) const;
    void SetFloat(std::string_view name, float value) { Set(name, {value}, FLOAT); }
    // Kept as a float, which is exact for whole numbers up to 16777216; 16777217 would be stored
    // as 16777216.
    void SetInt(std::string_view name, int32_t value) { Set(name, {float(value)}, INT); }
    void SetVector(std::string_view name, const Vec4& value) { Set(name, value, VECTOR); }
    void SetColor(std::string_view name, const ::Color& value) {
        Set(name, {value.r, value.g, value.b, value.a}, VECTOR);
    }
    void SetTexture(std::string_view name, TexturePtr texture);

    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    bool IsKeywordEnabled(std::string_view keyword) const { return m_Keywords.contains(keyword); }
    const std::set<std::string, std::less<>>& Keywords() const { return m_Keywords; }

private:
    friend class MaterialWork;
    // Tells which setter stored the value. The getters here don't look at it, so after
    // SetInt(name, 3) GetFloat gives 3.
    enum Kind { FLOAT, INT, VECTOR };
    struct Value {
        Vec4 value;
        Kind kind;
    };
    void Set(std::string_view name, const Vec4& value, Kind kind);
    // Not null after construction, which ShaderName relies on.
    const ::Shader* m_Shader;
    int32_t m_RenderQueue;
    Vec2 m_Offset, m_Scale{1, 1};
    // std::less<> lets find and contains take a string_view without building a string.
    std::map<std::string, Value, std::less<>> m_Values;
    std::map<std::string, TexturePtr, std::less<>> m_Textures;
    std::set<std::string, std::less<>> m_Keywords;
};
