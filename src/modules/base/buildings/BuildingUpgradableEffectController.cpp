#include "modules/base/buildings/BuildingUpgradableEffectController.h"

#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/UpgradeAffordability.h"
#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo {

BuildingUpgradableEffectController::BuildingUpgradableEffectController(UpgradeAffordability& affordability,
                                                                       IVfxProvider& vfxProvider,
                                                                       WorldObjects& objects,
                                                                       PromiseTimerRunner& timers)
    : _affordability(affordability), _timers(timers),
      _upgradableEffect(Object(), objects, "BuildingUpgradableEffectController.StartEffect",
                        [&vfxProvider] { return vfxProvider.BuildingUpgradableEffect(); }) {
    _upgradableEffect.SetPlace({0, 8, 0});
    affordability.OnChange(this, "BuildingUpgradableEffectController", [this] { DetermineCanAfford(); });
}

void BuildingUpgradableEffectController::Setup(const Ref<Poco::ParcelBuilding>& building,
                                               float buildingHeight, IBuildingBubble* bubble) {
    _bubble = bubble;
    _upgradableEffect.SetPlace({0, buildingHeight, 0});
    _judging.Renew();
    _timers.Until(&_judging, [] { return true; }).Then(&_judging, [this, building] {
        _building = building;
        DetermineCanAfford();
    });
}

void BuildingUpgradableEffectController::DetermineCanAfford() {
    if (!_building) return;
    _judging.Renew();
    _affordability.CanUpgrade(_building).Then(&_judging, [this](bool canUpgrade) {
        _canUpgrade = canUpgrade;
        Show();
    });
}

void BuildingUpgradableEffectController::Show() {
    const bool isShown = _canUpgrade && !(_bubble && _bubble->IsShown());
    if (std::exchange(_isShown, isShown) == isShown) return;
    isShown ? _upgradableEffect.Play() : _upgradableEffect.Stop();
}

} // namespace Palvo
