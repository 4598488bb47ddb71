#include "modules/outside/ads/FakeAdProvider.h"

#include "foundation/AdCallbackConverter.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IJwtProvider.h"
#include "modules/outside/ads/AdVerification.h"
#include "protocol/messages/Shop.h"

namespace Palvo {

Promise<> FakeAdProvider::ShowAd(const std::string& adInstanceId, const PlayerPlace&) {
    return _dialogService.DisplayAlert("Fake Ad", "Do you want to fake watch an ad?", true, false)
        .Then(this, [this, adInstanceId](bool isAccepted) {
            if (!isAccepted) throw Error("You decided to exit out of the fake ad");
            const std::string payload = AdCallbackConverter::ToAdPayload(
                {.PlayerId = _jwtProvider.PlayerId(), .AdInstanceId = adInstanceId});
            _verification.Confirm(payload).Then(
                this,
                [this] { RaiseLogged("FakeAdProvider.OnAdClosedHandler Invoke Failed!", OnAdClosedHandler); },
                [](const std::exception& error) { Log::Exception(error, "FakeAdProvider.ShowAd"); });
        });
}

} // namespace Palvo
