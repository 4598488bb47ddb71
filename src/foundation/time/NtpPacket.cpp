#include "foundation/time/NtpPacket.h"

#include <charconv>
#include <iterator>

namespace Palvo {
namespace {

constexpr size_t PacketSize = 48;
constexpr size_t OriginPosition = 24;
constexpr size_t TransmitPosition = 40;

// Timestamps count 2^-32 seconds from the start of 1900 and begin again in 2036.
using Wide = unsigned __int128;
const DateTime Epoch(1900, 1, 1);

uint64_t ToTimestamp(DateTime date) {
    const Wide ticks = Wide((date - Epoch).Ticks());
    return uint64_t(((ticks << 32) + TimeSpan::TicksPerSecond / 2) / TimeSpan::TicksPerSecond);
}

DateTime FromTimestamp(uint64_t timestamp) {
    const bool isSecondEra = !(timestamp >> 63);
    const Wide units = Wide(timestamp) + (Wide(isSecondEra) << 64);
    return Epoch + TimeSpan(int64_t((units * TimeSpan::TicksPerSecond + (Wide(1) << 31)) >> 32));
}

} // namespace

NtpPacket::NtpPacket() : _bytes(PacketSize, '\0') {
    constexpr int version = 4;
    _bytes[0] = char(version << 3 | int(NtpMode::Client));
    const uint64_t now = ToTimestamp(DateTime::SystemUtcNow());
    for (size_t i = 0; i < 8; ++i) _bytes[TransmitPosition + i] = char(now >> (56 - 8 * i));
}

NtpPacket::NtpPacket(std::string bytes) : _bytes(std::move(bytes)) {
    if (_bytes.size() < PacketSize) throw NtpException("SNTP reply packet must be at least 48 bytes long.");
}

uint64_t NtpPacket::Number(size_t position, size_t size) const {
    uint64_t number = 0;
    for (size_t i = 0; i < size; ++i) number = number << 8 | uint8_t(_bytes[position + i]);
    return number;
}

std::optional<DateTime> NtpPacket::Timestamp(size_t position) const {
    const uint64_t timestamp = Number(position, 8);
    return timestamp ? std::optional(FromTimestamp(timestamp)) : std::nullopt;
}

void NtpPacket::Demand(bool isFulfilled, const std::string& message) const {
    if (!isFulfilled) throw NtpException(message, std::make_shared<NtpPacket>(*this));
}

void NtpPacket::DemandTimestamps() const {
    Demand(OriginTimestamp().has_value(), "Origin timestamp is missing.");
    Demand(ReceiveTimestamp().has_value(), "Receive timestamp is missing.");
    Demand(TransmitTimestamp().has_value(), "Transmit timestamp is missing.");
    Demand(DestinationTimestamp.has_value(), "Destination timestamp is missing.");
}

void NtpPacket::ValidateRequest() const {
    Demand(Mode() == NtpMode::Client, "This is not a request SNTP packet.");
    Demand(VersionNumber() != 0, "Protocol version of the request is not specified.");
    Demand(TransmitTimestamp().has_value(), "TransmitTimestamp must be set in request packet.");
}

void NtpPacket::ValidateReply(const NtpPacket& request) const {
    Demand(Mode() == NtpMode::Server, "This is not a reply SNTP packet.");
    Demand(VersionNumber() != 0, "Protocol version of the reply is not specified.");
    char code[8];
    const std::string codeText(code, std::to_chars(code, std::end(code), ReferenceId(), 16).ptr);
    Demand(Stratum() != 0, "Received Kiss-o'-Death SNTP packet with code 0x" + codeText + ".");
    Demand(LeapIndicator() != NtpLeapIndicator::AlarmCondition, "SNTP server has unsynchronized clock.");
    DemandTimestamps();
    Demand(Number(OriginPosition, 8) == request.Number(TransmitPosition, 8),
           "Origin timestamp in reply doesn't match transmit timestamp in request.");
}

TimeSpan NtpPacket::CorrectionOffset() const {
    DemandTimestamps();
    const TimeSpan there = *ReceiveTimestamp() - *OriginTimestamp();
    const TimeSpan back = *DestinationTimestamp - *TransmitTimestamp();
    return TimeSpan((there - back).Ticks() / 2);
}

} // namespace Palvo
