#include "HttpServer.h"

#include <QDateTime>
#include <QLocale>
#include <QPointer>
#include <QTcpSocket>
#include <QTimer>
#include <QUrl>
#include <QUrlQuery>
#include <QWebSocket>

#include <algorithm>
#include <cstdio>

namespace LocalServer {
namespace {

constexpr qint64 LongestHead = 1 << 16;

// All but the body.
Request ReadHead(const QByteArray& head) {
    Request request;
    const QList<QByteArray> lines = head.split('\n');
    const QList<QByteArray> words = lines[0].simplified().split(' ');
    const QUrl url = QUrl::fromEncoded("http://localhost" + words.value(1));
    request.Method = words[0].toStdString();
    request.Path = url.path(QUrl::FullyEncoded).toStdString();
    request.Path.erase(0, request.Path.find_first_not_of('/'));
    for (const auto& [name, value] : QUrlQuery(url).queryItems(QUrl::FullyDecoded))
        request.Query[name.toStdString()] = value.toStdString();
    for (const QByteArray& line : lines.mid(1)) {
        const qsizetype colon = line.indexOf(':');
        request.Headers[line.left(colon).toLower().toStdString()] =
            line.mid(colon + 1).trimmed().toStdString();
    }
    return request;
}

// Compresses what gets shorter by it, as servers do. Bundles and pictures are compressed already.
void Compress(const Request& request, Response& response) {
    constexpr size_t worthwhile = 1000;
    const bool isAccepted = ValueOf(request.Headers, "accept-encoding").find("deflate") != std::string::npos;
    if (!isAccepted || response.Body.size() < worthwhile || request.Path.ends_with(".bundle")) return;
    // Before the stream itself, Qt writes how long the text is.
    response.Body = qCompress(QByteArray::fromStdString(response.Body)).mid(4).toStdString();
    response.Headers["Content-Encoding"] = "deflate";
}

std::string Write(const Response& response, Palvo::DateTime now, bool hasBody) {
    std::string text = "HTTP/1.1 " + std::to_string(response.Status) + " \r\n";
    for (const auto& [name, value] : response.Headers) text += name + ": " + value + "\r\n";
    text += "Date: " +
            QLocale::c()
                .toString(QDateTime::fromMSecsSinceEpoch(now.ToUnixMilliseconds(), Qt::UTC),
                          "ddd, dd MMM yyyy hh:mm:ss 'GMT'")
                .toStdString() +
            "\r\n";
    text += "Content-Type: " + response.ContentType + "\r\n";
    text += "Content-Length: " + std::to_string(response.Body.size()) + "\r\n\r\n";
    return hasBody ? text + response.Body : text;
}

bool IsControl(const Request& request) { return request.Path.starts_with("control/"); }

} // namespace

HttpServer::HttpServer(Router& router, Faults& faults) : _router(router), _faults(faults) {
    QObject::connect(&_server, &QTcpServer::newConnection, &_server, [this] {
        while (QTcpSocket* socket = _server.nextPendingConnection()) {
            _openedAt[socket] = std::chrono::steady_clock::now();
            QObject::connect(socket, &QTcpSocket::disconnected, &_server, [this, socket] {
                _openedAt.erase(socket);
                socket->deleteLater();
            });
            QObject::connect(socket, &QTcpSocket::readyRead, &_server, [this, socket] {
                while (ReadRequest(*socket)) {
                }
            });
        }
    });
    QObject::connect(&_webSockets, &QWebSocketServer::newConnection, &_webSockets, [this] {
        while (QWebSocket* client = _webSockets.nextPendingConnection())
            OnWebSocket(std::unique_ptr<QWebSocket>(client));
    });
}

quint16 HttpServer::Listen(quint16 port) {
    return _server.listen(QHostAddress::LocalHost, port) ? _server.serverPort() : 0;
}

// Returns whether there was a whole one.
bool HttpServer::ReadRequest(QTcpSocket& socket) {
    const QByteArray start = socket.peek(LongestHead);
    const qsizetype end = start.indexOf("\r\n\r\n");
    if (end < 0) {
        if (start.size() == LongestHead) socket.abort();
        return false;
    }
    Request request = ReadHead(start.left(end));
    if (ValueOf(request.Headers, "upgrade") == "websocket") {
        socket.disconnect();
        _webSockets.handleConnection(&socket);
        emit socket.readyRead(); // the request is still to be read
        return false;
    }
    const qint64 size =
        end + 4 + std::max(std::atoll(ValueOf(request.Headers, "content-length").c_str()), 0ll);
    if (socket.bytesAvailable() < size) return false;
    request.Body = socket.read(size).mid(end + 4).toStdString();
    const auto answer = [this, sender = QPointer(&socket), request] { Answer(sender, request); };
    std::chrono::seconds lateness{0};
    if (request.Method != "GET" && request.Method != "HEAD" && !IsControl(request)) {
        _faults.CountCommand(request.Method + " " + request.Path);
        if (_faults.Holds) {
            _faults.Sent.Hold(request, answer);
            return true;
        }
        lateness = _faults.LatenessOf(request.Path);
    }
    _lastAnswer = std::max(_lastAnswer, std::chrono::steady_clock::now() + lateness);
    if (lateness.count() > 0)
        QTimer::singleShot(lateness, &_server, answer);
    else
        answer();
    return true;
}

// The sender is null when it has gone.
void HttpServer::Answer(QTcpSocket* sender, const Request& request) {
    const bool isControl = IsControl(request);
    if (!isControl && _faults.LostAnswers > 0) {
        --_faults.LostAnswers;
        if (Log) Log(request, 0);
        return;
    }
    Response response;
    try {
        response = _router.Answer(request);
    } catch (const std::exception& error) { // such as a full disk: everybody else plays on
        std::fprintf(stderr, "%s %s: %s\n", request.Method.c_str(), request.Path.c_str(), error.what());
        response = {500, error.what(), "text/plain", {}};
    }
    Compress(request, response);
    if (Log) Log(request, response.Status);
    if (!sender) return;
    if (!isControl && _openedAt[sender] < _faults.DeadUntil) return;
    // With the routes of the game's server, the one that tells of its health falls silent.
    if (!isControl && _faults.IsMute(request.Path == "health" ? "api/health" : request.Path)) {
        if (_faults.HangsUp) sender->disconnectFromHost();
        return;
    }
    const std::string text = Write(response, Clock(), request.Method != "HEAD");
    auto delay = isControl ? std::chrono::milliseconds(0) : _faults.DelayOf(request.Path);
    const auto now = std::chrono::steady_clock::now();
    if (request.Path == "control/late")
        delay = std::chrono::ceil<std::chrono::milliseconds>(std::max(_lastAnswer, now) - now);
    _lastAnswer = std::max(_lastAnswer, now + delay);
    const auto send = [sender, text] { sender->write(text.data(), qint64(text.size())); };
    if (delay.count() > 0)
        QTimer::singleShot(delay, sender, send);
    else
        send();
}

} // namespace LocalServer
