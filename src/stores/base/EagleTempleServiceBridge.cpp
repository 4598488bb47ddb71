#include "stores/base/EagleTempleServiceBridge.h"

#include "api/records/inventory/Inventory.h"
#include "stores/base/BonusAd.h"
#include "stores/inventory/Gains.h"

namespace Palvo {

void EagleTempleServiceBridge::Setup(const EagleTempleRetrieve& eagleTempleRetrieve) {
    _tokenExchangeRates = eagleTempleRetrieve.TokenExchangeRates;
    FinishSetup();
}

Promise<> EagleTempleServiceBridge::Setup() {
    return Reload(
        [this] { return _api.Inventory.Get(); },
        [this](const Ref<InventoryRetrieve>& inventory) { Setup(*inventory->EagleTempleRetrieve); });
}

Promise<Resource> EagleTempleServiceBridge::GetExchangeRate(const ItemCounts& exchangedItemCounts) {
    return WhenSetup([this, exchangedItemCounts] {
        uint32_t tokens = 0;
        for (const auto& [type, count] : exchangedItemCounts)
            if (const uint32_t* rate = _tokenExchangeRates.Find(type)) tokens += *rate * count;
        return Resource{ResourceItemTypeEnum::Token, int32_t(tokens)};
    });
}

Promise<Ref<EagleTempleExchangeTransaction>>
EagleTempleServiceBridge::Exchange(const ItemCounts& exchangedItemCounts) {
    const auto send = [this, exchangedItemCounts] {
        return _api.Inventory.Exchange.Put(exchangedItemCounts);
    };
    Bargain bargain{{}, ItemTypeEnum::Token};
    std::string wish;
    for (const auto& [type, count] : exchangedItemCounts) {
        if (count > 0) bargain.Given.push_back(type);
        wish += ToString(type) + std::to_string(count);
    }
    // Without an answer no ad can add to it, because nobody knows its name.
    return RunTrade(this, _playerInventory, _exchanges, wish, bargain, send,
                    std::make_shared<EagleTempleExchangeTransaction>());
}

Promise<Ref<AdInstance>> EagleTempleServiceBridge::GetBonus(const std::string& transactionId) {
    return BonusAd(_api, AdTypeEnum::BoostTokenCollection, transactionId);
}

} // namespace Palvo
