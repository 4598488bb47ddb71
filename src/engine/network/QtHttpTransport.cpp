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
#include <cmath>

#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>
#ifdef __linux__
#include <linux/sockios.h>
#endif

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

// Qt sends this many requests to a server at a time, in their order, and does not tell when it sends a
// command without a body.
constexpr int MostAtOnce = 6;

bool IsQueued(const QNetworkReply& reply) {
    int earlier = 0;
    for (const auto* other : reply.manager()->findChildren<QNetworkReply*>(Qt::FindDirectChildrenOnly)) {
        if (other == &reply) break;
        earlier += !other->isFinished() && other->url().authority() == reply.url().authority();
    }
    return earlier >= MostAtOnce;
}

int BytesUnderWay(int socket) {
    int count = 0;
#ifdef SO_NWRITE
    socklen_t size = sizeof count;
    getsockopt(socket, SOL_SOCKET, SO_NWRITE, &count, &size);
#else
    ioctl(socket, SIOCOUTQ, &count);
#endif
    return count;
}

// The system goes on sending what a closed connection has not delivered, and a purchase that was given up
// would be paid for once the network is back. A connection that ends without lingering drops it. Qt hands out
// no sockets, so all are asked.
void LetNothingArriveLater() {
    const linger without{.l_onoff = 1, .l_linger = 0};
    const int count = int(std::clamp(sysconf(_SC_OPEN_MAX), 0l, 4096l));
    for (int file = 0; file < count; ++file)
        if (BytesUnderWay(file) > 0) setsockopt(file, SOL_SOCKET, SO_LINGER, &without, sizeof without);
}

// Calls a request's time off once nothing has been heard of it for too long. What still waits for a
// connection may wait. The time is counted in steps, so that the game does not count what it has slept
// through: the answer may lie there when it wakes.
class Silence final : public QTimer {
public:
    Silence(QNetworkReply& reply, const HttpRequest& request, QTimer& timeout)
        : QTimer(&reply), _timeout(timeout) {
        setInterval(int(std::min(request.LongestSilence, request.TimeoutSeconds) * 1000 / Steps));
        connect(this, &QTimer::timeout, this, [this] {
            ++_steps;
            LetNothingArriveLater(); // the player may end the game now, and press again in the next one
            EndInTime();
        });
        connect(&reply, &QNetworkReply::socketStartedConnecting, this, &Silence::Begin);
        connect(&reply, &QNetworkReply::encrypted, this, &Silence::Begin);
        connect(&reply, &QNetworkReply::requestSent, this, &Silence::Begin);
        connect(&reply, &QNetworkReply::uploadProgress, this, &Silence::Begin);
        connect(&reply, &QNetworkReply::metaDataChanged, this, &Silence::Begin);
        connect(&reply, &QNetworkReply::downloadProgress, this, &Silence::Begin);
        const bool isQuestion = request.Method == HttpMethod::Get || request.Method == HttpMethod::Head;
        if (isQuestion || !request.Body.empty()) return;
        const auto beginWhenSent = [this, &reply] {
            if (!isActive() && !IsQueued(reply)) Begin();
        };
        connect(reply.manager(), &QNetworkAccessManager::finished, this, beginWhenSent);
        beginWhenSent();
    }

    // The one that has begun while the network was away lasts no longer than this.
    void EndAfter(float seconds) {
        if (!isActive()) return;
        _wasOffline = true;
        _longest = std::min(_longest, int(std::ceil(seconds * 1000 / float(interval()))));
        EndInTime();
    }
    bool WasOffline() const { return _wasOffline; }

private:
    void Begin() {
        if (_steps >= _longest) return; // it is being given up
        _steps = 0;
        _longest = Steps;
        _wasOffline = false;
        start();
    }
    void EndInTime() {
        if (_steps >= _longest) _timeout.start(0);
    }

    static constexpr int Steps = 10;
    QTimer& _timeout;
    int _steps = 0, _longest = Steps;
    bool _wasOffline = false;
};

constexpr auto LongestFarewell = std::chrono::seconds(1);

bool IsAtWork(const QNetworkReply* reply) { return !reply->isFinished(); }

bool IsChangingSomething(const QNetworkReply* reply) {
    const auto kind = reply->operation();
    return IsAtWork(reply) && kind != QNetworkAccessManager::GetOperation &&
           kind != QNetworkAccessManager::HeadOperation;
}

using Condition = bool (*)(const QNetworkReply*);

bool HasAny(const QNetworkAccessManager& manager, Condition condition) {
    return std::ranges::any_of(manager.findChildren<QNetworkReply*>(), condition);
}

// ... with the last of these requests.
void EndWithLast(QNetworkAccessManager& manager, Condition condition) {
    const auto endIfDone = [&manager, condition] {
        if (!HasAny(manager, condition)) manager.deleteLater();
    };
    QObject::connect(&manager, &QNetworkAccessManager::finished, &manager, endIfDone);
    endIfDone();
}

QList<QNetworkAccessManager*> ManagersOf(const QObject& parent) {
    return parent.findChildren<QNetworkAccessManager*>(Qt::FindDirectChildrenOnly);
}

// What a transport leaves behind belongs to the application.
QList<QNetworkAccessManager*> Leaving() { return ManagersOf(*qApp); }

} // namespace

QtHttpTransport::QtHttpTransport() : _listener(std::make_unique<QObject>()) {}

QtHttpTransport::~QtHttpTransport() {
    for (QNetworkAccessManager* manager : ManagersOf(*_listener)) {
        if (!qApp || !HasAny(*manager, IsChangingSomething)) continue;
        manager->setParent(qApp);
        EndWithLast(*manager, IsChangingSomething);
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
    QNetworkAccessManager*& manager = _managers[pinnedCertificate];
    if (!manager) manager = new QNetworkAccessManager(_listener.get());
    return *manager;
}

// A device that changes its network hears no end of its old connections: when one is silent, all that are
// kept open may be dead. Later requests get new ones.
void QtHttpTransport::LeaveConnections(const QNetworkAccessManager& silent) {
    const auto isSilent = [&silent](const auto& kept) { return kept.second == &silent; };
    if (std::ranges::none_of(_managers, isSilent)) return; // they were left before
    for (const auto& [certificate, manager] : std::exchange(_managers, {})) EndWithLast(*manager, IsAtWork);
}

void QtHttpTransport::GiveUpSilent(float seconds) {
    for (const QNetworkReply* reply : _listener->findChildren<QNetworkReply*>())
        for (QObject* child : reply->children())
            if (auto* silence = dynamic_cast<Silence*>(child)) silence->EndAfter(seconds);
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
    QObject::connect(timeout, &QTimer::timeout, _listener.get(), [this, reply] {
        LetNothingArriveLater();
        LeaveConnections(*reply->manager());
    });
    QObject::connect(timeout, &QTimer::timeout, reply, &QNetworkReply::abort);
    timeout->start(int(request.TimeoutSeconds * 1000));
    const auto* silence = new Silence(*reply, request, *timeout);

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
    QObject::connect(reply, &QNetworkReply::finished, _listener.get(), [promise, reply, timeout, silence] {
        // The timer stops when it fires, and nobody else stops it.
        const bool isTimedOut = !timeout->isActive();
        promise.Resolve(isTimedOut ? HttpResponse{HttpEnd::TimedOut, silence->WasOffline()} : Answer(*reply));
    });
    return promise;
}

} // namespace Palvo
