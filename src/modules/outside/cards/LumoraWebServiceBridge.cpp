#include "modules/outside/cards/LumoraWebServiceBridge.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "core/Errors.h"
#include "core/Uri.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/outside/pages/IWebViewService.h"
#include "screens/Navigator.h"
#include "stores/shop/ILumoraProvider.h"

namespace Palvo {

Promise<std::string> LumoraWebServiceBridge::GetLumoraAddCardUrl() {
    return _needs.Lumora.GetLumoraUserIdentification().Then(this, [this](const std::string& userId) {
        return _needs.RequestInfo.GetBaseApiUri().Then(this, [this, userId](const Ref<ApiRoute>& manifest) {
            if (manifest->LumoraEnrollmentRoute.empty())
                throw Error("No LumoraEnrollmentRoute found on api route!");
            return _address = manifest->LumoraEnrollmentRoute + "?g_id=" + EscapeUri(userId);
        });
    });
}

void LumoraWebServiceBridge::HandleAddCard() {
    _handling.Renew();
    _needs.WebView.OnMessageReceived.Subscribe(
        &_handling, [this](const WebMessage& message) { OnMessageReceived(message); });
}

void LumoraWebServiceBridge::OnMessageReceived(const WebMessage& message) {
    // Other pages have nothing to say about cards.
    if (message.Scheme != "lumora" ||
        ResolveUri(_needs.WebView.Page().Address, "/") != ResolveUri(_address, "/"))
        return;
    if (message.Path == "success") {
        _needs.Lumora.SetHasCard(true);
        _needs.Dialogs.DisplayAlert("Successfully enrolled card!", "", false, false);
        AttributionEvents::Log("CardEnrolled");
        _needs.Navigator.Back();
    } else if (message.Path == "failure") {
        const auto reason = message.Args.find("reason");
        _needs.Dialogs
            .DisplayAlert("Failed to enroll card!", reason == message.Args.end() ? "" : reason->second,
                          "Reload", "Close", false)
            .Catch(this, [](const std::exception&) { return false; })
            .Then(&_handling, [this](bool isReload) {
                if (isReload)
                    _needs.WebView.Load(_address);
                else
                    _needs.Navigator.Back();
            });
    }
}

} // namespace Palvo
