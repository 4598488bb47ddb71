#pragma once

#include "core/Owner.h"
#include "screens/IScreen.h"

namespace Palvo {

class ILumoraWebService;
class IWebViewService;
class MainUIViewModel;
class Navigator;
class WebViewModel;

// Shows the partner's page for linking a card.
class AddLumoraCardScreen final : public IScreen, private Owner {
public:
    AddLumoraCardScreen(ILumoraWebService& lumora, IWebViewService& webViewService, WebViewModel& page,
                        MainUIViewModel& main, Navigator& navigator)
        : _lumora(lumora), _webViewService(webViewService), _page(page), _main(main), _navigator(navigator) {}

    std::string_view Name() const override { return "AddLumoraCard"; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view next) override;

private:
    ILumoraWebService& _lumora;
    IWebViewService& _webViewService;
    WebViewModel& _page;
    MainUIViewModel& _main;
    Navigator& _navigator;
    Scope _visit;
};

} // namespace Palvo
