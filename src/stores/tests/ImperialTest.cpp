#include "stores/empire/EmpireEventBattleServiceBridge.h"
#include "stores/empire/ImperialBuildingServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/empire/ImperialCity.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/PlainEmpireCity.h"
#include "stores/tests/StoreFixture.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

struct ImperialTest : StoreFixture {
    IApiClientEmpires Empires;
    FakePlayerProfile Profile;
    EmpireServiceBridge Service{Empires, Api, Profile, Timers, Logout};
    PlainEmpireCity City{Service};
    EmpireEventBattleServiceBridge Battles{Empires, City};
    ImperialBuildingServiceBridge Buildings{Empires, City, Profile};
    EmpireRetrieve Standing{.Empire = std::make_shared<Empire>()};
    std::string Asked;

    ImperialTest() {
        Standing.Empire->EmpireId = "home";
        Empires.Get = [this](const std::string&) { return Answered(Standing); };
        Empires.Events.ScoutEmpireEventBase.Get = [this](const std::string& empire, const std::string& event,
                                                         uint32_t tier) {
            Asked = empire + "/" + event + "/" + std::to_string(tier);
            return Answered(ScoutEmpireEventBaseRetrieve());
        };
        Empires.Events.StartEmpireEventBaseBattle.Post = [this](const std::string&, const std::string&,
                                                                uint32_t tier) {
            Asked = std::to_string(tier);
            return Answered(CreateEmpireEventBattleRetrieve());
        };
    }
};

TEST_F(ImperialTest, FightsForTheEmpireThatThePlayerIsIn) {
    Service.Setup(PlayerEmpireInfo());
    EXPECT_EQ(Complaint(Battles.StartBattle(1)), "Player must be in empire to do this action");
    Service.Setup(PlayerEmpireInfo{.EmpireId = "home"});
    EXPECT_EQ(Complaint(Battles.StartBattle(1)), "ActiveEvent is null for Empire with id \"home\".");

    Standing.ActiveEvent = std::make_shared<EventDetails>();
    Standing.ActiveEvent->EventId = "war";
    Standing.ActiveEvent->OpponentEmpireId = "foe";
    Battles.ScoutBase(1);
    EXPECT_EQ(Asked, "home/war/1");
    Battles.ScoutEnemyBase(2);
    EXPECT_EQ(Asked, "foe/war/2");
    Battles.StartBattle(1);
    EXPECT_EQ(Asked, "1");
    // Others have destroyed it since the player scouted it.
    Standing.ActiveEvent->EmpireBaseProgress = {{1, {"first", 4, 1}}, {2, {"second", 6, 0.5f}}};
    Asked.clear();
    EXPECT_THAT(Complaint(Battles.StartBattle(1)), testing::HasSubstr("BattleOnDestroyedBase"));
    EXPECT_EQ(Asked, "");
    Battles.StartBattle(2);
    EXPECT_EQ(Asked, "2");

    Empires.ImperialCity.Buildings.Get = [this](const std::string& empire,
                                                ImperialBuildingTypeEnum building) {
        Asked = empire + "/" + ToString(building);
        return Answered(ImperialBuildingDonationsRetrieve());
    };
    Buildings.GetImperialBuildingDonations(ImperialBuildingTypeEnum::ImperialVillage);
    EXPECT_EQ(Asked, "home/ImperialVillage");
}

} // namespace
} // namespace Palvo
