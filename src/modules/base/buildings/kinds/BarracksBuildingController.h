#pragma once

#include "core/DateTime.h"
#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
}

namespace Palvo {

class IArmyProvider;

// Shows that troops are in training.
class BarracksBuildingController final : public DefaultBaseBuildingController {
public:
    BarracksBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services,
                               IArmyProvider& armyProvider);
    void UpdateModel() override;

protected:
    void Update() override;
    void UpgradeCompleteEffect() override;

private:
    void SetupRecruiting(const std::vector<Ref<BarrackUnit>>& units);

    IArmyProvider& _armyProvider;
    HeldEffect _recruitingEffect;
    DateTime _recruitingFinishedTime;
};

} // namespace Palvo
