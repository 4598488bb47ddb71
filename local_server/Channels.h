#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>

class QWebSocket;

namespace LocalServer {

// Passes short texts on to the clients that listen to their channels: it hears {"subscribe": CHANNEL} and
// {"leave": CHANNEL}, and sends {"channel": CHANNEL, "payload": TEXT}.
class Channels {
public:
    ~Channels();
    std::function<void(const std::string&)> Tell = [](const std::string&) {};

    void Accept(std::unique_ptr<QWebSocket> client);
    void Send(const std::string& channel, const std::string& payload);
    void Disconnect(); // everybody, as a bad network does

private:
    std::map<std::unique_ptr<QWebSocket>, std::set<std::string>> _clients;
};

} // namespace LocalServer
