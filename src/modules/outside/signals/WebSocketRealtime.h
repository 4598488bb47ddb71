#pragma once

#include "core/Owner.h"
#include "modules/outside/signals/IRealtime.h"

#include <QWebSocket>

#include <set>

namespace Palvo {

class PromiseTimerRunner;

// Channels over one WebSocket. The client says {"subscribe": CHANNEL} and {"leave": CHANNEL}, the server
// {"channel": CHANNEL, "payload": TEXT}.
class WebSocketRealtime final : public IRealtime, private Owner {
public:
    // Only to an address that nobody reads on the way. An empty one is a service without signals.
    WebSocketRealtime(const std::string& address, PromiseTimerRunner& timers);
    ~WebSocketRealtime() override;

    void Subscribe(const std::string& channel) override;
    void Leave(const std::string& channel) override;

private:
    void Connect();
    void OnConnected();
    void OnDisconnected();
    void Watch();
    void OnMessage(const QString& text);
    void Send(const char* command, const std::string& channel);

    static constexpr float ShortestPause = 1, LongestPause = 60; // seconds
    static constexpr float LongestSilence = 10, BetweenQuestions = 20;

    const std::string _address;
    PromiseTimerRunner& _timers;
    QWebSocket _socket;
    std::set<std::string> _channels;
    float _pause = ShortestPause;
    Scope _connection;
    bool _isAlive = false;
    bool _isFirst = true; // of its connections
};

} // namespace Palvo
