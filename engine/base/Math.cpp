/*
 * Builds rotations and 4x4 matrices and takes them apart again. Euler, EulerDegrees, TRS and Split
 * all rest on the same order of turns and on m[column][row], so a change of convention in one must
 * be made in the others too. Angles come in and go out in degrees, while the trigonometry between
 * works in radians.
 */
#include "engine/base/Math.h"

#include <algorithm>

Quat Quat::Euler(Vec3 degrees) {
    // A quaternion holds the sine and cosine of half the turn: 90 degrees about z give z = w =
    // 0.7071.
    Vec3 half = degrees * (DEGREES_TO_RADIANS / 2);
    Quat turnX{std::sin(half.x), 0, 0, std::cos(half.x)}, turnY{0, std::sin(half.y), 0, std::cos(half.y)};
    Quat turnZ{0, 0, std::sin(half.z), std::cos(half.z)};
    return turnY * turnX * turnZ;
}

Vec3 Quat::EulerDegrees() const {
    // The matrix of turnY * turnX * turnZ has -sin x at row 1, column 2.
    float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    Vec3 angles;
    // The hypot is the size of cos x, so atan2 stays exact near 90 degrees, where an arc sine
    // would lose digits. Before the wrap below, x lies in -90..90.
    angles.x = std::atan2(sinX, std::hypot(2 * (x * z + w * y), 1 - 2 * (x * x + y * y)));
    // With x at 90 or -90 the turns about y and z share one axis and can't be told apart. z stays
    // 0 and y takes both: (90, 30, 10) comes back as (90, 20, 0).
    if (std::abs(sinX) > 0.99999f) {
        angles.y = std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z));
    } else {
        angles.y = std::atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y));
        angles.z = std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
    }
    angles *= 1 / DEGREES_TO_RADIANS;
    for (float* a : {&angles.x, &angles.y, &angles.z})
        if (*a < 0) *a += 360;
    return angles;
}

Matrix44 Matrix44::Translate(Vec3 t) {
    Matrix44 r;
    r.m[3][0] = t.x, r.m[3][1] = t.y, r.m[3][2] = t.z;
    return r;
}

Matrix44 Matrix44::Scale(Vec3 s) {
    Matrix44 r;
    r.m[0][0] = s.x, r.m[1][1] = s.y, r.m[2][2] = s.z;
    return r;
}

Matrix44 Matrix44::Rotate(const Quat& q) { return TRS({}, q, {1, 1, 1}); }

Matrix44 Matrix44::TRS(Vec3 position, const Quat& q, Vec3 s) {
    Matrix44 r;
    // Each of the first three columns is a turned axis times its scale, so a point is scaled
    // first, then turned, then moved.
    r.m[0][0] = s.x * (1 - 2 * (q.y * q.y + q.z * q.z));
    r.m[0][1] = s.x * 2 * (q.x * q.y + q.w * q.z);
    r.m[0][2] = s.x * 2 * (q.x * q.z - q.w * q.y);
    r.m[1][0] = s.y * 2 * (q.x * q.y - q.w * q.z);
    r.m[1][1] = s.y * (1 - 2 * (q.x * q.x + q.z * q.z));
    r.m[1][2] = s.y * 2 * (q.y * q.z + q.w * q.x);
    r.m[2][0] = s.z * 2 * (q.x * q.z + q.w * q.y);
    r.m[2][1] = s.z * 2 * (q.y * q.z - q.w * q.x);
    r.m[2][2] = s.z * (1 - 2 * (q.x * q.x + q.y * q.y));
    r.m[3][0] = position.x, r.m[3][1] = position.y, r.m[3][2] = position.z;
    return r;
}

Matrix44 Matrix44::operator*(const Matrix44& o) const {
    Matrix44 r;
    for (int c = 0; c < 4; ++c)
        for (int i = 0; i < 4; ++i)
            r.m[c][i] = m[0][i] * o.m[c][0] + m[1][i] * o.m[c][1] + m[2][i] * o.m[c][2] + m[3][i] * o.m[c][3];
    return r;
}

Matrix44 Matrix44::Inverse() const {
    // Gauss-Jordan with the largest pivot.
    float a[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        // The left half takes the matrix row by row, hence the swapped indices; the right half
        // starts as the identity and ends as the inverse.
        for (int c = 0; c < 4; ++c) a[row][c] = m[c][row];
        a[row][4 + row] = 1;
    }
    Matrix44 r;
    for (int c = 0; c < 4; ++c) {
        int best = c;
        for (int row = c + 1; row < 4; ++row)
            if (std::abs(a[row][c]) > std::abs(a[best][c])) best = row;
        // If even the largest pivot is zero there is no inverse. r starts as the identity, so it
        // must be cleared.
        if (a[best][c] == 0) {
            for (auto& column : r.m) std::fill(column, column + 4, 0.0f);
            return r;
        }
        std::swap_ranges(a[c], a[c] + 8, a[best]);
        float pivot = a[c][c];
        for (float& f : a[c]) f /= pivot;
        for (int row = 0; row < 4; ++row) {
            float factor = a[row][c];
            if (row == c || factor == 0) continue;
            for (int i = 0; i < 8; ++i) a[row][i] -= factor * a[c][i];
        }
    }
    for (int row = 0; row < 4; ++row)
        for (int c = 0; c < 4; ++c) r.m[c][row] = a[row][4 + c];
    return r;
}

void Matrix44::Split(Vec3& position, Quat& rotation, Vec3& scale) const {
    position = Position();
    Vec3 axes[3];
    for (int c = 0; c < 3; ++c) axes[c] = {m[c][0], m[c][1], m[c][2]};
    scale = {axes[0].Length(), axes[1].Length(), axes[2].Length()};
    // Lengths lose the sign. A mirrored matrix shows only that an odd number of axes is flipped,
    // not which, so x takes the minus: scale (2, -3, 1) comes back as (-2, 3, 1) with a rotation
    // that makes up for it.
    if (Dot(Cross(axes[0], axes[1]), axes[2]) < 0) scale.x = -scale.x;
    float* factors[3] = {&scale.x, &scale.y, &scale.z};
    for (int c = 0; c < 3; ++c)
        if (*factors[c] != 0) axes[c] = axes[c] / *factors[c];
    float trace = axes[0].x + axes[1].y + axes[2].z;
    // The branches pick a component of the quaternion that is well away from zero to divide by. A
    // half turn about z has trace -1 and w = 0, so the first formula would divide by zero; the
    // last one gives s = 4 and z = 1.
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        rotation = {(axes[1].z - axes[2].y) / s, (axes[2].x - axes[0].z) / s, (axes[0].y - axes[1].x) / s, s / 4};
    } else if (axes[0].x > axes[1].y && axes[0].x > axes[2].z) {
        float s = std::sqrt(1 + axes[0].x - axes[1].y - axes[2].z) * 2;
        rotation = {s / 4, (axes[1].x + axes[0].y) / s, (axes[2].x + axes[0].z) / s, (axes[1].z - axes[2].y) / s};
    } else if (axes[1].y > axes[2].z) {
        float s = std::sqrt(1 + axes[1].y - axes[0].x - axes[2].z) * 2;
        rotation = {(axes[1].x + axes[0].y) / s, s / 4, (axes[2].y + axes[1].z) / s, (axes[2].x - axes[0].z) / s};
    } else {
        float s = std::sqrt(std::max(0.0f, 1 + axes[2].z - axes[0].x - axes[1].y)) * 2;
        if (s == 0)
            rotation = {};
        else
            rotation = {(axes[2].x + axes[0].z) / s, (axes[2].y + axes[1].z) / s, s / 4, (axes[0].y - axes[1].x) / s};
    }
}
