#pragma once

#include "api/records/map/MapBuildings.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/inventory/ITradingService.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

class TradingServiceBridge final : public ITradingService, private Owner {
public:
    TradingServiceBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory)
        : _api(api), _playerInventory(playerInventory) {}

    Promise<> Setup() override;
    Promise<std::vector<TradeOffer>> GetAllTradeoffers() override;
    Promise<TradeOffer> GetSpecialTradeOffer() override;
    Promise<DateTime> GetTradeOfferExpiration() override;
    Promise<Ref<TradeTransaction>> Trade(ItemTypeEnum inputItemType, int32_t outputAmount,
                                         ItemTypeEnum outputItemType) override;
    Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) override;

private:
    // Resolves when there are offers. Outdated ones are fetched anew.
    Promise<> WhenOffered(bool isOutdated = false);

    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<TradeTransaction>> _trades{Orders};
    Watched<std::vector<TradeOffer>> _tradeOffers{OnTradeOffersChanged,
                                                  "TradingServiceBridge.OnTradeOffersChanged Invoke Failed"};
    DateTime _specialResetTime;
    bool _isSetup = false;
    SharedRequest _setup;
};

} // namespace Palvo
