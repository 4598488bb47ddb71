#pragma once

#include "engine/contracts/INetwork.h"

#include <functional>
#include <utility>

namespace Palvo {

// A network of one time server, which answers at once or, without an answer, never.
struct FakeNetwork : INetwork {
    Promise<std::vector<std::string>> Addresses =
        Promise<std::vector<std::string>>::Resolved(std::vector<std::string>{"10.0.0.1"});
    std::function<std::string(const std::string& request)> Answer;
    std::vector<std::string> Opened;

    struct Socket : IDatagramSocket {
        explicit Socket(FakeNetwork& network) : Network(network) {}
        Promise<> Connect() override { return Promise<>::Resolved(); }
        Promise<> Send(const std::string& datagram) override {
            Request = datagram;
            return Promise<>::Resolved();
        }
        Promise<std::string> Receive() override {
            if (!Network.Answer) return {};
            return Promise<>::Resolved().Then(nullptr, [this] { return Network.Answer(Request); });
        }
        FakeNetwork& Network;
        std::string Request;
    };

    Promise<std::vector<std::string>> LookUpHost(const std::string&) override { return Addresses; }
    std::unique_ptr<IDatagramSocket> OpenDatagramSocket(const std::string& address, uint16_t port) override {
        Opened.push_back(address + ":" + std::to_string(port));
        return std::make_unique<Socket>(*this);
    }
};

// The answer of a server whose clock is so far ahead.
inline std::string NtpAnswer(const std::string& request, int64_t secondsAhead) {
    std::string answer(48, '\0');
    answer[0] = 4 << 3 | 4;
    answer[1] = 1;
    answer.replace(24, 8, request, 40, 8);
    std::string time = request.substr(40, 8);
    uint32_t seconds = 0;
    for (int i = 0; i < 4; ++i) seconds = seconds << 8 | uint8_t(time[size_t(i)]);
    seconds += uint32_t(secondsAhead);
    for (int i = 0; i < 4; ++i) time[size_t(i)] = char(seconds >> (24 - 8 * i));
    answer.replace(32, 8, time);
    return answer.replace(40, 8, time);
}

} // namespace Palvo
