#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

namespace Palvo {

class IAlertIconService;
class IUpgradeProvider;

// Whether to explain the crystal hammer: the next level of the building on the upgrade screen needs one, and
// the player has not been told yet.
class CrystalHammerRequiredChecker final : private Owner {
public:
    CrystalHammerRequiredChecker(IUpgradeProvider& upgradeProvider, IAlertIconService& alertIconService)
        : _upgradeProvider(upgradeProvider), _alertIconService(alertIconService) {}

    Promise<bool> CheckMiniTutorialAlert(); // rejected if no hammer is needed

private:
    IUpgradeProvider& _upgradeProvider;
    IAlertIconService& _alertIconService;
};

} // namespace Palvo
