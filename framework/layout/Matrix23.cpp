/*
 * Converts the plane transform for the engine and for text output.
 */
#include "framework/layout/Matrix23.h"

#include "engine/base/Number.h"

Matrix44 Matrix23::ToEngineMatrix() const {
    Matrix44 out;
    // Row and column swap places: the x translation _02 lands in m[3][0], the y translation _12 in
    // m[3][1].
    out.m[0][0] = _00, out.m[1][0] = _01, out.m[3][0] = _02;
    out.m[0][1] = _10, out.m[1][1] = _11, out.m[3][1] = _12;
    return out;
}

std::string Matrix23::ToString() const {
    return "{ " + ToText(_00) + ", " + ToText(_01) + ", " + ToText(_02) + " },\n{ " + ToText(_10) + ", " + ToText(_11) +
           ", " + ToText(_12) + " }";
}
