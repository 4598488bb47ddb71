#include "stores/shop/SubscriptionProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/shop/Shop.h"
#include "core/Errors.h"
#include "foundation/contracts/SessionSignals.h"

#include <algorithm>

namespace Palvo {

SubscriptionProviderBridge::SubscriptionProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                                       LogoutSignal& logoutSignal)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
    logoutSignal.Subscribe(this, [this] { _expiry.Cancel(); });
}

void SubscriptionProviderBridge::Setup(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) {
    _subscriptionItems.Clear();
    for (const Ref<SubscriptionItem>& item : subscriptionItems)
        _subscriptionItems.Set(item->SubscriptionType, item);
    WaitForExpiry();
    FinishSetup();
    for (const SubscriptionTypeEnum type : std::exchange(_maybeEnded, {}))
        RaiseLogged("SubscriptionProviderBridge.RunExpiresAtTimer() - OnSubscriptionUpdated Invoke Failed!",
                    OnSubscriptionUpdated, type);
}

Promise<> SubscriptionProviderBridge::Setup() {
    return Reload([this] { return _api.Shop.SpecialOffers.Get(); },
                  [this](const Ref<SpecialOffersRetrieve>& offers) { Setup(offers->Subscriptions); });
}

void SubscriptionProviderBridge::UpdateSubscriptions(
    const std::vector<Ref<SubscriptionItem>>& subscriptionItems) {
    if (!IsSetup()) return;
    for (const Ref<SubscriptionItem>& item : subscriptionItems) {
        _subscriptionItems.Set(item->SubscriptionType, item);
        RaiseLogged("SubscriptionProviderBridge.UpdateSubscriptions() - OnSubscriptionUpdated Invoke Failed!",
                    OnSubscriptionUpdated, item->SubscriptionType);
    }
    WaitForExpiry();
}

Promise<bool> SubscriptionProviderBridge::HasSubscription(SubscriptionTypeEnum subscriptionType) {
    return WhenSetup([this, subscriptionType] { return _subscriptionItems.Contains(subscriptionType); });
}

Promise<Ref<SubscriptionItem>>
SubscriptionProviderBridge::GetSubscriptionItem(SubscriptionTypeEnum subscriptionType) {
    return WhenSetup([this, subscriptionType] {
        if (const Ref<SubscriptionItem>* item = _subscriptionItems.Find(subscriptionType)) return *item;
        throw Error("No subscription of type " + ToString(subscriptionType) + " found");
    });
}

void SubscriptionProviderBridge::WaitForExpiry() {
    _expiry.Cancel();
    if (_subscriptionItems.IsEmpty()) return;
    DateTime first = DateTime::MaxValue();
    for (const auto& [type, item] : _subscriptionItems) first = std::min(first, item->ExpiresAt);
    _expiry.AskForNext(first, [this] { OnExpired(); }); // the server may renew it late
}

void SubscriptionProviderBridge::OnExpired() {
    _maybeEnded.clear();
    for (const auto& [type, item] : _subscriptionItems) _maybeEnded.push_back(type);
    Setup().Catch(this, [this](const std::exception_ptr&) { WaitForExpiry(); });
}

} // namespace Palvo
