#pragma once

#include "engine/models/Mesh.h"

#include <QVector3D>

#include <memory>

namespace Palvo {

// How badly a building is hit: whole, with a hole in its roof, with its front fallen, or no more than a heap.
enum class Damage { None, Hole, Ruin, Heap };

// What is left of a building.
struct Breakage {
    std::shared_ptr<const Mesh> Left;
    float Top; // of the middle: nothing that stood higher there stands any more

    // The mesh itself is cut, so no model needs a recipe for it. The side that faces the viewer, who stands
    // in this direction within the mesh's space, suffers most.
    static Breakage Of(const std::shared_ptr<const Mesh>& whole, Damage damage, const QVector3D& viewer);
};

} // namespace Palvo
