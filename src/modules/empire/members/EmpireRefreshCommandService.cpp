#include "modules/empire/members/EmpireRefreshCommandService.h"

#include "core/Log.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "stores/empire/EmpireSignals.h"

namespace Palvo {

EmpireRefreshCommandService::EmpireRefreshCommandService(
    IChannelEventService& channels, UpdateEmpireCommandSignal& updated,
    RefreshImperialBuildingCommandSignal& building, SetEmpireCityServiceEmpireServiceEntrySignal& setEmpire,
    EmpireStarShipmentUpdateCommandSignal& shipment) {
    channels.OnEmpireRefreshCommand.Subscribe(this, [&](const std::string& empireId) {
        // The city must not answer from its copy while the others load the empire.
        try {
            setEmpire.Fire(nullptr);
        } catch (const std::exception& error) {
            Log::Exception(error, "EmpireRefreshCommandService.ChannelEventService_OnEmpireRefreshCommand "
                                  "Failed to Fire _setEmpireCityServiceEmpireServiceEntrySignal");
        }
        updated.Fire(empireId);
    });
    channels.OnEmpireStarShipmentUpdateCommand.Subscribe(this, [&] { shipment.Fire(); });
    channels.OnImperialBuildingDonationRefreshCommand.Subscribe(
        this, [&](ImperialBuildingTypeEnum type) { building.Fire(type); });
}

} // namespace Palvo
