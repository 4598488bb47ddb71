#include "stores/base/GreatHallProviderBridge.h"

#include "api/records/base/ParcelBuilding.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "protocol/messages/Shop.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;

struct GreatHallTest : StoreFixture {
    FakePlayerInventory Inventory;
    ParcelBuildingUpdateSignal BuildingUpdate;
    RefreshBaseBuildingSignal BaseRefresh;
    UpdatedActiveBoostsSignal Boosts;
    ResourcesCollectedSignal Collected;
    PlayerProductionBridge Production{Api, Timers, Boosts, Collected};
    GreatHallProviderBridge Hall{Api, Logout, Inventory, BuildingUpdate, BaseRefresh, Production, Timers};

    void Fill(GreatHallInfo info = {}) { Hall.Setup(info); }
};

TEST_F(GreatHallTest, CountsALevelWhenItsConstructionHasEnded) {
    Fill();
    std::vector<uint32_t> heard;
    Hall.OnGreatHallLevelChanged.Subscribe(nullptr, [&](uint32_t level) { heard.push_back(level); });
    Hall.SetGreatHallLevel(1, In(5));
    EXPECT_FALSE(Hall.PlayerHasGreatHall().Value());
    Pass(6);
    EXPECT_TRUE(Hall.PlayerHasGreatHall().Value());
    Hall.SetGreatHallLevel(3, In(60));
    EXPECT_EQ(Hall.GetGreatHallLevel().Value(), 2u);
    Pass(59);
    Pass(2);
    EXPECT_EQ(Hall.GetGreatHallLevel().Value(), 3u);
    EXPECT_THAT(heard, ElementsAre(0, 1, 2, 3));
}

TEST_F(GreatHallTest, TakesNoLevelBack) {
    Fill();
    const struct {
        uint32_t Level;
        int Seconds;
        bool IsNews;
        uint32_t Reached;
    } answers[] = {{4, 60, true, 3}, {3, 0, false, 3}, {4, 90, false, 3}, {4, 0, true, 4}, {4, 60, false, 4}};
    for (const auto& [level, seconds, isNews, reached] : answers) {
        EXPECT_EQ(Hall.SetGreatHallLevel(level, In(seconds)), isNews);
        EXPECT_EQ(Hall.GetGreatHallLevel().Value(), reached);
    }
}

TEST_F(GreatHallTest, ClaimsACitizenWhoPaysTaxes) {
    Fill();
    Production.Setup(PlayerProduction());
    ClaimCitizenInfo claimed{In(60), In(0), 120, std::make_shared<ParcelBuilding>()};
    claimed.UpdatedGreatHall->ResourceReserve.ResourceValue = 722;
    Api.Citizen.Put = [&] { return Answered(claimed); };
    Ref<ParcelBuilding> updated;
    BuildingUpdate.Subscribe(nullptr, [&](const Ref<ParcelBuilding>& building) { updated = building; });
    EXPECT_TRUE(Hall.CreateCitizen().IsResolved());
    EXPECT_EQ(Hall.GetNextCitizenAvailableAt().Value(), In(61));
    EXPECT_EQ(Hall.GetCitizenTaxRate().Value(), 120u);
    EXPECT_EQ(Hall.GetTaxReserve().Value(), 722);
    EXPECT_EQ(Production.GetGoldProductionPerHour().Value(), 120);
    EXPECT_EQ(updated, claimed.UpdatedGreatHall);
    Hall.SetNextCitizenAvailableAt(DateTime::MaxValue());
    EXPECT_EQ(Hall.GetNextCitizenAvailableAt().Value(), DateTime::MaxValue());
}

// A server may name no start then, or one that never comes.
TEST_F(GreatHallTest, WaitsForNobodyUntilThereIsRoom) {
    for (const DateTime start : {DateTime::MinValue(), In(0), DateTime::MaxValue()}) {
        GreatHallInfo info;
        info.NextCitizenStartAt = In(-300);
        info.NextCitizenAvailableAt = In(-1);
        Fill(info);
        Api.Citizen.Put = [&] {
            return Answered(
                ClaimCitizenInfo{DateTime::MaxValue(), start, 120, std::make_shared<ParcelBuilding>()});
        };
        Hall.CreateCitizen();
        EXPECT_EQ(Hall.GetNextCitizenAvailableAt().Value(), DateTime::MaxValue());
        EXPECT_TRUE(Hall.SetNextCitizenStartAt(In(5))); // a new house
    }
}

TEST_F(GreatHallTest, ReadsTheBaseAnewWhenTheAnswerToAClaimIsLost) {
    Fill();
    bool isRead = false;
    BaseRefresh.Subscribe(nullptr, [&] { isRead = true; });
    Api.Citizen.Put = [] {
        return Promise<Ref<ClaimCitizenInfo>>::Rejected(HTTPErrorException(502, "lost"));
    };
    for (const bool isWelcomed : {false, true}) {
        PlayerRetrieve player;
        player.GreatHallInfo = std::make_shared<GreatHallInfo>();
        if (isWelcomed) player.GreatHallInfo->NextCitizenAvailableAt = In(300);
        Api.Get = [&] { return Answered(player); };
        EXPECT_EQ(Hall.CreateCitizen().IsResolved(), isWelcomed);
        EXPECT_EQ(isRead, isWelcomed);
    }
}

TEST_F(GreatHallTest, FollowsTheCitizensOfTheInventory) {
    std::vector<uint32_t> heard;
    Hall.OnCitizenCountChanged.Subscribe(nullptr, [&](uint32_t count) { heard.push_back(count); });
    for (const int32_t count : {0, 3, 3, 4})
        Inventory.OnResourceItemsChanged.Raise({{ResourceItemTypeEnum::Citizen, count}});
    Inventory.OnResourceItemsChanged.Raise({{ResourceItemTypeEnum::Gold, 9}});
    EXPECT_THAT(heard, ElementsAre(3, 4));
    EXPECT_TRUE(Hall.GetCitizenCount().IsRejected()); // the inventory does not answer
}

TEST_F(GreatHallTest, CollectsWhatTheHallHolds) {
    GreatHallInfo info;
    info.TaxReserve = 500;
    Fill(info);
    std::string heard;
    Hall.OnTaxReserveChanged.Subscribe(nullptr, [&](int32_t value) { heard += std::to_string(value) + " "; });
    Hall.OnLastTaxCollectionChanged.Subscribe(nullptr, [&] { heard += "date "; });
    const auto greatHall = std::make_shared<ParcelBuilding>();
    greatHall->ParcelBuildingType = ParcelBuildingTypeEnum::CenterTower;
    CollectResourcesProduced collected;
    Api.Base.Resources.Put = [&](ItemTypeEnum type) {
        EXPECT_EQ(type, ItemTypeEnum::Gold);
        return Answered(collected);
    };
    Api.Get = [] {
        PlayerRetrieve player;
        player.GreatHallInfo = std::make_shared<GreatHallInfo>();
        player.GreatHallInfo->TaxReserve = 7;
        return Answered(player);
    };
    Hall.CollectTax(); // again: the first answer was lost, and nothing is left to collect
    EXPECT_EQ(heard, "date 7 ");
    heard.clear();
    collected.UpdatedBuildings = {std::make_shared<ParcelBuilding>(), greatHall};
    Hall.CollectTax();
    EXPECT_EQ(heard, "0 date ");
    EXPECT_EQ(Hall.GetTaxLastCollectedAt().Value(), In(0));
}

TEST_F(GreatHallTest, OffersNoTaxesAgainThatHaveBeenCollected) {
    Fill();
    PlayerRetrieve before, now;
    before.GreatHallInfo = std::make_shared<GreatHallInfo>(GreatHallInfo{.TaxReserve = 1400});
    now.GreatHallInfo = std::make_shared<GreatHallInfo>(GreatHallInfo{.TaxReserve = 1});
    const Promise<Ref<PlayerRetrieve>> late;
    Api.Get = [&] { return late; };
    Hall.Setup(); // after an attack
    Api.Get = [&] { return Answered(now); };
    Api.Base.Resources.Put = [](ItemTypeEnum) { return Answered(CollectResourcesProduced()); };
    Hall.CollectTax();
    late.Resolve(std::make_shared<PlayerRetrieve>(before));
    EXPECT_EQ(Hall.GetTaxReserve().Value(), 1);
}

TEST_F(GreatHallTest, TakesABoostBackWhoseAdWasNotShown) {
    GreatHallInfo info;
    info.TaxReserve = 500;
    info.TaxBoostMultiplier = 1;
    Fill(info);
    AdInstance boost;
    boost.TaxBoostEndAt = In(60);
    boost.TaxBoostMultiplier = 2;
    boost.TaxReserve = 600;
    Api.Ad.Post = [&](AdTypeEnum, const CreateAdInstanceProtoRequest&) {
        return boost.TaxBoostMultiplier ? Answered(boost)
                                        : Promise<Ref<AdInstance>>::Rejected(Error("refused"));
    };
    Hall.BoostTaxProduction();
    EXPECT_EQ(Hall.GetTaxBoostMultiplier().Value(), 2u);
    Hall.ResetBoostTaxProduction();
    EXPECT_EQ(Hall.GetTaxBoostMultiplier().Value(), 1u);
    EXPECT_EQ(Hall.GetTaxReserve().Value(), 500);
    EXPECT_EQ(Hall.GetNextTaxBoostAvailableAt().Value(), DateTime::MinValue());

    // A boost that the server refuses has nothing to take back.
    Hall.SetTaxReserve(700);
    boost.TaxBoostMultiplier = 0;
    EXPECT_EQ(Complaint(Hall.BoostTaxProduction()), "refused");
    Hall.ResetBoostTaxProduction();
    EXPECT_EQ(Hall.GetTaxReserve().Value(), 700);
}

} // namespace
} // namespace Palvo
