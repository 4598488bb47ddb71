#include "protocol/Hex.h"
#include "protocol/MessageJson.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/tests/Samples.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using Communication::MessageSchema;

std::string Rewritten(const MessageSchema& message, std::string_view body) {
    const auto object = message.Make();
    Serializer::Read(message, object.get(), body);
    return Serializer::Write(message, object.get());
}

std::string FromJsonText(const MessageSchema& message, std::string_view json) {
    const auto object = message.Make();
    Communication::FromJson(message, object.get(), json);
    return Serializer::Write(message, object.get());
}

// Bytes and their meaning; a last column where a message arrives otherwise than the client would write it.
TEST(Codec, SpeaksTheProtocol) {
    const struct {
        const char* message;
        const char* written;
        const char* json;
        const char* received = nullptr;
    } cases[] = {
        // Plain numbers go without their zeros, and negative ones take ten bytes.
        {"ResourceProto", "08 01 10 FA 01", R"({"ResourceType": 1, "ResourceValue": 250})"},
        {"ResourceProto", "10 FF FF FF FF FF FF FF FF FF 01", R"({"ResourceValue": -1})"},
        {"ResourceProto", "10 FF FF FF FF FF FF FF FF FF 01", R"({"ResourceValue": -1})",
         "10 FF FF FF FF 0F"},
        {"ResourceProto", "", R"({"ResourceType": 0})", "08 00"},
        {"RateLimitProtoResponse", "18 FF FF FF FF FF FF FF FF FF 01", R"({"Limit": -1})"},
        {"ProtoResponseBase", "08 01 21 00 00 00 00 00 00 E0 3F",
         R"({"Success": true, "RequestUnitCharge": 0.5})"},
        {"EventBattleAttemptProto", "15 00 00 00 3F", R"({"ContributedDestructionPercentage": 0.5})"},
        // Texts and records tell whether they are there.
        {"ProtoResponseBase", "12 00", R"({"ErrorDetails": ""})"},
        {"PurchaseOutlawShopItemProtoRequest", "0A 03 61 62 63 10 03",
         R"({"ItemId": "abc", "ItemCount": 3})"},
        {"BattleRetrieveProtoResponse", "3A 00", R"({"BattleInputProto": {}})"},
        // So do optional numbers.
        {"ParcelBuildingUpdateProtoRequest", "08 00 10 00", R"({"Rotation": 0, "LotId": 0})"},
        {"ParcelBuildingUpdateProtoRequest", "08 5A 10 21", R"({"Rotation": 90, "LotId": 33})"},
        // A time is a count of the greatest unit that fits. Plain dates are always written.
        {"AlertIconProto", "12 00", R"({"ActiveAt": ["1970-01-01T00:00:00Z"]})"},
        {"AlertIconProto", "12 04 08 96 B4 02", R"({"ActiveAt": ["2024-01-01T00:00:00Z"]})"},
        {"AlertIconProto", "12 06 08 A8 E4 39 10 01", R"({"ActiveAt": ["2024-01-01T12:00:00Z"]})"},
        {"AlertIconProto", "12 09 08 AA 82 A9 D0 98 63 10 04",
         R"({"ActiveAt": ["2024-01-01T12:34:56.789Z"]})"},
        {"AlertIconProto", "12 04 08 02 10 0F", R"({"ActiveAt": ["9999-12-31T23:59:59.9999999Z"]})"},
        {"AlertIconProto", "12 04 08 96 B4 02", R"({"ActiveAt": ["2024-01-01"]})", "12 06 18 01 08 96 B4 02"},
        {"AlertIconProto", "12 04 08 02 10 03", R"({"ActiveAt": ["1970-01-01T00:00:01Z"]})",
         "13 08 02 10 03 14"},
        {"AlertIconProto", "12 04 08 02 10 03", R"({"ActiveAt": ["1970-01-01T00:00:01Z"]})",
         "11 80 96 98 00 00 00 00 00"},
        {"TransactionProto", "22 04 08 01 10 0F", "{}", ""},
        {"SpellLevelStatProto", "0A 05 08 B4 01 10 02", R"({"BaseCooldown": "0.01:30:00"})"},
        {"SpellLevelStatProto", "0A 05 08 B8 17 10 04", R"({"BaseCooldown": "0.00:00:01.5"})"},
        {"SpellLevelStatProto", "0A 04 08 02 10 05", R"({"BaseCooldown": "0.00:00:00.0000001"})"},
        {"SpellLevelStatProto", "0A 02 08 01", R"({"BaseCooldown": "-1.00:00:00"})"},
        {"SpellLevelStatProto", "0A 04 08 01 10 0F", R"({"BaseCooldown": "-10675199.02:48:05.4775808"})"},
        // Lists go element by element, and arrive packed as well, or in pieces.
        {"BuildingListItemProto", "10 07 10 00", R"({"RequiredResearches": [7, 0]})"},
        {"BuildingListItemProto", "10 07 10 00 10 05", R"({"RequiredResearches": [7, 0, 5]})",
         "12 02 07 00 18 00 10 05"},
        {"QuestItemProto", "42 02 08 01 42 02 08 02 42 00",
         R"({"ResourceRewards": [{"ResourceType": 1}, {"ResourceType": 2}, {}]})",
         "42 02 08 01 42 02 08 02 38 00 42 00"},
        // Plain maps leave out zeros; the last of equal keys counts.
        {"BuildingListItemProto", "2A 02 10 05 2A 02 08 03", R"({"MaxBuildingCount": {"0": 5, "3": 0}})"},
        {"BuildingListItemProto", "2A 04 08 03 10 02", R"({"MaxBuildingCount": {"3": 2}})",
         "2A 04 08 03 10 07 2A 04 10 02 08 03"},
        {"EventPrizesRetrieveProtoResponse", "42 04 08 07 12 00 42 00",
         R"({"EventPrizes": {"7": {}, "0": null}})"},
        {"TrackAttributionsProtoRequest", "0A 03 12 01 61", R"({"Attributions": {"": "a"}})"},
        // Maps of lists and of maps write every key.
        {"PlayerAchievementProto", "22 06 08 01 12 02 08 05 22 02 08 00",
         R"({"TieredRewards": {"1": [{"ResourceType": 5}], "0": []}})", "22 06 12 02 08 05 08 01 22 00"},
        {"BattleBuildingStatsProto", "72 06 08 00 10 04 10 00 7A 04 08 01 10 0F",
         R"({"SpellsBlocked": {"0": [4, 0]}})"},
        {"BattleCreateProtoResponse", "82 01 08 08 0B 12 04 08 00 12 00",
         R"({"TroopStats": {"11": {"0": {}}}})"},
        // Of two maps of the same name, one does so with numbers.
        {"NotificationDataProto", "2A 04 08 01 10 0F 52 04 0A 00 10 00",
         R"({"DamagedBuildingIds": {"": 0}})"},
        {"BattleNotificationDataProto", "32 04 08 01 10 0F 62 00", R"({"DamagedBuildingIds": {"": 0}})"},
        // What is unknown is skipped, in any form. Records that come in two parts are put together.
        {"ResourceProto", "08 01", R"({"ResourceType": 1})",
         "9A 06 01 FF 99 06 01 02 03 04 05 06 07 08 9D 06 01 02 03 04 98 06 80 01 9B 06 08 01 A3 06 A4 06 9C "
         "06 08 01"},
        {"PlayerStatsRetrieveProtoResponse", "08 01", R"({"Success": true})", "08 00 08 01"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.message) + " " + c.json);
        const MessageSchema* message = Serializer::Find(c.message);
        ASSERT_TRUE(message);
        const std::string written = ToHex(FromHex(c.written));
        try {
            EXPECT_EQ(ToHex(FromJsonText(*message, c.json)), written);
            EXPECT_EQ(ToHex(Rewritten(*message, FromHex(c.received ? c.received : c.written))), written);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

TEST(Codec, RefusesMalformedMessages) {
    const std::pair<const char*, const char*> cases[] = {
        {"ResourceProto", "08"},                                  // ends inside a field
        {"ResourceProto", "08 80"},                               // or a number
        {"ResourceProto", "08 FF FF FF FF FF FF FF FF FF FF 01"}, // a number without end
        {"ResourceProto", "08 80 80 80 80 10"},                   // 2^32 in 32 bits
        {"ResourceProto", "10 80 80 80 80 10"},
        {"ResourceProto", "0D 01 00 00 00"}, // the wrong kind of field
        {"ResourceProto", "00 01"},          // field 0
        {"ResourceProto", "0F 01"},          // no kind of field
        {"ResourceProto", "9A 06 02 01"},    // an unknown field that is too long
        {"ResourceProto", "9B 06 08 01"},    // a group without end
        {"ResourceProto", "9B 06 A4 06"},    // with the end of another
        {"ResourceProto", "0C"},             // the end of none
        {"ProtoResponseBase", "12 05 61"},
        {"ProtoResponseBase", "12 02 C3 28"},    // not UTF-8
        {"ProtoResponseBase", "12 03 ED A0 80"}, // half a surrogate pair
        {"ProtoResponseBase", "12 02 C0 80"},    // a zero in disguise
        {"ProtoResponseBase", "3A 05 08 01"},
        {"ProtoResponseBase", "3A FF FF FF FF FF FF FF FF FF 01"},
        {"TransactionProto", "22 04 08 01 10 09"},       // no such unit of time
        {"TransactionProto", "22 04 08 04 10 0F"},       // no such mark
        {"TransactionProto", "22 02 18 03"},             // no such kind of clock
        {"TransactionProto", "22 06 08 80 80 80 80 7E"}, // after the year 9999
        {"TransactionProto", "20 01"},
        {"PlayerAchievementProto", "22 02 08 03 22 02 08 03"}, // a repeated key in a map of lists
        {"NotificationDataProto", "52 02 0A 00 52 02 0A 00"},
        {"NotificationDataProto", "52 02 10 01"}, // a text for a key has to be there
        {"BattleCreateProtoResponse", "82 01 0A 08 01 12 02 08 01 12 02 08 01"}, // and in a map within a map
    };
    for (const auto& [name, hex] : cases)
        EXPECT_THROW(Rewritten(*Serializer::Find(name), FromHex(hex)), ProtocolError) << name << " " << hex;
}

TEST(Codec, BoundsWhatASmallBodyMayCost) {
    std::string emptyRecords, deepGroups;
    for (int i = 0; i < 1'000'000; ++i) emptyRecords += FromHex("22 00");
    EXPECT_THROW(Serializer::Deserialize<TileRetrieveProtoResponse>(emptyRecords), ProtocolError);
    for (int i = 0; i < 1'000'000; ++i) deepGroups += FromHex("9B 06");
    EXPECT_THROW(Serializer::Deserialize<TileRetrieveProtoResponse>(deepGroups), ProtocolError);
}

TEST(Codec, KeepsEveryFieldOfEveryMessage) {
    ASSERT_EQ(Serializer::KnownTypes().size(), 338u);
    for (const MessageSchema* message : Serializer::KnownTypes()) {
        const auto sample = message->Make();
        Communication::Samples(3, 1).Fill(*message, sample.get());
        const std::string body = Serializer::Write(*message, sample.get());
        EXPECT_TRUE(Rewritten(*message, body) == body) << message->Name;
        EXPECT_TRUE(FromJsonText(*message, Communication::ToJson(*message, sample.get())) == body)
            << message->Name;
    }
}

TEST(MessageJson, NamesTheFieldThatDoesNotFit) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Buildings": [{"Rotation": -1}]})", "Buildings: Rotation: "},
        {R"({"Buildings": [{"CreatedAt": "soon"}]})", "Buildings: CreatedAt: "},
        {R"({"Building": []})", "TileRetrieveProtoResponse has no field Building"},
        {R"({"Buildings": )", "parse error"},
    };
    for (const auto& [json, expected] : cases) {
        try {
            FromJsonText(TileRetrieveProtoResponse::Schema, json);
            ADD_FAILURE() << json;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(expected), std::string::npos) << error.what();
        }
    }
}

} // namespace
} // namespace Palvo
