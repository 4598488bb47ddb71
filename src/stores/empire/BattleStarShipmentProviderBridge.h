#pragma once

#include "api/records/empire/ImperialCity.h"
#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IBattleStarShipmentProvider.h"

namespace Palvo {

class IEmpireService;
class IPlayerInventory;
struct IApiClientEmpires;
struct IApiClientPlayer;

class BattleStarShipmentProviderBridge final : public IBattleStarShipmentProvider, private Owner {
public:
    BattleStarShipmentProviderBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi,
                                     IEmpireService& empireService, IPlayerInventory& inventory)
        : _api(api), _playerApi(playerApi), _empireService(empireService), _inventory(inventory) {}

    Promise<Ref<BattleStarShipment>> GetCurrentBattleStarShipment() override;
    Promise<Ref<PrizeWheelTransaction>> CollectBattleStarShipmentReward() override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;

private:
    IApiClientEmpires& _api;
    IApiClientPlayer& _playerApi;
    IEmpireService& _empireService;
    IPlayerInventory& _inventory;
    Ref<BattleStarShipment> _shipment = std::make_shared<BattleStarShipment>(); // as it was last shown
    PaidCommand<Ref<PrizeWheelTransaction>> _spins{Spins};
};

} // namespace Palvo
