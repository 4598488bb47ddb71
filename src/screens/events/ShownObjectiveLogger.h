#pragma once

#include "core/Owner.h"

namespace Palvo {

class IAchievementsProvider;

// Counts which objectives the player has seen.
class ShownObjectiveLogger final : private Owner {
public:
    explicit ShownObjectiveLogger(IAchievementsProvider& achievementsProvider)
        : _achievementsProvider(achievementsProvider) {}
    void LogLoadedEventsAsShown();

private:
    IAchievementsProvider& _achievementsProvider;
};

} // namespace Palvo
