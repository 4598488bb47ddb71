/*
 * Holds one building between calls: it is null at first, replaced by each SetBuildingToUpgrade and
 * dropped by ResetUpgradingBuildings.
 */
#pragma once

#include "core/Errors.h"
#include "modules/base/contracts/IUpgradeProvider.h"

namespace Palvo {

// Remembers the chosen building, and has no screen to show it on.
class ChosenBuilding final : public IUpgradeProvider {
public:
    Ref<ParcelBuilding> BuildingToUpgrade() override { return _building; }
    void SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) override { _building = building; }
    void UpgradeBuilding() override {}
    void Setup() override {}
    // Rejected rather than resolved, so that a caller waiting for the screen does not go on as if
    // it had opened.
    Promise<> Setup(const std::vector<Ref<ParcelBuilding>>&) override {
        return Promise<>::Rejected(Error("There is no screen"));
    }
    void SetupBuildingToUpgrade() override {}
    void StartUpgradeOnPreviousBuilding() override {}
    void ResetUpgradingBuildings() override { _building = nullptr; }

private:
    Ref<ParcelBuilding> _building;
};

} // namespace Palvo
