/*
 * Lets a component hold a material's textures and floats by name; the derived classes add nothing
 * but the list of names for their material.
 */
#pragma once
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

// Shows a material's values as values of a component, so that they can be animated: read once, written every frame.
class MaterialValues : public Component {
public:
    // A material assigned after Awake needs a call of Initialize, or the next Update writes the
    // maps' nullptr and 0 over its values.
    MaterialPtr controlMaterial;
    // std::less<> lets find take a const char* without building a std::string.
    std::map<std::string, float, std::less<>> m_Floats;
    std::map<std::string, TexturePtr, std::less<>> m_Textures;

    void Awake() override { Initialize(); }
    void Update() override;
    void Initialize();

protected:
    MaterialValues(std::initializer_list<const char*> textures, std::initializer_list<const char*> floats);
};

class UI_BlurController : public MaterialValues {
public:
    UI_BlurController()
        : MaterialValues({"_MainTex", "_EffectTexRaddGSubtractBnoneAmask"},
                         {"_BlurOffset", "_REffectTEXAddValue", "_REffectTEXMultiplyValue", "_GEffectTEXAddValue",
                          "_GEffectTEXMultiplyValue", "_EffectTexalphaValue", "PixelSnap", "_StencilComp", "_Stencil",
                          "_StencilOp", "_StencilWriteMask", "_StencilReadMask", "_ColorMask", "_UseUIAlphaClip"}) {}
};

class UI_BlurDirectionalFieldController : public MaterialValues {
public:
    UI_BlurDirectionalFieldController()
        : MaterialValues({"_Texture", "_AngleField"}, {"_Blur", "_TextureSize", "_UseMips", "_Bias"}) {}
};
