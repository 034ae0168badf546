#pragma once
#include <cmath>
#include <cstdint>
#include <cstring>

// World: x right, y up, z away from the camera; a positive turn about z carries x towards y. Angles are in degrees.

constexpr float DEGREES_TO_RADIANS = 0.01745329252f;

// Four numbers that are worked on at once.
using Float4 = float __attribute__((vector_size(16)));
inline Float4 Load4(const void* from) {
    Float4 v;
    std::memcpy(&v, from, sizeof v);
    return v;
}
inline void Store4(void* to, Float4 v) { std::memcpy(to, &v, sizeof v); }
inline Float4 Min(Float4 a, Float4 b) { return a < b ? a : b; }
inline Float4 Max(Float4 a, Float4 b) { return a > b ? a : b; }
inline Float4 Abs(Float4 v) { return Max(v, -v); }

struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    Vec2& operator*=(float f) { return *this = *this * f; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    Vec3() = default;
    constexpr Vec3(float ax, float ay, float az = 0) : x(ax), y(ay), z(az) {}
    constexpr Vec3(Vec2 v, float az = 0) : x(v.x), y(v.y), z(az) {}
    bool operator==(const Vec3&) const = default;
    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    Vec3& operator*=(float f) { return *this = *this * f; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec2 XY() const { return {x, y}; }
};
inline float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
// The four bytes r, g, b, a in this order, each clamped.
struct Color32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    Color32() = default;
    constexpr Color32(uint8_t ar, uint8_t ag, uint8_t ab, uint8_t aa = 255) : r(ar), g(ag), b(ab), a(aa) {}
    Color32(const Color& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
    operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    bool operator==(const Color32&) const = default;

private:
    static uint8_t Byte(float f) { return f >= 1 ? 255 : f > 0 ? static_cast<uint8_t>(f * 255.0f + 0.5f) : 0; }
};

// (x, y) is the lower left corner where y goes up, the upper left one where it goes down.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    bool Contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    Vec2 Position() const { return {x, y}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
};

// A rotation. Euler degrees turn about z first, then x, then y.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;
    static Quat Euler(Vec3 degrees);
    static Quat RotZ(float degrees) { return Euler({0, 0, degrees}); }
    Vec3 EulerDegrees() const;
    Quat operator*(const Quat& o) const {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
                w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Vec3 Rotate(Vec3 v) const {
        Vec3 axis{x, y, z}, t = Cross(axis, v) * 2.0f;
        return v + t * w + Cross(axis, t);
    }
};

// Column vectors: (a * b).Point(p) == a.Point(b.Point(p)). m[column][row], as OpenGL takes it.
struct Matrix44 {
    float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
    bool operator==(const Matrix44&) const = default;

    static Matrix44 Translate(Vec3 t);
    static Matrix44 Scale(Vec3 s);
    static Matrix44 Rotate(const Quat& q);
    static Matrix44 TRS(Vec3 position, const Quat& rotation, Vec3 scale);
    Matrix44 operator*(const Matrix44& o) const;
    Matrix44 Inverse() const;  // all zero when there is none
    Vec3 Point(Vec3 p) const {
        return {m[0][0] * p.x + m[1][0] * p.y + m[2][0] * p.z + m[3][0],
                m[0][1] * p.x + m[1][1] * p.y + m[2][1] * p.z + m[3][1],
                m[0][2] * p.x + m[1][2] * p.y + m[2][2] * p.z + m[3][2]};
    }
    Vec3 Direction(Vec3 d) const { return Point(d) - Position(); }
    // With the division that a perspective projection needs; w tells the side (<= 0 is behind the camera).
    Vec4 Project(Vec3 p) const {
        Vec3 r = Point(p);
        float w = m[0][3] * p.x + m[1][3] * p.y + m[2][3] * p.z + m[3][3];
        return w != 0 ? Vec4{r.x / w, r.y / w, r.z / w, w} : Vec4{r.x, r.y, r.z, w};
    }
    Vec3 Position() const { return {m[3][0], m[3][1], m[3][2]}; }
    // Takes apart what TRS put together (a skewed matrix gives the nearest).
    void Split(Vec3& position, Quat& rotation, Vec3& scale) const;
};

// t is held to 0..1.
inline float Lerp(float a, float b, float t) { return a + (b - a) * (t < 0 ? 0 : t > 1 ? 1 : t); }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return {Lerp(a.x, b.x, t), Lerp(a.y, b.y, t)}; }
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return {Lerp(a.x, b.x, t), Lerp(a.y, b.y, t), Lerp(a.z, b.z, t)}; }
inline Color Lerp(const Color& a, const Color& b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
