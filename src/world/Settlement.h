#pragma once

#include "core/GridPosition.h"
#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>
#include <set>
#include <vector>

namespace Palvo {

class IModels;

// What makes a place to live of the buildings of a base: paths from door to door and out to the edges of the
// land, and flowers, logs and barrels in the yards.
struct Settlement {
    struct Lot {
        ParcelBuildingTypeEnum Type;
        GridPosition Cell; // the lowest one
        int32_t Size;
        int32_t Rotation; // degrees
        bool operator==(const Lot&) const = default;
    };

    std::shared_ptr<const Mesh> Ground;
    std::set<GridPosition> Cells; // on which something lies or grows

    static Settlement Build(IModels& models, BuildingSkinEnum skin, const std::vector<Lot>& lots);
};

} // namespace Palvo
