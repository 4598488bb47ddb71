#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "core/Errors.h"
#include "protocol/messages/Shop.h"
#include "stores/Store.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {

// What ads bring, whoever shows them.
class AdBonuses : public IAdProvider, protected Store {
public:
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

protected:
    AdBonuses(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

private:
    IApiClientPlayer& _api;
    OrderedMap<AdTypeEnum, AdBonusTypeStats> _adBonusStats;
};

} // namespace Palvo
