#pragma once

#include "core/Color.h"

#include <cmath>
#include <cstdint>
#include <vector>

namespace Palvo {

// Of a channel of a colour as it is written down.
inline float ToLinear(float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); }

struct MeshVertex {
    float Position[3];
    float Normal[3];
    float Tint[4]; // linear; on the map, what has less alpha glows in the dark
};

struct MeshBounds {
    float Low[3] = {0, 0, 0};
    float High[3] = {0, 0, 0};
};

// Triangles with a colour at each corner. Left-handed, y up; seen from outside their corners run clockwise.
class Mesh {
public:
    std::vector<MeshVertex> Vertices;
    std::vector<uint32_t> Indices;

    MeshBounds Bounds() const;
};

} // namespace Palvo
