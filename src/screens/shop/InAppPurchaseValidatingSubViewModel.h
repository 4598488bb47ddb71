#pragma once

#include "engine/views/ViewModel.h"

#include "core/Promise.h" // not first: moc trips over <compare>

#include <functional>

namespace Palvo {

class IDialogService;

// The shop's counter. It serves one purchase at a time, from the press to its outcome, whichever button began
// it.
class InAppPurchaseValidatingSubViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsAllowedToPurchaseRune, true) // nobody else is being served
    QUIET_PROPERTY(bool, IsActive, false)               // the phone's store is at work: nothing can be tapped
    TRIGGER(Thanks)                                     // something has been paid for
public:
    explicit InAppPurchaseValidatingSubViewModel(IDialogService& dialogs) : _dialogs(dialogs) {}

    // Runs a purchase. While another one is under way nothing happens, and the promise never settles.
    template <class F> auto Serve(F purchase) -> decltype(purchase()) {
        if (!GetIsAllowedToPurchaseRune()) return {};
        SetIsAllowedToPurchaseRune(false);
        return Promise<>::Resolved().Then(this, std::move(purchase)).Finally(this, [this] {
            SetIsAllowedToPurchaseRune(true);
        });
    }
    // The same for real money. Whoever is refused is told so.
    Promise<> ServeForMoney(std::function<Promise<>()> purchase);

private:
    IDialogService& _dialogs;
};

} // namespace Palvo
