#pragma once

#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"

#include "core/DateTime.h" // not first: moc trips over <compare>

namespace Palvo {

class BuilderPass;
class IInAppPurchaseProvider;
class Navigator;
class PromiseTimerRunner;

// Says what the builder pass is good for, and sells it, or tells how long the player has it.
class BuilderPassInfoViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, RuneRewardAmount, 0)
    QUIET_PROPERTY(QString, LocalizedPrice)
    QUIET_PROPERTY(QString, Description)
    QUIET_PROPERTY(bool, IsOwned, false)
    COMPUTED(double, SecondsToEnd) // of the pass that the player has
    PROPERTY(Palvo::InAppPurchaseValidatingSubViewModel*, ValidatingSubViewModel)
public:
    struct Needs {
        BuilderPass& Pass;
        IInAppPurchaseProvider& Store;
        InAppPurchaseValidatingSubViewModel& Counter;
        Palvo::Navigator& Navigator;
        PromiseTimerRunner& Timers;
    };
    explicit BuilderPassInfoViewModel(const Needs& needs);

    void OnOpened();
    Q_INVOKABLE void OnBuyButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    const Needs _needs;
    DateTime _end;
    Scope _visit;
};

} // namespace Palvo
