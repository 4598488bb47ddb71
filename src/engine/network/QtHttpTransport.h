#pragma once

#include "engine/contracts/IHttpTransport.h"

#include <map>
#include <memory>
#include <string>

class QNetworkAccessManager;
class QObject;

namespace Palvo {

class QtHttpTransport final : public IHttpTransport {
public:
    QtHttpTransport();
    // Requests that are under way stay pending. Those that change something go on without it.
    ~QtHttpTransport() override;

    Promise<HttpResponse> Send(const HttpRequest& request) override;
    void GiveUpSilent(float seconds) override;
    void UseProxy(const std::string& address) override;

private:
    QNetworkAccessManager& ManagerFor(const std::string& pinnedCertificate);
    void LeaveConnections(const QNetworkAccessManager& silent);

    std::unique_ptr<QObject> _listener; // to all answers; it holds all managers, also those that were left
    // A connection that is kept open is not judged again, so requests share one only if they demand the same
    // of the server.
    std::map<std::string, QNetworkAccessManager*> _managers;
};

// What the player did last still has to reach the server. Whoever runs the client lets this object end after
// everything else: it waits up to a second for the requests that have outlived their transport.
class LastRequests final {
public:
    LastRequests() = default;
    LastRequests(const LastRequests&) = delete;
    ~LastRequests();
};

} // namespace Palvo
