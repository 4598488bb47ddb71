#pragma once

#include "Faults.h"
#include "Router.h"

#include <QAbstractHttpServer>

#include <functional>

namespace LocalServer {

// Hands requests to a router and its answers back, as late as the faults say.
class HttpServer final : public QAbstractHttpServer {
    Q_OBJECT
public:
    HttpServer(Router& router, Faults& faults) : _router(router), _faults(faults) {}

    // Told of each request with the status of its answer, 0 for a lost one.
    std::function<void(const Request&, int status)> Log;

protected:
    bool handleRequest(const QHttpServerRequest& request, QTcpSocket* socket) override;
    void missingHandler(const QHttpServerRequest& request, QTcpSocket* socket) override;

private:
    Router& _router;
    Faults& _faults;
};

} // namespace LocalServer
