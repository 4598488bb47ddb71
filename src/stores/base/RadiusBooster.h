#pragma once

#include "core/Owner.h"
#include "core/Ref.h"
#include "stores/PaidCommand.h"

namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
}

namespace Palvo {

class IPlayableRadius;
class IPlayerInventory;
struct IApiClientPlayer;

// Uses up one of the player's boosters: for a while they reach further on the map.
class RadiusBooster final : private Owner {
public:
    RadiusBooster(IApiClientPlayer& api, IPlayerInventory& inventory, IPlayableRadius& radius)
        : _api(api), _inventory(inventory), _radius(radius) {}

    Promise<> Use();

private:
    Promise<> FetchBoost();

    IApiClientPlayer& _api;
    IPlayerInventory& _inventory;
    IPlayableRadius& _radius;
    PaidCommand<Ref<AppliedInventoryItem>> _uses;
};

} // namespace Palvo
