#pragma once

#include "core/Owner.h"

namespace Palvo {

class IChannelEventService;
struct EmpireStarShipmentUpdateCommandSignal;
struct RefreshImperialBuildingCommandSignal;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// Passes on what the server tells of the empire that the player looks at.
class EmpireRefreshCommandService final : private Owner {
public:
    EmpireRefreshCommandService(IChannelEventService& channels, UpdateEmpireCommandSignal& updateEmpire,
                                RefreshImperialBuildingCommandSignal& refreshBuilding,
                                SetEmpireCityServiceEmpireServiceEntrySignal& setEmpire,
                                EmpireStarShipmentUpdateCommandSignal& updateShipment);
};

} // namespace Palvo
