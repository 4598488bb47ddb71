#pragma once

#include "core/Owner.h"
#include "stores/Deadline.h"

#include <string>

namespace Palvo {

class IChannelEventService;
class IEmpireService;
struct EmpireStarShipmentUpdateCommandSignal;
struct RefreshImperialBuildingCommandSignal;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// Passes on what has changed in an empire. Nobody tells when its event or a vote begins or ends: at that time
// all who show the empire ask for it again as well.
class EmpireRefreshCommandService final : private Owner {
public:
    struct Needs {
        IChannelEventService& Channels;
        IEmpireService& Empires;
        UpdateEmpireCommandSignal& Updated;
        RefreshImperialBuildingCommandSignal& Building;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetEmpire;
        EmpireStarShipmentUpdateCommandSignal& Shipment;
        PromiseTimerRunner& Timers;
    };
    explicit EmpireRefreshCommandService(const Needs& needs);

private:
    void Refresh(const std::string& empireId);
    void RefreshOwn();

    const Needs _needs;
    Deadline _eventChange{_needs.Timers}, _voteEnd{_needs.Timers};
};

} // namespace Palvo
