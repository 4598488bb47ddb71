#include "modules/base/editing/ParcelBuildingPlacementFinder.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Background.h"
#include "core/Errors.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"

#include <algorithm>
#include <optional>
#include <unordered_set>

namespace Palvo {
namespace {

using Cells = std::unordered_set<GridPosition>;

bool IsSquareFree(const Cells& free, GridPosition corner, int32_t size) {
    for (int32_t x = 0; x < size; ++x)
        for (int32_t y = 0; y < size; ++y)
            if (!free.contains(corner + GridPosition(x, y))) return false;
    return true;
}

GridPosition FindSquare(std::vector<GridPosition> free, int32_t size, GridPosition wanted) {
    const auto distance = [wanted](GridPosition cell) {
        const double x = double(cell.X) - wanted.X, y = double(cell.Y) - wanted.Y;
        return x * x + y * y;
    };
    std::stable_sort(free.begin(), free.end(),
                     [&](GridPosition left, GridPosition right) { return distance(left) < distance(right); });
    const Cells all(free.begin(), free.end());
    for (const GridPosition corner : free)
        if (IsSquareFree(all, corner, size)) return corner;
    throw Error("No space left!");
}

} // namespace

bool IsInPlacementArea(IBaseViewer& baseViewer, GridPosition cell) {
    const GridPosition end = baseViewer.MaxGridPosition();
    const int32_t borders = 2 * baseViewer.GridBorderBuffer();
    return cell.X >= 0 && cell.Y >= 0 && cell.X < end.X - borders && cell.Y < end.Y - borders;
}

Promise<GridPosition> ParcelBuildingPlacementFinder::GetBuildingPosition(int32_t buildingSize,
                                                                         GridPosition wantedGridPos) {
    Cells occupied;
    for (IBaseBuildingController* building : _baseViewer.BaseBuildingControllers())
        occupied.insert(building->OccupiedGridPositions().begin(), building->OccupiedGridPositions().end());
    std::vector<GridPosition> free;
    if (const IBaseViewer::OutlineTable* outlines = _baseViewer.GridOutlines())
        for (const auto& [cell, outline] : *outlines)
            if (!occupied.contains(cell) && IsInPlacementArea(_baseViewer, cell)) free.push_back(cell);

    return InBackground(_worker, _timers, this, [free, buildingSize, wantedGridPos] {
        return FindSquare(free, buildingSize, wantedGridPos);
    });
}

Promise<GridPosition> ParcelBuildingPlacementFinder::GetWallPosition(int32_t buildingSize,
                                                                     GridPosition position) {
    const auto at = [this](GridPosition cell) { return _baseViewer.TryGetBaseBuildingController(cell); };
    const auto isWall = [](IBaseBuildingController* building) {
        return building && building->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Wall;
    };
    const GridPosition above = position + GridPosition(0, 1), below = position - GridPosition(0, 1);
    const GridPosition right = position + GridPosition(1, 0), left = position - GridPosition(1, 0);

    std::optional<GridPosition> next;
    if (isWall(at(above)) && !at(below))
        next = below;
    else if (isWall(at(below)) && !at(above))
        next = above;
    if (next && IsInPlacementArea(_baseViewer, *next) && _baseViewer.IsGridPositionsUsable({*next}))
        return Promise<GridPosition>::Resolved(*next);
    for (const GridPosition neighbour : {right, left, above, below})
        if (!at(neighbour) && IsInPlacementArea(_baseViewer, neighbour))
            return Promise<GridPosition>::Resolved(neighbour);
    return GetBuildingPosition(buildingSize, position);
}

} // namespace Palvo
