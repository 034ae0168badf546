/*
 * Builds and registers the fragment shaders for the figure and the background of a large card.
 * Both are made of a shared part, which bends the picture in waves and adds two coloured lights,
 * and a Shade function of their own, which adds a moving texture or glitter. The order in Shade
 * matters: picture first, then the lights, then the overlay, and last, where MASK_ON is defined,
 * the squares that cover the result. Only the picture is read at the bent position; the lights use
 * the plain uv and so keep their shape.
 */
#include "presentation/CardShaders.h"

#include "engine/render/Shader.h"
#include "presentation/CardLEffect.h"

namespace {
// Both have the same channels. A channel moves from its point by its direction; what has no colour is not seen.
constexpr char COMMON[] = R"(
uniform vec4 _TimeParam;      // of the distortion, the first blend, and the two halves of the second
uniform vec4 _DistortionUVTrans1;  // zw: the way of the waves
uniform vec4 _DistortionPower;     // x: how far, y: how many
uniform vec4 _Blend0UVTrans0, _Blend0UVTrans1, _Blend0Col, _Blend0Size;
uniform vec4 _Blend10UVTrans0, _Blend1Col, _Blend1Size;
vec2 Wave(vec2 at) {
    float phase = dot(at, vec2(0.6, 1.0) * _DistortionPower.y) + _TimeParam.x;
    return (vec2(sin(phase), cos(phase * 0.7)) + _DistortionUVTrans1.zw) * _DistortionPower.x;
}
// A soft light around a point, and rings that run away from another.
vec4 Light(vec4 c, vec2 at) {
    float spot = smoothstep(_Blend0Size.x, 0.0, distance(at, _Blend0UVTrans0.xy + _Blend0UVTrans1.zw));
    c.rgb += _Blend0Col.rgb * _Blend0Col.a * spot;
    float ring = sin(distance(at, _Blend10UVTrans0.xy) * _Blend1Size.y - _TimeParam.z);
    c.rgb += _Blend1Col.rgb * _Blend1Col.a * smoothstep(1.0 - _Blend1Size.x, 1.0, ring);
    return c;
}
#ifdef MASK_ON
// For whoever makes a look: the area of a mask, in squares.
uniform vec4 _MaskParam0;
vec4 Mask(vec4 c, vec4 corner, vec4 side0, vec4 side1, float factor) {
    vec2 d = uv - corner.xy;
    vec2 way = vec2(d.x * side1.y - d.y * side1.x, side0.x * d.y - side0.y * d.x) * factor;
    vec2 at = corner.zw + way.x * side0.zw + way.y * side1.zw, all = step(vec2(0.0), at) * step(at, vec2(1.0));
    float seen = all.x * all.y * _MaskParam0.w;
    vec3 square = vec3(at, mod(floor(at.x * 8.0) + floor(at.y * 8.0), 2.0));
    return vec4(mix(c.rgb, square, seen), max(c.a, seen));
}
#endif
)";

// The bent position is clamped before it is scaled, so that waves at the edge do not read a
// neighbour in the shared texture. The overlay is measured from the middle of the card, which
// makes it turn around that point, and fract repeats it. In the polar form 0.159155 is one over
// two pi, so a full turn spans the texture once. For Mask, the factor undoes the size of the two
// sides: with sides (0.5, 0) and (0, 0.25) and a factor of 8, a distance of (0.25, 0.125) from the
// corner gives (0.5, 0.5), the middle.
constexpr char CARD[] = R"(
uniform vec4 _UVScale;             // the model's place in the shared texture
uniform float _DistortionScaleRT;
uniform vec4 _MaskTransformCmn_TexTime, _TextureUVTrans1, _TextureCol, _TextureSize;
uniform sampler2D _TextureTex;
#ifdef MASK_ON
uniform vec4 _MaskTransformPos, _MaskTransformVec0, _MaskTransformVec1;
#endif
vec4 Shade() {
    vec2 at = clamp(uv + Wave(uv) * _DistortionScaleRT, 0.0, 1.0);
    vec4 c = Picture(_UVScale.xy + at * _UVScale.zw) * color;
    c = Light(c, uv);
#ifndef TEXTURE_OFF
    vec2 from = (uv - 0.5) * _TextureSize.x;
    float time = _MaskTransformCmn_TexTime.y;
#ifdef TEXTURE_ROT
    from = mat2(cos(time), sin(time), -sin(time), cos(time)) * from;
#elif defined(TEXTURE_POL)
    from = vec2(atan(from.y, from.x) * 0.159155, length(from) - time);
#else
    from += _TextureUVTrans1.zw * time;
#endif
    vec4 over = Read(_TextureTex, fract(from + 0.5));
    c.rgb += over.rgb * over.a * _TextureCol.rgb * _TextureCol.a;
#endif
#ifdef MASK_ON
    c = Mask(c, _MaskTransformPos, _MaskTransformVec0, _MaskTransformVec1, _MaskTransformCmn_TexTime.x);
#endif
    return c;
}
)";

// The 0.25 beside band keeps some glitter where the passing light is not. Under MASK_ON, one is
// meant as a choice: (1, 0, 0) leaves just the first blend's mask, (0, 1, 0) the second's and (0,
// 0, 1) the distortion's. The swizzle yzx brings the factors, stored with the distortion first,
// into that same order.
constexpr char GROUND[] = R"(
uniform vec4 _Slope, _PhaseU, _PhaseV, _KiraSize;
uniform sampler2D _KiraTex;
#ifdef MASK_ON
uniform vec4 _MaskCmn, _DistortionMaskPos, _DistortionMaskVec0, _DistortionMaskVec1;
uniform vec4 _Blend0MaskPos, _Blend0MaskVec0, _Blend0MaskVec1, _Blend1MaskPos, _Blend1MaskVec0, _Blend1MaskVec1;
#endif
vec4 Shade() {
    vec4 c = Light(Picture(clamp(uv + Wave(uv), 0.0, 1.0)) * color, uv);
    // Glitter shows where the light that passes over the card meets it.
    vec4 kira = Read(_KiraTex, fract(uv * _KiraSize.x + vec2(dot(_PhaseU.xy, _Slope.zw), dot(_PhaseV.xy, _Slope.zw)) * 0.1));
    float band = smoothstep(0.35, 0.0, abs(uv.x + uv.y - 1.0 - _Slope.x));
    c.rgb += kira.rgb * kira.a * (0.25 + band) * _KiraSize.y;
#ifdef MASK_ON
    vec3 one = _MaskParam0.xyz;
    c = Mask(c, _Blend0MaskPos * one.x + _Blend1MaskPos * one.y + _DistortionMaskPos * one.z,
             _Blend0MaskVec0 * one.x + _Blend1MaskVec0 * one.y + _DistortionMaskVec0 * one.z,
             _Blend0MaskVec1 * one.x + _Blend1MaskVec1 * one.y + _DistortionMaskVec1 * one.z,
             dot(_MaskCmn.yzx, one));
#endif
    return c;
}
)";
}  // namespace

void AddCardShaders() {
    // The first pair is spelled out to fix the element type as two pointers; the two sources are
    // arrays of different length and would not share a type otherwise.
    for (auto [name, code] : {std::pair(CardLEffect::CARD_SHADER, CARD), {CardLEffect::BG_SHADER, GROUND}}) {
        Shader shader;
        shader.m_Name = name;
        // COMMON has to come first, since GLSL wants Wave, Light and Mask declared before Shade
        // calls them.
        shader.m_Fragment = std::string(COMMON) + code;
        Shader::Add(shader);
    }
}
