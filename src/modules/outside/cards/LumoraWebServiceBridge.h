#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

class IDialogService;
class ILumoraProvider;
class IRequestInfoService;
class IWebViewService;
class Navigator;
struct WebMessage;

// Links a payment card on the partner's own page, which tells by a message how it went.
class ILumoraWebService {
public:
    virtual ~ILumoraWebService() = default;
    virtual Promise<std::string> GetLumoraAddCardUrl() = 0;
    virtual void HandleAddCard() = 0; // from now on the page's messages count
    virtual void StopHandlingAddCard() = 0;
};

class LumoraWebServiceBridge final : public ILumoraWebService, private Owner {
public:
    struct Needs {
        IWebViewService& WebView;
        IRequestInfoService& RequestInfo;
        IDialogService& Dialogs;
        ILumoraProvider& Lumora;
        Palvo::Navigator& Navigator;
    };
    explicit LumoraWebServiceBridge(const Needs& needs) : _needs(needs) {}

    Promise<std::string> GetLumoraAddCardUrl() override;
    void HandleAddCard() override;
    void StopHandlingAddCard() override { _handling.Renew(); }

private:
    void OnMessageReceived(const WebMessage& message);

    Needs _needs;
    Scope _handling;
    std::string _address; // of the partner's page
};

} // namespace Palvo
