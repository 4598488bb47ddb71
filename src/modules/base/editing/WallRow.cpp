#include "modules/base/editing/WallRow.h"

#include "api/records/base/ParcelBuilding.h"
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

IBaseBuildingController* WallRow::WallAt(GridPosition cell) {
    IBaseBuildingController* building = _baseViewer.TryGetBaseBuildingController(cell);
    const bool isWall =
        building && building->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Wall;
    return isWall ? building : nullptr;
}

void WallRow::SelectNext(IBaseBuildingController& wall) {
    const GridPosition cell = wall.ParcelBuilding()->GridPos();
    const bool isAlone = !WallAt(cell + GridPosition(1, 0)) && !WallAt(cell - GridPosition(1, 0));
    Select(wall, !_isHorizontal && !(_isFirst && isAlone));
}

void WallRow::Select(IBaseBuildingController& wall, bool isHorizontal) {
    Unselect();
    _isFirst = false;
    _isHorizontal = isHorizontal;
    const GridPosition step = isHorizontal ? GridPosition(1, 0) : GridPosition(0, 1);
    GridPosition cell = wall.ParcelBuilding()->GridPos();
    while (WallAt(cell + step)) cell = cell + step;
    for (; IBaseBuildingController* one = WallAt(cell); cell = cell - step) _walls.emplace_back(one);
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
                        isHorizontal);
}

} // namespace Palvo
