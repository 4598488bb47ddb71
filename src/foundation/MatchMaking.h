#pragma once

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
struct ParcelBuildingProto;
struct ScoreMultipliers;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class MatchMaking {
public:
    // How strong a base is, for the choice of opponents. A building of a type without a multiplier is an
    // error.
    static uint32_t GetScore(const ScoreMultipliers& scoreMultipliers,
                             const std::vector<ParcelBuildingProto>& buildings, int32_t citizenCount);
};

} // namespace Palvo
