/*
 * Inverts affine maps and builds rotations from angles, both by columns as Matrix stores them.
 */
#include "engine/core/Math.h"

namespace engine {

bool Matrix::invert(Matrix& out) const {
    auto cross = [](Vec3 a, Vec3 b) {
        return Vec3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
    };
    auto dot = [](Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; };
    // The cross products, divided by the determinant, are the rows of the inverse. For a scale of
    // 2 the volume is 8 and yz.x is 4, which gives 0.5.
    Vec3 yz = cross(y, z), zx = cross(z, x), xy = cross(x, y);
    float volume = dot(x, yz);
    if (std::abs(volume) < 1e-12f) return false;
    float k = 1 / volume;
    Matrix m{{yz.x * k, zx.x * k, xy.x * k},
             {yz.y * k, zx.y * k, xy.y * k},
             {yz.z * k, zx.z * k, xy.z * k},
             {}};
    // Undoes the shift after the turn: the old origin must land on zero.
    m.origin = m.turn(origin) * -1;
    out = m;
    return true;
}

Matrix Matrix::fromEuler(Vec3 degrees) {
    auto turn = [](float angle) {
        float a = angle * kPi / 180;
        // Quarter turns come out exact: mirrored figures keep whole pixels.
        float s = std::sin(a), c = std::cos(a);
        // The cosine of 90 degrees comes out near -4e-8 in floats, for example.
        if (std::abs(s) < 1e-6f) s = 0;
        if (std::abs(c) < 1e-6f) c = 0;
        return Vec2{c, s};
    };
    Vec2 ax = turn(degrees.x), ay = turn(degrees.y), az = turn(degrees.z);
    Matrix rx{{1, 0, 0}, {0, ax.x, ax.y}, {0, -ax.y, ax.x}, {}};
    Matrix ry{{ay.x, 0, -ay.y}, {0, 1, 0}, {ay.y, 0, ay.x}, {}};
    Matrix rz{{az.x, az.y, 0}, {-az.y, az.x, 0}, {0, 0, 1}, {}};
    // The rightmost factor acts first.
    return ry * rx * rz;
}

}  // namespace engine
