#pragma once

#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Errors.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace Palvo {

ENUMERATION(NtpLeapIndicator, NoWarning = 0, LastMinuteHas61Seconds = 1, LastMinuteHas59Seconds = 2,
            AlarmCondition = 3)
ENUMERATION(NtpMode, Client = 3, Server = 4)

// What a client asks of a time server, or what the server answers.
class NtpPacket {
public:
    NtpPacket();                           // a request that is sent now
    explicit NtpPacket(std::string bytes); // an answer

    const std::string& Bytes() const { return _bytes; }
    NtpLeapIndicator LeapIndicator() const { return NtpLeapIndicator(uint8_t(_bytes[0]) >> 6); }
    int VersionNumber() const { return uint8_t(_bytes[0]) >> 3 & 7; }
    NtpMode Mode() const { return NtpMode(uint8_t(_bytes[0]) & 7); }
    int Stratum() const { return uint8_t(_bytes[1]); }
    uint32_t ReferenceId() const { return uint32_t(Number(12, 4)); }
    std::optional<DateTime> OriginTimestamp() const { return Timestamp(24); }
    std::optional<DateTime> ReceiveTimestamp() const { return Timestamp(32); }
    std::optional<DateTime> TransmitTimestamp() const { return Timestamp(40); }

    // When the answer arrived, by the device's clock.
    std::optional<DateTime> DestinationTimestamp;

    // How far the server's clock is ahead of the device's.
    TimeSpan CorrectionOffset() const;

    // Both throw an NtpException for the first rule that is broken.
    void ValidateRequest() const;
    void ValidateReply(const NtpPacket& request) const;

private:
    uint64_t Number(size_t position, size_t size) const;
    std::optional<DateTime> Timestamp(size_t position) const;
    void DemandTimestamps() const;
    void Demand(bool isFulfilled, const std::string& message) const;

    std::string _bytes;
};

struct NtpException : Error {
    explicit NtpException(const std::string& message, std::shared_ptr<const NtpPacket> packet = nullptr)
        : Error(message), Packet(std::move(packet)) {}
    std::shared_ptr<const NtpPacket> Packet; // the one that is wrong, if there is one

    // The server asks not to be asked again.
    bool IsKissOfDeath() const {
        return Packet && Packet->Mode() == NtpMode::Server && Packet->Stratum() == 0;
    }
};

} // namespace Palvo
