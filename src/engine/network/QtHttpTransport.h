#pragma once

#include "engine/contracts/IHttpTransport.h"

#include <map>
#include <memory>
#include <string>

class QNetworkAccessManager;

namespace Palvo {

class QtHttpTransport final : public IHttpTransport {
public:
    QtHttpTransport();
    ~QtHttpTransport() override; // requests that are under way stay pending

    Promise<HttpResponse> Send(const HttpRequest& request) override;
    void UseProxy(const std::string& address) override;

private:
    QNetworkAccessManager& ManagerFor(const std::string& pinnedCertificate);

    // A connection that is kept open is not judged again, so requests share one only if they demand the same
    // of the server.
    std::map<std::string, std::unique_ptr<QNetworkAccessManager>> _managers;
};

} // namespace Palvo
