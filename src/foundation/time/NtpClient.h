#pragma once

#include "core/DateTime.h"
#include "core/Errors.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "foundation/time/NtpPacket.h"

#include <cstdint>
#include <memory>
#include <string>

namespace Palvo {

class IDatagramSocket;
class INetwork;
class PromiseTimerRunner;

struct TimeoutException : Error {
    using Error::Error;
};

// Asks a time server once how far the device's clock is off.
class NtpClient final : private Owner {
public:
    NtpClient(const std::string& address, uint16_t port, INetwork& network, PromiseTimerRunner& timers);
    ~NtpClient();

    // Of each step: connecting, sending, receiving.
    TimeSpan Timeout() const { return _timeout; }
    void SetTimeout(TimeSpan timeout); // at least a millisecond

    Promise<> Connect();
    Promise<TimeSpan> GetCorrectionOffset();
    Promise<NtpPacket> Query() { return Query(NtpPacket()); }
    Promise<NtpPacket> Query(const NtpPacket& request);

private:
    template <class T> Promise<T> Guard(const Promise<T>& step, const char* timeoutMessage);

    PromiseTimerRunner& _timers;
    std::unique_ptr<IDatagramSocket> _socket;
    TimeSpan _timeout = TimeSpan(TimeSpan::TicksPerSecond);
};

} // namespace Palvo
