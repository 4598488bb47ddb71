#include "modules/empire/members/EmpireRefreshCommandService.h"

#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "core/Log.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

EmpireRefreshCommandService::EmpireRefreshCommandService(const Needs& needs) : _needs(needs) {
    needs.Channels.OnEmpireRefreshCommand.Subscribe(this, &EmpireRefreshCommandService::Refresh);
    needs.Channels.OnEmpireStarShipmentUpdateCommand.Subscribe(this, [this] { _needs.Shipment.Fire(); });
    needs.Channels.OnImperialBuildingDonationRefreshCommand.Subscribe(
        this, [this](ImperialBuildingTypeEnum type) { _needs.Building.Fire(type); });

    needs.Empires.OnActiveEventUpdated.Subscribe(this, [this](const Ref<EventDetails>& event) {
        _eventChange.Cancel();
        if (event) _eventChange.AskAt(event->NextChange(), [this] { RefreshOwn(); });
    });
    needs.Empires.OnActiveRevoltUpdated.Subscribe(this, [this](const Ref<RevoltDetails>& revolt) {
        _voteEnd.Cancel();
        if (revolt && !revolt->CompletedAt) _voteEnd.AskAt(revolt->EndAt, [this] { RefreshOwn(); });
    });
}

void EmpireRefreshCommandService::Refresh(const std::string& empireId) {
    // The city must not answer from its copy while the others load the empire.
    try {
        _needs.SetEmpire.Fire(nullptr);
    } catch (const std::exception& error) {
        Log::Exception(error, "EmpireRefreshCommandService.ChannelEventService_OnEmpireRefreshCommand "
                              "Failed to Fire _setEmpireCityServiceEmpireServiceEntrySignal");
    }
    _needs.Updated.Fire(empireId);
}

void EmpireRefreshCommandService::RefreshOwn() {
    _needs.Empires.GetPlayerEmpireId().Then(this, [this](const std::string& id) {
        if (!id.empty()) Refresh(id);
    });
}

} // namespace Palvo
