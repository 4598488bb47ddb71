#pragma once

#include "core/GridPosition.h"
#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>
#include <set>
#include <vector>

namespace Palvo {

class IModels;

// The land that a base stands on, in two meshes because the ground need not cast shadows.
struct Land {
    static constexpr int Cells = 32; // along each side

    std::shared_ptr<const Mesh> Ground; // the platform, its pattern of cells, and the small things on it
    std::shared_ptr<const Mesh> Nature; // what stands around them

    static Land Build(IModels& models, BuildingSkinEnum skin);
    // What grows on it as long as there is little else: the nearer to the built cells, the less, and nothing
    // on cells that are taken. Around the fires of barbarians stand their tents.
    static std::shared_ptr<const Mesh> Wilderness(IModels& models, BuildingSkinEnum skin,
                                                  const std::vector<GridPosition>& built,
                                                  const std::set<GridPosition>& taken);
};

} // namespace Palvo
