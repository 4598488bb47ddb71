#pragma once

namespace Palvo {

// A place or a direction in the world: y points up, z forward.
struct Vector3 {
    float X = 0;
    float Y = 0;
    float Z = 0;

    bool operator==(const Vector3&) const = default;
    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
    friend Vector3 operator*(Vector3 a, float factor) { return {a.X * factor, a.Y * factor, a.Z * factor}; }
};

} // namespace Palvo
