#pragma once

#include "foundation/contracts/IDeepLinkService.h"

#include <QDeadlineTimer>
#include <QDesktopServices>
#include <QObject>
#include <QUrl>

#include <string>

namespace Palvo {

// Links that lead into the game. A phone starts it for one, or wakes it, and does so on a thread of its own.
class GameLinks final : public QObject {
    Q_OBJECT
public:
    explicit GameLinks(const std::string& first) {
        QDesktopServices::setUrlHandler("veyra", this, "Receive");
        Open(first);
    }
    ~GameLinks() override { QDesktopServices::unsetUrlHandler("veyra"); }

    // Each start of the game makes another service. It also gets what came a moment ago: whoever comes back by
    // a link after hours finds the game just beginning anew.
    void LeadTo(IDeepLinkService& service) {
        _service = &service;
        if (!_link.empty() && !_moment.hasExpired()) service.ReceiveDeepLink(_link);
    }

private:
    Q_INVOKABLE void Receive(const QUrl& link) {
        QMetaObject::invokeMethod(
            this, [this, link] { Open(link.toEncoded().toStdString()); }, Qt::QueuedConnection);
    }

    void Open(const std::string& link) {
        _link = link;
        _moment.setRemainingTime(10'000);
        if (_service) LeadTo(*_service);
    }

    std::string _link; // the last one
    QDeadlineTimer _moment;
    IDeepLinkService* _service = nullptr;
};

} // namespace Palvo
