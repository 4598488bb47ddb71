#include "stores/base/BuildingPlacement.h"

#include <algorithm>

namespace Palvo {
namespace {

bool Overlap(GridPosition a, uint32_t sizeA, GridPosition b, uint32_t sizeB) {
    const GridPosition way = b - a;
    return way.X < int32_t(sizeA) && -way.X < int32_t(sizeB) && way.Y < int32_t(sizeA) &&
           -way.Y < int32_t(sizeB);
}

} // namespace

bool CanPlaceBuilding(const IBase& base, const ParcelBuilding& buildingToCheck) {
    return std::ranges::none_of(base.ParcelBuildings, [&](const auto& entry) {
        const ParcelBuilding& other = *entry.second;
        return other.BaseBuildingId != buildingToCheck.BaseBuildingId &&
               Overlap(buildingToCheck.GridPos(), buildingToCheck.BuildingSize, other.GridPos(),
                       other.BuildingSize);
    });
}

bool CanPlaceBuildings(const IBase& base, const std::set<std::string>& buildingIds,
                       const std::vector<GridPosition>& gridPositions) {
    return std::ranges::none_of(base.ParcelBuildings, [&](const auto& entry) {
        const ParcelBuilding& other = *entry.second;
        return !buildingIds.contains(other.BuildingId) &&
               std::ranges::any_of(gridPositions, [&](GridPosition cell) {
                   return Overlap(cell, 1, other.GridPos(), other.BuildingSize);
               });
    });
}

std::vector<GridPosition> GetGridPositionsFromStartAndEnd(GridPosition startGridPosition,
                                                          GridPosition endGridPosition) {
    std::vector<GridPosition> cells = {startGridPosition};
    while (cells.back() != endGridPosition)
        cells.push_back(GridPosition::MoveTowards(cells.back(), endGridPosition, 1));
    return cells;
}

Ref<ParcelBuilding> FindBuilding(const IBase& base, ParcelBuildingTypeEnum type) {
    for (const auto& [cell, building] : base.ParcelBuildings)
        if (building->ParcelBuildingType == type) return building;
    return nullptr;
}

Ref<ParcelBuilding> FindBuilding(const IBase& base, const std::string& buildingId) {
    for (const auto& [cell, building] : base.ParcelBuildings)
        if (building->BuildingId == buildingId) return building;
    return nullptr;
}

std::optional<GridPosition> CellOf(const IBase& base, const std::string& buildingId) {
    for (const auto& [cell, building] : base.ParcelBuildings)
        if (building->BuildingId == buildingId) return cell;
    return std::nullopt;
}

void RemoveBuilding(IBase& base, const std::string& buildingId) {
    for (const auto& [cell, building] : base.ParcelBuildings) {
        if (building->BuildingId != buildingId) continue;
        base.ParcelBuildings.Remove(Vector2(cell));
        return;
    }
}

void PlaceBuilding(IBase& base, const Ref<ParcelBuilding>& building) {
    RemoveBuilding(base, building->BuildingId);
    const Vector2 cell = building->GridPos();
    const Ref<ParcelBuilding>* entered = base.ParcelBuildings.Find(cell);
    const Ref<ParcelBuilding> displaced = entered ? *entered : nullptr;
    base.ParcelBuildings.Remove(cell);
    base.ParcelBuildings.Add(cell, building); // as the last one
    if (displaced && !(displaced->GridPos() == cell)) PlaceBuilding(base, displaced);
}

} // namespace Palvo
