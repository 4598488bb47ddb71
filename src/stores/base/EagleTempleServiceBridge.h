#pragma once

#include "stores/Store.h"
#include "stores/base/IEagleTempleService.h"

namespace Palvo {

struct IApiClientPlayer;

class EagleTempleServiceBridge final : public IEagleTempleService, private Store {
public:
    EagleTempleServiceBridge(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<Resource> GetExchangeRate(const ItemCounts& exchangedItemCounts) override;
    Promise<Ref<EagleTempleExchangeTransaction>> Exchange(const ItemCounts& exchangedItemCounts) override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;
    Promise<> Setup() override;
    void Setup(const EagleTempleRetrieve& eagleTempleRetrieve) override;

private:
    IApiClientPlayer& _api;
    ItemCounts _tokenExchangeRates; // for one item of each kind
};

} // namespace Palvo
