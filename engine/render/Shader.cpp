#include "engine/render/Shader.h"

#include <map>

namespace {
std::map<std::string, Shader, std::less<>>& Shaders() {
    static std::map<std::string, Shader, std::less<>> shaders = [] {
        std::map<std::string, Shader, std::less<>> all;
        auto add = [&](const char* name, eBlend blend) {
            Shader shader;
            shader.m_Name = name, shader.m_Blend = blend;
            all[name] = shader;
        };
        add("Plain", eBlend::ALPHA);
        add("PlainAdd", eBlend::ADD);
        add("PlainMultiply", eBlend::MULTIPLY);
        Shader skeleton = all["Plain"];  // can be confined to a part of a texture
        skeleton.m_Name = "Skeleton", skeleton.m_StencilCompare = eCompare::EQUAL;
        all[skeleton.m_Name] = skeleton;
        Shader solid;
        solid.m_Name = "Solid", solid.m_Blend = eBlend::NONE, solid.m_DepthWrite = true, solid.m_RenderQueue = 2000;
        all[solid.m_Name] = solid;
        return all;
    }();
    return shaders;
}
}  // namespace

const Shader* Shader::Find(std::string_view name) {
    auto found = Shaders().find(name);
    return found == Shaders().end() ? nullptr : &found->second;
}

const Shader* Shader::Add(Shader shader) {
    Shader& place = Shaders()[shader.m_Name];
    shader.m_Version = place.m_Version;
    if (shader == place) return &place;  // what was built of it serves on
    ++shader.m_Version;
    return &(place = std::move(shader));
}
