#include "modules/outside/signals/WebSocketRealtime.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/Uri.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QUrl>

#include <algorithm>
#include <utility>

namespace Palvo {
namespace {

constexpr quint64 LongestMessage = 64 * 1024; // bytes

} // namespace

WebSocketRealtime::WebSocketRealtime(const std::string& address, PromiseTimerRunner& timers)
    : _address(address), _timers(timers) {
    if (_address.empty()) return;
    if (!IsPrivateUri(_address)) {
        Log::Exception("Signals come by wss only", "WebSocketRealtime");
        return;
    }
    _socket.setMaxAllowedIncomingFrameSize(LongestMessage);
    _socket.setMaxAllowedIncomingMessageSize(LongestMessage);
    QObject::connect(&_socket, &QWebSocket::connected, &_socket, [this] { OnConnected(); });
    QObject::connect(&_socket, &QWebSocket::disconnected, &_socket, [this] { OnDisconnected(); });
    QObject::connect(&_socket, &QWebSocket::textMessageReceived, &_socket,
                     [this](const QString& text) { OnMessage(text); });
    QObject::connect(&_socket, &QWebSocket::pong, &_socket, [this] { _isAlive = true; });
    Connect();
}

WebSocketRealtime::~WebSocketRealtime() {
    EndOwned();
    _socket.disconnect(); // it tells of its own end
}

void WebSocketRealtime::Subscribe(const std::string& channel) {
    if (_channels.insert(channel).second) Send("subscribe", channel);
}

void WebSocketRealtime::Leave(const std::string& channel) {
    if (_channels.erase(channel)) Send("leave", channel);
}

void WebSocketRealtime::Connect() { _socket.open(QUrl(QString::fromStdString(_address))); }

void WebSocketRealtime::OnConnected() {
    _pause = ShortestPause;
    for (const std::string& channel : _channels) Send("subscribe", channel);
    Watch();
    if (!std::exchange(_isFirst, false)) OnReturn.Raise();
}

// A device that changes its network hears no end of the old connection.
void WebSocketRealtime::Watch() {
    _isAlive = false;
    _socket.ping();
    _timers.Wait(&_connection, LongestSilence).Then(&_connection, [this] {
        if (!_isAlive) return _socket.abort();
        _timers.Wait(&_connection, BetweenQuestions).Then(&_connection, [this] { Watch(); });
    });
}

void WebSocketRealtime::OnDisconnected() {
    _isFirst = false; // also when it never came about: something may have happened since the start
    _connection.Renew();
    const float pause = _pause;
    _pause = std::min(2 * _pause, LongestPause);
    _timers.Wait(this, pause).Then(this, [this] { Connect(); });
    OnError.Raise(_socket.errorString().toStdString());
}

void WebSocketRealtime::OnMessage(const QString& text) {
    const QJsonObject message = QJsonDocument::fromJson(text.toUtf8()).object();
    const QJsonValue channel = message["channel"], payload = message["payload"];
    if (channel.isString() && payload.isString())
        OnSignal.Raise(channel.toString().toStdString(), payload.toString().toStdString());
    else
        Log::Trace("A message that is no signal was dropped", "WebSocketRealtime");
}

void WebSocketRealtime::Send(const char* command, const std::string& channel) {
    if (_socket.state() != QAbstractSocket::ConnectedState) return; // it is sent on connecting
    const QJsonObject message{{command, QString::fromStdString(channel)}};
    _socket.sendTextMessage(QString::fromUtf8(QJsonDocument(message).toJson(QJsonDocument::Compact)));
}

} // namespace Palvo
