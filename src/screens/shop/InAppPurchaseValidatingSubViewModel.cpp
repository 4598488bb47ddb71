/*
 * Carries a real-money purchase through Serve, so that it waits on the same gate as the other
 * purchases of this object, and turns the outcome into thanks or an alert.
 */
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"

#include "core/Log.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/IDialogService.h"

namespace Palvo {

Promise<> InAppPurchaseValidatingSubViewModel::ServeForMoney(std::function<Promise<>()> purchase) {
    const auto pay = [this, purchase = std::move(purchase)] {
        // Raised here and not before Serve, so a refused press leaves the flag alone.
        SetIsActive(true);
        return purchase().Finally(this, [this] { SetIsActive(false); });
    };
    return Serve(pay).Then(
        this, [this] { SetThanks(true); },
        [this](const std::exception_ptr& error) {
            try {
                std::rethrow_exception(error);
            } catch (const UserCanceledException&) {
                // A cancellation skips the log and the alert, but the caller still gets the
                // rejection.
                throw;
            } catch (const std::exception& failure) {
                Log::Exception(failure, "InAppPurchaseValidatingSubViewModel.ServeForMoney() Failed!");
                _dialogs.DisplayAlert("Purchase Failed.", "Please Try again.", false, false);
                throw;
            }
        });
}

} // namespace Palvo

#include "moc_InAppPurchaseValidatingSubViewModel.cpp"
