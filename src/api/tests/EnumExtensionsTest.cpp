#include "api/EnumExtensions.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(EnumExtensions, GiveTheFallbackToKindsWithoutCounterpart) {
    using namespace ItemTypeEnumExtensions;
    using namespace ResourceItemTypeEnumExtensions;
    EXPECT_EQ(
        BaseInfoEntryIntentEnumExtensions::ToBattleOriginType(EntryIntentEnum::StrongHoldWarsBattleReplay),
        BattleOrginTypeEnum::Map);
    EXPECT_EQ(StatTypeEnumExtensions::MapToResourceItemTypeEnum(StatTypeEnum::CitizenCapacity),
              ResourceItemTypeEnum::None);
    EXPECT_EQ(ToStatType(ItemTypeEnum::Food), StatTypeEnum::HitPoints);
    EXPECT_EQ(ConvertToProductionStatType(ItemTypeEnum::Food), StatTypeEnum::ProductionRate_Gold);
    EXPECT_EQ(MapToBoostedResourceItemTypeEnum(ItemTypeEnum::DailyDeal, ResourceItemTypeEnum::Gold),
              ResourceItemTypeEnum::Gold);
    EXPECT_EQ(MapToCapacityStatTypeEnum(ResourceItemTypeEnum::Citizen), StatTypeEnum::ScholarCapacity);
    EXPECT_TRUE(MapToAdTypeEnums(ResourceItemTypeEnum::Food).empty());
}

TEST(EnumExtensions, MatchOutpostsWithTheirCallers) {
    for (int tier = 0; tier <= 5; ++tier) {
        const auto caller = tier ? InventoryItemTypeEnum(200 + tier) : InventoryItemTypeEnum::None;
        EXPECT_EQ(OutpostTierLevelEnumExtensions::ToInventoryItemType(OutpostTierLevelEnum(10 * tier)),
                  caller);
        EXPECT_EQ(InventoryItemTypeEnumExtensions::ToOutpostTierLevel(caller),
                  OutpostTierLevelEnum(10 * tier));
    }
    EXPECT_EQ(InventoryItemTypeEnumExtensions::ToOutpostTierLevel(InventoryItemTypeEnum::OutlawCaller),
              OutpostTierLevelEnum::None);
}

TEST(EnumExtensions, NameBuildings) {
    using ParcelBuildingTypeEnumExtensions::ToFriendlyString;
    EXPECT_EQ(ToFriendlyString(ParcelBuildingTypeEnum::CenterTower), "Great Hall");
    EXPECT_EQ(ToFriendlyString(ParcelBuildingTypeEnum::Wall), "Wall");
    EXPECT_EQ(ToFriendlyString(ParcelBuildingTypeEnum(4)), "4");
}

} // namespace Palvo
