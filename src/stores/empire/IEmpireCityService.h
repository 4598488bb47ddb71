#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo {

class IEmpireServiceEntry;

// The city of the player's own empire.
class IEmpireCityService {
public:
    virtual ~IEmpireCityService() = default;
    // Tells of the empire's event as well. Rejected with a NotInEmpireException without an empire.
    virtual Promise<Ref<IEmpireServiceEntry>> GetEmpire() = 0;
};

} // namespace Palvo
