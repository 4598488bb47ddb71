#pragma once

#include "core/GridPosition.h"
#include "engine/models/Mesh.h"

#include <memory>
#include <set>

namespace Palvo {

// A light on the ground where troops may begin: on all cells of a square but the closed ones, brighter along
// these and fading at the outer edge. A cell's middle lies at its place in the grid; the mesh measures in
// units of the scene.
std::shared_ptr<const Mesh> LightOn(GridPosition first, int32_t side, const std::set<GridPosition>& closed);

} // namespace Palvo
