#include "engine/network/QtHttpTransport.h"

#include "core/Errors.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QEventLoop>
#include <QHostAddress>
#include <QNetworkAccessManager>
#include <QNetworkProxy>
#include <QNetworkReply>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QSslKey>
#include <QTimer>

#include <algorithm>

namespace Palvo {

namespace {

// A body that can be read only once. Otherwise a request whose connection breaks would be sent again in
// silence, and a purchase made twice.
class OnceBody final : public QIODevice {
public:
    explicit OnceBody(const std::string& body) : _body(QByteArray::fromStdString(body)) {
        open(QIODevice::ReadOnly | QIODevice::Unbuffered);
    }
    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    bool atEnd() const override { return _position == _body.size(); }
    qint64 bytesAvailable() const override { return _body.size() - _position; }

protected:
    qint64 readData(char* data, qint64 maxSize) override {
        const qint64 count = std::min(maxSize, bytesAvailable());
        std::copy_n(_body.constData() + _position, count, data);
        _position += count;
        return count > 0 || maxSize == 0 ? count : -1;
    }
    qint64 writeData(const char*, qint64) override { return -1; }

private:
    QByteArray _body;
    qint64 _position = 0;
};

QNetworkRequest Translated(const HttpRequest& request, const QUrl& url) {
    QNetworkRequest translated(url);
    for (const auto& [name, value] : request.Headers)
        translated.setRawHeader(QByteArray::fromStdString(name), QByteArray::fromStdString(value));
    translated.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
    translated.setAttribute(QNetworkRequest::CacheLoadControlAttribute, QNetworkRequest::AlwaysNetwork);
    translated.setAttribute(QNetworkRequest::CacheSaveControlAttribute, false);
    translated.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    translated.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
    translated.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
    return translated;
}

QNetworkReply* Start(QNetworkAccessManager& manager, QNetworkRequest translated, const HttpRequest& request) {
    if (request.Method == HttpMethod::Head) return manager.head(translated);
    const QByteArray verb = QByteArray::fromStdString(ToString(request.Method)).toUpper();
    // Asking twice does no harm.
    if (request.Method == HttpMethod::Get && request.Body.empty()) return manager.get(translated);
    translated.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
    translated.setHeader(QNetworkRequest::ContentLengthHeader, qint64(request.Body.size()));
    auto* body = new OnceBody(request.Body);
    QNetworkReply* reply = manager.sendCustomRequest(translated, verb, body);
    body->setParent(reply);
    return reply;
}

// An answer that arrived whole, whatever its status.
bool IsAnswered(const QNetworkReply& reply, int status) {
    switch (reply.error()) {
    case QNetworkReply::NoError:
        return status != 0;
    case QNetworkReply::ContentReSendError:
    case QNetworkReply::ProtocolUnknownError:
    case QNetworkReply::ProtocolFailure:
        return false;
    default:
        return status >= 400 && reply.error() > QNetworkReply::UnknownProxyError;
    }
}

// Otherwise the server has heard nothing.
bool WasReached(const QNetworkReply& reply) {
    switch (reply.error()) {
    case QNetworkReply::ConnectionRefusedError:
    case QNetworkReply::HostNotFoundError:
    case QNetworkReply::TimeoutError:
        return false;
    default:
        return true;
    }
}

HttpResponse Answer(QNetworkReply& reply) {
    HttpResponse response;
    response.Status = reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    if (!IsAnswered(reply, response.Status))
        return {WasReached(reply) ? HttpEnd::Error : HttpEnd::ConnectionTimedOut};
    response.StatusMessage =
        reply.attribute(QNetworkRequest::HttpReasonPhraseAttribute).toString().toStdString();
    for (const auto& [name, value] : reply.rawHeaderPairs())
        response.Headers.emplace_back(name.toLower().toStdString(), value.toStdString());
    response.Body = reply.readAll().toStdString();
    return response;
}

// Only the machine itself may be spoken to in the clear by those who demand a certain certificate.
bool IsUnprotected(const QUrl& url) {
    return url.scheme() != "https" && url.host() != "localhost" && !QHostAddress(url.host()).isLoopback();
}

void Pin(QNetworkReply& reply, const QByteArray& key) {
    const auto matches = [&reply, key] {
        return reply.sslConfiguration().peerCertificate().publicKey().toDer() == key;
    };
    QObject::connect(&reply, &QNetworkReply::sslErrors, &reply, [&reply, matches] {
        if (matches()) reply.ignoreSslErrors();
    });
    // Nothing of the request has been sent yet.
    QObject::connect(&reply, &QNetworkReply::encrypted, &reply, [&reply, matches] {
        if (!matches()) reply.abort();
    });
}

constexpr auto LongestFarewell = std::chrono::seconds(1);

bool IsChangingSomething(const QNetworkAccessManager& manager) {
    const auto replies = manager.findChildren<QNetworkReply*>();
    return std::any_of(replies.begin(), replies.end(), [](const QNetworkReply* reply) {
        const auto kind = reply->operation();
        return !reply->isFinished() && kind != QNetworkAccessManager::GetOperation &&
               kind != QNetworkAccessManager::HeadOperation;
    });
}

// What a transport leaves behind belongs to the application.
QList<QNetworkAccessManager*> Leaving() {
    return qApp->findChildren<QNetworkAccessManager*>(Qt::FindDirectChildrenOnly);
}

} // namespace

QtHttpTransport::QtHttpTransport() : _listener(std::make_unique<QObject>()) {}

QtHttpTransport::~QtHttpTransport() {
    _listener.reset();
    for (auto& [certificate, kept] : _managers) {
        if (!qApp || !IsChangingSomething(*kept)) continue;
        QNetworkAccessManager* manager = kept.release();
        manager->setParent(qApp);
        QObject::connect(manager, &QNetworkAccessManager::finished, manager, [manager] {
            if (!IsChangingSomething(*manager)) manager->deleteLater();
        });
    }
}

LastRequests::~LastRequests() {
    QEventLoop loop;
    QTimer::singleShot(LongestFarewell, &loop, &QEventLoop::quit);
    const auto quitWhenDone = [&loop] {
        if (Leaving().isEmpty()) loop.quit();
    };
    for (const QNetworkAccessManager* manager : Leaving())
        QObject::connect(manager, &QObject::destroyed, &loop, quitWhenDone, Qt::QueuedConnection);
    if (!Leaving().isEmpty()) loop.exec();
}

QNetworkAccessManager& QtHttpTransport::ManagerFor(const std::string& pinnedCertificate) {
    std::unique_ptr<QNetworkAccessManager>& manager = _managers[pinnedCertificate];
    if (!manager) manager = std::make_unique<QNetworkAccessManager>();
    return *manager;
}

void QtHttpTransport::UseProxy(const std::string& address) {
    const QUrl url(QString::fromStdString(address), QUrl::StrictMode);
    if (url.host().isEmpty()) throw Error("The address of the proxy is not valid");
    QNetworkProxy::setApplicationProxy(
        {QNetworkProxy::HttpProxy, url.host(), quint16(url.port(80)), url.userName(), url.password()});
}

Promise<HttpResponse> QtHttpTransport::Send(const HttpRequest& request) {
    const Promise<HttpResponse> promise;
    const QUrl url = QUrl::fromEncoded(QByteArray::fromStdString(request.Url), QUrl::StrictMode);
    const bool isPinned = !request.PinnedCertificate.empty();
    const QByteArray key =
        QSslCertificate(QByteArray::fromStdString(request.PinnedCertificate)).publicKey().toDer();
    if (!url.isValid() || (isPinned && (key.isEmpty() || IsUnprotected(url)))) {
        promise.Resolve(HttpResponse{HttpEnd::Error});
        return promise;
    }

    QNetworkReply* reply = Start(ManagerFor(request.PinnedCertificate), Translated(request, url), request);
    if (isPinned) Pin(*reply, key);

    auto* timeout = new QTimer(reply);
    timeout->setSingleShot(true);
    QObject::connect(timeout, &QTimer::timeout, reply, &QNetworkReply::abort);
    timeout->start(int(request.TimeoutSeconds * 1000));

    // What nobody has taken yet stays with the network, so that no more than the limit is ever held.
    const qint64 longest = qint64(request.LongestBody);
    reply->setReadBufferSize(longest + 1);
    QObject::connect(reply, &QNetworkReply::readyRead, reply, [reply, longest] {
        if (reply->bytesAvailable() > longest) reply->abort();
    });

    QObject::connect(reply, &QNetworkReply::finished, reply, &QObject::deleteLater);
    QObject::connect(reply, &QNetworkReply::downloadProgress, _listener.get(),
                     [promise](qint64 received, qint64 total) {
                         if (total > 0) promise.ReportProgress(float(received) / float(total));
                     });
    QObject::connect(reply, &QNetworkReply::finished, _listener.get(), [promise, reply, timeout] {
        // The timer stops when it fires, and nobody else stops it.
        const bool isTimedOut = !timeout->isActive();
        promise.Resolve(isTimedOut ? HttpResponse{HttpEnd::TimedOut} : Answer(*reply));
    });
    return promise;
}

} // namespace Palvo
