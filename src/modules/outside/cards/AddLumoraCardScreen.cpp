#include "modules/outside/cards/AddLumoraCardScreen.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "modules/outside/cards/LumoraWebServiceBridge.h"
#include "modules/outside/pages/IWebViewService.h"
#include "modules/outside/pages/WebViewModel.h"
#include "screens/Navigator.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void AddLumoraCardScreen::Enter(std::string_view) {
    _page.OnOpened();
    _main.AddView(_page);
    _lumora.HandleAddCard();
    _lumora.GetLumoraAddCardUrl().Then(
        &_visit,
        [this](const std::string& address) {
            _webViewService.Load(address);
            AttributionEvents::Log("AddCardPageOpened");
        },
        [this](const std::exception& error) {
            Log::Exception(error, "AddLumoraCardScreen - There is no page for linking a card");
            _navigator.Back();
        });
}

void AddLumoraCardScreen::Exit(std::string_view) {
    _visit.Renew();
    _lumora.StopHandlingAddCard();
    _main.RemoveView(_page);
    _page.OnClosed();
}

} // namespace Palvo
