#include "modules/map/entities/tests/EntitiesFixture.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/GameState.h"
#include "modules/map/entities/BaseBuilding.h"
#include "screens/tests/BindTravel.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/ISkinProvider.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;

struct Stall final : MapBuilding {
    using MapBuilding::MapBuilding;
    int Models = 0, Visits = 0, Calls = 0;
    void OnModelSet() override { ++Models; }
    void OnReached() override { ++Visits; }
    void OnOutOfReach() override { ++Calls; }
};

struct EntitiesTest : EntitiesFixture {
    EntitiesTest() {
        HasModels({"CardDealer", "Outlaw", "Base"});
        BindMapObject<Stall>(Services, {Type::CardDealer, Type::Outlaw});
    }
    Stall& FindStall(const std::string& id) { return dynamic_cast<Stall&>(*Find(id)); }
};

TEST_F(EntitiesTest, TheMapFollowsTheServerAndBuildsOnlyWhatChanged) {
    OnServer = {Put(Type::CardDealer, "moves", 1), Put(Type::CardDealer, "grows", 2),
                Put(Type::CardDealer, "stays", 3), Put(Type::CardDealer, "goes", 4)};
    Refresh();
    Stall &stays = FindStall("stays"), &grows = FindStall("grows");
    EXPECT_EQ(FindStall("moves").Object().Position(), QVector3D(5, 0, 15));

    OnServer = {Put(Type::CardDealer, "moves", 81), Put(Type::CardDealer, "grows", 2),
                Put(Type::CardDealer, "stays", 3), Put(Type::Outlaw, "comes", 4)};
    OnServer[1]->BuildingLevel = 2;
    Refresh();
    EXPECT_EQ(&FindStall("stays"), &stays);
    EXPECT_EQ(stays.Models, 1);
    EXPECT_EQ(grows.Models, 2);
    EXPECT_EQ(FindStall("moves").Object().Position(), QVector3D(15, 0, 15));
    EXPECT_EQ(FindStall("comes").Models, 1);
    EXPECT_EQ(Find("goes"), nullptr);
    EXPECT_EQ(Here.Object().ChildCount(), 4u);

    // An answer may come before the last one has been worked off.
    OnServer.push_back(Put(Type::Outlaw, "late", 9));
    Entities().RefreshTileEntities(Here);
    OnServer.pop_back();
    Refresh();
    EXPECT_EQ(Find("late"), nullptr);
}

// Answers may overtake each other.
TEST_F(EntitiesTest, TheLatestRequestKnowsBest) {
    std::vector<Promise<Ref<TileRetrieve>>> answers;
    Api.Get = [&](uint32_t, uint32_t) { return answers.emplace_back(); };
    const auto answer = [&](size_t request, const std::vector<Ref<MapEntity>>& entities) {
        const auto tile = std::make_shared<TileRetrieve>();
        tile->Buildings = entities;
        answers[request].Resolve(tile);
        Pass(1);
    };
    Entities().RefreshTileEntities(Here);
    Entities().RefreshTileEntities(Here);
    answer(1, {Put(Type::Outlaw, "has just come", 3)});
    answer(0, {});
    EXPECT_TRUE(Find("has just come"));
}

// Out of the picture it costs nothing, and from afar little.
TEST_F(EntitiesTest, ThingsAreDrawnAsWellAsTheyAreSeen) {
    OnServer = {Put(Type::Outlaw, "one", 0)}; // at 5, 5
    Refresh();
    const auto drawn = [&](float distance, float yaw) {
        Eye.SetRotation(QQuaternion::fromEulerAngles(30, yaw, 0));
        Eye.SetPosition(QVector3D(5, 0, 5) -
                        QQuaternion::fromEulerAngles(30, 0, 0).rotatedVector({0, 0, distance}));
        Pass(0.1f);
        std::string parts;
        for (const auto* part : FindStall("one").Object().FindAllBelow<InstanceRenderer>())
            if (part->IsActiveAndEnabled()) parts += part->Object().Name() + " ";
        return parts;
    };
    EXPECT_EQ(drawn(80, 0), "Outlaw ");
    EXPECT_EQ(drawn(500, 0), "FromAfar ");
    EXPECT_EQ(drawn(80, 180), "");
    EXPECT_EQ(drawn(80, 0), "Outlaw ");
}

TEST_F(EntitiesTest, ABadRecordHarmsNoOther) {
    OnServer = {Put(Type::TradingPost, "unknown", 1), Put(Type::Outlaw, "nowhere", 6400),
                Put(Type::Outlaw, "twice", 2),        Put(Type::Outlaw, "twice", 3),
                Put(Type::Outlaw, "expired", 4),      Put(Type::Outlaw, "good", 5)};
    OnServer[4]->BuildingExpiresAt = Time.Utc;
    Entities().CreateTileEntities(OnServer, Here);
    Pass(1);
    std::vector<std::string> ids;
    const auto all = Entities().GetAllCreatedBuildings();
    for (const MapBuilding* building : all.Value()) ids.push_back(building->Entity()->EntityId);
    EXPECT_THAT(ids, ElementsAre("twice", "good"));
    EXPECT_EQ(Find("twice")->Entity()->ParcelId, 2u);
}

TEST_F(EntitiesTest, WhatExpiresGoesInTime) {
    OnServer = {Put(Type::Outlaw, "first", 81), Put(Type::Outlaw, "second", 83)};
    OnServer[0]->BuildingExpiresAt = Time.Utc + TimeSpan::FromSeconds(10);
    OnServer[1]->BuildingExpiresAt = Time.Utc + TimeSpan::FromSeconds(20);
    Entities().CreateTileEntities(OnServer, Here);
    Pass(9);
    EXPECT_TRUE(Find("first"));
    Pass(2);
    EXPECT_FALSE(Find("first"));
    // One that comes later may expire sooner, and one may end otherwise.
    OnServer.push_back(Put(Type::Outlaw, "third", 90));
    OnServer[2]->BuildingExpiresAt = Time.Utc + TimeSpan::FromSeconds(4);
    OnServer.erase(OnServer.begin());
    Refresh();
    Find("second")->Object().DestroyNow();
    Pass(5);
    EXPECT_TRUE(Entities().GetAllCreatedBuildings().Value().empty());
}

TEST_F(EntitiesTest, IsSeenNearThePlayerAndTappedWithinReach) {
    OnServer = {Put(Type::Outlaw, "one", 0)}; // at 5, 5
    Refresh();
    Stall& stall = FindStall("one");
    const auto standAt = [&](float distance) {
        Player.Place = {5 + distance, 0, 5};
        Player.OnLocationChanged.Raise({});
        stall.OnClicked();
        return stall.Object().IsActive();
    };
    EXPECT_TRUE(standAt(57.5f));
    EXPECT_EQ(stall.Visits, 1);
    State.Fire(MappingState::LandClaim);
    EXPECT_TRUE(standAt(57.5f));
    State.Fire(MappingState::Default);
    EXPECT_TRUE(standAt(57.6f));
    EXPECT_TRUE(standAt(400));
    EXPECT_FALSE(standAt(400.1f));
    EXPECT_EQ(stall.Visits, 1);
    EXPECT_EQ(stall.Calls, 4);
    EXPECT_TRUE(standAt(3));
    Radius.Now = Promise<double>::Rejected(Error("offline"));
    EXPECT_TRUE(standAt(57));
    EXPECT_EQ(stall.Visits, 3);
}

TEST_F(EntitiesTest, WaitsForTheEndOfATutorialAndDropsIn) {
    Tutorial.IsRunning = true;
    OnServer = {Put(Type::Outlaw, "theirs", 0), Put(Type::Outlaw, "own", 2)};
    OnServer[1]->IsPlayers = true;
    Refresh();
    EXPECT_EQ(FindStall("theirs").Models, 0);
    EXPECT_EQ(FindStall("own").Models, 1);
    Tutorial.IsRunning = false;
    Pass(0.05f);
    ASSERT_EQ(FindStall("theirs").Models, 1);
    const SceneObject& model = FindStall("theirs").Object().Child(0);
    EXPECT_GT(model.LocalPosition().y(), 10);
    Pass(0.3f);
    EXPECT_EQ(model.LocalPosition().y(), 0);
}

struct Skins : ISkinProvider {
    Promise<> ApplySkin(BuildingSkinEnum) override { return {}; }
    Promise<std::vector<BaseSkinSettings>> GetBaseSkinSettings() override { return {}; }
    Promise<BaseSkinSettings> GetBaseSkinSetting(BuildingSkinEnum) override { return {}; }
    Promise<std::vector<BuildingSkinEnum>> GetOwnedSkins() override { return {}; }
    Promise<BuildingSkinEnum> GetCurrentAppliedSkin() override { return {}; }
    Promise<bool> OwnsSkin(BuildingSkinEnum) override { return {}; }
    Promise<> Setup() override { return {}; }
    void Setup(const PlayerSkins&) override {}
};

TEST_F(EntitiesTest, ANeighboursBaseOpens) {
    Skins wardrobe;
    Bind<ISkinProvider>(wardrobe);
    BindTravel(Services);
    BindMapObject<BaseBuilding>(Services, {Type::Base});
    OnServer = {Put(Type::Base, "base-2", 1)};
    Refresh();
    Ref<BaseInfo> shown;
    Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [&](const Ref<BaseInfo>& info) { shown = info; });
    Player.Place = {200, 0, 5};
    Find("base-2")->OnClicked();
    EXPECT_EQ(Dialogs.LastMessage, "Base is out of range. Move closer to scout and attack.");
    EXPECT_FALSE(shown);
    Player.Place = {};
    Find("base-2")->OnClicked();
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->BaseID, "base-2");
    EXPECT_EQ(shown->ParcelID, 1u);
    EXPECT_FALSE(shown->IsPlayers);
    EXPECT_EQ(Services.Resolve<GameStateSignal>().CurrentState(), GameState::BaseView);
}

} // namespace
} // namespace Palvo
