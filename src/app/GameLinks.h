#pragma once

#include "foundation/contracts/IDeepLinkService.h"

#include <QDesktopServices>
#include <QObject>
#include <QUrl>

#include <string>
#include <utility>

namespace Palvo {

// Links that lead into the game. A phone starts it for one, or hands one over while it runs.
class GameLinks final : public QObject {
    Q_OBJECT
public:
    explicit GameLinks(std::string first) : _waiting(std::move(first)) {
        QDesktopServices::setUrlHandler("veyra", this, "Receive");
    }
    ~GameLinks() override { QDesktopServices::unsetUrlHandler("veyra"); }

    // Each start of the game makes another service. It also gets what has come before.
    void LeadTo(IDeepLinkService& service) {
        _service = &service;
        if (!_waiting.empty()) service.ReceiveDeepLink(std::exchange(_waiting, ""));
    }

private:
    Q_INVOKABLE void Receive(const QUrl& link) {
        _waiting = link.toEncoded().toStdString();
        if (_service) LeadTo(*_service);
    }

    std::string _waiting;
    IDeepLinkService* _service = nullptr;
};

} // namespace Palvo
