/*
 * Keeps one wall post in step with the WallCreator that draws its joins. UpdateModel makes that
 * creator on first use, hands it level and skin, lets it work out its own pieces and then signals
 * the cell so that walls beside it work out theirs. A move signals both the cell left and the cell
 * reached. Selection is passed on so that the pieces pulse with the post.
 */
#include "modules/base/buildings/walls/WallController.h"

#include "engine/render/MeshRenderer.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/walls/WallCreator.h"
#include "modules/base/contracts/BaseViewSignals.h"

#include <algorithm>

namespace Palvo {

WallController::WallController(const Ref<Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services,
                               RecalculateWallsSignal& recalculateWallsSignal)
    : DefaultBaseBuildingController(parcelBuilding, services),
      _recalculateWallsSignal(recalculateWallsSignal) {
    WallController::SetupOccupiedPositions();
}

void WallController::SetupOccupiedPositions() { Occupy(1); }

// Never below 1: a record at level 0 shows as 1, one at level 3 as 3.
int32_t WallController::ShownLevel() const { return std::max(1, int32_t(Record().BuildingLevel)); }

// The record is checked only after UpdateModel, because the lines below read it.
void WallController::Setup() {
    UpdateModel();
    if (!ParcelBuilding()) return;
    SetInitialRotation();
    PlaceOnGrid(Record().GridPos());
    SetupOccupiedPositions();
}

void WallController::UpdateModel() {
    DefaultBaseBuildingController::UpdateModel();
    if (!ParcelBuilding()) return;
    if (auto* look = Model() ? Model()->Find<MeshRenderer>() : nullptr) look->SetOneOfMany();
    const GridPosition cell = Record().GridPos();
    if (!_wallCreator) {
        _wallCreator = Object().AddChild("WallCreator").Add<WallCreator>(_services.Services, cell);
        _wallCreator->Object().SetLayer(Object().Layer());
    }
    // The look comes first, because the level decides which of two neighbours draws, and a changed
    // look throws the old pieces away.
    _wallCreator->SetLook(ShownLevel(), Record().ParcelBuildingSkin);
    _wallCreator->RecalculateSelfWalls(cell);
    _wallsRecalculated = true;
    // Fired last, so that neighbours read the new level and the finished list of pieces. The own
    // creator hears it too and keeps what it has just drawn.
    _recalculateWallsSignal.Fire(cell);
}

void WallController::MoveBuilding(GridPosition newPosition, bool isValidPosition) {
    if (!ParcelBuilding()) return;
    // Read before the base class moves the building, since the cell left behind must be signalled
    // as well.
    const GridPosition before = Record().GridPos();
    DefaultBaseBuildingController::MoveBuilding(newPosition, isValidPosition);
    // The creator changes cells before the signals, as neighbours look walls up by cell while they
    // handle them.
    if (_wallCreator) _wallCreator->MoveTo(Record().GridPos());
    SelectConnectors();
    _recalculateWallsSignal.Fire(before);
    _recalculateWallsSignal.Fire(newPosition);
}

void WallController::OnBuildingSelected() {
    DefaultBaseBuildingController::OnBuildingSelected();
    SelectConnectors();
}

void WallController::OnMultiSelection() {
    _isMultiSelected = true;
    DefaultBaseBuildingController::OnMultiSelection();
    SelectConnectors();
}

void WallController::SelectConnectors() {
    // Null tells the pieces to stop pulsing.
    if (_wallCreator) _wallCreator->SetSelected(Selection().IsOn() ? Selection().Pulse() : nullptr);
}

void WallController::OnBuildingUnselected() {
    _isMultiSelected = false;
    if (_wallCreator) _wallCreator->SetSelected(nullptr);
    DefaultBaseBuildingController::OnBuildingUnselected();
}

} // namespace Palvo
