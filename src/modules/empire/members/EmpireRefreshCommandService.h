#pragma once

#include "core/Owner.h"

namespace Palvo {

class IChannelEventService;
struct EmpireStarShipmentUpdateCommandSignal;
struct RefreshImperialBuildingCommandSignal;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// Passes on what has changed in an empire.
class EmpireRefreshCommandService final : private Owner {
public:
    EmpireRefreshCommandService(IChannelEventService& channels, UpdateEmpireCommandSignal& updated,
                                RefreshImperialBuildingCommandSignal& building,
                                SetEmpireCityServiceEmpireServiceEntrySignal& setEmpire,
                                EmpireStarShipmentUpdateCommandSignal& shipment);
};

} // namespace Palvo
