#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <functional>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IGreatHallProvider;
class IPlayerInventory;
class ITutorialService;

// Whether the player can upgrade a building right now.
class UpgradeAffordability final : private Owner {
public:
    UpgradeAffordability(IPlayerInventory& playerInventory, IGreatHallProvider& greatHallProvider,
                         ITutorialService& tutorialService)
        : _playerInventory(playerInventory), _greatHallProvider(greatHallProvider),
          _tutorialService(tutorialService) {}

    Promise<bool> CanUpgrade(const Ref<ParcelBuilding>& building);

    // Runs it whenever the answer may have changed. What fails is logged under the name of the class.
    void OnChange(Owner* owner, const std::string& className, std::function<void()> judge);

private:
    IPlayerInventory& _playerInventory;
    IGreatHallProvider& _greatHallProvider;
    ITutorialService& _tutorialService;
};

} // namespace Palvo
