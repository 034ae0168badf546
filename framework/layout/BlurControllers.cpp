/*
 * Copies named textures and floats between a material and two maps: the constructor fixes the
 * names, Initialize reads the values and Update writes them back.
 */
#include "framework/layout/BlurControllers.h"

MaterialValues::MaterialValues(std::initializer_list<const char*> textures, std::initializer_list<const char*> floats) {
    for (auto* name : textures) m_Textures[name] = nullptr;
    for (auto* name : floats) m_Floats[name] = 0;
}

void MaterialValues::Initialize() {
    // Without a material the maps keep their nullptr and 0.
    if (!controlMaterial) return;
    for (auto& [name, value] : m_Textures) value = controlMaterial->GetTexture(name);
    for (auto& [name, value] : m_Floats) value = controlMaterial->GetFloat(name);
}

void MaterialValues::Update() {
    if (!controlMaterial) return;
    for (auto& [name, value] : m_Textures) controlMaterial->SetTexture(name, value);
    for (auto& [name, value] : m_Floats) controlMaterial->SetFloat(name, value);
}
