#include "modules/base/editing/WallRow.h"

#include "api/records/ParcelBuilding.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/editing/handles/EditArrowController.h"

namespace Palvo {

std::vector<IBaseBuildingController*> WallRow::Walls() const {
    std::vector<IBaseBuildingController*> walls;
    for (const SceneRef<IBaseBuildingController>& wall : _walls)
        if (wall && wall->ParcelBuilding()) walls.push_back(wall.Get());
    return walls;
}

void WallRow::OnEditBegun() {
    if (_isFirst) _isHorizontal = false;
}

void WallRow::Unselect() {
    if (IsSelected()) _arrows.Hide();
    for (IBaseBuildingController* wall : Walls()) wall->OnBuildingUnselected();
    _walls.clear();
}

void WallRow::SelectNext(IBaseBuildingController& wall) {
    Unselect();
    const GridPosition from = wall.ParcelBuilding()->GridPos();
    _isHorizontal = !_isHorizontal;
    Collect(from, _isHorizontal ? GridPosition(1, 0) : GridPosition(0, 1));
    if (_isHorizontal && std::exchange(_isFirst, false) && !IsSelected()) {
        _isHorizontal = false;
        Collect(from, {0, 1});
    }
    if (!IsSelected()) {
        _walls.clear();
        return wall.OnBuildingSelected();
    }
    std::vector<Ref<ParcelBuilding>> buildings;
    for (IBaseBuildingController* one : Walls()) {
        one->OnMultiSelection();
        buildings.push_back(one->ParcelBuilding());
    }
    _upgrades->Setup(buildings);
    _arrows.SurroundRow(_walls.front()->SceneObject(), _walls.back()->SceneObject(), _walls.size(),
                        _isHorizontal);
}

void WallRow::Collect(GridPosition from, GridPosition step) {
    const auto wallAt = [this](GridPosition cell) -> IBaseBuildingController* {
        IBaseBuildingController* building = _baseViewer.TryGetBaseBuildingController(cell);
        const bool isWall =
            building && building->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Wall;
        return isWall ? building : nullptr;
    };
    _walls.clear();
    GridPosition cell = from;
    while (wallAt(cell + step)) cell = cell + step;
    for (; IBaseBuildingController* wall = wallAt(cell); cell = cell - step) _walls.emplace_back(wall);
}

} // namespace Palvo
