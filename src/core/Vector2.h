#pragma once

#include <cstddef>
#include <functional>

namespace Palvo {

// Two single-precision numbers: a tile's coordinates, or a point on the map.
struct Vector2 {
    float X = 0;
    float Y = 0;

    bool operator==(const Vector2&) const = default;
    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.X + b.X, a.Y + b.Y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.X - b.X, a.Y - b.Y}; }
    friend Vector2 operator*(Vector2 a, float factor) { return {a.X * factor, a.Y * factor}; }
};

} // namespace Palvo

template <> struct std::hash<Palvo::Vector2> {
    size_t operator()(const Palvo::Vector2& v) const noexcept {
        const std::hash<float> hash; // equal for 0 and -0, as the comparison is
        return hash(v.X) * 31 + hash(v.Y);
    }
};
