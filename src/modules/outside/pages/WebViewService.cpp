#include "modules/outside/pages/WebViewService.h"

#include "core/Log.h"
#include "core/Uri.h"
#include "engine/contracts/IApplication.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/Configuration.h"

#include <QRegularExpression>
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

// What is no text goes, and pictures come from where they may.
std::string Readable(const std::string& body, const QUrl& address) {
    QString html = QString::fromUtf8(QByteArray::fromStdString(body));
    static const QRegularExpression unread("<(script|style|iframe|object|head)\\b.*?(</\\1\\s*>|$)",
                                           QRegularExpression::CaseInsensitiveOption |
                                               QRegularExpression::DotMatchesEverythingOption);
    html.remove(unread);
    static const QRegularExpression picture("<img\\b[^>]*>", QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression source("\\bsrc\\s*=\\s*(\"[^\"]*\"|'[^']*'|[^\\s>]+)",
                                           QRegularExpression::CaseInsensitiveOption);
    QString readable;
    qsizetype end = 0;
    for (auto found = picture.globalMatch(html); found.hasNext();) {
        const QRegularExpressionMatch match = found.next();
        readable += html.mid(end, match.capturedStart() - end);
        end = match.capturedEnd();
        QString place = source.match(match.captured()).captured(1);
        place.remove('"').remove('\'');
        const QString absolute = address.resolved(QUrl(place)).toString(QUrl::FullyEncoded);
        if (!place.isEmpty() && IsPrivateUri(absolute.toStdString()))
            readable += match.captured().replace(source, "src=\"" + absolute + "\"");
    }
    return (readable + html.mid(end)).toStdString();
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

bool WebViewService::OpenForeign(const std::string& url) {
    const QUrl address = ReadUrl(url);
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

void WebViewService::Follow(const std::string& link) {
    const QUrl page = ReadUrl(_page.Address);
    const QUrl target = page.resolved(QUrl(QString::fromStdString(link)));
    const std::string address = target.toString(QUrl::FullyEncoded).toStdString();
    if (target.scheme() == OwnScheme)
        RaiseLogged("WebViewService.OnMessageReceived Event Failed!", OnMessageReceived,
                    WebMessageFrom(target));
    else if (!IsPrivateUri(address))
        Log::Trace("A link of a page that is not safe was dropped", "WebViewService");
    else if (target.host() == page.host() || IsShownInside(target))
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
                return Fetch(target.toString(QUrl::FullyEncoded).toStdString(), redirects + 1);
            }
            if (!answer.IsSuccess()) return Fail(answer.Status, "The page cannot be had");
            _page = {url, Readable(answer.Body, ReadUrl(url)), false};
            RaiseLogged("WebViewService.OnPageFinished Event Failed!", OnPageFinished, answer.Status, url);
        });
}

void WebViewService::Fail(int status, const std::string& message) {
    Log::Trace(message, "WebViewService");
    _page.IsLoading = false;
    RaiseLogged("WebViewService.OnPageError Event Failed!", OnPageError, status, message);
}

} // namespace Palvo
