#include "stores/inventory/RuneConversion.h"

#include "api/records/inventory/Resource.h"
#include "foundation/PalvoTime.h"
#include "stores/Lists.h"

#include <algorithm>
#include <cmath>

namespace Palvo::RuneConversion {

double HoursToRunes(double hours) {
    return hours <= 0 ? 0 : std::max(1.0, 25.18375 * std::pow(hours, 0.7513));
}

int32_t Standardize(double value) {
    if (value >= INT32_MAX) return INT32_MAX;
    return value <= 0 ? 0 : int32_t(std::round(value));
}

int32_t ConvertToRunes(uint32_t secondsLeftBuilding) {
    return ConvertToRunes(int32_t(std::min(secondsLeftBuilding, uint32_t(INT32_MAX))));
}

int32_t ConvertToRunes(int32_t secondsLeftBuilding) {
    return Standardize(HoursToRunes(secondsLeftBuilding / 3600.0));
}

int32_t ConvertToRunes(DateTime upgradeStartAt, DateTime upgradeCompleteAt) {
    return Standardize(HoursToRunes((upgradeCompleteAt - upgradeStartAt).TotalHours()));
}

int32_t ConvertToRunes(DateTime upgradeCompleteAt) {
    return ConvertToRunes(PalvoTime::UtcNow(), upgradeCompleteAt);
}

int32_t MissingResourcesToRunes(const std::vector<Resource>& costList, TimeSpan buildTime,
                                int32_t runeCostConstant, const std::vector<Resource>& resourceInventory) {
    // A unit of wood weighs as much as two of gold, one of stone as much as four.
    constexpr std::pair<ResourceItemTypeEnum, int64_t> weights[] = {
        {ResourceItemTypeEnum::Gold, 1}, {ResourceItemTypeEnum::Wood, 2}, {ResourceItemTypeEnum::Stone, 4}};
    std::vector<double> missing;
    int64_t total = 0;
    for (const auto& [type, weight] : weights) {
        const auto cost = std::find_if(costList.begin(), costList.end(), [type = type](const Resource& each) {
            return each.ResourceType == type && each.ResourceValue > 0;
        });
        if (cost == costList.end()) continue;
        const Resource* owned = FindBy(resourceInventory, &Resource::ResourceType, type);
        const int64_t needed = cost->ResourceValue;
        missing.push_back(double(weight * std::max<int64_t>(0, needed - (owned ? owned->ResourceValue : 0))));
        total += weight * needed;
    }
    if (total == 0) return 0;
    const double worth = std::max(1.0, runeCostConstant - HoursToRunes(buildTime.TotalHours()));
    double price = 0;
    for (const double part : missing) price += part / double(total) * worth;
    return Standardize(std::max(1.0, price));
}

} // namespace Palvo::RuneConversion
