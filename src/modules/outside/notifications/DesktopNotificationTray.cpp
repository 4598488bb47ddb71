#include "modules/outside/notifications/DesktopNotificationTray.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>

namespace Palvo {

void DesktopNotificationTray::Schedule(int32_t number, TimeSpan delay, const std::string& title,
                                       const std::string& body, const std::string&) {
    Scope& waiting = _scheduled[number];
    waiting.Renew();
    _timers.Wait(&waiting, float(delay.TotalSeconds())).Then(&waiting, [this, title, body] {
        Show(title, body);
    });
}

void DesktopNotificationTray::Show(const std::string& title, const std::string& body) {
    const std::string service = "org.freedesktop.Notifications";
    QDBusMessage call =
        QDBusMessage::createMethodCall(QString::fromStdString(service), "/org/freedesktop/Notifications",
                                       QString::fromStdString(service), "Notify");
    // Their order: the app, what is replaced, icon, title, text, buttons, hints, how long.
    call << QString("Veyra Realms") << uint(0) << QString() << QString::fromStdString(title)
         << QString::fromStdString(body).toHtmlEscaped() << QStringList() << QVariantMap() << -1;
    auto* watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(call));
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, title, body] {
        if (watcher->isError()) Log::Event(title + " - " + body, "Notification");
        watcher->deleteLater();
    });
}

} // namespace Palvo
