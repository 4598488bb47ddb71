#include "stores/inventory/TradingServiceBridge.h"

#include "api/records/map/MapBuildings.h"
#include "foundation/PalvoTime.h"
#include "stores/Lists.h"
#include "stores/base/BonusAd.h"
#include "stores/inventory/Gains.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

Promise<> TradingServiceBridge::Setup() {
    return _setup.Run(this, [this] {
        _isSetup = false;
        return _api.Inventory.ResourceExchange.Get().Then(this, [this](const Ref<ExchangeRates>& rates) {
            _tradeOffers.Set(rates->TradeOffers);
            _specialResetTime = rates->SpecialResetTime;
            _isSetup = true;
        });
    });
}

Promise<> TradingServiceBridge::WhenOffered(bool isOutdated) {
    return _isSetup && !isOutdated ? Promise<>::Resolved() : Setup();
}

Promise<std::vector<TradeOffer>> TradingServiceBridge::GetAllTradeoffers() {
    return WhenOffered().Then(this, [this] { return _tradeOffers.Get(); });
}

Promise<TradeOffer> TradingServiceBridge::GetSpecialTradeOffer() {
    return WhenOffered().Then(this, [this] {
        const TradeOffer* special = FindBy(_tradeOffers.Get(), &TradeOffer::IsSpecialOffer, true);
        if (!special) throw Error("No special offer was found in TradingServiceBridge.GetSpecialOffer");
        return *special;
    });
}

Promise<DateTime> TradingServiceBridge::GetTradeOfferExpiration() {
    return WhenOffered(_specialResetTime < PalvoTime::UtcNow()).Then(this, [this] {
        return _specialResetTime;
    });
}

Promise<Ref<TradeTransaction>> TradingServiceBridge::Trade(ItemTypeEnum inputItemType, int32_t outputAmount,
                                                           ItemTypeEnum outputItemType) {
    const auto send = [=, this] {
        return _api.Inventory.ResourceExchange.Put(inputItemType, outputAmount, outputItemType);
    };
    return RunTrade(this, _playerInventory, _trades,
                    ToString(inputItemType) + ToString(outputItemType) + std::to_string(outputAmount),
                    Bargain{{inputItemType}, outputItemType}, send, std::make_shared<TradeTransaction>());
}

Promise<Ref<AdInstance>> TradingServiceBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_api, AdTypeEnum::BoostExchangeCollection, transactionId);
}

} // namespace Palvo
