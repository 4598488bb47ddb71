#pragma once

#include "engine/views/ViewModel.h"

#include "core/DateTime.h" // not first: moc trips over <compare>
#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class SubscriptionTypeEnum : int32_t;
}

namespace Palvo {

class BaseViewStateSignal;
class BuilderPassRunes;
class IDailyRewardProvider;
class ISubscriptionProvider;
struct CollectBuilderHutSubscriptionSignal;

// Offers the builder pass, or the daily reward of those who hold it.
class EditBuilderPassSubscriptionButtonViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsOwned, false)
    QUIET_PROPERTY(Palvo::DateTime, CanCollectAt)
    QUIET_PROPERTY(bool, CanCollect, false)
public:
    EditBuilderPassSubscriptionButtonViewModel(BaseViewStateSignal& stateSignal,
                                               ISubscriptionProvider& subscriptions,
                                               IDailyRewardProvider& dailyRewards, BuilderPassRunes& runes,
                                               CollectBuilderHutSubscriptionSignal& collected);
    Q_INVOKABLE void OnButtonPressed();
    void Refresh(); // as time goes by

private:
    void OnSubscriptionUpdated(SubscriptionTypeEnum type);

    BaseViewStateSignal& _stateSignal;
    ISubscriptionProvider& _subscriptions;
    IDailyRewardProvider& _dailyRewards;
    BuilderPassRunes& _runes;
};

} // namespace Palvo
