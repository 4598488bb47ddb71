#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "api/records/shop/Shop.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/OwnBase.h"
#include "stores/shop/IShopProvider.h"
#include "stores/tests/LoadedBaseFixture.h"

namespace Palvo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using enum LocalPushNotificationType;

struct BaseChangesTest : LoadedBaseFixture {
    using Buildings = IBaseProvider::Buildings;
    Building House = Make(Type::House, "house", {1, 1});
    Building Mill = Make(Type::LumberMill, "mill", {5, 5});
    std::string Events;
    std::map<std::string, Building> OnShow; // the newest record of each building
    ParcelBuildingUpdateProtoRequest Sent;
    Promise<Update> Answer; // to a change

    BaseChangesTest() {
        for (const Building& building : {House, Mill}) Stand(building);
        Api.Base.Put.Of<0>() = [this](const std::string& id,
                                      const ParcelBuildingUpdateProtoRequest& request) {
            Asked += "put:" + id + " ";
            Sent = request;
            return Answer;
        };
        LoadAll();
        Asked.clear();
        const auto hear = [this](const char* name, auto& event) {
            event.Subscribe(nullptr, [this, name](const Building& building) {
                Events += std::string(name) + building->BuildingId + " ";
            });
        };
        hear("+", Base().OnBuildingAdded);
        hear("^", Base().OnBuildingUpgraded);
        hear("~", Base().OnBuildingUpdated);
        hear("!", Base().OnBuildingAppliedRunes);
        Base().OnBuildingChanged.Subscribe(
            nullptr, [this](const Building& building) { OnShow[building->BuildingId] = building; });
    }
    // From then on the server has records of its own.
    void LoadAll() {
        Load();
        for (auto& [cell, building] : ServerBase.ParcelBuildings) building = Copy(building);
    }
    // The client gets copies.
    void LoadAnew() {
        const auto kept = ServerBase.ParcelBuildings;
        for (auto& [cell, building] : ServerBase.ParcelBuildings) building = Copy(building);
        Load();
        ServerBase.ParcelBuildings = kept;
    }
    void Own(Resource stock) {
        Inventory inventory;
        inventory.Resources = {stock};
        Services.Resolve<IPlayerInventory>().Setup(inventory);
    }
    // Moves as the edit mode does.
    Promise<Ref<IBase>> Move(const Building& building, GridPosition to) {
        const GridPosition from = building->GridPos();
        building->SetGridPos(to);
        return Base().UpdateBuilding(building, from);
    }
    void Accept(const Building& building) { std::exchange(Answer, {}).Resolve(Updated(Copy(building))); }
    void Refuse(ErrorTypeEnum error = ErrorTypeEnum::MoveLotBuildingToUnavailableLotException) {
        std::exchange(Answer, {}).Reject(ApiResponseException(error));
    }
};

TEST_F(BaseChangesTest, MovesABuilding) {
    House->Rotation = 90;
    const Promise<Ref<IBase>> move = Move(House, {3, 1});
    EXPECT_EQ(Sent.LotId, 97u);
    EXPECT_EQ(Sent.Rotation, 90u);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@1,1 mill@5,5 ");
    Accept(House);
    EXPECT_EQ(Shown(Base().LoadedBase()), "mill@5,5 house@3,1 ");
    EXPECT_EQ(move.Value(), Base().LoadedBase());
    EXPECT_EQ(Events, "~house ");
    EXPECT_EQ(OnShow["house"], Base().LoadedBase()->ParcelBuildings.At({3, 1}));
}

TEST_F(BaseChangesTest, LeavesABuildingWhereThePlayerHasPutItMeanwhile) {
    const auto answerFrom = [this](GridPosition cell) {
        const Building building = Copy(House);
        building->SetGridPos(cell);
        std::exchange(Answer, {}).Resolve(Updated(building));
        return GridPosition(OnShow.at("house")->GridPos());
    };
    Move(House, {3, 1});
    House->SetGridPos({9, 9}); // it is sent when the player lets go
    EXPECT_EQ(answerFrom({3, 1}), GridPosition(9, 9));
    EXPECT_EQ(Shown(Base().LoadedBase()), "mill@5,5 house@3,1 ");
    Base().UpgradeBuilding(OnShow["house"]);
    EXPECT_EQ(answerFrom({3, 1}), GridPosition(9, 9));
}

TEST_F(BaseChangesTest, LeavesWhatThePlayerHoldsWhenTheBaseIsLoadedAnew) {
    House->SetGridPos({3, 1});
    House->Rotation = 90;
    LoadAll();
    const Building held = FindBuilding(*Base().LoadedBase(), "house");
    EXPECT_NE(held, House);
    EXPECT_EQ(GridPosition(held->GridPos()), GridPosition(3, 1));
    EXPECT_EQ(held->Rotation, 90);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@1,1 mill@5,5 "); // where it goes back to
}

TEST_F(BaseChangesTest, PutsARefusedMoveBack) {
    House->Rotation = 90;
    const Promise<Ref<IBase>> move = Move(House, {3, 1});
    Refuse();
    EXPECT_THAT(Complaint(move), HasSubstr("MoveLotBuilding"));
    EXPECT_EQ(House->LotId, 33u);
    EXPECT_EQ(House->Rotation, 0);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@1,1 mill@5,5 ");

    // An overlap never leaves the client, not even a signed-out one.
    Services.Resolve<IJwtProvider>().SetJwt("", "");
    Asked.clear();
    EXPECT_EQ(Complaint(Move(House, {4, 4})), "Cannot overlap buildings!");
    EXPECT_EQ(Complaint(Move(House, {3, 5})), "No Valid login!"); // side by side
    EXPECT_EQ(Asked, "");
}

TEST_F(BaseChangesTest, ABuildingWaitsForTheOneThatLeavesItsPlace) {
    Move(House, {8, 8});
    Move(Mill, {1, 1});
    Move(Make(Type::House, "elsewhere", {20, 20}), {24, 20}); // meets neither
    EXPECT_EQ(Asked, "put:house put:elsewhere ");
    std::exchange(Answer, {}).Resolve(Updated(Copy(House)));
    EXPECT_EQ(Asked, "put:house put:elsewhere put:mill ");
    Accept(Mill);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@8,8 mill@1,1 ");
}

TEST_F(BaseChangesTest, AsksTheBaseWhenTheServerHasMadeTheMoveAlready) {
    const Promise<Ref<IBase>> move = Move(House, {3, 1});
    const Building elsewhere = Copy(House);
    elsewhere->SetGridPos({20, 20});
    ServerBase.ParcelBuildings = {{elsewhere->GridPos(), elsewhere}};
    Refuse(ErrorTypeEnum::LotBuildingMetaEntryNotFoundException);
    EXPECT_EQ(Shown(move.Value()), "mill@5,5 house@20,20 ");
    EXPECT_EQ(Asked, "put:house base:home@5/7 ");

    const Promise<Ref<IBase>> gone = Move(Mill, {9, 9});
    Refuse(ErrorTypeEnum::LotBuildingMetaEntryNotFoundException);
    EXPECT_THAT(Complaint(gone), HasSubstr("LotBuildingMetaEntryNotFound"));
}

TEST_F(BaseChangesTest, PaysOnceAlsoWhenTheAnswerIsLost) {
    const std::exception_ptr losses[] = {std::make_exception_ptr(HTTPErrorException(0, "")),
                                         std::make_exception_ptr(HTTPErrorException(502, "")),
                                         std::make_exception_ptr(UnreadableAnswerException(""))};
    for (const std::exception_ptr& loss : losses) {
        // The server has done it.
        const Building upgraded = Copy(ServerBase.ParcelBuildings.At({1, 1}));
        upgraded->BuildingLevel = upgraded->BuildingLevel + 1;
        Asked.clear();
        Promise<Ref<IBase>> upgrade = Base().UpgradeBuilding(FindBuilding(*Base().LoadedBase(), "house"));
        ServerBase.ParcelBuildings.Set({1, 1}, upgraded);
        std::exchange(Answer, {}).Reject(loss);
        ServerBase.ParcelBuildings.Set({1, 1}, Copy(upgraded));
        EXPECT_EQ(upgrade.Value()->ParcelBuildings.At({1, 1}), upgraded);
        EXPECT_EQ(OnShow["house"], upgraded);
        EXPECT_EQ(Asked, "put:house base:home@5/7 ");

        // The next one has never reached it.
        Asked.clear();
        upgrade = Base().UpgradeBuilding(upgraded);
        std::exchange(Answer, {}).Reject(loss);
        EXPECT_TRUE(upgrade.IsRejected());
        EXPECT_EQ(Asked, "put:house base:home@5/7 ");
    }
}

TEST_F(BaseChangesTest, AsksAgainForWhatANewcomerIsToBuild) {
    Api.Base.Post = [this](uint32_t, const ParcelBuildingCreateProtoRequest&) {
        Asked += "post ";
        return Answer;
    };
    const auto fail = [this] { std::exchange(Answer, {}).Reject(HTTPErrorException(500, "")); };
    const std::string question = "base:home@5/7 ";
    Tutorial.IsRunning = true;
    Promise<Ref<IBase>> built = Base().AddNewBuilding(Make(Type::Barrack, "", {9, 9}));
    fail();
    Pass(1);
    EXPECT_EQ(Asked, "post " + question + question + "post ");
    // It stands, though the answer is another failure.
    Stand(Make(Type::Barrack, "new", {9, 9}));
    fail();
    EXPECT_TRUE(built.IsResolved());
    EXPECT_EQ(Events, "+new ");

    // Nobody is held by what the server never builds, and who is no newcomer hears at once.
    built = Base().AddNewBuilding(Make(Type::House, "", {12, 9}));
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(built.IsPending());
        fail();
        Pass(8);
    }
    EXPECT_TRUE(built.IsRejected());
    Tutorial.IsRunning = false;
    built = Base().AddNewBuilding(Make(Type::House, "", {12, 9}));
    fail();
    EXPECT_TRUE(built.IsRejected());
}

TEST_F(BaseChangesTest, AsksTheBaseForABuildingThatTheAnswerLacks) {
    Api.Base.Post = [this](uint32_t, const ParcelBuildingCreateProtoRequest&) {
        return Answered(ParcelBuildingUpdateInfo());
    };
    const Building built = Make(Type::Turret, "new", {9, 9});
    Stand(built);
    const Building plan = Make(Type::Turret, "", {9, 9});
    EXPECT_EQ(Base().AddNewBuilding(plan).Value()->ParcelBuildings.At({9, 9}), built);
    EXPECT_EQ(plan->BuildingId, "new"); // by which its picture knows it
    EXPECT_EQ(OnShow["new"], built);
    EXPECT_EQ(Events, "+new ");
}

TEST_F(BaseChangesTest, MindsWhichBaseAnAnswerBelongsTo) {
    // The base is loaded anew before the answer comes: from what it was before the move.
    ServerBase.ParcelBuildings = {{{1, 1}, ServerBase.ParcelBuildings.At({1, 1})}};
    const Promise<Ref<IBase>> move = Move(House, {3, 1});
    Base().InitializeBase();
    Accept(House);
    EXPECT_EQ(Shown(move.Value()), "mill@5,5 house@3,1 ");
    Pass(1);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@3,1 ");

    // Another base is shown when it comes.
    Base().ActivateBuilding(House);
    ServerBase.ParcelBuildings.Clear();
    Load("theirs");
    Accept(House);
    EXPECT_EQ(Shown(Base().LoadedBase()), "");
}

TEST_F(BaseChangesTest, SendsOneMoveAfterTheOtherAndShowsTheLast) {
    enum Outcome { Accepted, Refused };
    // Of two moves, to {3, 1} and then to {8, 1}.
    const struct {
        Outcome First, Second;
        GridPosition Stands;
    } cases[] = {{Accepted, Accepted, {8, 1}},
                 {Accepted, Refused, {3, 1}},
                 {Refused, Accepted, {8, 1}},
                 {Refused, Refused, {1, 1}}};
    const auto load = [this](const std::string& id) { // from what it was before the moves
        const Building house = Make(Type::House, "house", {1, 1});
        ServerBase.ParcelBuildings.Clear();
        if (id == "home") ServerBase.ParcelBuildings.Set(house->GridPos(), house);
        Load(id);
    };
    for (const auto& [first, second, stands] : cases)
        for (const bool isAway : {false, true}) {
            load("home");
            Asked.clear();
            for (const GridPosition cell : {GridPosition(3, 1), {8, 1}})
                Move(FindBuilding(*Base().LoadedBase(), "house"), cell);
            EXPECT_EQ(Asked, "put:house ");
            // The base is loaded anew, or the player has gone to another one.
            load(isAway ? "theirs" : "home");
            if (!isAway) EXPECT_EQ(FindBuilding(*Base().LoadedBase(), "house")->LotId, 257u);
            for (const auto& [outcome, lot] : {std::pair(first, 97u), {second, 257u}}) {
                EXPECT_EQ(Sent.LotId, lot);
                const Building moved = Make(Type::House, "house", {});
                moved->LotId = lot;
                const Promise<Update> answer = std::exchange(Answer, {});
                outcome == Accepted ? answer.Resolve(Updated(moved)) : answer.Reject(Error("No"));
            }
            if (isAway) load("home");
            EXPECT_EQ(Shown(Base().LoadedBase()),
                      "house@" + (isAway ? GridPosition(1, 1) : stands).ToString() + " ");
            if (!isAway) EXPECT_EQ(GridPosition(OnShow["house"]->GridPos()), stands);
        }
}

TEST_F(BaseChangesTest, ANewBuildingIsMovedOnceItStands) {
    Promise<Update> built;
    Api.Base.Post = [&](uint32_t lot, const ParcelBuildingCreateProtoRequest&) {
        Asked += "post:" + std::to_string(lot) + " ";
        return built;
    };
    enum FirstNews { TheAnswer, TheBase, ARefusal };
    for (const FirstNews news : {TheAnswer, TheBase, ARefusal}) {
        built = {};
        Asked.clear();
        const Building plan = Make(Type::Turret, "", {12, 12});
        const Promise<Ref<IBase>> added = Base().AddNewBuilding(plan);
        const Promise<Ref<IBase>> move = Move(plan, {20, 20});
        EXPECT_EQ(Base().PlaceOf(*plan), GridPosition(20, 20));
        EXPECT_EQ(Asked, "post:396 ");
        if (news == ARefusal) {
            LoadAnew();
            EXPECT_THAT(Shown(Base().LoadedBase()), HasSubstr(" @12,12 ")); // for whoever comes back
            built.Reject(ApiResponseException(ErrorTypeEnum::CreateLotBuildingOnUnavailableLotException));
            EXPECT_TRUE(added.IsRejected());
            EXPECT_TRUE(move.IsResolved()); // the player has heard of it already
            EXPECT_THAT(Asked, testing::Not(HasSubstr("put:")));
            EXPECT_THAT(Shown(Base().LoadedBase()), testing::Not(HasSubstr(" @12,12 ")));
            continue;
        }
        const std::string id = "new" + std::to_string(news);
        if (news == TheBase) {
            Stand(Make(Type::Turret, id, {12, 12}));
            LoadAnew();
            EXPECT_EQ(GridPosition(FindBuilding(*Base().LoadedBase(), id)->GridPos()), GridPosition(20, 20));
            Asked.clear();
        }
        built.Resolve(Updated(Make(Type::Turret, id, {12, 12})));
        EXPECT_THAT(Asked, testing::EndsWith("put:" + id + " "));
        EXPECT_EQ(Sent.LotId, 660u);
        Refuse();
        EXPECT_EQ(GridPosition(OnShow[id]->GridPos()), GridPosition(12, 12));
        ServerBase.ParcelBuildings.Remove({12, 12});
        LoadAnew();
    }
}

TEST_F(BaseChangesTest, AnUpgradeShowsAtOnceAndIsPaidOnce) {
    const auto level = [this] {
        return uint32_t(FindBuilding(*Base().LoadedBase(), "house")->BuildingLevel);
    };
    for (const bool isRefused : {true, false}) {
        Asked.clear();
        const Promise<Ref<IBase>> upgrade =
            Base().UpgradeBuilding(FindBuilding(*Base().LoadedBase(), "house"));
        LoadAnew(); // the player has gone and come back
        const Building shown = FindBuilding(*Base().LoadedBase(), "house");
        EXPECT_TRUE(shown->IsUpgrading());
        EXPECT_EQ(shown->BuildingAvailableAt, DateTime::MaxValue());
        EXPECT_TRUE(Base().UpgradeBuilding(shown).IsRejected());
        EXPECT_TRUE(Base().ApplyRunes(shown).IsRejected());
        EXPECT_EQ(Asked, "put:house base:home@5/7 ");
        const Building upgraded = Copy(ServerBase.ParcelBuildings.At({1, 1}));
        upgraded->BuildingLevel = 2;
        upgraded->BuildingAvailableAt = In(60);
        if (isRefused)
            Refuse(ErrorTypeEnum::InsufficientResoucesForLotBuildingConstructionException);
        else
            std::exchange(Answer, {}).Resolve(Updated(upgraded));
        EXPECT_EQ(upgrade.IsRejected(), isRefused);
        EXPECT_EQ(level(), isRefused ? 1u : 2u);
        EXPECT_EQ(OnShow["house"]->IsDoneBuilding(), isRefused);
    }
}

TEST_F(BaseChangesTest, NoWallRisesTwoLevelsAtOnce) {
    Buildings walls;
    for (int i = 0; i < 3; ++i) {
        Stand(Make(Type::Wall, "wall" + std::to_string(i), {10, 10 + i}, 1));
        walls.push_back(Make(Type::Wall, "wall" + std::to_string(i), {10, 10 + i}, 1));
    }
    LoadAnew();
    const auto row = [this] {
        Buildings found;
        for (const char* id : {"wall0", "wall1", "wall2"})
            found.push_back(FindBuilding(*Base().LoadedBase(), id));
        return found;
    };
    Promise<Ref<BulkWallUpdate>> answer;
    Api.Base.Walls.Put = [&](const BulkWallUpdateProtoRequest&) { return Asked += "row ", answer; };
    Asked.clear();
    Base().UpgradeBuilding(row()[1]);
    EXPECT_TRUE(Base().UpgradeBuildings(row(), {}).IsRejected());
    EXPECT_EQ(Asked, "put:wall1 ");

    // Nobody tells whether it was carried out, until the player tries the row.
    IsBaseSilent = true;
    std::exchange(Answer, {}).Reject(HTTPErrorException(502, ""));
    EXPECT_EQ(OnShow["wall1"]->BuildingLevel, 1u);
    IsBaseSilent = false;
    ServerBase.ParcelBuildings.At({10, 11})->BuildingLevel = 2;
    Asked.clear();
    EXPECT_TRUE(Base().UpgradeBuildings(row(), {}).IsRejected());
    EXPECT_EQ(Asked, "base:home@5/7 ");
    EXPECT_EQ(OnShow["wall1"]->BuildingLevel, 2u);
    EXPECT_EQ(OnShow["wall0"]->BuildingLevel, 1u);

    // One alone before the answer of its row.
    Asked.clear();
    Base().UpgradeBuildings(row(), {});
    EXPECT_TRUE(Base().UpgradeBuilding(row()[0]).IsRejected());
    EXPECT_EQ(Asked, "row ");
}

TEST_F(BaseChangesTest, ABelatedUpgradeShowsWhereverThePlayerIs) {
    auto& hall = Services.Resolve<IGreatHallProvider>();
    hall.Setup({});
    const Building tower = Make(Type::CenterTower, "hall", {20, 20});
    tower->ResourceReserve.ResourceType = ResourceItemTypeEnum::Gold;
    Stand(tower);
    Own({ResourceItemTypeEnum::Gold, 100, 100});
    LoadAnew();
    IsBaseSilent = true;
    const Promise<Ref<IBase>> upgrade = Base().UpgradeBuilding(FindBuilding(*Base().LoadedBase(), "hall"));
    std::exchange(Answer, {}).Reject(HTTPErrorException(502, ""));
    EXPECT_TRUE(upgrade.IsRejected());
    IsBaseSilent = false;
    tower->BuildingLevel = 2;
    for (int i = 0; i < 60; ++i) Pass(1);
    EXPECT_EQ(OnShow["hall"]->BuildingLevel, 2u);
    EXPECT_EQ(hall.GetGreatHallLevel().Value(), 2u);
}

TEST_F(BaseChangesTest, KeepsWhatWasPaidForWhenAnOlderAnswerComes) {
    const Building before = Copy(House), upgraded = Copy(House), sooner = Copy(House);
    upgraded->BuildingLevel = sooner->BuildingLevel = 2;
    upgraded->BuildingAvailableAt = In(600);
    sooner->BuildingAvailableAt = In(60);
    Move(House, {3, 1});
    const Promise<Update> move = std::exchange(Answer, {});
    Base().UpgradeBuilding(House);
    Base().UpdateBuildingInfo(*Updated(sooner));
    Answer.Resolve(Updated(upgraded));
    before->SetGridPos({3, 1});
    move.Resolve(Updated(before));
    EXPECT_EQ(Shown(Base().LoadedBase()), "mill@5,5 house@3,1 ");
    EXPECT_EQ(OnShow["house"]->BuildingLevel, 2u);
    EXPECT_EQ(OnShow["house"]->BuildingAvailableAt, In(60));
}

TEST_F(BaseChangesTest, TakesNothingElseOfAnAnswerThatWasOvertaken) {
    auto& hall = Services.Resolve<IGreatHallProvider>();
    hall.Setup({});
    const Update move = Updated(Copy(Mill));
    move->UpdatedParcelBuilding->SetGridPos({8, 8});
    move->UpdatedParcelBuilding->ResourceReserve.ResourceValue = 500;
    move->UpdatedParcelBuilding->RequestNumber = 1;
    move->UpdatedNextCitizenStartAt = In(-300);
    move->UpdatedNextCitizenAvailableAt = In(0);
    Move(Mill, {8, 8});

    // Before its answer, the wood is collected and a citizen welcomed.
    const Building collected = Copy(ServerBase.ParcelBuildings.At({5, 5}));
    collected->RequestNumber = 2;
    Services.Resolve<ResourcesCollectedSignal>().Fire(ItemTypeEnum::Wood, {collected});
    hall.SetNextCitizenStartAt(In(0));
    hall.SetNextCitizenAvailableAt(In(300));
    Answer.Resolve(move);
    EXPECT_EQ(Shown(Base().LoadedBase()), "house@1,1 mill@8,8 ");
    EXPECT_EQ(OnShow["mill"]->ResourceReserve.ResourceValue, 0);
    EXPECT_EQ(hall.GetNextCitizenAvailableAt().Value(), In(301));

    // The server may have carried them out in another order.
    const Building upgraded = Copy(move->UpdatedParcelBuilding);
    upgraded->RequestNumber = 1;
    upgraded->BuildingLevel = 2;
    upgraded->ResourceReserve.ResourceValue = 7;
    Base().UpdateBuildingInfo(*Updated(upgraded));
    EXPECT_EQ(OnShow["mill"]->ResourceReserve.ResourceValue, 7);
}

TEST_F(BaseChangesTest, LearnsOfANewGreatHallByAnyWay) {
    auto& hall = Services.Resolve<IGreatHallProvider>();
    auto& radius = Services.Resolve<IPlayableRadius>();
    Building tower = Make(Type::CenterTower, "hall", {20, 20}, 3, 1);
    tower->ResourceReserve.ResourceType = ResourceItemTypeEnum::Gold;
    Own({ResourceItemTypeEnum::Gold, 100, 100});
    const auto build = [&] { ServerBase.ParcelBuildings.Set({20, 20}, tower); };
    build();
    Load();
    hall.Setup({});
    Api.Get = [&] {
        PlayerRetrieve player;
        player.PlayerInfo = std::make_shared<PlayerInfo>();
        player.PlayerInfo->PreviousPlayableRadius = 99.0 + tower->BuildingLevel;
        player.PlayerInfo->CurrentPlayableRadius = 100.0 + tower->BuildingLevel;
        player.PlayerInfo->RadiusAvailableAt = tower->BuildingAvailableAt;
        return Answered(player);
    };
    const std::function<void()> ways[] = {[&] { Answer.Reject(HTTPErrorException(0, "lost")); },
                                          [&] { Load(); }, // before the answer
                                          [&] {
                                              ServerBase.ParcelBuildings.Clear();
                                              Load("theirs");
                                              Answer.Resolve(Updated(tower));
                                              EXPECT_EQ(Shown(Base().LoadedBase()), "");
                                          }};
    for (const auto& learn : ways) {
        Answer = {};
        Base().UpgradeBuilding(tower);
        tower = Copy(tower);
        tower->BuildingLevel = tower->BuildingLevel + 1;
        tower->BuildingAvailableAt = In(600);
        build();
        learn();
        EXPECT_EQ(hall.GetGreatHallLevel().Value(), tower->BuildingLevel - 1);
        EXPECT_EQ(radius.GetPresentRadius().Value(), 99 + tower->BuildingLevel);

        tower = Copy(tower);
        tower->BuildingAvailableAt = In(0); // for runes
        Base().UpdateBuildingInfo(*Updated(tower));
        EXPECT_EQ(hall.GetGreatHallLevel().Value(), tower->BuildingLevel);
        EXPECT_EQ(radius.GetPresentRadius().Value(), 100 + tower->BuildingLevel);
        Load();
    }
}

TEST_F(BaseChangesTest, MovesARowOfWalls) {
    std::vector<Building> walls;
    for (int i = 0; i < 3; ++i)
        walls.push_back(Make(Type::Wall, "wall" + std::to_string(i), {10, 10 + i}, 1));
    ServerBase.ParcelBuildings.Clear();
    for (const Building& wall : walls) Stand(wall);
    LoadAll();
    BulkWallUpdateProtoRequest sent;
    Promise<Ref<BulkWallUpdate>> answer;
    Api.Base.Walls.Put = [&](const BulkWallUpdateProtoRequest& request) { return sent = request, answer; };
    const auto shift = [&] {
        for (const Building& wall : walls)
            wall->SetGridPos(GridPosition(wall->GridPos()) + GridPosition(0, 1));
        return Base().UpdateBuildings(walls, {10, 10}, {10, 12}); // over its own old cells
    };
    Promise<Ref<IBase>> move = shift();
    EXPECT_EQ(sent.StartingLotId, 330u);
    EXPECT_EQ(sent.EndingLotId, 332u);
    EXPECT_EQ(sent.NewStartingLotId, 331u);
    answer.Reject(ApiResponseException(ErrorTypeEnum::MoveWallsToUnavailableLotException));
    EXPECT_TRUE(move.IsRejected());
    EXPECT_EQ(walls[2]->LotId, 332u);

    answer = {};
    move = shift();
    BulkWallUpdate update;
    update.ParcelBuildings = {Copy(walls[0]), Copy(walls[1])}; // the third has gone
    answer.Resolve(std::make_shared<BulkWallUpdate>(update));
    EXPECT_EQ(Shown(move.Value()), "wall0@10,11 wall1@10,12 ");
    EXPECT_EQ(Events, "~wall0 ~wall1 ");
    EXPECT_EQ(Complaint(Base().UpdateBuildings({}, {}, {})), "No buildings to update!");
}

TEST(OwnBaseTest, KeepsAWallThatThePlayerHasTakenOutOfItsRow) {
    OwnBase base;
    const auto wall = base.MergeBuilding(LoadedBaseFixture::Make(ParcelBuildingTypeEnum::Wall, "wall", {}));
    const int row = base.BeginMove({wall}), alone = base.BeginMove({wall});
    base.RemoveIfGone(row, "wall");
    EXPECT_TRUE(base.Find("wall"));
    base.RemoveIfGone(alone, "wall");
    EXPECT_FALSE(base.Find("wall"));
}

TEST_F(BaseChangesTest, BuildsAndRemindsOfTheEnd) {
    Api.Base.Post = [this](uint32_t lot, const ParcelBuildingCreateProtoRequest& request) {
        const Building built = Make(Type(request.ParcelBuildingType), "new" + std::to_string(lot), {}, 2);
        built->LotId = lot;
        built->BuildingAvailableAt = In(lot); // the further, the longer
        return Answered(*Updated(built));
    };
    const auto build = [this](uint32_t lot) {
        const Building wanted = Make(Type::Barrack, "", {}, 2);
        wanted->LotId = lot;
        Base().AddNewBuilding(wanted);
    };
    build(620);
    EXPECT_THAT(Push.Minutes, ElementsAre(Pair(BaseBuildingFinishedBuildingPushNotification, 10)));
    build(320);
    EXPECT_THAT(Push.Minutes, ElementsAre(Pair(BaseBuildingFinishedBuildingPushNotification, 5),
                                          Pair(BaseBuildingFinishedBuildingPushNotificationAlternate, 10)));
    Services.Resolve<ResourcesCollectedSignal>().Fire(ItemTypeEnum::Wood, {Copy(Mill)});
    EXPECT_EQ(Push.Minutes.size(), 2u);
    build(170); // under three minutes
    EXPECT_THAT(Push.Minutes, ElementsAre(Pair(BaseBuildingFinishedBuildingPushNotificationAlternate, 10)));
    EXPECT_EQ(Events, "+new620 +new320 ~mill +new170 ");

    // A refused construction leaves whatever stands there.
    Api.Base.Post = [](uint32_t, const ParcelBuildingCreateProtoRequest&) {
        return RefusedWith<Update>(ErrorTypeEnum::CreateLotBuildingOnUnavailableLotException);
    };
    const std::string before = Shown(Base().LoadedBase());
    EXPECT_TRUE(Base().AddNewBuilding(Make(Type::House, "", {5, 5})).IsRejected());
    EXPECT_EQ(Shown(Base().LoadedBase()), before);
}

TEST_F(BaseChangesTest, CollectsBeforeItUpgrades) {
    Mill->ResourceReserve.ResourceType = ResourceItemTypeEnum::Wood;
    Promise<Ref<CollectResourcesProduced>> collected;
    Api.Base.Resources.Put = [&](ItemTypeEnum type) {
        Asked += "collect:" + ToString(type) + " ";
        return collected;
    };
    Own({ResourceItemTypeEnum::Wood, 50, 100});
    Base().UpgradeBuilding(Mill);
    EXPECT_EQ(Asked, "collect:Wood ");
    collected.Reject(Error("the storm took it"));
    EXPECT_EQ(Asked, "collect:Wood put:mill ");
    EXPECT_TRUE(Sent.UpgradeLevel);
    Refuse();
    Asked.clear();
    Own({ResourceItemTypeEnum::Wood, 100, 100}); // no room
    Base().UpgradeBuilding(Mill);
    Base().UpgradeBuilding(House);
    EXPECT_EQ(Asked, "put:mill put:house ");

    // The great hall holds taxes, which are gone then.
    auto& hall = Services.Resolve<IGreatHallProvider>();
    GreatHallInfo taxes;
    taxes.TaxReserve = 500;
    hall.Setup(taxes);
    Own({ResourceItemTypeEnum::Gold, 50, 100});
    const Building tower = Make(Type::CenterTower, "hall", {20, 20});
    tower->ResourceReserve.ResourceType = ResourceItemTypeEnum::Gold;
    CollectResourcesProduced taken;
    taken.UpdatedBuildings = {tower};
    collected = Answered(taken);
    Base().UpgradeBuilding(tower);
    EXPECT_EQ(Asked, "put:mill put:house collect:Gold put:hall ");
    EXPECT_EQ(hall.GetTaxReserve().Value(), 0);
}

TEST_F(BaseChangesTest, TellsTheStoresOfTheGreatHall) {
    auto& hall = Services.Resolve<IGreatHallProvider>();
    hall.Setup({});
    auto& radius = Services.Resolve<IPlayableRadius>();
    Building tower = Make(Type::CenterTower, "house", {1, 1}, 2, 3);
    tower->BuildingAvailableAt = In(600);
    const Update update = Updated(tower);
    update->PreviousPlayableRadius = 100;
    update->CurrentPlayableRadius = 120;
    update->UpdatedNextCitizenStartAt = In(5);
    update->UpdatedShopResetAt = In(70);
    Services.Resolve<IShopProvider>().Setup(std::make_shared<ShopRetrieve>());

    Base().UpgradeBuilding(House);
    Answer.Resolve(update);
    EXPECT_EQ(Settings.RateAt, In(600));
    EXPECT_EQ(radius.GetPlayableRadius().Value(), 120);
    EXPECT_EQ(hall.GetNextCitizenStartAt().Value(), In(5));
    EXPECT_EQ(Services.Resolve<IShopProvider>().GetShopResetTime().Value(), In(70));
    EXPECT_EQ(hall.GetGreatHallLevel().Value(), 2u);
    EXPECT_THAT(Push.Minutes, ElementsAre(Pair(BaseBuildingFinishedUpgradingPushNotification, 10)));
    Services.Resolve<ResourcesCollectedSignal>().Fire(ItemTypeEnum::Wood, {Copy(Mill)});
    EXPECT_EQ(Push.Minutes.size(), 1u);

    tower = Copy(tower);
    tower->BuildingAvailableAt = In(0);
    Settings.RateAt = DateTime::MaxValue(); // the player does not want to be asked
    EXPECT_EQ(Base().UpdateBuildingInfo(*Updated(tower)).Value(), tower);
    EXPECT_EQ(hall.GetGreatHallLevel().Value(), 3u);
    EXPECT_EQ(Settings.RateAt, DateTime::MaxValue());
    EXPECT_EQ(Settings.UpgradeShownAt, In(1));
    EXPECT_TRUE(Push.Minutes.empty());
    EXPECT_EQ(Events, "^house ~mill ~house ");

    Settings.RateAt = In(9000); // the player has been asked, and collects taxes
    Base().UpdateBuildingInfo(*Updated(Copy(tower)));
    EXPECT_EQ(Settings.RateAt, In(9000));
}

TEST_F(BaseChangesTest, FinishesWithRunes) {
    Promise<Update> finished;
    Api.Base.Complete.Put = [&](const std::string& id) { return Asked += "finish:" + id + " ", finished; };
    House = ServerBase.ParcelBuildings.At({1, 1});
    House->BuildingLevel = 2;
    House->BuildingAvailableAt = In(600);
    LoadAll();
    Asked.clear();
    const Promise<Ref<IBase>> move = Move(House, {3, 1});
    const Building told = Copy(House);
    Promise<Building> runes = Base().ApplyRunes(House);
    EXPECT_TRUE(House->IsDoneBuilding());
    EXPECT_EQ(Asked, "put:house "); // first things first
    std::exchange(Answer, {}).Resolve(Updated(told));
    EXPECT_EQ(Asked, "put:house finish:house ");
    const Building moved = Base().LoadedBase()->ParcelBuildings.At({3, 1});
    EXPECT_TRUE(moved->IsDoneBuilding());
    finished.Reject(ApiResponseException(ErrorTypeEnum::InsufficientRunesException));
    EXPECT_THAT(Complaint(runes), HasSubstr("InsufficientRunes"));
    EXPECT_FALSE(moved->IsDoneBuilding());

    finished = {};
    runes = Base().ApplyRunes(moved);
    const Building done = Copy(moved);
    finished.Resolve(Updated(done));
    EXPECT_EQ(runes.Value(), done);
    EXPECT_EQ(Events, "~house !house ");
    EXPECT_EQ(Complaint(Base().ApplyRunes(nullptr)), "building cannot be null!");

    // Whoever is quick begins the next level before the answer.
    House = ServerBase.ParcelBuildings.At({1, 1});
    House->BuildingLevel = 3;
    House->BuildingAvailableAt = In(600);
    LoadAnew();
    Asked.clear();
    finished = {};
    const auto shown = [this] { return FindBuilding(*Base().LoadedBase(), "house"); };
    Base().ApplyRunes(shown());
    Base().UpgradeBuilding(shown());
    EXPECT_EQ(Asked, "finish:house ");
    const Building third = Copy(House);
    third->BuildingAvailableAt = In(0);
    finished.Resolve(Updated(third));
    EXPECT_EQ(Asked, "finish:house put:house ");
    EXPECT_EQ(shown()->BuildingLevel, 4u);
    EXPECT_TRUE(shown()->IsUpgrading());
}

TEST_F(BaseChangesTest, DefendsByAnAd) {
    AdInstance ad;
    Api.Ad.Post = [&](AdTypeEnum type, const CreateAdInstanceProtoRequest& request) {
        Asked += ToString(type) + ":" + *request.BuildingId + " ";
        return Answered(ad);
    };
    const Building defended = Copy(House);
    ad.UpdatedBuildings = {defended};
    EXPECT_EQ(Base().EnableSpecialDefense(House, true).Value()->ParcelBuildings.At({1, 1}), defended);
    EXPECT_EQ(Asked, "EnableBonfire:house ");
    ad.UpdatedBuildings.clear();
    const auto answer = Base().EnableSpecialDefense(House, true);
    EXPECT_EQ(Asked, "EnableBonfire:house EnableBonfire:house base:home@5/7 ");
    EXPECT_NE(answer.Value(), Base().LoadedBase());
    EXPECT_EQ(Events, "");
}

} // namespace
} // namespace Palvo
