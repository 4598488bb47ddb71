#include "engine/net/QtNetwork.h"

#include <QHostInfo>
#include <QMetaEnum>
#include <QNetworkDatagram>
#include <QUdpSocket>

namespace Palvo {
namespace {

class QtDatagramSocket final : public IDatagramSocket {
public:
    QtDatagramSocket(const std::string& address, uint16_t port)
        : _socket(new QUdpSocket), _address(QString::fromStdString(address)), _port(port) {
        QObject::connect(_socket, &QUdpSocket::connected, [this] { _connected.Resolve(); });
        QObject::connect(_socket, &QUdpSocket::readyRead, [this] {
            _hasNews = true;
            Read();
        });
        QObject::connect(_socket, &QUdpSocket::errorOccurred, [this] {
            // Whoever hears of it may delete this.
            const SocketError error = LastError();
            const Promise<std::string> received = _received;
            _connected.Reject(error);
            received.Reject(error);
        });
    }
    ~QtDatagramSocket() override {
        // It may be what runs at this moment.
        _socket->disconnect();
        _socket->deleteLater();
    }

    Promise<> Connect() override {
        _socket->connectToHost(_address, _port);
        return _connected;
    }
    Promise<> Send(const std::string& datagram) override {
        const bool isSent =
            _socket->write(datagram.data(), qint64(datagram.size())) == qint64(datagram.size());
        return isSent ? Promise<>::Resolved() : Promise<>::Rejected(LastError());
    }
    Promise<std::string> Receive() override {
        _received = {};
        const Promise<std::string> received = _received;
        Read();
        return received;
    }

private:
    // The news may also be that nobody listens there.
    void Read() {
        if (!_received.IsPending() || !_hasNews) return;
        const QNetworkDatagram datagram = _socket->receiveDatagram();
        _hasNews = _socket->hasPendingDatagrams();
        const Promise<std::string> received = _received;
        if (datagram.isValid())
            received.Resolve(datagram.data().toStdString());
        else
            received.Reject(LastError());
    }
    SocketError LastError() const {
        return SocketError(QMetaEnum::fromType<QAbstractSocket::SocketError>().valueToKey(_socket->error()));
    }

    QUdpSocket* _socket;
    const QString _address;
    const uint16_t _port;
    bool _hasNews = false;
    Promise<> _connected;
    Promise<std::string> _received = Promise<std::string>::Resolved("");
};

} // namespace

Promise<std::vector<std::string>> QtNetwork::LookUpHost(const std::string& name) {
    const Promise<std::vector<std::string>> result;
    QHostInfo::lookupHost(QString::fromStdString(name), &_lookUps, [result](const QHostInfo& host) {
        if (host.error() != QHostInfo::NoError)
            return result.Reject(SocketError(host.errorString().toStdString()));
        std::vector<std::string> addresses;
        for (const QHostAddress& address : host.addresses())
            addresses.push_back(address.toString().toStdString());
        result.Resolve(std::move(addresses));
    });
    return result;
}

std::unique_ptr<IDatagramSocket> QtNetwork::OpenDatagramSocket(const std::string& address, uint16_t port) {
    return std::make_unique<QtDatagramSocket>(address, port);
}

} // namespace Palvo
