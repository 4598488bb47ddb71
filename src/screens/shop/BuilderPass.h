#pragma once

#include "core/DateTime.h"
#include "core/Errors.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::Api::Poco {
struct PurchasableItem;
}

namespace Palvo {

using namespace Api::Poco;

class IDailyRewardProvider;
class IInAppPurchaseProvider;
class ISpecialOffersProvider;
class ISubscriptionProvider;
class InAppPurchaseValidatingSubViewModel;
struct CollectBuilderHutSubscriptionSignal;

struct BuilderPassEndedError : Error {
    BuilderPassEndedError() : Error("The builder pass has ended") {}
};

// The builder pass: a second builder, and runes every day. Whoever shows it buys it and collects its runes
// here.
class BuilderPass final : private Owner {
public:
    struct Needs {
        ISubscriptionProvider& Subscriptions;
        IDailyRewardProvider& DailyRewards;
        ISpecialOffersProvider& SpecialOffers;
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
        CollectBuilderHutSubscriptionSignal& Collected;
    };
    explicit BuilderPass(const Needs& needs) : _needs(needs) {}

    Promise<Ref<PurchasableItem>> FindOffer(); // rejected where none is for sale
    Promise<> Buy();                           // rejected with a UserCanceledException if the player has it
    // Tells everybody by the signal when the next runes are due. Rejected with a BuilderPassEndedError if the
    // pass has run out.
    Promise<> Collect();

private:
    const Needs _needs;
    bool _isCollecting = false;
};

} // namespace Palvo
