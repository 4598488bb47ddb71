/*
 * Shows notifications on the desktop by D-Bus after a delay, or writes them to the log. Schedule()
 * keeps one scope per number in _scheduled and waits under it; when the time comes, Show() sends
 * the call without waiting for the answer. The log gets the text if D-Bus is not built in, the
 * session bus is not connected or the call fails.
 */
#include "modules/outside/notifications/DesktopNotificationTray.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"

#ifdef QT_DBUS_LIB
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#endif

namespace Palvo {

void DesktopNotificationTray::Schedule(int32_t number, TimeSpan delay, const std::string& title,
                                       const std::string& body, const std::string&) {
    Scope& waiting = _scheduled[number];
    // Ends the wait of an earlier notification with this number, so that the new one replaces it.
    // Cancel() gets the same effect by erasing the scope.
    waiting.Renew();
    _timers.Until(&waiting, PalvoTime::UtcNow() + delay).Then(&waiting, [this, title, body] {
        Show(title, body);
    });
}

void DesktopNotificationTray::Show(const std::string& title, const std::string& body) {
    const auto tellLog = [title, body] { Log::Event(title + " - " + body, "Notification"); };
#ifdef QT_DBUS_LIB
    const QDBusConnection desktop = QDBusConnection::sessionBus();
    if (!desktop.isConnected()) return tellLog(); // it would never answer
    const std::string service = "org.freedesktop.Notifications";
    // The body is escaped because notification servers may read markup in it: "a < b" goes out as
    // "a &lt; b". The 0 replaces no earlier notification, and the -1 leaves the duration to the
    // desktop.
    QDBusMessage call =
        QDBusMessage::createMethodCall(QString::fromStdString(service), "/org/freedesktop/Notifications",
                                       QString::fromStdString(service), "Notify");
    // Their order: the app, what is replaced, icon, title, text, buttons, hints, how long.
    call << QString("Veyra Realms") << uint(0) << QString() << QString::fromStdString(title)
         << QString::fromStdString(body).toHtmlEscaped() << QStringList() << QVariantMap() << -1;
    auto* watcher = new QDBusPendingCallWatcher(desktop.asyncCall(call));
    QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, tellLog] {
        if (watcher->isError()) tellLog();
        // The watcher has no parent, so it has to delete itself once the answer is in.
        watcher->deleteLater();
    });
#else
    tellLog();
#endif
}

} // namespace Palvo
