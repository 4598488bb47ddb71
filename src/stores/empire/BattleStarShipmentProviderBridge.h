#pragma once

#include "core/Owner.h"
#include "stores/empire/IBattleStarShipmentProvider.h"

namespace Palvo {

class IEmpireService;
struct IApiClientEmpires;
struct IApiClientPlayer;

class BattleStarShipmentProviderBridge final : public IBattleStarShipmentProvider, private Owner {
public:
    BattleStarShipmentProviderBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi,
                                     IEmpireService& empireService)
        : _api(api), _playerApi(playerApi), _empireService(empireService) {}

    Promise<Ref<BattleStarShipment>> GetCurrentBattleStarShipment() override;
    Promise<Ref<PrizeWheelTransaction>> CollectBattleStarShipmentReward() override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;

private:
    IApiClientEmpires& _api;
    IApiClientPlayer& _playerApi;
    IEmpireService& _empireService;
};

} // namespace Palvo
