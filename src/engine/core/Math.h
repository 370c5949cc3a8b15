#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// Small value types for places, sizes and colours. The y axis points up.
namespace engine {

constexpr float kPi = 3.14159265358979f;

struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
};
constexpr Vec2 operator+(Vec2 a, Vec2 b) {
    return {a.x + b.x, a.y + b.y};
}
constexpr Vec2 operator-(Vec2 a, Vec2 b) {
    return {a.x - b.x, a.y - b.y};
}
constexpr Vec2 operator*(Vec2 a, Vec2 b) {
    return {a.x * b.x, a.y * b.y};
}
constexpr Vec2 operator*(Vec2 a, float k) {
    return {a.x * k, a.y * k};
}
inline float length(Vec2 a) {
    return std::hypot(a.x, a.y);
}

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vec2 xy() const { return {x, y}; }
    bool operator==(const Vec3&) const = default;
};
constexpr Vec3 operator+(Vec3 a, Vec3 b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vec3 operator-(Vec3 a, Vec3 b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vec3 operator*(Vec3 a, float k) {
    return {a.x * k, a.y * k, a.z * k};
}

// A colour of four parts from 0 to 1, not premultiplied.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    constexpr Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Bytes r, g, b, a in memory order.
    uint32_t packed() const {
        auto byte = [](float v) {
            return static_cast<uint32_t>(std::clamp(v, 0.f, 1.f) * 255.f + 0.5f);
        };
        return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
    }
};
constexpr Color operator*(Color a, Color b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

template <class T>
constexpr T lerp(T a, T b, float t) {
    return a + (b - a) * t;
}
constexpr Color lerp(Color a, Color b, float t) {
    return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

// A rectangle by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    constexpr float right() const { return x + w; }
    constexpr float top() const { return y + h; }
    constexpr Vec2 center() const { return {x + w / 2, y + h / 2}; }
    constexpr Vec2 size() const { return {w, h}; }
    constexpr bool contains(Vec2 p) const {
        return p.x >= x && p.x < right() && p.y >= y && p.y < top();
    }
    bool operator==(const Rect&) const = default;
};
inline Rect intersection(const Rect& a, const Rect& b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.f, std::min(a.right(), b.right()) - x),
            std::max(0.f, std::min(a.top(), b.top()) - y)};
}

// Widths along the four edges: nine-slice borders, paddings.
struct Border {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Border&) const = default;
};

// An affine map of space, by columns: where x, y, z go, and the origin.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;
    bool operator==(const Matrix&) const = default;

    constexpr Vec3 apply(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    constexpr Vec2 apply(Vec2 p) const {
        return {x.x * p.x + y.x * p.y + origin.x, x.y * p.x + y.y * p.y + origin.y};
    }
    constexpr Vec3 turn(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    constexpr Matrix operator*(const Matrix& m) const {
        return {turn(m.x), turn(m.y), turn(m.z), apply(m.origin)};
    }
    // The map back; a flat one (scale 0) gives false and leaves out alone.
    bool invert(Matrix& out) const;
    // Euler angles in degrees, turned about z first, then x, then y.
    static Matrix fromEuler(Vec3 degrees);
};

}  // namespace engine
