#pragma once

#include "engine/views/ViewModel.h"

#include <array>

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
}

namespace Palvo {

// How many tokens an outpost holds, and how many each of its loot tiers takes. The last tier always stands at
// the end of the bar: an outpost with fewer than four has none at its beginning.
class OutpostFillViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, CurrentTokenCount, 0)
    QUIET_PROPERTY(int, TierOneTokenRequirement, 0)
    QUIET_PROPERTY(int, TierTwoTokenRequirement, 0)
    QUIET_PROPERTY(int, TierThreeTokenRequirement, 0)
    QUIET_PROPERTY(int, TierFourTokenRequirement, 0)
    COMPUTED(double, Fill) // of the bar, from 0 to 1
public:
    void OnPropertyChanged(const std::string& propertyName) override;

protected:
    using Requirements = std::array<int, 4>;
    Requirements TokenRequirements() const;
    void SetTokenRequirements(const Requirements& requirements);
    static Requirements RequirementsOf(const MapEntity& outpost);
};

} // namespace Palvo
