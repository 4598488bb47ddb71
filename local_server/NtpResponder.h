#pragma once

#include <QObject>
#include <QUdpSocket>

#include <chrono>

namespace LocalServer {

// Answers time requests as an NTP server would, some time ahead of this machine's clock if asked to.
class NtpResponder final : public QObject {
    Q_OBJECT
public:
    // The port it listens on, on the loopback address; 0 if it could not.
    quint16 Listen(quint16 port);
    std::chrono::milliseconds Ahead{0};

private:
    void Answer();
    QUdpSocket _socket;
};

} // namespace LocalServer
