#pragma once

#include "core/Color.h"

#include <QByteArray>

#include <cmath>
#include <cstdint>
#include <memory>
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

// The corners and triangles of a mesh as the renderer reads them.
struct PackedMesh {
    QByteArray Vertices, Indices;
    MeshBounds Bounds;
};

// Triangles with a colour at each corner. Left-handed, y up; seen from outside their corners run clockwise.
class Mesh {
public:
    std::vector<MeshVertex> Vertices;
    std::vector<uint32_t> Indices;
    // In place of both, when nobody but the renderer reads them: then they are held once.
    std::shared_ptr<const PackedMesh> Packed;
    // In its place where it is small on the screen, upright, and seen from above; or none.
    std::shared_ptr<const Mesh> WhenSmall;

    MeshBounds Bounds() const;
    // Removes what nobody sees who looks down on it, as far as it stands upright.
    void RemoveUnderside();
    size_t TriangleCount() const {
        return Packed ? size_t(Packed->Indices.size()) / (3 * sizeof(uint32_t)) : Indices.size() / 3;
    }
};

} // namespace Palvo
