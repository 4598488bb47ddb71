#pragma once

#include "core/Log.h"
#include "foundation/contracts/ClientExceptions.h"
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

} // namespace Palvo
