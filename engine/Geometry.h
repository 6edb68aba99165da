#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>

// Places and sizes in points. The origin is at the lower left, y grows upwards, and positive
// degrees turn clockwise.
namespace engine {

struct Vec
{
    float x = 0;
    float y = 0;

    friend Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec operator*(Vec a, float factor) { return {a.x * factor, a.y * factor}; }
    Vec& operator+=(Vec other) { return *this = *this + other; }
    bool operator==(const Vec&) const = default;
    float length() const { return std::hypot(x, y); }
};

struct Size
{
    float width = 0;
    float height = 0;

    bool operator==(const Size&) const = default;
};

struct Rect
{
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    bool operator==(const Rect&) const = default;
    bool contains(Vec point) const
    {
        return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;
    }
};

// Of two shares that count from 0 to 255.
inline std::uint8_t product(int a, int b)
{
    return static_cast<std::uint8_t>((a * b + 127) / 255);
}

struct Color
{
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;

    bool operator==(const Color&) const = default;
    // A colour in the light of another one: white changes nothing.
    friend Color operator*(Color a, Color b)
    {
        return {product(a.r, b.r), product(a.g, b.g), product(a.b, b.b)};
    }
};

inline constexpr Color kWhite{};
inline constexpr Color kBlack{0, 0, 0};

inline float radians(float degrees)
{
    return degrees * std::numbers::pi_v<float> / 180;
}

// An affine transformation: where a point of one space lies in another.
struct Transform
{
    float a = 1, b = 0;  // where the x axis points
    float c = 0, d = 1;  // where the y axis points
    float x = 0, y = 0;

    // First stretched, then turned clockwise.
    static Transform turned(float degrees, Vec scale)
    {
        if (degrees == 0) return {scale.x, 0, 0, scale.y, 0, 0};
        const float cosine = std::cos(radians(degrees));
        const float sine = std::sin(radians(degrees));
        return {scale.x * cosine, -scale.x * sine, scale.y * sine, scale.y * cosine, 0, 0};
    }

    Vec operator()(Vec p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }

    // First `inner`, then `outer`.
    friend Transform operator*(const Transform& outer, const Transform& inner)
    {
        const Vec origin = outer({inner.x, inner.y});
        return {outer.a * inner.a + outer.c * inner.b,
                outer.b * inner.a + outer.d * inner.b,
                outer.a * inner.c + outer.c * inner.d,
                outer.b * inner.c + outer.d * inner.d,
                origin.x,
                origin.y};
    }

    float area() const { return a * d - b * c; }
    bool isFlat() const { return area() == 0; }

    // The inverse transformation. A flattened space has none: every point then maps to the origin.
    Transform inverse() const
    {
        if (isFlat()) return {0, 0, 0, 0, 0, 0};
        const float area = this->area();
        const Transform turned{d / area, -b / area, -c / area, a / area, 0, 0};
        const Vec origin = turned({x, y});
        return {turned.a, turned.b, turned.c, turned.d, -origin.x, -origin.y};
    }

    // The upright box around a transformed rectangle.
    Rect box(Rect r) const
    {
        const Vec p = (*this)({r.x, r.y});
        const float left = std::fmin(0, a * r.width) + std::fmin(0, c * r.height);
        const float right = std::fmax(0, a * r.width) + std::fmax(0, c * r.height);
        const float bottom = std::fmin(0, b * r.width) + std::fmin(0, d * r.height);
        const float top = std::fmax(0, b * r.width) + std::fmax(0, d * r.height);
        return {p.x + left, p.y + bottom, right - left, top - bottom};
    }
};

}  // namespace engine
