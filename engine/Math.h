#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kRadians = kPi / 180.0f;  ///< degrees times this are radians

/// A point or direction. In the world and in all of the program's interfaces y goes up.
struct Vec2 {
    float x = 0, y = 0;

    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    Vec2& operator*=(float f) { return *this = *this * f; }
    bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    Vec2 Normalized() const { return Length() > 0 ? *this / Length() : Vec2{}; }
    /// Degrees against the clock from the x axis.
    float Angle() const { return std::atan2(y, x) / kRadians; }
    static Vec2 FromAngle(float degrees) { return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)}; }
};
inline Vec2 operator*(float f, Vec2 v) { return v * f; }
inline float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
inline bool IsFinite(Vec2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Colour&) const = default;
    Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
constexpr Colour kInk{0x24 / 255.0f, 0x1A / 255.0f, 0x3A / 255.0f, 1};  ///< of outlines and shadows

/// An upright rectangle by its lower left and upper right corner.
struct Bounds {
    Vec2 min, max;

    Vec2 Size() const { return max - min; }
    Vec2 Centre() const { return (min + max) * 0.5f; }
    bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    bool Overlaps(const Bounds& o) const {
        return min.x <= o.max.x && max.x >= o.min.x && min.y <= o.max.y && max.y >= o.min.y;
    }
    void Include(Vec2 p) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
};

/// Maps points of an object to those of its parent or of the world: x * p.x + y * p.y + origin.
struct Affine {
    Vec2 x{1, 0}, y{0, 1}, origin;

    bool operator==(const Affine&) const = default;
    static Affine Place(Vec2 position, float degrees, Vec2 scale) {
        Vec2 right = Vec2::FromAngle(degrees);
        return {right * scale.x, Vec2{-right.y, right.x} * scale.y, position};
    }
    Vec2 Direction(Vec2 d) const { return x * d.x + y * d.y; }
    Vec2 operator*(Vec2 p) const { return Direction(p) + origin; }
    Affine operator*(const Affine& o) const { return {Direction(o.x), Direction(o.y), *this * o.origin}; }
    float Determinant() const { return x.x * y.y - x.y * y.x; }
    /// The way back. What is squashed flat has none: there every point maps to the origin.
    Affine Inverse() const {
        float d = Determinant();
        if (d == 0) return {{0, 0}, {0, 0}, {0, 0}};
        Affine inverse{{y.y / d, -x.y / d}, {-y.x / d, x.x / d}, {}};
        inverse.origin = -inverse.Direction(origin);
        return inverse;
    }
};

inline float Clamp01(float f) { return std::clamp(f, 0.0f, 1.0f); }
template <class T>
T Lerp(T a, T b, float t) {
    return a + (b - a) * t;
}
inline int Lerp(int a, int b, float t) { return a + static_cast<int>(std::lround((b - a) * static_cast<double>(t))); }
inline Colour Lerp(Colour a, Colour b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
/// The way from one angle to the other in degrees, -180 to 180.
inline float AngleBetween(float from, float to) { return std::remainder(to - from, 360.0f); }

/// Rounds x.5 to the even neighbour, as texts and statistics do; std::lround rounds it away from zero.
inline int RoundHalfToEven(double value) { return static_cast<int>(std::nearbyint(value)); }

// A float may lie just beside the whole number that is meant: 50 * 1.2f above 60, 100 * 0.53f below 53.
inline float Beside(float value) { return std::min(std::abs(value) * 3e-7f, 0.25f); }
inline int RoundUp(float value) { return static_cast<int>(std::ceil(value - Beside(value))); }
inline int RoundDown(float value) { return static_cast<int>(std::floor(value + Beside(value))); }

}  // namespace engine
