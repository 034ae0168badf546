#pragma once
#include "engine/base/Base.h"

ENUM(eBlend, NONE, ALPHA, ADD, MULTIPLY);  // ALPHA: source x alpha + target x (1 - alpha); ADD: source x alpha + target
ENUM(eCompare, ALWAYS, NEVER, EQUAL, NOT_EQUAL, LESS, LESS_EQUAL, GREATER, GREATER_EQUAL);
ENUM(eStencilOp, KEEP, ZERO, REPLACE, INCREASE, DECREASE);

// A shader is data, found by its name. Its fragment code fills this function; everything a material can set by name
// is declared as a uniform of that name, and a keyword that the material switches on is a #define:
//
//   uniform float _Rate;
//   vec4 Shade() { return Picture() * color * _Rate; }
//
// Given are uv (after the main texture's offset and scale), uv2, color (vertex colour x "_Color"), _Time (seconds),
// screen (0..1 over the target), Read(texture, uv), Picture() = _MainTex with the alpha of _MainAlphaTex, if it is set,
// and Behind() = what has been drawn there before. Colours are straight: alpha is multiplied in afterwards.
class Shader {
public:
    std::string m_Name;
    std::string m_Fragment = "vec4 Shade() { return Picture() * color; }";
    eBlend m_Blend = eBlend::ALPHA;
    int32_t m_RenderQueue = 3000;
    bool m_DepthTest = true, m_DepthWrite = false, m_ColorWrite = true;
    int32_t m_StencilReference = 0;
    eCompare m_StencilCompare = eCompare::ALWAYS;
    eStencilOp m_StencilPass = eStencilOp::KEEP;

    static const Shader* Find(std::string_view name);  // none when there is none
    static const Shader* Add(Shader shader);           // replaces one of the same name
    uint32_t m_Version = 0;                            // the next one when it has changed
    bool operator==(const Shader&) const = default;
};
