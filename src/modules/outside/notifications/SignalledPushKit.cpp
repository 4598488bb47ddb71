#include "modules/outside/notifications/SignalledPushKit.h"

#include "core/Guid.h"
#include "core/Log.h"
#include "engine/contracts/IPreferences.h"
#include "modules/outside/signals/IRealtime.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace Palvo {

namespace {

// Whoever knows it can listen, so it serves nothing else.
std::string FindPushId(IPreferences& preferences) {
    const std::string key = "SignalledPushKit.PushId";
    if (preferences.GetString(key, "").empty()) preferences.SetString(key, NewGuid());
    return preferences.GetString(key, "");
}

} // namespace

SignalledPushKit::SignalledPushKit(IRealtime& realtime, IPreferences& preferences)
    : _pushId(FindPushId(preferences)) {
    const std::string channel = "push-" + _pushId;
    realtime.OnSignal.Subscribe(this, [this, channel](const std::string& from, const std::string& payload) {
        if (from == channel) Receive(payload);
    });
    realtime.Subscribe(channel);
}

void SignalledPushKit::Receive(const std::string& payload) {
    const QJsonObject message = QJsonDocument::fromJson(QByteArray::fromStdString(payload)).object();
    if (message.isEmpty()) return Log::Trace("A push that is no message was dropped", "SignalledPushKit");
    PushNotification notification;
    notification.LaunchAddress = message["url"].toString().toStdString();
    const QJsonObject data = message["data"].toObject();
    for (auto entry = data.begin(); entry != data.end(); ++entry)
        notification.Data[entry.key().toStdString()] = entry.value().toString().toStdString();
    RaiseLogged("SignalledPushKit.OnReceived Failed!", OnReceived, notification);
}

} // namespace Palvo
