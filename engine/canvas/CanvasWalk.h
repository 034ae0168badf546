#pragma once
#include <span>

#include "engine/canvas/DrawList.h"
#include "engine/canvas/MeshBuilder.h"
#include "engine/scene/SceneObject.h"

class CanvasMask;
class Graphic;

// One way through the objects below a canvas, either to fill its draw list or to find what a touch hits.
struct CanvasWalk {
    static void Fill(SceneObject& canvas, Vec2 size, DrawList& list);
    static void FindHits(SceneObject& canvas, Vec2 point, std::vector<Graphic*>& hits);

private:
    using Slots = std::array<uint8_t, 4>;  // the last bytes of a vertex
    struct Clip {
        Rect box;  // canvas units
        bool clipped = false;
        uint8_t level = 0;
    };
    CanvasWalk(SceneObject& canvas, DrawList& list);
    void Visit(SceneObject& object);
    void Emit(Graphic& graphic, DrawStencil stencil);
    bool ClipTo(Graphic& graphic);
    bool JoinLast(const MaterialPtr& material, DrawStencil stencil, const MeshBuilder::Part& part);
    void AddQuads(std::span<const CanvasQuad> quads, const Matrix44& place, Slots slots);
    void AddTriangles(const MeshBuilder& mesh, const MeshBuilder::Place& start, const MeshBuilder::Place& end,
                      const Matrix44& place, Slots slots);
    void FillUv2();
    const Matrix44& Place(const SceneObject& object) {
        return m_Moved ? m_Place = m_ToCanvas * object.World() : object.World();
    }

    static Graphic* GraphicOf(const SceneObject& object);
    static CanvasMask* MaskOf(const SceneObject& object);
    static void Hit(SceneObject& object, const SceneObject* canvas, Vec2 point, std::vector<Graphic*>& hits);

    DrawList& m_List;
    SceneObject& m_Canvas;
    bool m_Moved = false;  // the canvas does not stand at the world's origin
    Matrix44 m_ToCanvas, m_Place;
    Clip m_Clip;
    int32_t m_Used = 0, m_Slot = 0, m_AlphaSlot = 0;  // of the last batch's textures
    const MaterialPtr m_None;
};
