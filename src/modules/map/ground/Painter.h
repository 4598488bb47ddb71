#pragma once

#include "core/Color.h"
#include "core/Vector2.h"
#include "core/Vector3.h"
#include "engine/models/Mesh.h"
#include "tiles/MapFeatures.h"

#include <cmath>
#include <cstdint>
#include <initializer_list>
#include <vector>

namespace Palvo {

inline float Length(const Vector2& v) { return std::hypot(v.X, v.Y); }
inline float Dot(const Vector2& a, const Vector2& b) { return a.X * b.X + a.Y * b.Y; }
inline float Cross(const Vector2& a, const Vector2& b) { return a.X * b.Y - a.Y * b.X; }

// The corners of a line alone, so that a straight street costs no more than two.
MapFeature::Line CornersOf(const MapFeature::Line& line);

// Adds faces of one colour. They are seen from above, and from outside, with their corners clockwise.
class Painter {
public:
    Painter(Mesh& mesh, const Color& tint)
        : _mesh(mesh), _tint{ToLinear(tint.R), ToLinear(tint.G), ToLinear(tint.B), tint.A} {}

    uint32_t Corner(const Vector2& at, float height, const Vector3& normal = {0, 1, 0});
    void Triangle(uint32_t a, uint32_t b, uint32_t c) {
        _mesh.Indices.insert(_mesh.Indices.end(), {a, b, c});
    }
    void Flat(std::initializer_list<Vector2> corners, float height);
    // From the left to the right of whoever stands before it. Its top may lean back, as a roof does.
    void Wall(const Vector2& left, const Vector2& right, float foot, float top) {
        Slope(left, right, left, right, foot, top);
    }
    void Slope(const Vector2& left, const Vector2& right, const Vector2& topLeft, const Vector2& topRight,
               float foot, float top);
    // What outlines surround; holes are what they surround a second time.
    void Area(const std::vector<MapFeature::Line>& outlines, float height);

private:
    Mesh& _mesh;
    float _tint[4];
};

} // namespace Palvo
