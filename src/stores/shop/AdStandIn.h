#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/player/Player.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "stores/StandIn.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {

// Has no ads to show.
class AdStandIn final : public IAdProvider, private Store {
public:
    AdStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(false); }
    Promise<> ShowAd(const std::string&) override { return Promise<>::Rejected(Error("Ad not ready!")); }
    Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum adType) override {
        return WhenSetup([this, adType] {
            if (const AdBonusTypeStats* stats = _adBonusStats.Find(adType)) return *stats;
            throw Error("No AdBonusTypeStats found for argument " + ToString(adType));
        });
    }
    Promise<> Setup() override {
        return Reload([this] { return _api.Get(); },
                      [this](const Ref<PlayerRetrieve>& player) { Setup(player->AdBonusStats); });
    }
    void Setup(const OrderedMap<AdTypeEnum, AdBonusTypeStats>& adBonusStats) override {
        _adBonusStats = adBonusStats;
        FinishSetup();
    }
    Promise<Ref<AdInstance>> GetAdBoost(AdTypeEnum adType) override { return _api.Ad.Post(adType, {}); }

private:
    IApiClientPlayer& _api;
    OrderedMap<AdTypeEnum, AdBonusTypeStats> _adBonusStats;
};

} // namespace Palvo
