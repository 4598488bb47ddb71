#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "foundation/time/NtpClient.h"
#include "foundation/time/tests/FakeNetwork.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

std::string MessageOfRefusal(const std::string& answer, const NtpPacket& request) {
    try {
        NtpPacket reply(answer);
        reply.DestinationTimestamp = DateTime(2026, 1, 1);
        reply.ValidateReply(request);
        return "";
    } catch (const NtpException& refusal) {
        return refusal.what();
    }
}

TEST(NtpPacket, AsksForTheTime) {
    const NtpPacket request;
    ASSERT_EQ(request.Bytes().size(), 48u);
    EXPECT_EQ(request.Bytes().substr(0, 40), "\x23" + std::string(39, '\0'));
    EXPECT_LT((DateTime::SystemUtcNow() - *request.TransmitTimestamp()).TotalSeconds(), 5);
    EXPECT_NO_THROW(request.ValidateRequest());
}

TEST(NtpPacket, RefusesBadAnswers) {
    const NtpPacket request;
    const std::string good = NtpAnswer(request.Bytes(), 0);
    EXPECT_EQ(MessageOfRefusal(good, request), "");
    const auto with = [&](size_t position, const std::string& bytes) {
        return MessageOfRefusal(std::string(good).replace(position, bytes.size(), bytes), request);
    };
    EXPECT_EQ(MessageOfRefusal(good.substr(1), request), "SNTP reply packet must be at least 48 bytes long.");
    EXPECT_EQ(with(0, "\x25"), "This is not a reply SNTP packet.");
    EXPECT_EQ(with(0, "\x04"), "Protocol version of the reply is not specified.");
    EXPECT_EQ(with(1, std::string("\0\0\0\0\0\0\0\0\0\0\0\0\0\0\x1a", 15)),
              "Received Kiss-o'-Death SNTP packet with code 0x1a.");
    EXPECT_EQ(with(0, "\xe4"), "SNTP server has unsynchronized clock.");
    EXPECT_EQ(with(32, std::string(8, '\0')), "Receive timestamp is missing.");
    EXPECT_EQ(with(31, std::string(1, char(good[31] + 1))),
              "Origin timestamp in reply doesn't match transmit timestamp in request.");
}

TEST(NtpPacket, MeasuresTheOffsetInBothEras) {
    const auto offset = [](const std::string& seconds, int64_t destinationTicks) {
        std::string answer(48, '\0');
        for (size_t i = 0; i < 3; ++i) answer.replace(24 + 8 * i, 8, seconds, 8 * i, 8);
        NtpPacket reply(answer);
        reply.DestinationTimestamp = *reply.OriginTimestamp() + TimeSpan(destinationTicks);
        return reply.CorrectionOffset().Ticks();
    };
    // Sent at 10 s, received at 12 s, answered at 12.5 s, back at 10.9 s.
    for (const char era : {'\x80', '\0'}) {
        const std::string start = {era, 0, 0};
        const std::string times = start + std::string("\x0a\0\0\0\0", 5) + start +
                                  std::string("\x0c\0\0\0\0", 5) + start + std::string("\x0c\x80\0\0\0", 5);
        EXPECT_EQ(offset(times, 9'000'000), 18'000'000);
        EXPECT_EQ(offset(times, 9'000'000 + 36'000'003), -1) << "cut off, not rounded down";
    }
    const NtpPacket reply(std::string(40, '\0') + std::string("\0\0\0\0\x80\0\0\0", 8));
    EXPECT_EQ(reply.TransmitTimestamp(), DateTime(2036, 2, 7, 6, 28, 16, 500));
}

TEST(NtpClient, GivesUpOnSilence) {
    FakeTime time;
    PromiseTimerRunner timers(time);
    FakeNetwork network;
    NtpClient client("10.0.0.1", 123, network, timers);
    client.SetTimeout(TimeSpan::FromSeconds(15));
    EXPECT_THROW(client.SetTimeout(TimeSpan::FromMilliseconds(0.5)), std::out_of_range);
    std::string message;
    client.GetCorrectionOffset().Catch(nullptr, [&](const TimeoutException& error) -> TimeSpan {
        message = error.what();
        return {};
    });
    time.Advance(14.9f);
    timers.Tick();
    EXPECT_EQ(message, "");
    time.Advance(0.2f);
    timers.Tick();
    EXPECT_EQ(message, "Socket Receive timed out");
}

} // namespace
} // namespace Palvo
