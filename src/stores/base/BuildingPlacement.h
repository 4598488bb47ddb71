#pragma once

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/GridPosition.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

// Where buildings stand on a base, and may stand.
namespace Palvo {

using Mobile::Modules::Baseview::IBase;

// Whether no other building stands in the way. The borders of the base are the caller's affair.
bool CanPlaceBuilding(const IBase& base, const ParcelBuilding& buildingToCheck);
// The same for the new cells of a row of walls.
bool CanPlaceBuildings(const IBase& base, const std::set<std::string>& buildingIds,
                       const std::vector<GridPosition>& gridPositions);
// The cells of a straight row from end to end.
std::vector<GridPosition> GetGridPositionsFromStartAndEnd(GridPosition startGridPosition,
                                                          GridPosition endGridPosition);

Ref<ParcelBuilding> FindBuilding(const IBase& base, const std::string& buildingId); // or none
Ref<ParcelBuilding> FindBuilding(const IBase& base, ParcelBuildingTypeEnum type);   // the first, or none
// Where the server has a building, which the player may have moved already.
std::optional<GridPosition> CellOf(const IBase& base, const std::string& buildingId);
void RemoveBuilding(IBase& base, const std::string& buildingId);
// Enters the building under its cell, in place of its older self. A building that was entered there, but has
// since been moved on, is entered where it stands now.
void PlaceBuilding(IBase& base, const Ref<ParcelBuilding>& building);

} // namespace Palvo
