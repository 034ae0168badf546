#include "engine/render/SolidMesh.h"

#include <algorithm>

#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr int SIDES = 10;
const Vec3 SUN{0.577f, 0.649f, 0.496f};  // where the light comes from
Vec3 Unit(Vec3 v) { return v / std::max(v.Length(), 1e-6f); }
Vec3 OnRing(int part, int of = SIDES) {
    const float turn = 6.2831853f * static_cast<float>(part) / static_cast<float>(of);
    return {std::cos(turn), std::sin(turn)};
}

// The words of one shape.
struct ShapeWords {
    std::vector<std::string> words;
    size_t next = 1;
    float Number() {
        const auto number = next < words.size() ? ParseFloat(words[next++]) : std::nullopt;
        if (!number) throw FormatError("a solid lacks a number: " + Join());
        return *number;
    }
    Vec3 Point() {
        const float x = Number(), y = Number(), z = Number();
        return {x, y, z};
    }
    Color Colour() {
        if (next >= words.size()) throw FormatError("a solid lacks a colour: " + Join());
        return ReadHexColor(words[next++]);
    }
    std::string Join() const {
        std::string all;
        for (auto& word : words) all += word + " ";
        return all;
    }
};
}  // namespace

Color ReadHexColor(const std::string& word) {
    const auto bytes = FromHex(std::string_view(word).substr(word.starts_with('#') ? 1 : 0));
    if (!bytes || bytes->size() != 3) throw FormatError("no colour: " + word);
    return Color32((*bytes)[0], (*bytes)[1], (*bytes)[2]);
}

void SolidMesh::Corner(Vec3 at, Vec3 normal, const Color& color) {
    const float light = 0.52f + 0.5f * std::max(Dot(normal, SUN), 0.0f);
    m_Mesh->m_Vertices.push_back(
        {at, Color{color.r * light, color.g * light, color.b * (light * 0.9f + 0.1f), 1}, {}, {}});
}
void SolidMesh::Square(size_t a, size_t b, size_t c, size_t d) {
    for (size_t i : {a, b, c, a, c, d}) m_Mesh->m_Indices.push_back(static_cast<uint16_t>(i));
}

void SolidMesh::Box(Vec3 middle, Vec3 size, const Color& color) {
    const Vec3 half = size / 2;
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.0f, 1.0f}) {
            const auto pick = [&](float along, float u, float v) {
                return axis == 0 ? Vec3(along, u, v) : axis == 1 ? Vec3(v, along, u) : Vec3(u, v, along);
            };
            const size_t first = m_Mesh->m_Vertices.size();
            for (Vec2 corner : {Vec2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
                Corner(middle + pick(side, corner.x, corner.y) * half, pick(side, 0, 0), color);
            Square(first, first + 1, first + 2, first + 3);
        }
}

void SolidMesh::Tube(Vec3 from, Vec3 to, float radius, float endRadius, const Color& color) {
    const Vec3 along = Unit(to - from), side = Unit(Cross(along, std::abs(along.y) < 0.9f ? Vec3(0, 1) : Vec3(1, 0))),
               other = Cross(along, side);
    const size_t first = m_Mesh->m_Vertices.size();
    for (int i = 0; i < SIDES; ++i) {
        const Vec3 ring = OnRing(i), out = side * ring.x + other * ring.y;
        Corner(from + out * radius, out, color), Corner(to + out * endRadius, out, color);
    }
    for (size_t i = 0; i < SIDES; ++i) {
        const size_t a = first + 2 * i, b = first + 2 * ((i + 1) % SIDES);
        Square(a, a + 1, b + 1, b);
    }
    Ball(from, radius, color), Ball(to, endRadius, color);
}

void SolidMesh::Ball(Vec3 middle, float radius, const Color& color) {
    constexpr size_t RINGS = 6;
    if (radius <= 0) return;
    const size_t first = m_Mesh->m_Vertices.size();
    for (int ring = 0; ring <= int(RINGS); ++ring)
        for (int i = 0; i < SIDES; ++i) {
            const Vec3 up = OnRing(ring, RINGS * 2), around = OnRing(i), out{around.x * up.y, up.x, around.y * up.y};
            Corner(middle + out * radius, out, color);
        }
    for (size_t ring = 0; ring < RINGS; ++ring)
        for (size_t i = 0; i < SIDES; ++i) {
            const size_t next = (i + 1) % SIDES, row = first + ring * SIDES;
            Square(row + i, row + next, row + SIDES + next, row + SIDES + i);
        }
}

void SolidMesh::Sheet(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Color& low, const Color& high) {
    const size_t first = m_Mesh->m_Vertices.size();
    for (auto& [at, color] : {std::pair{a, low}, {b, low}, {c, high}, {d, high}})
        m_Mesh->m_Vertices.push_back({at, color, {}, {}});
    Square(first, first + 1, first + 2, first + 3);
}

void SolidMesh::Read(const std::string& shapes) {
    for (auto& text : Split(shapes, ';')) {
        ShapeWords line{Split(text, ' ')};
        std::erase(line.words, "");
        if (line.words.empty()) continue;
        const std::string kind = line.words[0];
        const size_t first = m_Mesh->m_Vertices.size(), firstIndex = m_Mesh->m_Indices.size();
        if (kind == "box") {
            const Vec3 middle = line.Point(), size = line.Point();
            Box(middle, size, line.Colour());
        } else if (kind == "tube") {
            const Vec3 from = line.Point(), to = line.Point();
            const float radius = line.Number(), end = line.Number();
            Tube(from, to, radius, end, line.Colour());
        } else if (kind == "ball") {
            const Vec3 middle = line.Point();
            const float radius = line.Number();
            Ball(middle, radius, line.Colour());
        } else if (kind == "sheet") {
            const Vec3 a = line.Point(), b = line.Point(), c = line.Point(), d = line.Point();
            const Color low = line.Colour(), high = line.Colour();
            Sheet(a, b, c, d, low, high);
        } else {
            throw FormatError("a solid of no known kind: " + line.Join());
        }
        if (line.next == line.words.size()) continue;
        if (line.words[line.next++] != "row") throw FormatError("a solid has too many words: " + line.Join());
        const auto times = static_cast<size_t>(std::clamp(line.Number(), 1.0f, 1000.0f));
        const Vec3 further = line.Point();
        const size_t corners = m_Mesh->m_Vertices.size() - first, indices = m_Mesh->m_Indices.size() - firstIndex;
        for (size_t i = 1; i < times; ++i) {
            for (size_t j = 0; j < corners; ++j) {
                MeshVertex corner = m_Mesh->m_Vertices[first + j];
                corner.position += further * static_cast<float>(i);
                m_Mesh->m_Vertices.push_back(corner);
            }
            for (size_t j = 0; j < indices; ++j)
                m_Mesh->m_Indices.push_back(static_cast<uint16_t>(m_Mesh->m_Indices[firstIndex + j] + i * corners));
        }
    }
    if (m_Mesh->m_Vertices.size() > UINT16_MAX) throw FormatError("a solid has too many corners");
}

void SolidMesh::AddTo(SceneObject& object) const {
    object.Add<MeshRenderer>([&](MeshRenderer& shown) {
        shown.m_Mesh = m_Mesh;
        shown.m_SharedMaterials = {std::make_shared<Material>("Solid")};
    });
}
