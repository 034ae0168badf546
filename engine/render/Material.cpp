/*
 * Resolves shader names and keeps a material's values, textures and keywords under their names.
 * Construction by name ends in the constructor that takes a shader, which settles both the shader
 * and the render queue. Lookups of absent names give a default instead of failing.
 */
#include "engine/render/Material.h"

namespace {
const Shader* FindOrPlain(std::string_view name) {
    if (const Shader* shader = Shader::Find(name)) return shader;
    static std::set<std::string, std::less<>> said;
    if (said.emplace(name).second) LogWarning("there is no shader " + std::string(name));
    return Shader::Find("Plain");
}
}  // namespace

Material::Material(std::string_view shaderName, std::string name) : Material(FindOrPlain(shaderName)) {
    m_Name = std::move(name);
}

// The queue is read from m_Shader at once, so "Plain" must be found whenever the given shader is
// null. m_Shader is declared before m_RenderQueue and is therefore set first.
Material::Material(const ::Shader* shader)
    : m_Shader(shader ? shader : Shader::Find("Plain")), m_RenderQueue(m_Shader->m_RenderQueue) {}

// Null keeps the present shader, so m_Shader stays usable. The render queue is not taken from the
// new one.
void Material::SetShader(const ::Shader* shader) {
    if (shader) m_Shader = shader;
}

bool Material::HasProperty(std::string_view name) const { return m_Values.contains(name) || m_Textures.contains(name); }

Vec4 Material::GetVector(std::string_view name) const {
    auto found = m_Values.find(name);
    return found == m_Values.end() ? Vec4{} : found->second.value;
}

Color Material::GetColor(std::string_view name) const {
    Vec4 v = GetVector(name);
    return {v.x, v.y, v.z, v.w};
}

TexturePtr Material::GetTexture(std::string_view name) const {
    auto found = m_Textures.find(name);
    return found == m_Textures.end() ? nullptr : found->second;
}

void Material::Set(std::string_view name, const Vec4& value, Kind kind) {
    // Searching by the view first makes a string only for a new name.
    auto found = m_Values.find(name);
    if (found == m_Values.end())
        m_Values.emplace(name, Value{value, kind});
    else
        found->second = {value, kind};
}

void Material::SetTexture(std::string_view name, TexturePtr texture) {
    auto found = m_Textures.find(name);
    if (found == m_Textures.end())
        m_Textures.emplace(name, std::move(texture));
    else
        found->second = std::move(texture);
}

void Material::EnableKeyword(std::string_view keyword) { m_Keywords.emplace(keyword); }

void Material::DisableKeyword(std::string_view keyword) {
    auto found = m_Keywords.find(keyword);
    if (found != m_Keywords.end()) m_Keywords.erase(found);
}
