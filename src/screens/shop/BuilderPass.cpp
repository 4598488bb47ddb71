#include "screens/shop/BuilderPass.h"

#include "api/records/events/Achievements.h"
#include "api/records/shop/Shop.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ClientExceptions.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "stores/Lists.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/shop/CollectBuilderHutSubscriptionSignal.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

Promise<DateTime> BuilderPass::FindEnd() {
    return _needs.Subscriptions.GetSubscriptionItem(SubscriptionTypeEnum::BuilderPass)
        .Then(this, [](const Ref<SubscriptionItem>& pass) { return pass->ExpiresAt; })
        .Catch(this, [](const std::exception&) { return DateTime(); });
}

Promise<Ref<PurchasableItem>> BuilderPass::FindOffer() {
    return _needs.SpecialOffers.GetAllSpecialOffers().Then(
        this, [](const std::vector<Ref<PurchasableItem>>& offers) {
            for (const Ref<PurchasableItem>& offer : offers)
                if (offer->PurchaseId == PurchaseIdEnum::SubscriptionBuilder) return offer;
            throw UserCanceledException("No special offer found");
        });
}

Promise<> BuilderPass::Buy() {
    return _needs.Subscriptions.HasSubscription(SubscriptionTypeEnum::BuilderPass)
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this, [this](bool isOwned) {
            if (isOwned) return Promise<>::Rejected(UserCanceledException("The player has it"));
            return _needs.Counter.ServeForMoney([this] {
                return FindOffer().Then(this, [this](const Ref<PurchasableItem>& offer) {
                    return _needs.Store.Purchase(offer->InAppPurchaseType);
                });
            });
        });
}

BuilderPassRunes::BuilderPassRunes(ISubscriptionProvider& subscriptions, IDailyRewardProvider& dailyRewards,
                                   CollectBuilderHutSubscriptionSignal& collected, ErrorNotices& notices)
    : _subscriptions(subscriptions), _dailyRewards(dailyRewards), _notices(notices) {
    dailyRewards.OnDailyRewardUpdated.Subscribe(this, [this, &collected](RewardTypeEnum type) {
        if (type != RewardTypeEnum::BuilderPass) return;
        _dailyRewards.GetDailyRewardData(type).Then(
            this, [&collected](const Ref<DailyRewardData>& reward) { collected.Fire(reward->CanCollectAt); });
    });
}

Promise<> BuilderPassRunes::Collect() {
    if (!_collections.Begin("")) return Promise<>::Rejected(StillUnderWayException());
    return _subscriptions.GetSubscriptionItem(SubscriptionTypeEnum::BuilderPass)
        .Catch(this, [](const std::exception&) { return Ref<SubscriptionItem>(); })
        .Then(this,
              [this](const Ref<SubscriptionItem>& pass) {
                  if (!pass || pass->ExpiresAt <= PalvoTime::UtcNow()) throw BuilderPassEndedError();
                  return _dailyRewards.CollectDailyReward(RewardTypeEnum::BuilderPass)
                      .WithoutValue()
                      .Catch(this, [this](const std::exception_ptr& error) {
                          _notices.ShowReason(error);
                          return Promise<>::Rejected(error);
                      });
              })
        .Finally(this, [this] { _collections.End(""); });
}

} // namespace Palvo
