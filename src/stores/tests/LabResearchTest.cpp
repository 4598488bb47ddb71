#include "stores/base/LabResearchServiceBridge.h"

#include "api/records/army/Army.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/GameState.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/EagleTempleServiceBridge.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct LabResearchTest : StoreFixture {
    using enum ResearchTypeEnum;

    std::string Heard;
    struct : FakePlayerInventory {
        std::string* Heard;
        Promise<> Setup() override { return *Heard += "inventory ", Promise<>::Resolved(); }
        using FakePlayerInventory::Setup;
    } Inventory;
    struct : FakeGreatHall {
        std::string* Heard;
        Promise<> Setup() override { return *Heard += "taxes ", Promise<>::Resolved(); }
        using FakeGreatHall::Setup;
    } GreatHall;
    UpdatedActiveBoostsSignal Boosts;
    ResourcesCollectedSignal Collected;
    GameStateSignal State;
    RefreshCardDealerDataSignal CardDealer;
    RefreshBaseBuildingSignal BaseBuilding;
    ResearchCompletedSignal Completed;
    PlayerProductionBridge Production{Api, Timers, Boosts, Collected};
    EagleTempleServiceBridge Temple{Api, Inventory, Timers};
    LabResearchServiceBridge Lab{
        {Api, Production, GreatHall, Temple, Inventory, State, CardDealer, BaseBuilding, Completed, Timers}};

    LabResearchTest() {
        Inventory.Heard = GreatHall.Heard = &Heard;
        Api.Get = [this] { return Heard += "production ", Promise<Ref<PlayerRetrieve>>(); };
        Api.Inventory.Get = [this] { return Heard += "rates ", Promise<Ref<InventoryRetrieve>>(); };
        CardDealer.Subscribe(nullptr, [this] { Heard += "dealer "; });
        BaseBuilding.Subscribe(nullptr, [this] { Heard += "base "; });
        Completed.Subscribe(nullptr, [this](ResearchTypeEnum type) { Heard += ToString(type) + " "; });
    }
    Ref<ResearchStat> Research(ResearchTypeEnum type, std::optional<DateTime> end = {},
                               ResearchCategoryEnum category = {}) const {
        const auto research = std::make_shared<ResearchStat>();
        research->ResearchType = type;
        research->AvailableAt = end;
        research->ResearchCategory = category;
        return research;
    }
};

TEST_F(LabResearchTest, RefreshesWhatAResearchImproves) {
    const struct {
        ResearchCategoryEnum Category;
        GameState Where;
        const char* Heard;
    } cases[] = {{ResearchCategoryEnum::ProductionRate, GameState::BaseView, "production taxes base "},
                 {ResearchCategoryEnum::ProductionRate, GameState::MappingView, "production taxes "},
                 {ResearchCategoryEnum::BuildingBuff, GameState::BaseView, "base "},
                 {ResearchCategoryEnum::CardDealerDrawCost, GameState::CardDealerView, "dealer "},
                 {ResearchCategoryEnum::CardDealerDrawCost, GameState::BaseView, ""},
                 {ResearchCategoryEnum::TokenExchangeRate, GameState::MappingView, "rates "},
                 {ResearchCategoryEnum::TroopBuff, GameState::MappingView, "inventory "},
                 {ResearchCategoryEnum::Defense, GameState::BaseView, ""}};
    for (const auto& each : cases) {
        State.SetCurrentState(each.Where);
        PlayerResearchInfo info;
        info.CurrentResearchStat = Research(TaxationTier1, In(50));
        Lab.Setup(info);
        info.CurrentResearchStat = Research(SawBladeTier1, In(60), each.Category);
        Lab.Setup(info); // drops the watch of the other one
        Heard.clear();
        Pass(59);
        EXPECT_EQ(Heard, "");
        Pass(2);
        EXPECT_EQ(Heard, std::string(each.Heard) + "SawBladeTier1 ");
        Pass(60);
        EXPECT_EQ(Lab.GetActiveResearch().Value(), info.CurrentResearchStat);
    }
}

TEST_F(LabResearchTest, StartsAResearchAndUnlocksTheNext) {
    const auto started = Lab.StartResearch(SawBladeTier1);
    PlayerResearchInfo info;
    info.ResearchStats = {Research(TaxationTier1), Research(SawBladeTier1), Research(GoldenChestTier1)};
    info.ResearchStats[1]->LabTier = 4;
    const Ref<ResearchStat> update = Research(SawBladeTier1, In(60));
    update->ChildResearches = {GoldenChestTier1};
    Api.Researches.Post = [&](ResearchTypeEnum) { return Answered(StartLabResearch{{update}}); };
    Lab.Setup(info);
    EXPECT_TRUE(started.IsResolved());
    EXPECT_EQ(Lab.GetActiveResearch().Value(), info.ResearchStats[1]);
    EXPECT_EQ(Lab.GetResearchStat(SawBladeTier1).Value()->LabTier, 4u);
    Lab.UpdateResearch({Research(TaxationTier1, In(-5))});
    Pass(61);
    EXPECT_EQ(Heard, "SawBladeTier1 ");
    EXPECT_TRUE(info.ResearchStats[2]->IsPreviousTierUnlocked);
    EXPECT_FALSE(info.ResearchStats[0]->IsPreviousTierUnlocked);
    EXPECT_TRUE(Lab.GetResearchStat(WoodenChestTier1).IsRejected());
}

TEST_F(LabResearchTest, KnowsTheResearchWhoseAnswerWasLost) {
    Lab.Setup({});
    Api.Researches.Post = [](ResearchTypeEnum) {
        return Promise<Ref<StartLabResearch>>::Rejected(
            ApiResponseException(ErrorTypeEnum::StartingResearchWhileCurrentlyResearchingException));
    };
    PlayerRetrieve player;
    player.PlayerResearchInfo = std::make_shared<PlayerResearchInfo>();
    const Ref<ResearchStat> research = Research(SawBladeTier1);
    player.PlayerResearchInfo->ResearchStats = {research};
    research->StartedAt = In(-30);
    Api.Get = [&] { return Answered(player); };
    for (const int left : {60, -1}) { // it may be learned by then
        research->AvailableAt = In(left);
        EXPECT_TRUE(Lab.StartResearch(SawBladeTier1).IsResolved());
    }
    EXPECT_TRUE(Lab.StartResearch(TaxationTier1).IsRejected());
}

} // namespace
} // namespace Palvo
