#include "modules/base/screens/great_hall/TaxBoostAd.h"

#include "api/records/shop/Ads.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "screens/shop/ReadyAd.h"
#include "stores/PaidCommand.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"

namespace Palvo {

Promise<> TaxBoostAd::Watch() {
    return WatchForBoost(_ads, this, [this] {
        return FindReadyAd(_ads, _notices, this).Then(this, [this] { return Boost(); });
    });
}

// The boost counts from when the ad is registered.
Promise<> TaxBoostAd::Boost() {
    return _greatHall.BoostTaxProduction()
        .Then(this,
              [this, here = _ads.Here()](const Ref<AdInstance>& ad) {
                  if (ad->AdInstanceId.empty()) throw Error("The server has no ad for more taxes");
                  AttributionEvents::Log("TaxBoostAdShown");
                  return _ads.ShowAd(ad->AdInstanceId, here);
              })
        .Then(this, [] { AttributionEvents::Log("TaxBoostAdWatched"); })
        .Catch(this, [this](const std::exception_ptr& error) {
            _greatHall.ResetBoostTaxProduction();
            _production.Setup(); // the server had promised the boost already
            try {
                std::rethrow_exception(error);
            } catch (const AdNotWatchedException&) {
                throw;
            } catch (const std::exception& failure) {
                Log::Exception(failure, "TaxBoostAd.Watch() Failed");
                throw;
            }
        });
}

} // namespace Palvo
