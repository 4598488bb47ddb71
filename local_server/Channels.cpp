#include "Channels.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QWebSocket>

#include <vector>

namespace LocalServer {

Channels::~Channels() {
    for (const auto& [client, channels] : _clients) client->disconnect();
}

void Channels::Accept(std::unique_ptr<QWebSocket> accepted) {
    QWebSocket* client = accepted.get();
    std::set<std::string>& channels = _clients[std::move(accepted)];
    QObject::connect(client, &QWebSocket::textMessageReceived, client,
                     [this, &channels](const QString& text) {
                         const QJsonObject message = QJsonDocument::fromJson(text.toUtf8()).object();
                         for (const QString& command : message.keys()) {
                             const std::string channel = message[command].toString().toStdString();
                             if (command == "subscribe")
                                 channels.insert(channel);
                             else
                                 channels.erase(channel);
                             Tell(command.toStdString() + " " + channel);
                         }
                     });
    QObject::connect(client, &QWebSocket::disconnected, client, [this, client] {
        client->disconnect();
        client->deleteLater();
        for (auto entry = _clients.begin(); entry != _clients.end(); ++entry)
            if (entry->first.get() == client) {
                _clients.extract(entry).key().release(); // deleted once its signal has ended
                return;
            }
    });
}

void Channels::Send(const std::string& channel, const std::string& payload) {
    const QJsonObject message{{"channel", QString::fromStdString(channel)},
                              {"payload", QString::fromStdString(payload)}};
    const QString text = QString::fromUtf8(QJsonDocument(message).toJson(QJsonDocument::Compact));
    for (const auto& [client, channels] : _clients)
        if (channels.contains(channel)) client->sendTextMessage(text);
}

void Channels::Disconnect() {
    std::vector<QWebSocket*> clients; // each leaves the list when it hears of it
    for (const auto& [client, channels] : _clients) clients.push_back(client.get());
    for (QWebSocket* client : clients) client->abort();
}

} // namespace LocalServer
