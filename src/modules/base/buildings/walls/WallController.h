/*
 * Declares the controller of a single wall post, which adds joining and shared selection effects
 * to the default building. It holds a reference to the signal, which must outlive it, and refers
 * to a creator that is empty until the first UpdateModel.
 */
#pragma once

#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo {

class WallCreator;
struct RecalculateWallsSignal;

// One post of a wall. What joins it to its neighbours is the work of its WallCreator.
class WallController final : public DefaultBaseBuildingController {
public:
    WallController(const Ref<Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services,
                   RecalculateWallsSignal& recalculateWallsSignal);

    bool IsMultiSelected() const { return _isMultiSelected; }

    // Needs both a pass through UpdateModel that reached the creator and a rotation, which Setup
    // gives afterwards.
    bool IsSetup() override { return _wallsRecalculated && HasRotation(); }
    void MoveBuilding(GridPosition newPosition, bool isValidPosition) override;
    void UpdateModel() override;
    void OnBuildingSelected() override;
    void OnMultiSelection() override;
    void OnBuildingUnselected() override;

protected:
    void Setup() override;
    void SetupOccupiedPositions() override;
    int32_t ShownLevel() const override;
    bool IsConstructionShown() const override { return false; }
    bool IsRemovedWithoutType() const override { return true; }
    void BeforeModelIsReplaced() override { Construction().PlayCompletion(); }

private:
    void SelectConnectors();

    RecalculateWallsSignal& _recalculateWallsSignal;
    SceneRef<WallCreator> _wallCreator;
    // Set once by UpdateModel and not cleared again, so later moves leave the wall set up.
    bool _wallsRecalculated = false;
    bool _isMultiSelected = false;
};

} // namespace Palvo
