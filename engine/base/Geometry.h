// Places and shapes. Units are design units, the origin is bottom-left, y goes up.
#pragma once

#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
    constexpr bool operator==(const Vec2&) const = default;
};

struct Size {
    float width = 0, height = 0;
    constexpr bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr float right() const { return x + width; }
    constexpr float top() const { return y + height; }
    // The edges belong to the rectangle.
    constexpr bool contains(Vec2 p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
    constexpr bool touches(const Rect& o) const {
        return x <= o.right() && o.x <= right() && y <= o.top() && o.y <= top();
    }
    constexpr bool operator==(const Rect&) const = default;
};

struct Colour {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr bool operator==(const Colour&) const = default;
};

// An affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    constexpr Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // First `inner`, then this.
    Transform operator*(const Transform& inner) const;
    // How much it enlarges areas; 0 when it flattens everything and has no inverse.
    constexpr float area() const { return a * d - b * c; }
    Transform inverse() const;         // the identity when it has none
    Rect box(const Rect& rect) const;  // the upright box around the mapped rectangle
};

}  // namespace engine
