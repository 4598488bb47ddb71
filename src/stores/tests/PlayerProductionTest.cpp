#include "stores/base/PlayerProductionBridge.h"

#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
#include "stores/base/BaseSignals.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct PlayerProductionTest : StoreFixture {
    using enum ResourceItemTypeEnum;

    UpdatedActiveBoostsSignal Boosts;
    ResourcesCollectedSignal Collected;
    PlayerProductionBridge Production{Api, Timers, Boosts, Collected};
    int Fetches = 0;
    Promise<Ref<PlayerRetrieve>> Answer;

    PlayerProductionTest() {
        Api.Get = [this] { return ++Fetches, Answer; };
    }
    Ref<ResourceBoostItem> Boost(ResourceItemTypeEnum type, ItemTypeEnum source, double value, double seconds,
                                 BuffOperatorEnum how = BuffOperatorEnum::Multiplier) {
        return std::make_shared<ResourceBoostItem>(ResourceBoostItem{type, In(seconds), value, how, source});
    }
    Ref<ResourceBoostItem> GoldBoost(double value, double seconds) {
        return Boost(Gold, ItemTypeEnum::AdBoostTaxProduction, value, seconds);
    }
    Ref<ResourceBoostItem> WoodBoost(double value, double seconds) {
        return Boost(Wood, ItemTypeEnum::AdBoostWoodProduction, value, seconds);
    }
    static PlayerProduction Rates(uint32_t gold, int32_t wood) {
        PlayerProduction rates;
        rates.CitizenTaxProductionRate = gold;
        rates.WoodProductionRate = wood;
        return rates;
    }
};

TEST_F(PlayerProductionTest, AddsTheBoostsOfEachResource) {
    EXPECT_TRUE(Production.GetGoldProductionPerHour().IsPending());
    Production.UpdateActiveBoosts({GoldBoost(2, 60)}); // too early, and harmless
    Production.Setup(Rates(100, 80));
    Boosts.Fire({GoldBoost(2, 60), WoodBoost(3, 60),
                 Boost(Gold, ItemTypeEnum::AdBoostTaxProduction, 50, 90, BuffOperatorEnum::Addition),
                 Boost(Gold, ItemTypeEnum::AdBoostWoodProduction, 7, 60), GoldBoost(9, -1)});
    EXPECT_EQ(Production.GetGoldProductionPerHour().Value(), 250);
    EXPECT_EQ(Production.GetGoldBaseProductionPerHour().Value(), 100);
    EXPECT_TRUE(Production.GetIsGoldProductionAdBoosted().Value());
    Production.UpdateActiveBoosts({WoodBoost(2, 60)});
    EXPECT_EQ(Production.GetGoldProductionPerHour().Value(), 250);
    Production.UpdateProductionRate(Wood, 500);
    EXPECT_EQ(Production.GetWoodProductionPerHour().Value(), 1000);
    EXPECT_EQ(Complaint(Production.GetProductionInfo(Token)),
              "ResourceType enum Token does not supported ad boost!");

    Production.Setup(Rates(UINT32_MAX, 0));
    Production.UpdateActiveBoosts({GoldBoost(2, 60)});
    EXPECT_EQ(Production.GetGoldProductionPerHour().Value(), INT32_MAX);
}

TEST_F(PlayerProductionTest, AsksForNewFiguresWhenABoostEnds) {
    Production.Setup(Rates(100, 80));
    Production.UpdateActiveBoosts({GoldBoost(2, 10), WoodBoost(2, 20)});
    Production.UpdateActiveBoosts({WoodBoost(2, 20)}); // the gold boost ends first all the same
    Production.UpdateActiveBoosts({});
    Pass(9);
    EXPECT_EQ(Fetches, 0);
    Pass(2);
    EXPECT_EQ(Fetches, 1);
    const auto rate = Production.GetGoldProductionPerHour();
    EXPECT_TRUE(rate.IsPending());
    Answer.Reject(Error("offline"));
    EXPECT_EQ(rate.Value(), 100);
    EXPECT_EQ(Production.GetWoodProductionPerHour().Value(), 160);

    PlayerRetrieve player;
    player.PlayerProduction = std::make_shared<PlayerProduction>(Rates(110, 90));
    Answer = Answered(player);
    Pass(10);
    EXPECT_EQ(Fetches, 2);
    EXPECT_EQ(Production.GetWoodProductionPerHour().Value(), 90);
    Pass(60);
    EXPECT_EQ(Fetches, 2);
}

} // namespace
} // namespace Palvo
