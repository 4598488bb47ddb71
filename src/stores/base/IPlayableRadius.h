#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

namespace Palvo::inline Api::inline Poco {
struct ResourceBoostItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// How far from the base the player may act on the map.
class IPlayableRadius {
public:
    virtual ~IPlayableRadius() = default;
    Event<> OnPlayableRadiusUpdated;

    // How far it is at this moment.
    Promise<double> GetPresentRadius() {
        return GetPlayableRadiusAvailable().Then(nullptr, [this](bool isAvailable) {
            return isAvailable ? GetPlayableRadius() : GetPreviousPlayableRadius();
        });
    }

    virtual Promise<double> GetPlayableRadius() = 0;
    virtual Promise<double> GetPreviousPlayableRadius() = 0;
    virtual Promise<bool> GetPlayableRadiusAvailable() = 0; // whether the current radius applies already
    virtual void SetBasePlayableRadius(double previousPlayableRadius, double currentPlayableRadius,
                                       DateTime playableRadiusAvailableAt) = 0;
    // The great hall has a new level from then on, or sooner than it was known.
    virtual void OnGreatHallChanged(DateTime levelAvailableAt) = 0;
    virtual void SetPlayableRadiusBoost(const Ref<ResourceBoostItem>& resourceBoostItem) = 0; // may be empty
    virtual Promise<bool> IsBoosted() = 0;
};

} // namespace Palvo
