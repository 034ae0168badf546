/*
 * Checks that rotations survive EulerDegrees and that matrices survive Split and Inverse. Results
 * are compared by where they carry points, because different angles or scales can describe the
 * same transform.
 */
#include "engine/base/Math.h"

#include <gtest/gtest.h>

namespace {
void ExpectNear(Vec3 a, Vec3 b) { EXPECT_NEAR((a - b).Length(), 0, 1e-4f) << a.x << ' ' << a.y << ' ' << a.z; }

TEST(Math, EulerTurnsAndComesBack) {
    ExpectNear(Quat::Euler({0, 0, 90}).Rotate({1, 0, 0}), {0, 1, 0});
    ExpectNear(Quat::Euler({0, 90, 0}).Rotate({0, 0, 1}), {1, 0, 0});
    // The last one has x at 90 degrees, where EulerDegrees takes its special branch.
    for (Vec3 e : {Vec3{10, 20, 30}, Vec3{-40, 200, 300}, Vec3{0, 180, 0}, Vec3{90, 30, 0}}) {
        Quat q = Quat::Euler(e), back = Quat::Euler(q.EulerDegrees());
        for (Vec3 v : {Vec3{1, 2, 3}, Vec3{-1, 0, 5}}) ExpectNear(q.Rotate(v), back.Rotate(v));
    }
}

TEST(Math, MatrixSplitsAndInverts) {
    Vec3 p, s, points[] = {{1, 2, 3}, {0, -4, 1}};
    Quat q;
    for (Vec3 scale : {Vec3{1, 2, 3}, Vec3{-1, 1, 1}, Vec3{2, -3, 1}}) {
        // With a plain scale, the last three reach the branches of Split for z, x and y.
        for (Vec3 e : {Vec3{10, 20, 30}, Vec3{0, 0, 180}, Vec3{180, 0, 0}, Vec3{0, 170, 0}}) {
            Matrix44 a = Matrix44::TRS({5, 6, 7}, Quat::Euler(e), scale);
            a.Split(p, q, s);
            Matrix44 b = Matrix44::TRS(p, q, s);
            for (Vec3 v : points) {
                ExpectNear(a.Point(v), b.Point(v));
                ExpectNear(a.Inverse().Point(a.Point(v)), v);
            }
        }
    }
    // An identity left in the result would have 1 here.
    EXPECT_EQ(Matrix44::Scale({0, 1, 1}).Inverse().m[3][3], 0);
}
}  // namespace
