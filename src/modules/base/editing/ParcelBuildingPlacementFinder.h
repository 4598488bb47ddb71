#pragma once

#include "core/Owner.h"
#include "core/WorkerPool.h"
#include "modules/base/editing/IParcelBuildingPlacementFinder.h"

namespace Palvo {

class PromiseTimerRunner;

class ParcelBuildingPlacementFinder final : public IParcelBuildingPlacementFinder, private Owner {
public:
    ParcelBuildingPlacementFinder(IBaseViewer& baseViewer, PromiseTimerRunner& timers)
        : _baseViewer(baseViewer), _timers(timers) {}

    Promise<GridPosition> GetBuildingPosition(int32_t buildingSize, GridPosition wantedGridPos) override;
    Promise<GridPosition> GetWallPosition(int32_t buildingSize, GridPosition position) override;

private:
    IBaseViewer& _baseViewer;
    PromiseTimerRunner& _timers;
    WorkerPool _worker{1};
};

} // namespace Palvo
