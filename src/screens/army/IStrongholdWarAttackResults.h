#pragma once

#include "core/OrderedMap.h"
#include "protocol/enumerations/Army.h"

#include <cstdint>

namespace Palvo {

// What an attack has done for the player's empire in a war. The empire city shows it.
class IStrongholdWarAttackResults {
public:
    struct Results {
        float IndividualDestructionPercentage = 0; // from 0 to 1, as the others
        float TotalTeamDestructionPercentage = 0;
        OrderedMap<TroopTypeEnum, int32_t> TroopsLost;
        bool IsReplayShown = false; // which only knows of the whole destruction
    };
    virtual ~IStrongholdWarAttackResults() = default;
    virtual void SetResults(const Results& results) = 0;
};

} // namespace Palvo
