#pragma once
#include "engine/base/Error.h"
#include "engine/render/Mesh.h"

class SceneObject;

Color ReadHexColor(const std::string& word);  // "#d8452e"; raises FormatError

// Plain shapes put together; their colours hold the light. As a text, "; " between two:
//     box X Y Z  WIDTH HEIGHT DEPTH  #colour             by its middle
//     tube X Y Z  X Y Z  RADIUS RADIUS  #colour          from one end to the other
//     ball X Y Z  RADIUS  #colour
//     sheet X Y Z  X Y Z  X Y Z  X Y Z  #low #high       corners in turn, as bright as they are
// `row N X Y Z` behind one puts it there N times, each so much further.
class SolidMesh {
public:
    void Box(Vec3 middle, Vec3 size, const Color& color);
    void Tube(Vec3 from, Vec3 to, float radius, float endRadius, const Color& color);
    void Ball(Vec3 middle, float radius, const Color& color);
    void Sheet(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Color& low, const Color& high);
    void Read(const std::string& shapes);  // raises FormatError
    void AddTo(SceneObject& object) const;

private:
    void Corner(Vec3 at, Vec3 normal, const Color& color);
    void Square(size_t a, size_t b, size_t c, size_t d);
    MeshPtr m_Mesh = std::make_shared<Mesh>();
};
