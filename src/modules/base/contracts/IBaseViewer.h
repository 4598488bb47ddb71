#pragma once

#include "core/GridPosition.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Vector3.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IBaseBuildingController;
class SceneObject;

// Shows the base that the base provider holds.
class IBaseViewer {
public:
    virtual ~IBaseViewer() = default;
    using OutlineTable = OrderedMap<GridPosition, SceneObject*>;

    virtual Promise<> Initialize() = 0; // loads and shows the base; reports its progress
    virtual void Deinitialize() = 0;    // takes its buildings away

    virtual const OutlineTable* GridOutlines() = 0; // of the cells; none before the first base is shown
    virtual GridPosition MaxGridPosition() = 0;     // (36, 36), with the borders
    virtual int32_t GridBorderBuffer() = 0;         // 2 cells on each side that take no buildings
    // Those that have a building, in the order in which they were made.
    virtual std::vector<IBaseBuildingController*> BaseBuildingControllers() = 0;
    virtual SceneObject* Ground() = 0; // may be none; holds "BuildingParent" and "NodeGridParent"

    // Whether all these cells lie on the base and are free.
    virtual bool IsGridPositionsUsable(const std::vector<GridPosition>& gridPositions) = 0;
    // The building on a cell, or none.
    virtual IBaseBuildingController* TryGetBaseBuildingController(GridPosition gridPosition) = 0;
    virtual void AddBuilding(const Ref<ParcelBuilding>& parcelBuilding) = 0;
    virtual Vector3 WorldPosFromGridPos(GridPosition gridPosition) = 0;
    virtual GridPosition GridPosFromWorldPos(Vector3 worldPosition) = 0;
};

} // namespace Palvo
