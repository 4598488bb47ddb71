#include "core/Errors.h"
#include "foundation/AdCallbackConverter.h"
#include "foundation/MatchMaking.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(AdCallbackConverter, WritesWhoWatchedWhat) {
    EXPECT_EQ(AdCallbackConverter::ToAdPayload({.PlayerId = "abc", .AdInstanceId = "xy"}), "CgNhYmMSAnh5");
    const AdCallbackProto read = AdCallbackConverter::FromAdPayload("EgJ4eQ==");
    EXPECT_FALSE(read.PlayerId);
    EXPECT_EQ(read.AdInstanceId, "xy");
}

TEST(MatchMaking, SumsCitizensAndBuildings) {
    const ScoreMultipliers multipliers{
        3, {{.Type = 1, .Multiplier = 20, .RootScore = 100}, {.Type = 1, .Multiplier = 1, .RootScore = 1}}};
    const auto building = [](uint32_t type, uint32_t level) {
        return ParcelBuildingProto{.ParcelBuildingType = type, .BuildingLevel = level};
    };
    EXPECT_EQ(MatchMaking::GetScore(multipliers, {}, 10), 30u);
    EXPECT_EQ(MatchMaking::GetScore(multipliers, {building(1, 4)}, 10), 190u);
    EXPECT_EQ(MatchMaking::GetScore(multipliers, {building(1, 0)}, 0), 80u);
    EXPECT_THROW(MatchMaking::GetScore(multipliers, {building(2, 1)}, 0), Error);
}

} // namespace Palvo
