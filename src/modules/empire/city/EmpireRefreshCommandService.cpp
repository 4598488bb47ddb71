#include "modules/empire/city/EmpireRefreshCommandService.h"

#include "core/Log.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "stores/empire/EmpireSignals.h"

namespace Palvo {

EmpireRefreshCommandService::EmpireRefreshCommandService(
    IChannelEventService& channels, UpdateEmpireCommandSignal& updateEmpire,
    RefreshImperialBuildingCommandSignal& refreshBuilding,
    SetEmpireCityServiceEmpireServiceEntrySignal& setEmpire,
    EmpireStarShipmentUpdateCommandSignal& updateShipment) {
    channels.OnEmpireRefreshCommand.Subscribe(this, [&](const std::string& empireId) {
        try {
            setEmpire.Fire(nullptr);
        } catch (const std::exception& error) {
            Log::Exception(error, "EmpireRefreshCommandService failed to let the city forget its empire");
        }
        updateEmpire.Fire(empireId);
    });
    channels.OnEmpireStarShipmentUpdateCommand.Subscribe(this, [&] { updateShipment.Fire(); });
    channels.OnImperialBuildingDonationRefreshCommand.Subscribe(
        this, [&](ImperialBuildingTypeEnum building) { refreshBuilding.Fire(building); });
}

} // namespace Palvo
