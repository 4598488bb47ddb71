#pragma once

#include "core/GridPosition.h"
#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class SceneObject;

// One building of the base view.
class IBaseBuildingController {
public:
    virtual ~IBaseBuildingController() = default;

    virtual Ref<Poco::ParcelBuilding> ParcelBuilding() = 0; // empty once it was removed
    virtual void SetParcelBuilding(const Ref<Poco::ParcelBuilding>& parcelBuilding) = 0; // sets it up anew
    virtual const std::vector<GridPosition>& OccupiedGridPositions() = 0;
    virtual Palvo::SceneObject& SceneObject() = 0;
    virtual bool IsSetup() = 0; // the model stands and is turned

    virtual void MoveBuilding(GridPosition newPosition, bool isValidPosition) = 0;
    virtual void RemoveBuilding() = 0;                    // from the scene
    virtual void SetRotation(int32_t rotationAmount) = 0; // degrees
    virtual void UpdateModel() = 0;                       // after a change of level, skin or state
    virtual void OnBuildingSelected() = 0;
    virtual void OnBuildingUnselected() = 0;
    virtual void OnMultiSelection() = 0; // as part of a row of walls
};

// A hut whose builder sleeps while there is nothing to build.
class IBuilderHutBuildingController {
public:
    virtual ~IBuilderHutBuildingController() = default;
    virtual void StartSleepAnimation() = 0;
    virtual void StopSleepAnimation() = 0;
};

} // namespace Palvo
