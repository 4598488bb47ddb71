#include "modules/map/entities/BuildRefusals.h"

#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

// Whoever moves, or calls somebody with a card, hears it by another name.
bool IsForTakenLand(ErrorTypeEnum reason) {
    return reason == ErrorTypeEnum::BuildOnUnavailableParcelException ||
           reason == ErrorTypeEnum::UpdatingBaseLocationToInvalidParcelException ||
           reason == ErrorTypeEnum::NoAvailableParcelForConsumableException;
}

} // namespace

bool BuildRefusals::IsParcelTaken(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    return refusal && IsForTakenLand(refusal->ApiErrorType);
}

bool BuildRefusals::IsRefusal(const std::exception_ptr& error) { return RefusalIn(error) != nullptr; }

void BuildRefusals::Explain(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const ApiResponseException& refusal) {
        ShowRefusal(refusal);
    } catch (const MovedAlreadyException&) {
        _notices.Show("LandClaim.MovedAlready",
                      "Your base had moved after all! Moving it again has another price.", 4);
    } catch (const InDoubtException&) {
        _notices.Show("LandClaim.NoAnswer",
                      "There was no answer. Look around whether something was built, and try again.", 4);
    } catch (...) {
        _notices.ShowReason(error);
    }
}

void BuildRefusals::ExplainWait() {
    _notices.Show("LandClaim.StillWaiting", "Your settlers are still on their way to other land.", 2);
}

void BuildRefusals::ShowRefusal(const ApiResponseException& refusal) {
    const std::string name =
        ToString(IsForTakenLand(refusal.ApiErrorType) ? ErrorTypeEnum::BuildOnUnavailableParcelException
                                                      : refusal.ApiErrorType);
    const std::string number = "ErrorTypeEnum." + std::to_string(int(refusal.ApiErrorType));
    const auto show = [this](const std::string& title, const std::string& message) {
        _dialogs.DisplayAlert(title, message, false, false);
    };
    _texts.GetText(std::vector<std::string>{name, name + ".Details"})
        .Then(this, [show](const std::vector<std::string>& texts) { show(texts[0], texts[1]); })
        .Catch(this, [this, show, number](const std::exception&) {
            GetTextOr(_texts, this, number, "This could not be saved. Please try again.")
                .Then(this, [show](const std::string& text) { show("", text); });
        });
    if (refusal.ApiErrorType == ErrorTypeEnum::InsufficientResoucesForTileBuildingConstructionException)
        _inventory.Setup();
}

} // namespace Palvo
