#pragma once

#include "core/DateTime.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

// What finishing a wait at once, or making up for missing resources, costs in runes.
namespace Palvo::RuneConversion {

int32_t ConvertToRunes(uint32_t secondsLeftBuilding);
int32_t ConvertToRunes(int32_t secondsLeftBuilding);
int32_t ConvertToRunes(DateTime upgradeCompleteAt);
int32_t ConvertToRunes(DateTime upgradeStartAt, DateTime upgradeCompleteAt);

double HoursToRunes(double hours); // not yet rounded
int32_t Standardize(double value); // to whole runes

// `runeCostConstant` less the price of the build time is what all the resources are worth.
int32_t MissingResourcesToRunes(const std::vector<Resource>& costList, TimeSpan buildTime,
                                int32_t runeCostConstant, const std::vector<Resource>& resourceInventory);

} // namespace Palvo::RuneConversion
