#include "HttpServer.h"

#include <QHttpServerRequest>
#include <QHttpServerResponder>
#include <QTcpSocket>
#include <QTimer>
#include <QUrl>
#include <QUrlQuery>

namespace LocalServer {
namespace {

std::string MethodName(QHttpServerRequest::Method method) {
    switch (method) {
    case QHttpServerRequest::Method::Get:
        return "GET";
    case QHttpServerRequest::Method::Put:
        return "PUT";
    case QHttpServerRequest::Method::Delete:
        return "DELETE";
    case QHttpServerRequest::Method::Post:
        return "POST";
    case QHttpServerRequest::Method::Head:
        return "HEAD";
    case QHttpServerRequest::Method::Options:
        return "OPTIONS";
    case QHttpServerRequest::Method::Patch:
        return "PATCH";
    default:
        return "UNKNOWN";
    }
}

Request ToRequest(const QHttpServerRequest& from) {
    Request request;
    request.Method = MethodName(from.method());
    request.Path = from.url().path(QUrl::FullyEncoded).toStdString();
    request.Path.erase(0, request.Path.find_first_not_of('/'));
    for (const auto& [name, value] : from.query().queryItems(QUrl::FullyDecoded))
        request.Query[name.toStdString()] = value.toStdString();
    for (const auto& [name, value] : from.headers())
        request.Headers[name.toLower().toStdString()] = value.toStdString();
    request.Body = from.body().toStdString();
    return request;
}

// Compresses what gets shorter by it, as servers do. Bundles and pictures are compressed already.
void Compress(const Request& request, Response& response) {
    constexpr size_t worthwhile = 1000;
    const auto accepted = request.Headers.find("accept-encoding");
    const bool isAccepted =
        accepted != request.Headers.end() && accepted->second.find("deflate") != std::string::npos;
    if (!isAccepted || response.Body.size() < worthwhile || request.Path.ends_with(".bundle")) return;
    // Before the stream itself, Qt writes how long the text is.
    response.Body = qCompress(QByteArray::fromStdString(response.Body)).mid(4).toStdString();
    response.Headers["Content-Encoding"] = "deflate";
}

} // namespace

bool HttpServer::handleRequest(const QHttpServerRequest& from, QTcpSocket* socket) {
    const Request request = ToRequest(from);
    // Qt opens the WebSocket itself.
    if (const auto upgrade = request.Headers.find("upgrade"); upgrade != request.Headers.end()) return true;
    const bool isControl = request.Path.starts_with("control/");
    if (!isControl && _faults.LostAnswers > 0) {
        --_faults.LostAnswers;
        if (Log) Log(request, 0);
        return true;
    }
    Response response = _router.Answer(request);
    Compress(request, response);
    if (Log) Log(request, response.Status);
    if (!isControl && _faults.IsMute(request.Path)) {
        if (_faults.HangsUp) socket->disconnectFromHost();
        return true;
    }

    // The responder keeps what it needs of the request; it must not outlive the socket.
    const auto responder = std::make_shared<QHttpServerResponder>(makeResponder(from, socket));
    const bool isHead = request.Method == "HEAD";
    const auto answer = [responder, response, isHead] {
        const auto status = QHttpServerResponder::StatusCode(response.Status);
        responder->writeStatusLine(status);
        for (const auto& [name, value] : response.Headers)
            responder->writeHeader(QByteArray::fromStdString(name), QByteArray::fromStdString(value));
        responder->writeHeader("Content-Type", QByteArray::fromStdString(response.ContentType));
        responder->writeHeader("Content-Length", QByteArray::number(qlonglong(response.Body.size())));
        responder->writeBody(isHead ? QByteArray("") : QByteArray::fromStdString(response.Body));
    };
    const auto delay = isControl ? std::chrono::milliseconds(0) : _faults.DelayOf(request.Path);
    if (delay.count() > 0)
        QTimer::singleShot(delay, socket, answer);
    else
        answer();
    return true;
}

void HttpServer::missingHandler(const QHttpServerRequest& request, QTcpSocket* socket) {
    makeResponder(request, socket).write(QHttpServerResponder::StatusCode::NotFound);
}

} // namespace LocalServer

#include "moc_HttpServer.cpp"
