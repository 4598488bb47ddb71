/*
 * Adds up a base's strength from its citizens and its buildings, each building scored by the
 * multiplier of its type. The sum is kept in uint32_t throughout and wraps rather than failing on
 * overflow.
 */
#include "foundation/MatchMaking.h"

#include "core/Errors.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Shared.h"

#include <algorithm>

namespace Palvo {

// Unsigned numbers wrap: a building of level 0 takes one multiplier away.
uint32_t MatchMaking::GetScore(const ScoreMultipliers& scoreMultipliers,
                               const std::vector<ParcelBuildingProto>& buildings, int32_t citizenCount) {
    uint32_t score = scoreMultipliers.CitizenMultiplier * uint32_t(citizenCount);
    const auto& multipliers = scoreMultipliers.BuildingMultipliers;
    for (const ParcelBuildingProto& building : buildings) {
        const auto found = std::find_if(multipliers.begin(), multipliers.end(), [&](const auto& multiplier) {
            return multiplier.Type == building.ParcelBuildingType;
        });
        // Checked before found is used below; one unknown type fails the whole score instead of
        // counting as 0.
        if (found == multipliers.end())
            throw Error("No score multiplier for buildings of type " +
                        std::to_string(building.ParcelBuildingType));
        // With RootScore 100 and Multiplier 20, a building of level 3 adds 100 + 20 * 2 = 140.
        score += found->RootScore + found->Multiplier * (building.BuildingLevel - 1);
    }
    return score;
}

} // namespace Palvo
