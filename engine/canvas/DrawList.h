#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

class Texture;
class Material;
using TexturePtr = std::shared_ptr<Texture>;
using MaterialPtr = std::shared_ptr<Material>;

// A list that is written right after it grew: new elements are left as they are.
template <class T>
struct UnsetAllocator : std::allocator<T> {
    template <class U>
    struct rebind {
        using other = UnsetAllocator<U>;
    };
    void construct(T*) {}
    template <class... A>
    void construct(T* place, A&&... arguments) {
        ::new (place) T(std::forward<A>(arguments)...);
    }
};

template <class T>
using UnsetVector = std::vector<T, UnsetAllocator<T>>;

// What a canvas hands to the renderer: triangles in canvas units (origin in the middle, y up) and the calls that draw
// them, in order. Pictures of different textures, glyphs, plain colours and additive ones share a call: the vertex says
// which texture it reads, and colours are blended premultiplied (additive ones with alpha 0):
//
//   texel = texture < TEXTURES ? textures[texture](uv) : white
//   alpha = texel.a * (alphaTexture < TEXTURES ? textures[alphaTexture](uv2).a : 1) * color.a
//   out   = vec4(texel.rgb * color.rgb * alpha, additive ? 0 : alpha), blended ONE, ONE_MINUS_SRC_ALPHA
struct DrawVertex {
    static constexpr uint8_t NO_TEXTURE = 255;
    Vec2 position;
    Vec2 uv;
    Color32 color;                      // not premultiplied
    uint8_t texture = NO_TEXTURE;       // slot in DrawBatch::textures, NO_TEXTURE = white
    uint8_t alphaTexture = NO_TEXTURE;  // the same, NO_TEXTURE = 1
    uint8_t additive = 0;               // 0 or 255
    uint8_t unused = 0;
};
static_assert(sizeof(DrawVertex) == 24);

// An upright rectangle in the local units of a graphic; its upper side is moved to the right by lean x height.
struct CanvasQuad {
    Rect box, uv;
    float lean = 0;
    Color32 color;
};

enum class DrawStencil : uint8_t {
    Test,   // draw where the stencil equals `level` (with level 0: no test needed)
    Enter,  // no colour: where the stencil equals `level` and the alpha is above 0.001, raise it by one
    Leave,  // no colour: the same triangles, lower it again
};

struct DrawBatch {
    static constexpr int TEXTURES = 4;
    std::array<TexturePtr, TEXTURES> textures;  // filled from the front
    MaterialPtr material;                       // only one with a shader of its own; none = the canvas shader above
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
    DrawStencil stencil = DrawStencil::Test;
    uint8_t level = 0;
    bool clipped = false;
    Rect clip;  // canvas units, when `clipped`
};

struct DrawList {
    Vec2 size;  // of the canvas, in its units: the left lower corner is at -size / 2
    UnsetVector<DrawVertex> vertices;
    // One for each vertex, when some have other ones than `uv`: of the alpha texture, or what a batch's material makes
    // of it. Empty: they are all as `uv`.
    std::vector<Vec2> uv2;
    UnsetVector<uint32_t> indices;
    std::vector<DrawBatch> batches;
    uint64_t version = 0;  // another value = other content; upload only then
    void Clear() { vertices.clear(), uv2.clear(), indices.clear(), batches.clear(); }
};
