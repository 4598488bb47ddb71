#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class SubscriptionTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct SubscriptionItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's subscriptions, by kind.
class ISubscriptionProvider {
public:
    virtual ~ISubscriptionProvider() = default;
    Event<SubscriptionTypeEnum> OnSubscriptionUpdated;

    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) = 0;
    virtual void UpdateSubscriptions(const std::vector<Ref<SubscriptionItem>>& subscriptionItems) = 0;
    virtual Promise<bool> HasSubscription(SubscriptionTypeEnum subscriptionType) = 0;
    virtual Promise<Ref<SubscriptionItem>> GetSubscriptionItem(SubscriptionTypeEnum subscriptionType) = 0;
};

} // namespace Palvo
