#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "core/DateTime.h"
#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ResourceBoostItem;
}

namespace Palvo {

// The hourly production of one resource.
class ResourceProductionInfo {
public:
    ResourceProductionInfo(ResourceItemTypeEnum resourceType, int32_t baseRate)
        : ResourceType(resourceType), BaseRate(baseRate) {}

    ResourceItemTypeEnum ResourceType;
    int32_t BaseRate; // without boosts
    bool IsAdBoosted = false;
    double Multiplier = 0;    // the sum of the multiplying boosts, 0 without any
    double AdditionValue = 0; // the sum of the adding ones
    DateTime AdBoostEndsAt;   // of the boost that was added last

    bool IsBoosted() const { return IsAdBoosted || Multiplier > 0 || AdditionValue > 0; }
    int32_t BoostedRate() const;
    const std::vector<Ref<ResourceBoostItem>>& ActiveBoosts() const { return _activeBoosts; }

    void ClearBoosts();
    // Takes no boost that has ended or that comes from an ad for another resource.
    void AddBoost(const Ref<ResourceBoostItem>& boostItem);

private:
    std::vector<Ref<ResourceBoostItem>> _activeBoosts;
};

} // namespace Palvo
