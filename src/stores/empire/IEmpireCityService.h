#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo {

class IEmpireServiceEntry;

// The city of the player's own empire.
class IEmpireCityService {
public:
    virtual ~IEmpireCityService() = default;
    // The same object until the player joins another empire. Rejected with a NotInEmpireException without one.
    virtual Promise<Ref<IEmpireServiceEntry>> GetEmpire() = 0;
};

} // namespace Palvo
