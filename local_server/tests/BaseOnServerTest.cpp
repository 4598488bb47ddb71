#include "world/Catalogue.h"
#include "world/GameRoutes.h"

#include "api/tests/ApiFakes.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "stores/base/BuildingPlacement.h"

namespace LocalServer {
namespace {

using namespace Palvo;
using testing::HasSubstr;
using Type = ParcelBuildingTypeEnum;

struct ServerInProcess {
    FakeApi Http;
};

// The client's own services on this server, without a network between them.
struct BaseOnServerTest : ServerInProcess, BaseFixture {
    World Game{"", [this] { return Time.Utc; }};
    Faults Wrong;
    Router Routes;
    SavedPlayer& Player = Game.Players()[0];

    BaseOnServerTest() : BaseFixture(Http.Client.Player, Http.Client.Tile) {
        AddGameRoutes(Routes, Wrong, Game);
        Http.Jwt.Jwt = Game.SignIn(Player).Jwt;
        Http.Transport.Respond = [this](const HttpRequest& request) {
            Request asked{ToString(request.Method), request.Url, {}, {}, request.Body, {}};
            std::ranges::transform(asked.Method, asked.Method.begin(), ::toupper);
            asked.Path.erase(0, Http.Info.Manifest->UniverseRoute.size());
            for (const auto& [name, value] : request.Headers)
                if (name == "Authorization") asked.Headers["authorization"] = value;
            const Response answer = Routes.Answer(asked);
            return HttpResponse{.Status = answer.Status, .Body = answer.Body};
        };
        Settings.RateAt = DateTime::MaxValue();
        Services.Resolve<IPlayerInventory>().Setup();
        Enter();
    }
    void Enter() {
        Name(Player.BaseId);
        Base().InitializeBase();
        Pass(0.1f);
    }
    Building Find(Type type) {
        for (const auto& [cell, building] : Base().LoadedBase()->ParcelBuildings)
            if (building->ParcelBuildingType == type) return building;
        throw Error("The base has no " + ToString(type));
    }
    template <class T> static std::string Outcome(const Promise<T>& promise) { return Complaint(promise); }
};

TEST_F(BaseOnServerTest, ServesABaseThatIsAlive) {
    const Ref<IBase> base = Base().LoadedBase();
    EXPECT_EQ(base->ParcelBuildings.Count(), Player.Buildings.size());
    EXPECT_EQ(base->ParcelBuildingTypeEntries.size(), BuildingKinds().size());
    for (const auto& [cell, building] : base->ParcelBuildings) {
        EXPECT_TRUE(building->ActiveAt && *building->ActiveAt <= Time.Utc) << building->BuildingId;
        EXPECT_TRUE(building->IsDoneBuilding());
    }
    EXPECT_FALSE(Base().GetGreatHallLevelUpFanfare(5).BuildingsUnlocked.empty());

    const int32_t wood = Find(Type::LumberMill)->ResourceReserve.ResourceValue;
    EXPECT_GT(wood, 0);
    Pass(3600);
    Enter();
    EXPECT_GT(Find(Type::LumberMill)->ResourceReserve.ResourceValue, wood);
}

TEST_F(BaseOnServerTest, MovesBuildsAndUpgrades) {
    const Building house = Find(Type::House);
    const GridPosition home = house->GridPos();
    house->SetGridPos({28, 28});
    house->Rotation = 90;
    EXPECT_EQ(Outcome(Base().UpdateBuilding(house, home)), "resolved");
    EXPECT_EQ(FindBuilding(*Base().LoadedBase(), house->BuildingId)->Rotation, 90);

    const Building temple = Make(Type::EagleTemple, "", {25, 28}, 3);
    EXPECT_THAT(Outcome(Base().AddNewBuilding(temple)), HasSubstr("GreatHallNotAtRequiredLevel"));
    const Building hall = Find(Type::CenterTower);
    Player.Resources[0].ResourceValue = 20'000; // gold
    EXPECT_EQ(Outcome(Base().UpgradeBuilding(hall)), "resolved");
    EXPECT_TRUE(Find(Type::CenterTower)->IsUpgrading());
    EXPECT_THAT(Outcome(Base().UpgradeBuilding(house)), HasSubstr("InsufficientBuilders"));
    EXPECT_EQ(Outcome(Base().ApplyRunes(Find(Type::CenterTower))), "resolved");
    EXPECT_TRUE(Find(Type::CenterTower)->IsDoneBuilding());

    // A temple sleeps until it is paid for.
    for (TransactionProto& resource : Player.Resources) resource.ResourceValue = resource.MaxCapacityValue;
    ASSERT_EQ(Outcome(Base().AddNewBuilding(temple)), "resolved");
    Pass(3600);
    EXPECT_FALSE(Find(Type::EagleTemple)->ActiveAt);
    EXPECT_EQ(Outcome(Base().ActivateBuilding(Find(Type::EagleTemple))), "resolved");
    EXPECT_TRUE(Find(Type::EagleTemple)->ActiveAt);
    // Refused for having been done already, it is done.
    EXPECT_EQ(Outcome(Base().ActivateBuilding(Find(Type::EagleTemple))), "resolved");
}

TEST_F(BaseOnServerTest, FeedsTheFire) {
    const auto burning = [this] {
        return (Find(Type::Bonfire)->SpecialDefenseEndAt - Time.Utc).TotalHours();
    };
    EXPECT_THAT(Outcome(Base().EnableSpecialDefense(Find(Type::House), false)),
                HasSubstr("InvalidBuildingType"));
    ItemOf(Player, ItemTypeEnum::FireWood).Count = 2;
    EXPECT_THAT(Outcome(Base().EnableSpecialDefense(Find(Type::Bonfire), false)),
                HasSubstr("InsufficientFunds"));
    ItemOf(Player, ItemTypeEnum::FireWood).Count = 3;
    EXPECT_EQ(Outcome(Base().EnableSpecialDefense(Find(Type::Bonfire), false)), "resolved");
    EXPECT_NEAR(burning(), 5, 0.01);
    EXPECT_EQ(Outcome(Base().EnableSpecialDefense(Find(Type::Bonfire), true)), "resolved");
    EXPECT_NEAR(burning(), 7, 0.01);
}

} // namespace
} // namespace LocalServer
