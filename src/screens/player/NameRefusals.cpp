#include "screens/player/NameRefusals.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

const struct {
    ErrorTypeEnum Error;
    const char* TitleKey;
    const char* MessageKey;
    const char* Title;
    const char* Message;
    const char* Event = nullptr;
} reasons[] = {
    {ErrorTypeEnum::UserNameTooLongException, "UsernameTooLong", "UsernameTooLong.Details", "Too Long!",
     "This username is too long to display. Please choose a shorter name."},
    {ErrorTypeEnum::UserNameAlreadyTakenException, "TakenUserName", "TakenUserName.Details", "Arleady Taken!",
     "Another player has already claimed the username {0}. Please choose another"},
    {ErrorTypeEnum::InvalidUserNameException, "InvalidUserName", "InvalidUserName.Details", "Invalid Name",
     "This username contains letters or symbols that are invalid. Please choose a new name."},
    {ErrorTypeEnum::UserNameTooShortException, "UsernameTooShort", "UsernameTooShort.Details",
     "Username Too Short!", "Please choose a username that is at least 4 characters.", "UserName.TooShort"},
    {ErrorTypeEnum::UsernameRejectedException, "UsernameRejected", "UserNameRejected.Details",
     "Invalid username.", "", "UserName.Rejected"},
};

} // namespace

Promise<> NameRefusals::Explain(const std::exception_ptr& error, const std::string& name) {
    const ApiResponseException* refusal = RefusalIn(error);
    const auto reason = std::ranges::find_if(
        reasons, [&](const auto& each) { return refusal && refusal->ApiErrorType == each.Error; });
    if (reason == std::end(reasons)) {
        Log::Exception(error, "Tutorial Service set username failed");
        return _dialogs
            .DisplayAlert("Error!",
                          "Something went wrong.\n " +
                              (refusal ? ToString(refusal->ApiErrorType) : "Please try again."),
                          false, false)
            .WithoutValue();
    }
    std::string message = reason->Message;
    if (const size_t place = message.find("{0}"); place != message.npos) message.replace(place, 3, name);
    return _texts.GetText(std::vector<TextWithArgs>{{reason->TitleKey}, {reason->MessageKey, {name}}})
        .Catch(this, [builtIn = std::vector<std::string>{reason->Title, message}](
                         const std::exception&) { return builtIn; })
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _dialogs.DisplayAlert(texts[0], texts[1], false, false);
              })
        .Then(this, [event = reason->Event] {
            if (event) AttributionEvents::Log(event);
        });
}

} // namespace Palvo
