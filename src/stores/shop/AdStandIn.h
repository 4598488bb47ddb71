#pragma once

#include "stores/shop/AdBonuses.h"

namespace Palvo {

// Has no ads to show, as tools without a window.
class AdStandIn final : public AdBonuses {
public:
    AdStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : AdBonuses(api, timers) {}

    Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(false); }
    Promise<> ShowAd(const std::string&, const PlayerPlace&) override {
        return Promise<>::Rejected(Error("Ad not ready!"));
    }
};

} // namespace Palvo
