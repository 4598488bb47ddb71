/*
 * Declares a base provider whose base exists in memory only. InitializeBase fills _loadedBase, and
 * calls to update, activate or upgrade buildings ignore their arguments and answer with that same
 * base through Camp(). UpdateBuildingInfo returns the caller's building instead, and the two calls
 * that would add something are rejected.
 */
#pragma once

#include "api/records/base/ParcelBuilding.h"
#include "stores/base/IBaseProvider.h"

#include <string>

namespace Palvo {

class IBuildingTypeProvider;

// The camp that a new player attacks first. The server knows nothing of it.
class TutorialBarbarianBaseProvider final : public IBaseProvider {
public:
    explicit TutorialBarbarianBaseProvider(IBuildingTypeProvider& buildingTypeProvider)
        : _buildingTypeProvider(buildingTypeProvider) {}

    // Null until InitializeBase has run.
    Ref<IBase> LoadedBase() override { return _loadedBase; }
    Ref<BaseInfo> LoadedBaseInfo() override;
    Promise<Ref<IBase>> InitializeBase() override;

    // These are accepted and change nothing.
    Promise<Ref<IBase>> UpdateBuilding(const Ref<ParcelBuilding>&, GridPosition) override { return Camp(); }
    Promise<Ref<IBase>> UpdateBuildings(const Buildings&, GridPosition, GridPosition) override {
        return Camp();
    }
    // Reads the place from the building itself, without looking it up in the camp, so it also
    // answers for a building that the camp does not hold.
    GridPosition PlaceOf(const ParcelBuilding& building) override { return building.GridPos(); }
    Promise<Ref<IBase>> ActivateBuilding(const Ref<ParcelBuilding>&) override { return Camp(); }
    Promise<Ref<IBase>> UpgradeBuilding(const Ref<ParcelBuilding>&) override { return Camp(); }
    Promise<Ref<IBase>> UpgradeBuildings(const Buildings&, const std::vector<Resource>&) override {
        return Camp();
    }
    Promise<Ref<IBase>> EnableSpecialDefense(const Ref<ParcelBuilding>&, bool) override { return Camp(); }
    Promise<Ref<ParcelBuilding>> UpdateBuildingInfo(const ParcelBuildingUpdateInfo& info) override;
    GreatHallLevelFanfare GetGreatHallLevelUpFanfare(int32_t) override { return {}; }

    Promise<Ref<IBase>> AddNewBuilding(const Ref<ParcelBuilding>&) override;
    Promise<Ref<ParcelBuilding>> ApplyRunes(const Ref<ParcelBuilding>&) override;

private:
    // The promise is resolved already when it is returned; before InitializeBase it carries a null
    // base.
    Promise<Ref<IBase>> Camp() { return Promise<Ref<IBase>>::Resolved(_loadedBase); }

    // Held by reference and read in InitializeBase, so it must live at least until then.
    IBuildingTypeProvider& _buildingTypeProvider;
    Ref<IBase> _loadedBase;
};

} // namespace Palvo
