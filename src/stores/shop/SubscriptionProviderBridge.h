#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "protocol/enumerations/Items.h"
#include "stores/Deadline.h"
#include "stores/Store.h"
#include "stores/shop/ISubscriptionProvider.h"

namespace Palvo {

struct IApiClientPlayer;

// A subscription counts until the server no longer names it. The store asks when one has run out.
class SubscriptionProviderBridge final : public ISubscriptionProvider, private Store {
public:
    SubscriptionProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<> Setup() override;
    void Setup(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) override;
    void UpdateSubscriptions(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) override;
    Promise<bool> HasSubscription(SubscriptionTypeEnum subscriptionType) override;
    Promise<Ref<SubscriptionItem>> GetSubscriptionItem(SubscriptionTypeEnum subscriptionType) override;

private:
    void WaitForExpiry();
    void OnExpired();

    IApiClientPlayer& _api;
    OrderedMap<SubscriptionTypeEnum, Ref<SubscriptionItem>> _subscriptionItems;
    Deadline _expiry{_timers};
    std::vector<SubscriptionTypeEnum> _maybeEnded; // to be announced with the next answer
};

} // namespace Palvo
