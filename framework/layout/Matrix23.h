/*
 * Holds the 2 by 3 transform that views hand down as parentMat, with the setters, the product and
 * the point mapping for it. The setters build a whole new matrix and do not add to the old one;
 * transforms are combined with the product.
 */
#pragma once
#include <string>

#include "engine/base/Math.h"

// An affine transform of the plane: x' = _00 x + _01 y + _02, y' = _10 x + _11 y + _12.
struct Matrix23 {
    static constexpr int ROW_NUM = 2, COLUMN_NUM = 3;
    // A default matrix is all zero, not the identity: it sends every point to the origin until a
    // setter has run.
    float _00 = 0, _01 = 0, _02 = 0, _10 = 0, _11 = 0, _12 = 0;

    Matrix23() = default;
    // The diagonal stays 1 whatever the value, which goes to the other four elements. So
    // Matrix23(0) is the identity, and Identity relies on that.
    explicit constexpr Matrix23(float initValue)
        : _00(1), _01(initValue), _02(initValue), _10(initValue), _11(1), _12(initValue) {}
    constexpr Matrix23(float tx, float ty) : _00(1), _02(tx), _11(1), _12(ty) {}
    constexpr Matrix23(float m00, float m01, float m02, float m10, float m11, float m12)
        : _00(m00), _01(m01), _02(m02), _10(m10), _11(m11), _12(m12) {}
    // Compares the floats exactly, without a tolerance.
    bool operator==(const Matrix23&) const = default;

    // Each overwrites all six elements.
    void Identity() { *this = Matrix23(0); }
    void Translate(Vec3 posi) { *this = Matrix23(posi.x, posi.y); }
    void Translate(Vec2 posi) { *this = Matrix23(posi.x, posi.y); }
    void Translate(float tx, float ty) { *this = Matrix23(tx, ty); }
    void Rotate(float zrad) { TransRotScale(0, 0, zrad, {1, 1}); }
    void Scale(float sx, float sy) { *this = Matrix23(sx, 0, 0, 0, sy, 0); }
    void TransRot(Vec3 posi, float zrad) { TransRotScale(posi.x, posi.y, zrad, {1, 1}); }
    void TransRotScale(Vec2 trans, float zrad, Vec2 scale) { TransRotScale(trans.x, trans.y, zrad, scale); }
    // A point is scaled first, then turned by zrad radians, then moved. With scale {2, 1}, a
    // quarter turn and a move of (5, 0), the point (1, 0) becomes (2, 0), then (0, 2), then (5,
    // 2).
    void TransRotScale(float transX, float transY, float zrad, Vec2 scale) {
        float c = std::cos(zrad), s = std::sin(zrad);
        *this = Matrix23(c * scale.x, -s * scale.y, transX, s * scale.x, c * scale.y, transY);
    }
    // Scale comes before translation here, the reverse of TransRotScale. Both are Vec2, so swapped
    // arguments still compile.
    void TransScale(Vec2 scale, Vec2 trans) { TransScale(scale.x, scale.y, trans.x, trans.y); }
    void TransScale(float sx, float sy, float tx, float ty) { *this = Matrix23(sx, 0, tx, 0, sy, ty); }
    void Copy(const Matrix23& src) { *this = src; }

    // The right one is applied first.
    friend Matrix23 operator*(const Matrix23& l, const Matrix23& r) {
        // The right translation passes through the left matrix: scaling by 2 times moving by 3 in
        // x gives _02 = 0 + 2 * 3 = 6.
        return {l._00 * r._00 + l._01 * r._10, l._00 * r._01 + l._01 * r._11, l._02 + l._00 * r._02 + l._01 * r._12,
                l._10 * r._00 + l._11 * r._10, l._10 * r._01 + l._11 * r._11, l._12 + l._10 * r._02 + l._11 * r._12};
    }
    Matrix23 MultiplyMatrix(const Matrix23& other) const { return *this * other; }
    friend Vec2 operator*(const Matrix23& m, Vec2 pos) { return m.MultiplyVector(pos); }
    Vec2 MultiplyVector(Vec2 p) const { return {_00 * p.x + _01 * p.y + _02, _10 * p.x + _11 * p.y + _12}; }
    // The z of p takes no part in the result.
    Vec3 MultiplyVector(Vec3 p) const { return Vec3(MultiplyVector(p.XY())); }

    Matrix44 ToEngineMatrix() const;
    void ToEngineMatrix(Matrix44& mat) const { mat = ToEngineMatrix(); }
    std::string ToString() const;
};
