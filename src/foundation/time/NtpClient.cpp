#include "foundation/time/NtpClient.h"

#include "core/PromiseTimer.h"
#include "engine/contracts/INetwork.h"

#include <cmath>
#include <stdexcept>

namespace Palvo {
namespace {

Error SocketFailure(const char* step, const SocketError& error) {
    return Error(std::string("Socket failed to ") + step + " with SocketError: " + error.what());
}

} // namespace

NtpClient::NtpClient(const std::string& address, uint16_t port, INetwork& network, PromiseTimerRunner& timers)
    : _timers(timers), _socket(network.OpenDatagramSocket(address, port)) {}

NtpClient::~NtpClient() = default;

void NtpClient::SetTimeout(TimeSpan timeout) {
    if (timeout.TotalMilliseconds() < 1) throw std::out_of_range("Timeout");
    _timeout = TimeSpan::FromMilliseconds(std::nearbyint(timeout.TotalMilliseconds()));
}

template <class T> Promise<T> NtpClient::Guard(const Promise<T>& step, const char* timeoutMessage) {
    const Promise<T> guarded;
    guarded.Follow(step);
    _timers.Wait(this, float(_timeout.TotalSeconds())).Then(this, [guarded, timeoutMessage] {
        guarded.Reject(TimeoutException(timeoutMessage));
    });
    return guarded;
}

Promise<> NtpClient::Connect() { return Guard(_socket->Connect(), "Socket Connection timed out"); }

Promise<TimeSpan> NtpClient::GetCorrectionOffset() {
    return Query().Then(this, [](const NtpPacket& reply) { return reply.CorrectionOffset(); });
}

Promise<NtpPacket> NtpClient::Query(const NtpPacket& request) {
    request.ValidateRequest();
    const Promise<> sent = _socket->Send(request.Bytes()).Catch(this, [](const SocketError& error) {
        throw SocketFailure("send", error);
    });
    return Guard(sent, "Socket send timed out").Then(this, [this, request] {
        const Promise<NtpPacket> received =
            _socket->Receive()
                .Catch(this,
                       [](const SocketError& error) -> std::string { throw SocketFailure("receive", error); })
                .Then(this, [request](const std::string& bytes) {
                    NtpPacket reply(bytes);
                    reply.DestinationTimestamp = DateTime::SystemUtcNow();
                    reply.ValidateReply(request);
                    return reply;
                });
        return Guard(received, "Socket Receive timed out");
    });
}

} // namespace Palvo
