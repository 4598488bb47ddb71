#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/messages/Base.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/GreatHallProviderBridge.h"
#include "stores/base/MoveBaseServiceBridge.h"
#include "stores/base/PlayableRadius.h"
#include "stores/base/PlayerBaseInfoProviderBridge.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/base/RadiusBooster.h"
#include "stores/base/SkinProviderBridge.h"
#include "stores/player/TutorialInfoServiceBridge.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct BaseStoresTest : StoreFixture {
    IApiClientTile TileApi;
    FakePlayerInventory Inventory;
    ParcelBuildingUpdateSignal BuildingUpdate;
    RefreshBaseBuildingSignal BaseRefresh;
    UpdatedActiveBoostsSignal Boosts;
    ResourcesCollectedSignal Collected;
    PlayerProductionBridge Production{Api, Timers, Boosts, Collected};
    GreatHallProviderBridge Hall{Api, Logout, Inventory, BuildingUpdate, BaseRefresh, Production, Timers};
    PlayerBaseInfoProviderBridge Base{Api, TileApi, Hall, Timers};
};

TEST_F(BaseStoresTest, CreatesTheOnlyBase) {
    Hall.Setup(GreatHallInfo());
    Base.Setup(nullptr);
    EXPECT_FALSE(Base.HasBase().Value());
    EXPECT_EQ(Complaint(Base.GetBaseSummary()), "Player has no base!");
    TileApi.Parcel.Post = [&](uint32_t x, uint32_t y, uint32_t parcel, TileEntityTypeEnum type) {
        CreatedMapEntity created{std::make_shared<MapEntity>()};
        created.CreatedBuilding->EntityId = "home";
        created.CreatedBuilding->Location = {float(x), float(y)};
        created.CreatedBuilding->ParcelId = parcel;
        created.CreatedBuilding->BuildingType = type;
        created.UpdatedNextCitizenAvailableAt = In(60);
        return Answered(created);
    };
    int heard = 0;
    Base.OnBaseCreated.Subscribe(nullptr, [&] { ++heard; });
    Base.CreateBase(12, 34, 5);
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(Hall.GetNextCitizenAvailableAt().Value(), In(61));
    EXPECT_EQ(Hall.GetNextCitizenStartAt().Value(), DateTime::MinValue());
    Base.GetBaseSummary().Value()->EntityId = "changed by a screen";
    EXPECT_EQ(Base.GetBaseSummary().Value()->EntityId, "home");
    EXPECT_EQ(Complaint(Base.CreateBase(1, 1, 1)), "Player already has a base!");
}

// Who is told that it went wrong would pay for another move.
TEST_F(BaseStoresTest, FindsTheBaseWhereItStandsWhenNoAnswerComes) {
    Hall.Setup(GreatHallInfo());
    Base.Setup(nullptr);
    PlayerRetrieve player;
    player.MoveBaseData = std::make_shared<MoveBaseData>();
    Api.Get = [&] { return Answered(player); };
    const auto settle = [&](float x, uint32_t parcel) {
        player.PlayerBaseInfo = std::make_shared<MapEntitySummary>(MapEntitySummary{"home", {x, 7}, parcel});
    };
    TileApi.Get = [&](uint32_t, uint32_t) {
        const auto entity = std::make_shared<MapEntity>();
        entity->EntityId = "home";
        return Answered(TileRetrieve{{entity}});
    };
    TileApi.Parcel.Post = [&](uint32_t x, uint32_t, uint32_t parcel, TileEntityTypeEnum) {
        settle(float(x), parcel);
        return Promise<Ref<CreatedMapEntity>>::Rejected(HTTPErrorException(502, "lost"));
    };
    EXPECT_EQ(Base.CreateBase(12, 7, 5).Value()->EntityId, "home");

    MoveBaseServiceBridge moving(Api, Base, Timers);
    bool arrives = false;
    Api.Base.Put.Of<1>() = [&](const UpdateBaseLocationProtoRequest& request) {
        if (arrives) settle(13, request.ParcelId);
        return Promise<UpdateBaseLocationProtoResponse>::Rejected(HTTPErrorException(502, "lost"));
    };
    EXPECT_EQ(Complaint(moving.MoveBase(13, 7, 3)), "lost");
    arrives = true;
    EXPECT_EQ(moving.MoveBase(13, 7, 3).Value()->ParcelId, 3u);
    EXPECT_EQ(Base.GetBaseSummary().Value()->ParcelId, 3u);

    // Nobody knows of this move until the next one is asked for, which costs more than the player has seen.
    int moves = 0;
    Api.Get = [] { return Promise<Ref<PlayerRetrieve>>::Rejected(Error("silent")); };
    Api.Base.Put.Of<1>() = [&](const UpdateBaseLocationProtoRequest& request) {
        ++moves;
        settle(13, request.ParcelId);
        player.MoveBaseData =
            std::make_shared<MoveBaseData>(MoveBaseData{{{ResourceItemTypeEnum::Rune, 200}}, In(60)});
        return Promise<UpdateBaseLocationProtoResponse>::Rejected(HTTPErrorException(502, "lost"));
    };
    EXPECT_EQ(Complaint(moving.MoveBase(13, 7, 4)), "lost");
    Api.Get = [&] { return Answered(player); };
    EXPECT_EQ(Complaint(moving.MoveBase(13, 7, 5)), "The base has moved already");
    EXPECT_EQ(moves, 1);
    EXPECT_EQ(moving.GetCost().Value()->ResourceValue, 200);
}

TEST_F(BaseStoresTest, MovesTheBaseAndKnowsThePrice) {
    MoveBaseServiceBridge moving(Api, Base, Timers);
    const Resource runes{ResourceItemTypeEnum::Rune, 100};
    Promise<Ref<PlayerRetrieve>> answer;
    int fetches = 0;
    Api.Get = [&] { return ++fetches, answer; };
    const auto early = moving.GetCost();
    PlayerRetrieve player;
    player.MoveBaseData = std::make_shared<MoveBaseData>(MoveBaseData{{runes}, In(60)});
    answer.Resolve(std::make_shared<PlayerRetrieve>(player));
    EXPECT_EQ(early.Value(), runes);
    EXPECT_EQ(moving.GetCost().Value(), runes);
    EXPECT_EQ(fetches, 1);
    Pass(61);
    answer = Promise<Ref<PlayerRetrieve>>::Rejected(Error("offline"));
    EXPECT_EQ(Complaint(moving.GetCost()), "offline"); // and not a free move

    std::string location;
    Api.Base.Put.Of<1>() = [&](const UpdateBaseLocationProtoRequest& request) {
        location = request.TileLocation.value_or("");
        UpdateBaseLocationProtoResponse moved;
        moved.UpdatedBaseInfo.emplace().Id = "home";
        moved.UpdatedMoveBaseCostResetsAt = In(60);
        return Promise<UpdateBaseLocationProtoResponse>::Resolved(moved);
    };
    EXPECT_EQ(moving.MoveBase(12, -7, 3).Value()->EntityId, "home");
    EXPECT_EQ(location, "12,-7");
    EXPECT_TRUE(Base.HasBase().Value());
    EXPECT_EQ(moving.GetCost().Value(), std::nullopt);
}

TEST_F(BaseStoresTest, WearsOneSkinAtATime) {
    using enum BuildingSkinEnum;
    SkinProviderBridge skins(Api, Logout, Timers);
    skins.Setup({{}, {Barbarian, Jungle}, Default});
    EXPECT_TRUE(skins.OwnsSkin(Default).Value());
    std::string heard;
    skins.OnCurrentAppliedSkinChanged.Subscribe(
        nullptr, [&](BuildingSkinEnum skin) { heard += ToString(skin) + " "; });
    Promise<> answer;
    Api.Base.Skins.Put = [&](BuildingSkinEnum) { return answer; };
    const auto refused = skins.ApplySkin(Jungle);
    EXPECT_EQ(Complaint(skins.ApplySkin(Barbarian)), "Cannot apply more than 1 skin at a time!");
    answer.Reject(Error("refused"));
    EXPECT_EQ(Complaint(refused), "refused");
    EXPECT_EQ(heard, "Jungle Default ");
    EXPECT_EQ(Complaint(skins.ApplySkin(Alpha)), "Cannot apply skin that is not owned!");
    EXPECT_TRUE(skins.ApplySkin(Default).IsResolved());
    answer = Promise<>::Resolved();
    EXPECT_TRUE(skins.ApplySkin(Barbarian).IsResolved());
    EXPECT_EQ(Complaint(skins.GetBaseSkinSetting(Jungle)), "Settings for skin Jungle do not exsist");

    // The server has heard of it, though its answer was lost.
    answer = Promise<>::Rejected(HTTPErrorException(502, "lost"));
    PlayerRetrieve player;
    player.PlayerSkins = std::make_shared<PlayerSkins>(PlayerSkins{{}, {Barbarian, Jungle}, Jungle});
    Api.Get = [player] { return Answered(player); };
    heard.clear();
    EXPECT_TRUE(skins.ApplySkin(Jungle).IsResolved());
    EXPECT_EQ(heard, "Jungle ");
    EXPECT_EQ(Complaint(skins.ApplySkin(Barbarian)), "lost");
    EXPECT_EQ(skins.GetCurrentAppliedSkin().Value(), Jungle);
    // An older answer comes while it hears of another one.
    answer = {};
    skins.ApplySkin(Barbarian);
    skins.Setup(*player.PlayerSkins);
    EXPECT_EQ(skins.GetCurrentAppliedSkin().Value(), Barbarian);
}

TEST_F(BaseStoresTest, BoostsTheRadiusForAWhile) {
    PlayableRadius radius(Api, Timers);
    EXPECT_TRUE(radius.GetPlayableRadiusAvailable().Value());
    radius.SetBasePlayableRadius(80, 100, In(5));
    EXPECT_FALSE(radius.GetPlayableRadiusAvailable().Value());
    int heard = 0;
    radius.OnPlayableRadiusUpdated.Subscribe(nullptr, [&] { ++heard; });
    radius.SetBasePlayableRadius(60, 80, In(0)); // by an older answer
    radius.SetBasePlayableRadius(80, 100, In(60));
    radius.SetPlayableRadiusBoost(std::make_shared<ResourceBoostItem>(
        ResourceBoostItem{{}, In(10), 1.5, BuffOperatorEnum::Multiplier, ItemTypeEnum::PlayerRadiusBooster}));
    EXPECT_EQ(radius.GetPlayableRadius().Value(), 150);
    EXPECT_EQ(radius.GetPreviousPlayableRadius().Value(), 120);
    for (int second = 0; second < 20; ++second) {
        Pass(1);
        radius.Tick();
    }
    EXPECT_EQ(radius.GetPlayableRadius().Value(), 100);
    EXPECT_FALSE(radius.IsBoosted().Value());
    EXPECT_EQ(heard, 3); // of the boost, of the new radius, and of the boost's end
}

TEST_F(BaseStoresTest, UsesOneBoosterWhenNoAnswerComes) {
    struct : FakePlayerInventory {
        uint32_t Count = 2;
        Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum type) override {
            return Promise<InventoryItem>::Resolved(InventoryItem{type, Count});
        }
        Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs&) override {
            --Count;
            return Promise<Ref<AppliedInventoryItem>>::Rejected(HTTPErrorException(502, "lost"));
        }
        Promise<> Setup() override { return Promise<>::Resolved(); }
        using FakePlayerInventory::Setup;
    } bag;
    const auto boost = std::make_shared<ResourceBoostItem>(
        ResourceBoostItem{{}, In(10), 1.5, BuffOperatorEnum::Multiplier, ItemTypeEnum::PlayerRadiusBooster});
    PlayerRetrieve player;
    player.PlayerProduction = std::make_shared<PlayerProduction>();
    player.PlayerProduction->ActiveResourceBoosts = {boost};
    Api.Get = [&] { return Answered(player); };
    PlayableRadius radius(Api, Timers);
    RadiusBooster booster(Api, bag, radius);
    EXPECT_TRUE(booster.Use().IsResolved());
    EXPECT_EQ(bag.Count, 1u);
    EXPECT_TRUE(radius.IsBoosted().Value());
    EXPECT_FALSE(booster.Use().IsResolved()) << "Another one would be wasted";
    EXPECT_EQ(bag.Count, 1u);

    // Nobody can tell at first what became of the next one.
    radius.SetPlayableRadiusBoost(nullptr);
    Api.Get = [] { return Promise<Ref<PlayerRetrieve>>::Rejected(HTTPErrorException(0, "No answer")); };
    EXPECT_FALSE(booster.Use().IsResolved());
    radius.SetPlayableRadiusBoost(boost); // another answer has told of it
    Api.Get = [&] { return Answered(player); };
    EXPECT_TRUE(booster.Use().IsResolved()) << "It is the same one";
    EXPECT_EQ(bag.Count, 0u);
}

TEST_F(BaseStoresTest, ReadsTheTutorialsCheckpointAfterItsWrite) {
    TutorialInfoServiceBridge tutorial(Api, Timers);
    tutorial.Setup(TutorialInfo{"Unassigned", 3});
    EXPECT_EQ(tutorial.GetAssignedTutorialId().Value(), "00000000-0000-0000-0000-000000000000");
    Promise<> answer;
    Api.Tutorial.Put = [&](uint32_t) { return answer; };
    tutorial.UpdateCheckpoint(5);
    const auto waiting = tutorial.GetTutorialCheckpoint();
    EXPECT_TRUE(waiting.IsPending());
    answer.Resolve();
    EXPECT_EQ(waiting.Value(), 5u);
    answer = Promise<>::Rejected(Error("offline"));
    EXPECT_EQ(Complaint(tutorial.UpdateCheckpoint(6)), "offline");
    EXPECT_EQ(tutorial.GetTutorialCheckpoint().Value(), 5u);
}

} // namespace
} // namespace Palvo
