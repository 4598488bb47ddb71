#include "modules/base/buildings/kinds/BarracksBuildingController.h"

#include "api/records/army/Army.h"
#include "foundation/PalvoTime.h"
#include "modules/base/buildings/BuildingCompanions.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "stores/army/IArmyProvider.h"

#include <algorithm>

namespace Palvo {

BarracksBuildingController::BarracksBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding,
                                                       BuildingServices& services,
                                                       IArmyProvider& armyProvider)
    : DefaultBaseBuildingController(parcelBuilding, services), _armyProvider(armyProvider),
      _recruitingEffect(Object(), services.Objects, "BarracksBuildingController.BuildingRecruitingEffect",
                        [&services] { return services.Vfx.BuildingRecruitingEffect(); }) {
    _recruitingEffect.SetScale(EffectScale());
    armyProvider.OnRecruitingBarrackUnitsChanged.Subscribe(this,
                                                           &BarracksBuildingController::SetupRecruiting);
}

void BarracksBuildingController::UpdateModel() {
    DefaultBaseBuildingController::UpdateModel();
    _armyProvider.GetRecruitingBarrackUnits().Then(
        this, [this](const IArmyProvider::BarrackUnits& units) { SetupRecruiting(units); });
}

void BarracksBuildingController::SetupRecruiting(const std::vector<Ref<BarrackUnit>>& units) {
    if (!IsOnPlayersBase()) return;
    if (units.empty()) return _recruitingEffect.Stop();
    _recruitingFinishedTime = DateTime::MinValue();
    for (const auto& unit : units)
        _recruitingFinishedTime = std::max(_recruitingFinishedTime, unit->AvailableAfter);
    _recruitingEffect.Play();
}

void BarracksBuildingController::Update() {
    DefaultBaseBuildingController::Update();
    if (_recruitingEffect.IsPlaying() && PalvoTime::UtcNow() > _recruitingFinishedTime)
        _recruitingEffect.Stop();
}

void BarracksBuildingController::UpgradeCompleteEffect() {
    DefaultBaseBuildingController::UpgradeCompleteEffect();
    _services.Companions->OnBarrackCompleted();
}

} // namespace Palvo
