#include "modules/base/screens/great_hall/TaxBoostAd.h"

#include "api/records/shop/Ads.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ClientExceptions.h"
#include "modules/base/editing/ErrorNotices.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {

Promise<> TaxBoostAd::Watch() {
    return _ads.HasAdReady()
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this, [this](bool isReady) {
            if (isReady) return Boost();
            _notices.Show("AdNotReady", "Ad not ready!");
            return Promise<>::Rejected(UserCanceledException());
        });
}

// The boost counts from when the ad is registered.
Promise<> TaxBoostAd::Boost() {
    return _greatHall.BoostTaxProduction()
        .Then(this,
              [this](const Ref<AdInstance>& ad) {
                  if (ad->AdInstanceId.empty()) throw Error("The server has no ad for more taxes");
                  AttributionEvents::Log("TaxBoostAdShown");
                  return _ads.ShowAd(ad->AdInstanceId);
              })
        .Then(this, [] { AttributionEvents::Log("TaxBoostAdWatched"); })
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Exception(error, "TaxBoostAd.Watch() Failed");
            _greatHall.ResetBoostTaxProduction();
            std::rethrow_exception(error);
        });
}

} // namespace Palvo
