#pragma once

#include "api/records/shop/Ads.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Items.h"
#include "stores/shop/IAdLoadVerificationService.h"
#include "stores/shop/IAdProvider.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {

// Has an ad at once, which every player watches to its end.
struct FakeAds : IAdProvider, IAdLoadVerificationService {
    Promise<bool> HasAdReady() override { return Promise<bool>::Resolved(true); }
    Promise<> ShowAd(const std::string&, const PlayerPlace&) override { return Promise<>::Resolved(); }
    Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum) override {
        return Promise<AdBonusTypeStats>::Resolved(AdBonusTypeStats{5});
    }
    Promise<> Setup() override { return {}; }
    void Setup(const OrderedMap<AdTypeEnum, AdBonusTypeStats>&) override {}
    Promise<Ref<AdInstance>> GetAdBoost(AdTypeEnum) override { return Answered(AdInstance()); }
    Promise<bool> VerifyAdReady(float) override { return Promise<bool>::Resolved(true); }
};

} // namespace Palvo
