#pragma once

#include "core/Owner.h"
#include "modules/outside/pages/IWebViewService.h"

#include <vector>

class QUrl;

namespace Palvo {

class IApplication;
class IHttpTransport;

class WebViewService final : public IWebViewService, private Owner {
public:
    WebViewService(IHttpTransport& transport, IApplication& application)
        : _transport(transport), _application(application) {}

    WebPage Page() const override { return _page; }
    void Load(const std::string& url) override;
    void Reload() override;
    bool CanGoBack() const override { return _place > 1; }
    void GoBack() override;
    void GoFoward() override;
    void Hide() override;
    bool OpenForeign(const std::string& url) override;
    void Follow(const std::string& link) override;

private:
    // Whether the frame around the present page may hold the target, too.
    bool IsShownHere(const QUrl& target) const;
    void Fetch(const std::string& url, int redirects = 0);
    void Fail(int status, const std::string& message);

    IHttpTransport& _transport;
    IApplication& _application;
    WebPage _page;
    std::vector<std::string> _way; // the addresses that the player has seen
    size_t _place = 0;             // how many of them lead to the page
    Scope _loading;
};

} // namespace Palvo
