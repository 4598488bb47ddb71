#pragma once

#include "Faults.h"
#include "Router.h"
#include "core/DateTime.h"

#include <QTcpServer>
#include <QWebSocket>
#include <QWebSocketServer>

#include <chrono>
#include <functional>
#include <map>
#include <memory>

class QTcpSocket;
class QWebSocket;

namespace LocalServer {

// Speaks HTTP with the clients of this machine: it hands requests to a router and its answers back, as late
// as the faults say.
class HttpServer final {
public:
    HttpServer(Router& router, Faults& faults);

    // On the loopback address; 0 takes any port. Returns the port, or 0 if it is taken.
    quint16 Listen(quint16 port);

    // Told of each request with the status of its answer, 0 for a lost one.
    std::function<void(const Request&, int status)> Log;
    std::function<Palvo::DateTime()> Clock = Palvo::DateTime::SystemUtcNow; // of its answers
    std::function<void(std::unique_ptr<QWebSocket>)> OnWebSocket = [](auto) {};

private:
    bool ReadRequest(QTcpSocket& socket);
    void Answer(QTcpSocket* sender, const Request& request);

    Router& _router;
    Faults& _faults;
    std::chrono::steady_clock::time_point _lastAnswer; // of those that are known to come
    std::map<QTcpSocket*, std::chrono::steady_clock::time_point> _openedAt;
    QTcpServer _server;
    QWebSocketServer _webSockets{"", QWebSocketServer::NonSecureMode};
};

} // namespace LocalServer
