#include "engine/base/Geometry.h"

#include <algorithm>

namespace {
constexpr float DEGREE = 0.017453292519943295f;
uint32_t Channel(float value) {
    return static_cast<uint32_t>(std::nearbyint(value > 0 ? std::min(value, 1.0f) * 255.0f : 0.0f));
}
}  // namespace

uint32_t Color::Packed() const { return Channel(r) | Channel(g) << 8 | Channel(b) << 16 | Channel(a) << 24; }

Rect Rect::Cut(const Rect& o) const {
    float left = std::max(x, o.x), bottom = std::max(y, o.y);
    return {left, bottom, std::max(std::min(Right(), o.Right()) - left, 0.0f),
            std::max(std::min(Top(), o.Top()) - bottom, 0.0f)};
}

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix out;
    for (int c = 0; c < 4; ++c)
        for (int r = 0; r < 4; ++r)
            out.m[c * 4 + r] =
                m[r] * o.m[c * 4] + m[4 + r] * o.m[c * 4 + 1] + m[8 + r] * o.m[c * 4 + 2] + m[12 + r] * o.m[c * 4 + 3];
    return out;
}

Vec3 Matrix::Scale() const {
    float x = Vec3(m[0], m[1], m[2]).Length(), y = Vec3(m[4], m[5], m[6]).Length();
    float z = Vec3(m[8], m[9], m[10]).Length();
    float turned =
        m[0] * (m[5] * m[10] - m[6] * m[9]) - m[4] * (m[1] * m[10] - m[2] * m[9]) + m[8] * (m[1] * m[6] - m[2] * m[5]);
    return {turned < 0 ? -x : x, y, z};
}

Vec3 Matrix::Rotation() const {
    Vec3 s = Scale();
    auto at = [&](int column, int row) {
        float scale = column == 0 ? s.x : column == 1 ? s.y : s.z;
        return scale == 0 ? (column == row ? 1.0f : 0.0f) : m[column * 4 + row] / scale;
    };
    float sinX = std::clamp(-at(2, 1), -1.0f, 1.0f);
    if (std::abs(sinX) > 0.99999f)  // looking straight up or down: z and y turn about one axis
        return {std::asin(sinX) / DEGREE, 0, std::atan2(-at(1, 0), at(0, 0)) / DEGREE};
    return {std::asin(sinX) / DEGREE, std::atan2(at(2, 0), at(2, 2)) / DEGREE, std::atan2(at(0, 1), at(1, 1)) / DEGREE};
}

Matrix Matrix::Inverse() const {
    // Cofactors of the upper 3 x 3.
    float c00 = m[5] * m[10] - m[6] * m[9], c01 = m[6] * m[8] - m[4] * m[10], c02 = m[4] * m[9] - m[5] * m[8];
    float determinant = m[0] * c00 + m[1] * c01 + m[2] * c02;
    if (determinant == 0) {
        Vec3 p = Position(), r = Rotation(), s = Scale();
        auto over = [](float v) { return v == 0 ? 0.0f : 1 / v; };
        Matrix turn = Placement({}, r, {1, 1, 1}), back;
        for (int c = 0; c < 3; ++c)
            for (int row = 0; row < 3; ++row) back.m[c * 4 + row] = turn.m[row * 4 + c];
        back = Placement({}, {}, {over(s.x), over(s.y), over(s.z)}) * back;
        Vec3 t = back.Direction(p);
        back.m[12] = -t.x, back.m[13] = -t.y, back.m[14] = -t.z;
        return back;
    }
    float f = 1 / determinant;
    Matrix out;
    out.m[0] = c00 * f, out.m[4] = c01 * f, out.m[8] = c02 * f;
    out.m[1] = (m[2] * m[9] - m[1] * m[10]) * f;
    out.m[5] = (m[0] * m[10] - m[2] * m[8]) * f;
    out.m[9] = (m[1] * m[8] - m[0] * m[9]) * f;
    out.m[2] = (m[1] * m[6] - m[2] * m[5]) * f;
    out.m[6] = (m[2] * m[4] - m[0] * m[6]) * f;
    out.m[10] = (m[0] * m[5] - m[1] * m[4]) * f;
    Vec3 t = out.Direction(Position());
    out.m[12] = -t.x, out.m[13] = -t.y, out.m[14] = -t.z;
    return out;
}

Matrix Matrix::Placement(Vec3 p, Vec3 rotation, Vec3 s) {
    Matrix out;
    float* m = out.m;
    m[12] = p.x, m[13] = p.y, m[14] = p.z;
    if (rotation == Vec3()) {
        m[0] = s.x, m[5] = s.y, m[10] = s.z;
        return out;
    }
    float sx = std::sin(rotation.x * DEGREE), cx = std::cos(rotation.x * DEGREE);
    float sy = std::sin(rotation.y * DEGREE), cy = std::cos(rotation.y * DEGREE);
    float sz = std::sin(rotation.z * DEGREE), cz = std::cos(rotation.z * DEGREE);
    m[0] = (cy * cz + sy * sx * sz) * s.x, m[1] = cx * sz * s.x, m[2] = (-sy * cz + cy * sx * sz) * s.x;
    m[4] = (-cy * sz + sy * sx * cz) * s.y, m[5] = cx * cz * s.y, m[6] = (sy * sz + cy * sx * cz) * s.y;
    m[8] = sy * cx * s.z, m[9] = -sx * s.z, m[10] = cy * cx * s.z;
    return out;
}

Matrix Matrix::Ortho(float left, float right, float bottom, float top, float near_, float far_) {
    Matrix out;
    out.m[0] = 2 / (right - left), out.m[5] = 2 / (top - bottom), out.m[10] = 2 / (far_ - near_);
    out.m[12] = -(right + left) / (right - left), out.m[13] = -(top + bottom) / (top - bottom);
    out.m[14] = -(far_ + near_) / (far_ - near_);
    return out;
}

Matrix Matrix::Perspective(float fieldOfViewDegrees, float aspect, float near_, float far_) {
    Matrix out;
    float f = 1 / std::tan(fieldOfViewDegrees * DEGREE / 2);
    out.m[0] = f / aspect, out.m[5] = f, out.m[10] = (far_ + near_) / (far_ - near_), out.m[11] = 1;
    out.m[14] = -2 * far_ * near_ / (far_ - near_), out.m[15] = 0;
    return out;
}
