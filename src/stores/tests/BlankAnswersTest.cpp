#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/Conversions.h"
#include "api/records/Convert.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Map.h"
#include "stores/base/MoveBaseServiceBridge.h"
#include "stores/base/PlayerBaseInfoProviderBridge.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/map/MapSignals.h"
#include "stores/map/OutpostServiceBridge.h"
#include "stores/tests/FakeBelongings.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct BlankAnswersTest : StoreFixture {
    IApiClientTile Tiles;
    IApiClientEmpires Empires;
    FakeGreatHall Hall;
    FakeBelongings Inventory;
    FakePlayerProfile Profile;
    UpdateOutpostCommandSignal Update;
    OutpostServiceBridge Outposts{Api, Tiles, Hall, Inventory, Update, Timers, Logout};
    PlayerBaseInfoProviderBridge Base{Api, Tiles, Hall, Timers};
    MoveBaseServiceBridge Moving{Api, Base, Timers};
    EmpireServiceBridge Service{Empires, Api, Profile, Timers, Logout};
    PlayerRetrieve Player;

    BlankAnswersTest() {
        Player.PlayerEmpireInfo = std::make_shared<PlayerEmpireInfo>();
        Player.PlayerOutposts = std::make_shared<PlayerOutpostsRetrieve>();
        Player.MoveBaseData = std::make_shared<MoveBaseData>();
        Api.Get = [this] { return Answered(Player); };
        Api.Outposts.Get = [] { return Answered(PlayerOutpostsRetrieve()); };
        Base.Setup(nullptr);
    }
    void Settle(uint32_t parcel) {
        Player.PlayerBaseInfo = std::make_shared<MapEntitySummary>(MapEntitySummary{"home", {12, 7}, parcel});
    }
    static Ref<MapEntity> Thing(const std::string& id) {
        const auto thing = std::make_shared<MapEntity>();
        thing->EntityId = id;
        return thing;
    }
};

// The server has done what it was asked for, and says no more than that.
TEST_F(BlankAnswersTest, LeadToTheQuestionWhatThereIsNow) {
    Tiles.Get = [](uint32_t, uint32_t) { return Answered(TileRetrieve{{Thing("home")}}); };
    Tiles.Parcel.Post = [this](uint32_t, uint32_t, uint32_t parcel, TileEntityTypeEnum) {
        Settle(parcel);
        return Answered(To<CreatedMapEntity>(BuildingCreateProtoResponse()));
    };
    Api.Base.Put.Of<1>() = [this](const UpdateBaseLocationProtoRequest& request) {
        Settle(request.ParcelId);
        return Promise<UpdateBaseLocationProtoResponse>::Resolved(UpdateBaseLocationProtoResponse());
    };
    Inventory.Resources[ResourceItemTypeEnum::Token] = {ResourceItemTypeEnum::Token, 9};
    PlayerOutpostsRetrieve slots;
    Api.Outposts.Get = [&] { return Answered(slots); };
    Tiles.Parcel.Outpost.Tokens.Put = [&](uint32_t, uint32_t, uint32_t, const std::string& id,
                                          uint32_t tokens) {
        slots.PlayerOutposts.Set(1, Thing(id));
        Inventory.Resources[ResourceItemTypeEnum::Token].ResourceValue -= int32_t(tokens);
        return Answered(To<OutpostTokenDonationTransaction>(OutpostTokenDonationProtoResponse()));
    };
    EmpireRetrieve standing{.Empire = std::make_shared<Empire>()};
    standing.Empire->EmpireId = "hill";
    Empires.Get = [&](const std::string&) { return Answered(standing); };
    Empires.PendingMembers.Post.Of<0>() = [&](const std::string&) {
        standing.PlayerRank = EmpireRankTypeEnum::Lord;
        return Answered(To<EmpireRetrieve>(JoinEmpireProtoResponse()));
    };

    const struct {
        const char* What;
        std::function<std::string()> Found;
        std::string Expected;
    } cases[] = {
        {"a new base", [&] { return Base.CreateBase(12, 7, 3).Value()->EntityId; }, "home"},
        {"a moved base", [&] { return std::to_string(Moving.MoveBase(12, 7, 5).Value()->ParcelId); }, "5"},
        {"a friend's outpost",
         [&] { return Outposts.Donate(12, 7, 3, "tower", 4).Value()->UpdatedOutpost->EntityId; }, "tower"},
        {"an empire that lets the player in",
         [&] {
             const auto entry = Service.GetEmpire("hill").Value();
             entry->RequestToJoin();
             return entry->EmpireId() + (entry->IsPlayerInEmpire() ? " in" : " out");
         },
         "hill in"},
    };
    for (const auto& each : cases) EXPECT_EQ(each.Found(), each.Expected) << each.What;

    Empires.Get = [](const std::string&) {
        return Answered(To<EmpireRetrieve>(EmpireRetrieveProtoResponse()));
    };
    EXPECT_EQ(Complaint(Service.GetEmpire("gone")), "Empire with id \"gone\" does not exist!");
}

} // namespace
} // namespace Palvo
