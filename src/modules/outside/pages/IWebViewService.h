#pragma once

#include "core/Signal.h"

#include <map>
#include <string>

namespace Palvo {

// What a page tells the game, by leading to an address of the game's own.
struct WebMessage {
    std::string RawMessage; // the whole address
    std::string Scheme;     // "lumora"
    std::string Path;       // "success"
    std::map<std::string, std::string> Args;
};

struct WebPage {
    std::string Address; // empty without a page
    std::string Html;    // empty while it loads, and when it could not be had
    bool IsLoading = false;
};

// Shows web pages inside the game. Nothing in them is run, and nothing comes or goes in the clear.
class IWebViewService {
public:
    virtual ~IWebViewService() = default;
    Event<const std::string&> OnPageStarted;
    Event<int, const std::string&> OnPageFinished; // the status and the address
    Event<int, const std::string&> OnPageError;    // the status, or 0, and what is wrong
    Event<const WebMessage&> OnMessageReceived;

    virtual WebPage Page() const = 0;
    virtual void Load(const std::string& url) = 0;
    virtual void Reload() = 0;
    virtual bool CanGoBack() const = 0;
    virtual void GoBack() = 0;
    virtual void GoFoward() = 0;
    virtual void Hide() = 0; // forgets the page, and the way to it
    // Where somebody outside the game wants the player to go. False if that is not for the web view: the
    // system's browser shows it then, if it is a web page at all.
    virtual bool OpenForeign(const std::string& url) = 0;
    // A link of the page, as it stands there.
    virtual void Follow(const std::string& link) = 0;
};

} // namespace Palvo
