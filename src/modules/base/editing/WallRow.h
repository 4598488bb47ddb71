#pragma once

#include "core/Container.h"
#include "core/GridPosition.h"
#include "engine/scene/SceneRef.h"
#include "modules/base/contracts/IBaseBuildingController.h"

#include <vector>

namespace Palvo {

class EditArrowController;
class IBaseViewer;
class IUpgradeProvider;

// A straight row of walls that is selected, dragged and upgraded as one.
class WallRow final {
public:
    WallRow(IBaseViewer& baseViewer, EditArrowController& arrows, Lazy<IUpgradeProvider> upgrades)
        : _baseViewer(baseViewer), _arrows(arrows), _upgrades(std::move(upgrades)) {}

    bool IsSelected() const { return _walls.size() > 1; }
    std::vector<IBaseBuildingController*> Walls() const; // from its highest cell to its lowest

    // An edit begins or ends: the next row is the first of an edit again.
    void OnEditBegun();
    void OnEditEnded() { _isFirst = true; }

    bool IsHorizontal() const { return _isHorizontal; } // the current or the last one runs along x
    // The row through this wall along the one axis, or when that was shown already, along the other.
    void SelectNext(IBaseBuildingController& wall);
    // A wall without neighbours along this axis stays selected alone.
    void Select(IBaseBuildingController& wall, bool isHorizontal);
    void Unselect();

private:
    IBaseBuildingController* WallAt(GridPosition cell);

    IBaseViewer& _baseViewer;
    EditArrowController& _arrows;
    Lazy<IUpgradeProvider> _upgrades;
    std::vector<SceneRef<IBaseBuildingController>> _walls;
    bool _isHorizontal = false;
    bool _isFirst = true;
};

} // namespace Palvo
