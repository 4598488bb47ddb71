#pragma once

#include "engine/views/ViewModel.h"

#include "core/DateTime.h" // not first: moc trips over <compare>

namespace Palvo {

class BuilderPass;
class BuilderPassRunes;
class Navigator;
struct CollectBuilderHutSubscriptionSignal;

// The builder pass in the shop: for sale, or the daily runes of those who have it.
class ShopBuilderHutSpecialOfferEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, CostText)
    QUIET_PROPERTY(int, RuneRewardAmount, 0)
    QUIET_PROPERTY(bool, IsOwned, false)
    COMPUTED(double, SecondsLeft)  // until the next runes
    COMPUTED(double, SecondsToEnd) // of the pass that the player has
public:
    struct Needs {
        BuilderPass& Pass;
        BuilderPassRunes& Runes;
        Palvo::Navigator& Navigator;
        CollectBuilderHutSubscriptionSignal& Collected;
    };
    explicit ShopBuilderHutSpecialOfferEntryViewModel(const Needs& needs);

    void SetCanCollectAt(DateTime canCollectAt);
    void SetEnd(DateTime end);

    Q_INVOKABLE void OnInfoButtonClicked();
    Q_INVOKABLE void OnPurchaseButtonClicked();
    Q_INVOKABLE void OnCollectButtonClicked();

private:
    const Needs _needs;
    DateTime _canCollectAt, _end;
};

} // namespace Palvo
