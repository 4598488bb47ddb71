#pragma once

#include "core/GridPosition.h"
#include "core/Promise.h"

#include <cstdint>

namespace Palvo {

class IBaseViewer;

// Finds room for new buildings.
class IParcelBuildingPlacementFinder {
public:
    virtual ~IParcelBuildingPlacementFinder() = default;
    // The lowest cell of the free square that is nearest to the wanted cell. Rejected if there is none.
    virtual Promise<GridPosition> GetBuildingPosition(int32_t buildingSize, GridPosition wantedGridPos) = 0;
    // Where the wall that stands at the position goes on.
    virtual Promise<GridPosition> GetWallPosition(int32_t buildingSize, GridPosition position) = 0;
};

// Whether buildings may stand on a cell, free or not: the border takes none.
bool IsInPlacementArea(IBaseViewer& baseViewer, GridPosition cell);

} // namespace Palvo
