#pragma once

#include "api/records/shop/Ads.h"
#include "core/Log.h"
#include "foundation/contracts/ClientExceptions.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

// Resolved if there is an ad to show. Else the player is told so, and it is rejected with a
// UserCanceledException.
inline Promise<> FindReadyAd(IAdProvider& ads, ErrorNotices& notices, Owner* owner) {
    return ads.HasAdReady()
        .Catch(owner,
               [](const std::exception& error) {
                   Log::Exception(error, "AdProvider.HasAdReady() Failed!");
                   return false;
               })
        .Then(owner, [&notices](bool isReady) {
            if (isReady) return Promise<>::Resolved();
            notices.Show("AdNotReady", "Ad not ready!");
            return Promise<>::Rejected(UserCanceledException());
        });
}

// One ad for more production at a time, from the press until it is over. Else rejected with a
// StillUnderWayException.
template <class Watch> Promise<> WatchForBoost(IAdProvider& ads, Owner* owner, Watch watch) {
    if (!ads.Boosts.Begin("boost")) return Promise<>::Rejected(StillUnderWayException());
    return watch().Finally(owner, [&ads] { ads.Boosts.End("boost"); });
}

// Adds to what the player has just got, for an ad that is registered once there is one to show. Resolves with
// whether they have watched it.
template <class RegisterAd>
Promise<bool> WatchForBonus(IAdProvider& ads, IPlayerInventory& inventory, ErrorNotices& notices,
                            Owner* owner, RegisterAd registerAd) {
    return FindReadyAd(ads, notices, owner)
        .Then(owner, std::move(registerAd))
        .Then(owner, [&ads, here = ads.Here()](
                         const Ref<AdInstance>& ad) { return ads.ShowAd(ad->AdInstanceId, here); })
        .Then(
            owner, [] { return true; }, [](const std::exception_ptr&) { return false; })
        .Then(owner, [owner, &inventory](bool isWatched) {
            // Only the server knows what the ad was good for.
            inventory.Setup().Catch(owner, [](const std::exception&) {});
            return isWatched;
        });
}

} // namespace Palvo
