#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/base/IEagleTempleService.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

class EagleTempleServiceBridge final : public IEagleTempleService, private Store {
public:
    EagleTempleServiceBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory,
                             PromiseTimerRunner& timers)
        : Store(timers), _api(api), _playerInventory(playerInventory) {}

    Promise<Resource> GetExchangeRate(const ItemCounts& exchangedItemCounts) override;
    Promise<Ref<EagleTempleExchangeTransaction>> Exchange(const ItemCounts& exchangedItemCounts) override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;
    Promise<> Setup() override;
    void Setup(const EagleTempleRetrieve& eagleTempleRetrieve) override;

private:
    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<EagleTempleExchangeTransaction>> _exchanges;
    ItemCounts _tokenExchangeRates; // for one item of each kind
};

} // namespace Palvo
