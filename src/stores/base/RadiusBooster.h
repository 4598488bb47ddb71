#pragma once

#include "core/Errors.h"
#include "core/Owner.h"
#include "stores/PaidCommand.h"

namespace Palvo {

class IPlayableRadius;
class IPlayerInventory;
struct IApiClientPlayer;

struct BoostedAlreadyException : Error {
    BoostedAlreadyException() : Error("A booster is at work") {}
};

// Uses up one of the player's boosters: for a while they reach further on the map.
class RadiusBooster final : private Owner {
public:
    RadiusBooster(IApiClientPlayer& api, IPlayerInventory& inventory, IPlayableRadius& radius)
        : _api(api), _inventory(inventory), _radius(radius) {}

    Promise<> Use(); // may fail with a BoostedAlreadyException

private:
    Promise<> UseUnlessBoosted();
    Promise<bool> FetchBoost(); // if there is one

    IApiClientPlayer& _api;
    IPlayerInventory& _inventory;
    IPlayableRadius& _radius;
    PaidCommand<> _uses;
};

} // namespace Palvo
