#include "NtpResponder.h"

#include <QNetworkDatagram>
#include <QtEndian>

namespace LocalServer {
namespace {

// Seconds since 1900 in the upper half, their fraction in the lower.
quint64 NtpTimestamp(std::chrono::system_clock::time_point time) {
    const auto since1970 =
        std::chrono::duration_cast<std::chrono::nanoseconds>(time.time_since_epoch()).count();
    const quint64 seconds = quint64(since1970 / 1'000'000'000) + 2'208'988'800u;
    const quint64 fraction = (quint64(since1970 % 1'000'000'000) << 32) / 1'000'000'000;
    return seconds << 32 | fraction;
}

} // namespace

quint16 NtpResponder::Listen(quint16 port) {
    connect(&_socket, &QUdpSocket::readyRead, this, &NtpResponder::Answer);
    return _socket.bind(QHostAddress::LocalHost, port) ? _socket.localPort() : 0;
}

void NtpResponder::Answer() {
    constexpr int packetSize = 48;
    while (_socket.hasPendingDatagrams()) {
        const QNetworkDatagram request = _socket.receiveDatagram();
        if (request.data().size() < packetSize) continue;
        const quint64 now = NtpTimestamp(std::chrono::system_clock::now() + Ahead);
        QByteArray answer(packetSize, 0);
        const int version = request.data()[0] >> 3 & 7;
        answer[0] = char(version << 3 | 4); // server
        answer[1] = 1;                      // primary reference
        answer[2] = 4;
        answer[3] = char(-20);
        answer.replace(12, 4, "LOCL");
        qToBigEndian(now, answer.data() + 16);            // last set
        answer.replace(24, 8, request.data().mid(40, 8)); // the client's own time
        qToBigEndian(now, answer.data() + 32);            // received
        qToBigEndian(now, answer.data() + 40);            // sent
        _socket.writeDatagram(request.makeReply(answer));
    }
}

} // namespace LocalServer

#include "moc_NtpResponder.cpp"
