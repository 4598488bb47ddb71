#include "modules/outside/pages/WebViewService.h"

#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"
#include "modules/outside/pages/ReadablePage.h"

#include <QUrl>
#include <QUrlQuery>

#include <algorithm>

namespace Palvo {
namespace {

constexpr size_t LongestPage = 1 << 19; // bytes
constexpr int MostRedirects = 5;
const char* const OwnScheme = "lumora";

QUrl ReadUrl(const std::string& text) { return QUrl(QString::fromStdString(text), QUrl::StrictMode); }

bool IsShownInside(const QUrl& url) {
    const std::vector<std::string>& hosts = Configuration::CurConfig().WebViewHosts;
    return std::ranges::count(hosts, url.host().toStdString()) > 0;
}

WebMessage WebMessageFrom(const QUrl& url) {
    WebMessage message;
    message.RawMessage = url.toString(QUrl::FullyEncoded).toStdString();
    message.Scheme = url.scheme().toStdString();
    QString path = url.host() + url.path();
    if (path.endsWith('/')) path.chop(1);
    message.Path = path.toStdString();
    for (const auto& [name, value] : QUrlQuery(url).queryItems(QUrl::FullyDecoded))
        message.Args[name.toStdString()] = value.toStdString();
    return message;
}

} // namespace

void WebViewService::Load(const std::string& url) {
    _way.resize(_place);
    _way.push_back(url);
    ++_place;
    Fetch(url);
}

void WebViewService::Reload() {
    if (_place > 0) Fetch(_way[_place - 1]);
}

void WebViewService::GoBack() {
    if (CanGoBack()) Fetch(_way[--_place - 1]);
}

void WebViewService::GoFoward() {
    if (_place < _way.size()) Fetch(_way[_place++]);
}

void WebViewService::Hide() {
    _loading.Renew();
    _page = {};
    _way.clear();
    _place = 0;
}

bool WebViewService::OpenForeign(const std::string& link) {
    // People write addresses with blanks.
    const QUrl address(QString::fromStdString(link));
    const std::string url = address.toString(QUrl::FullyEncoded).toStdString();
    if (!IsPrivateUri(url) || !address.isValid()) {
        Log::Trace("An address that is no safe web page was dropped", "WebViewService");
        return false;
    }
    if (!IsShownInside(address)) {
        _application.OpenURL(url);
        return false;
    }
    Load(url);
    return true;
}

bool WebViewService::IsShownHere(const QUrl& target) const {
    return target.host() == ReadUrl(_page.Address).host() || IsShownInside(target);
}

void WebViewService::Follow(const std::string& link) {
    const QUrl page = ReadUrl(_page.Address);
    const QUrl target = page.resolved(QUrl(QString::fromStdString(link)));
    const std::string address = target.toString(QUrl::FullyEncoded).toStdString();
    if (target.scheme() == OwnScheme)
        RaiseLogged("WebViewService.OnMessageReceived Event Failed!", OnMessageReceived,
                    WebMessageFrom(target));
    else if (!IsPrivateUri(address))
        Log::Trace("A link of a page that is not safe was dropped", "WebViewService");
    else if (IsShownHere(target))
        Load(address);
    else
        _application.OpenURL(address);
}

void WebViewService::Fetch(const std::string& url, int redirects) {
    _loading.Renew();
    _page = {url, "", true};
    RaiseLogged("WebViewService.OnPageStarted Event Failed!", OnPageStarted, url);
    if (!IsPrivateUri(url)) return Fail(0, "The page is not safe");
    _transport.Send({.Url = url, .TimeoutSeconds = 20, .LongestBody = LongestPage})
        .Then(&_loading, [this, url, redirects](const HttpResponse& answer) {
            const std::string& next = answer.Header("location");
            if (answer.Status >= 300 && answer.Status < 400 && !next.empty()) {
                const QUrl target = ReadUrl(url).resolved(QUrl(QString::fromStdString(next)));
                if (target.scheme() == OwnScheme) return Follow(next);
                if (redirects == MostRedirects) return Fail(answer.Status, "The page leads in circles");
                const std::string address = target.toString(QUrl::FullyEncoded).toStdString();
                if (IsShownHere(target) || !IsPrivateUri(address)) return Fetch(address, redirects + 1);
                _application.OpenURL(address);
                return CanGoBack() ? GoBack() : Fail(answer.Status, "The page leads out of the game");
            }
            if (!answer.IsSuccess()) return Fail(answer.Status, "The page cannot be had");
            _page = {url, ReadablePage(answer.Body, ReadUrl(url)), false};
            RaiseLogged("WebViewService.OnPageFinished Event Failed!", OnPageFinished, answer.Status, url);
        });
}

void WebViewService::Fail(int status, const std::string& message) {
    Log::Trace(message, "WebViewService");
    _page.IsLoading = false;
    RaiseLogged("WebViewService.OnPageError Event Failed!", OnPageError, status, message);
}

} // namespace Palvo
