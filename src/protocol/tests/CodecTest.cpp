#include "protocol/Serializer.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/WorldMap.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

std::string FromHex(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i < hex.size(); ++i)
        if (hex[i] != ' ') bytes += char(std::stoi(std::string(hex.substr(i++, 2)), nullptr, 16));
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    std::string hex;
    char pair[4];
    for (const char byte : bytes) {
        snprintf(pair, sizeof(pair), hex.empty() ? "%02X" : " %02X", uint8_t(byte));
        hex += pair;
    }
    return hex;
}

template <class Message> std::string HexOf(const Message& message) {
    return ToHex(Serializer::Serialize(message));
}
template <class Message> Message FromHexOf(std::string_view hex) {
    return Serializer::Deserialize<Message>(FromHex(hex));
}

TEST(Codec, WritesWhatTheServerExpects) {
    EXPECT_EQ(HexOf(ResourceProto{.ResourceType = 1, .ResourceValue = 250}), "08 01 10 FA 01");
    EXPECT_EQ(HexOf(ResourceProto{.ResourceValue = -1}), "10 FF FF FF FF FF FF FF FF FF 01");
    EXPECT_EQ(HexOf(ProtoResponseBase{}), "");
    EXPECT_EQ(HexOf(ProtoResponseBase{.Success = true, .ErrorDetails = "", .RequestUnitCharge = -0.0}),
              "08 01 12 00");
    EXPECT_EQ(HexOf(TransactionProto{}), "22 04 08 01 10 0F");
    EXPECT_EQ(HexOf(AlertIconProto{.ActiveAt = {DateTime(), DateTime::UnixEpoch()}}),
              "12 04 08 01 10 0F 12 00");
}

TEST(Codec, WritesTimesInTheGreatestExactUnit) {
    const std::pair<DateTime, const char*> dates[] = {
        {DateTime::UnixEpoch(), "12 00"},
        {DateTime(2024, 1, 1), "12 04 08 96 B4 02"},
        {DateTime(2024, 1, 1, 12), "12 06 08 A8 E4 39 10 01"},
        {DateTime(2024, 1, 1, 12, 34, 56, 789), "12 09 08 AA 82 A9 D0 98 63 10 04"},
        {DateTime::MinValue(), "12 04 08 01 10 0F"},
        {DateTime::MaxValue(), "12 04 08 02 10 0F"},
    };
    for (const auto& [date, hex] : dates) {
        const AlertIconProto icon{.ActiveAt = {date}};
        EXPECT_EQ(HexOf(icon), hex);
        EXPECT_EQ(FromHexOf<AlertIconProto>(hex).ActiveAt, icon.ActiveAt) << hex;
    }
}

} // namespace
} // namespace Palvo
