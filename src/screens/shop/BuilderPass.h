#pragma once

#include "core/DateTime.h"
#include "core/Errors.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

namespace Palvo::inline Api::inline Poco {
struct PurchasableItem;
}

namespace Palvo {

class ErrorNotices;
class IDailyRewardProvider;
class IInAppPurchaseProvider;
class ISpecialOffersProvider;
class ISubscriptionProvider;
class InAppPurchaseValidatingSubViewModel;
struct CollectBuilderHutSubscriptionSignal;

struct BuilderPassEndedError : Error {
    BuilderPassEndedError() : Error("The builder pass has ended") {}
};

// The runes that the builder pass brings every day.
class BuilderPassRunes final : private Owner {
public:
    // Tells everybody by the signal when the next ones are due, whoever has collected them.
    BuilderPassRunes(ISubscriptionProvider& subscriptions, IDailyRewardProvider& dailyRewards,
                     CollectBuilderHutSubscriptionSignal& collected, ErrorNotices& notices);

    // Rejected with a BuilderPassEndedError if the pass has run out. The player hears of any other failure.
    Promise<> Collect();

private:
    ISubscriptionProvider& _subscriptions;
    IDailyRewardProvider& _dailyRewards;
    ErrorNotices& _notices;
    UnderWay _collections; // from the press on, also while the pass is looked at
};

// Sells the builder pass to all who show it, and tells them who has it.
class BuilderPass final : private Owner {
public:
    struct Needs {
        ISubscriptionProvider& Subscriptions;
        ISpecialOffersProvider& SpecialOffers;
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
    };
    explicit BuilderPass(const Needs& needs) : _needs(needs) {}

    Promise<DateTime> FindEnd();               // of the one that the player has; long ago without one
    Promise<Ref<PurchasableItem>> FindOffer(); // rejected where none is for sale
    Promise<> Buy();                           // rejected with a UserCanceledException if the player has it

private:
    const Needs _needs;
};

} // namespace Palvo
