#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapEntity.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeInput.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/claim/MoveHomeBaseLandClaimViewModel.h"
#include "modules/map/claim/NearbyLand.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/claim/PositionedLandClaimer.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/projection/GlobalMercator.h"
#include "modules/map/summon/SummonBuildingBannerViewModel.h"
#include "modules/map/tests/FakeMap.h"
#include "modules/map/tiles/tests/FakeTileEntities.h"
#include "stores/CommandNews.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/tests/FakePlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

namespace Palvo {
namespace {

constexpr Vector2 home{1000, 2000};
constexpr float parcel = FakeMapTile::Parcel;

// The player stands in the parcel at X, Y of the home tile, of which the south-west corner is the origin.
struct Settler : FakeLocation {
    float X = 40, Y = 40;
    Settler() : FakeLocation(home) {}
    GeoPoint PlayerCoordinates() override {
        return GlobalMercator::MetersToLatLong(GlobalMercator::TileBounds(home, Zoom).Center());
    }
    QVector3D ConvertCoordinateToVector(const GeoPoint&, float) override {
        return {(X + 0.5f) * parcel, 0, (Y + 0.5f) * parcel};
    }
};

struct Entities : FakeTileEntities {
    std::vector<std::pair<Vector2, int>> Asked;
    Promise<MapBuilding*> Answer;
    Found CreateBuilding(IMapTile& tile, int nodeId, TileEntityTypeEnum) override {
        Asked.emplace_back(tile.TileCoordinate(), nodeId);
        return Answer = {};
    }
};

struct PlayersBase : IMoveBaseService, IPlayerBaseInfoProvider {
    std::optional<Resource> Cost;
    int Moves = 0;
    Promise<bool> HasOne = Promise<bool>::Resolved(true);
    Promise<> Setup() override { return Promise<>::Resolved(); }
    void Setup(const MoveBaseData&) override {}
    Promise<Ref<MapEntitySummary>> MoveBase(int32_t, int32_t, uint32_t) override {
        ++Moves;
        return {};
    }
    Promise<std::optional<Resource>> GetCost() override {
        return Promise<std::optional<Resource>>::Resolved(Cost);
    }
    void Setup(const Ref<MapEntitySummary>&) override {}
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override { return {}; }
    Promise<bool> HasBase() override { return HasOne; }
    Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
};

struct LandClaimTest : testing::Test, FakeMapper, IPlayableRadius {
    // The map
    std::map<std::pair<float, float>, std::unique_ptr<FakeMapTile>> Tiles;
    IMapTile* TryGetTile(const Vector2& place) override {
        const auto found = Tiles.find({place.X, place.Y});
        return found == Tiles.end() ? nullptr : found->second.get();
    }
    // The reach
    double Radius = 57.57;
    Promise<double> GetPlayableRadius() override { return Promise<double>::Resolved(Radius); }
    Promise<double> GetPreviousPlayableRadius() override { return {}; }
    Promise<bool> GetPlayableRadiusAvailable() override { return Promise<bool>::Resolved(true); }
    void SetBasePlayableRadius(double, double, DateTime) override {}
    void OnGreatHallChanged(DateTime) override {}
    void SetPlayableRadiusBoost(const Ref<ResourceBoostItem>&) override {}
    Promise<bool> IsBoosted() override { return {}; }
    Frames Loop;
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    Scene World{Loop};
    VisualSet Visuals;
    FakeInput Input;
    FakeUiHitTest Ui;
    SceneObject& Eye = World.Add("Eye");
    MapCamera& View = Eye.Add<MapCamera>(Eye.Add<Camera>(Visuals), Time, Input, Ui);
    Settler Player;
    PlayersBase Base;
    Entities OnMap;
    FakePlayerInventory Inventory;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeTutorial Tutorial;
    MappingStateSignal State;
    LandClaimParcelSelectedSignal Selected;
    ErrorNotices Notices{Texts, Dialogs};
    BuildRefusals Refusals{Texts, Dialogs, Notices, Inventory};
    Owned<SummonBuildingBannerViewModel> Banner = MakeOwned<SummonBuildingBannerViewModel>(Texts);
    MapPointer& Pointer = World.Add("Pointer").Add<MapPointer>(View, Input);
    ParcelMap& Parcels = World.Add("Parcels").Add<ParcelMap>(View, Pointer, Selected, Visuals);
    NearbyLand Land{{*this, Player, OnMap, *this, Parcels, Timers}};
    PositionedLandClaimer& Claimer =
        World.Add("Claimer").Add<PositionedLandClaimer>(PositionedLandClaimer::Needs{
            Land, *this, OnMap, Refusals, Inventory, Base, Base, State, *Banner, Timers});
    Owned<LandClaimViewModel> Screen =
        MakeOwned<LandClaimViewModel>(State, Claimer, Selected, Texts, Player, Base, Tutorial);

    LandClaimTest() {
        for (int east = -1; east <= 1; ++east)
            for (int north = -1; north <= 1; ++north) {
                const Vector2 place{home.X + float(east), home.Y - float(north)};
                Tiles[{place.X, place.Y}] =
                    std::make_unique<FakeMapTile>(World.Add("Tile"), place, false, east, north);
            }
        State.Fire(MappingState::LandClaim);
    }
    ~LandClaimTest() override { World.Clear(); }

    Grid::Node& Node(int x, int y) { return Tiles.at({home.X, home.Y})->TileGrid().Nodes().At(x, y); }
    void Open() {
        Claimer.OpenParcelMap(Screen->GetIsForOutpost());
        Pass(50);
    }
    void Pass(int frames) {
        for (int i = 0; i < frames; ++i) {
            Time.Advance(0.05f);
            Timers.Tick();
            Loop.Advance(0.05f);
        }
    }
};

// Whatever tiles they belong to, the parcels join without gaps, and none is there twice.
TEST_F(LandClaimTest, CoversTheCornerOfFourTiles) {
    for (auto& [place, tile] : Tiles)
        for (Grid::Node& node : tile->TileGrid().Nodes()) node.IsUsable = true;
    Player.X = 78;
    Player.Y = 1;
    for (const auto& [radius, side] : {std::pair(57.57, 15), {115.14, 29}, {0., 15}}) {
        Radius = radius;
        OnPlayableRadiusUpdated.Raise();
        Open();
        std::set<std::pair<int, int>> places;
        std::set<std::pair<float, float>> tiles;
        for (const LandClaimParcel& one : Parcels.FreeParcels()) {
            places.emplace(int(std::floor(one.Position.X / parcel)),
                           int(std::floor(one.Position.Y / parcel)));
            tiles.emplace(one.Tile.X, one.Tile.Y);
        }
        ASSERT_EQ(places.size(), size_t(side * side));
        EXPECT_EQ(Parcels.FreeParcels().size(), places.size());
        EXPECT_EQ(*places.begin(), std::pair(78 - side / 2, 1 - side / 2));
        EXPECT_EQ(*places.rbegin(), std::pair(78 + side / 2, 1 + side / 2));
        EXPECT_EQ(tiles.size(), 4u);
    }
}

TEST_F(LandClaimTest, GivesLandBackWhenTheServerRefuses) {
    for (int x = 38; x <= 42; ++x) Node(x, 42).IsUsable = true;
    const auto count = [&] {
        int free = 0;
        for (int x = 38; x <= 42; ++x) free += Node(x, 42).IsUsable;
        return free;
    };
    for (const auto& [error, left] : {std::pair(ErrorTypeEnum::BuildOnUnavailableParcelException, 4),
                                      {ErrorTypeEnum::CreateInvalidTileBuildilngTypeException, 4}}) {
        State.Fire(MappingState::LandClaim);
        Open();
        EXPECT_TRUE(Claimer.HasClaimableLand());
        const LandClaimParcel chosen = Parcels.FreeParcels().front();
        Parcels.Select(chosen);
        EXPECT_TRUE(Screen->GetSelectedLand());
        EXPECT_EQ(ViewFaults(*Screen), "");
        OnMap.Asked.clear();
        Screen->OnBuildButtonPressed();
        Screen->OnBuildButtonPressed();
        ASSERT_EQ(OnMap.Asked.size(), 1u);
        EXPECT_EQ(OnMap.Asked[0].second, chosen.Cell);
        EXPECT_LT(count(), left);
        EXPECT_FALSE(Screen->GetSelectedLand());
        OnMap.Answer.Reject(ApiResponseException(error));
        EXPECT_EQ(count(), left);
        EXPECT_EQ(State.CurrentState(), MappingState::Default);
    }
}

TEST_F(LandClaimTest, SendsThePlayerToLookOnlyIfNobodyKnows) {
    const HTTPErrorException failure(0, "No way");
    for (const auto& [error, told] : {std::pair(std::make_exception_ptr(failure), "could not be saved"),
                                      {std::make_exception_ptr(InDoubtException("No way")), "Look around"}}) {
        Refusals.Explain(error);
        EXPECT_THAT(Dialogs.LastMessage, testing::HasSubstr(told));
    }
}

// The player looks north, and what is free lies in the south-west, which comes late. A castle stands before
// it. Then the player builds on the parcel in the west.
TEST_F(LandClaimTest, TurnsToWhatIsFreeOrBuiltAndLetsNothingHideIt) {
    SceneObject& avatar = World.Add("Avatar");
    // Beside a crate that lies where the player is.
    avatar.SetPosition(Player.ConvertCoordinateToVector({}, 0) + QVector3D(0, 0, -3));
    View.SetTarget(avatar);
    const auto angle = [&] { return std::atan2(Eye.Forward().x(), Eye.Forward().z()) * 57.3f; };
    for (int x = 34; x <= 37; ++x)
        for (int y = 34; y <= 37; ++y) Node(x, y).IsUsable = true;
    Node(34, 40).IsUsable = true;
    auto tile = Tiles.extract({home.X, home.Y});
    Open();
    EXPECT_NEAR(angle(), 0, 1);
    Tiles.insert(std::move(tile));
    Player.OnLocationChanged.Raise({});
    Pass(150);
    EXPECT_NEAR(angle(), -135, 16);
    const QVector3D castle = avatar.Position() + QVector3D(-2, 0, -2) * parcel;
    const auto fading = [&] { return View.Sight()->Fading(castle, {3, 0}, {0, 3}, 12, 0.8f); };
    EXPECT_EQ(fading(), 0.8f);
    const auto free = Parcels.FreeParcels();
    Parcels.Select(*std::ranges::max_element(free, {}, [](auto& one) { return one.Position.Y; }));
    Screen->OnBuildButtonPressed();
    Pass(1);
    EXPECT_LT(fading(), 0.8f);
    OnMap.Answer.Resolve(static_cast<MapBuilding*>(nullptr));
    Pass(100);
    EXPECT_NEAR(angle(), -135, 16) << "the scene does not hide the map yet";
    Banner->SetIsSeen(true);
    Pass(100);
    EXPECT_NEAR(angle(), -90, 10);
}

// Who has gone on meanwhile is not led back.
TEST_F(LandClaimTest, LeavesOtherScreensAlone) {
    Node(40, 42).IsUsable = true;
    Open();
    Parcels.Select(Parcels.FreeParcels().front());
    Screen->OnBuildButtonPressed();
    State.Fire(MappingState::UserProfile);
    OnMap.Answer.Resolve(static_cast<MapBuilding*>(nullptr));
    EXPECT_EQ(State.CurrentState(), MappingState::UserProfile);
    EXPECT_FALSE(Node(40, 42).IsUsable);
}

// The answer to a claim comes when other land is being chosen.
TEST_F(LandClaimTest, AnEarlierClaimIsAnsweredBeforeTheNext) {
    for (const bool isRefused : {true, false}) {
        for (const int x : {36, 44}) Node(x, 40).IsUsable = true;
        const auto choose = [&] {
            State.Fire(MappingState::LandClaim);
            Screen->OnOpened();
            Open();
            Parcels.Select(Parcels.FreeParcels().front());
            Screen->OnBuildButtonPressed();
        };
        OnMap.Asked.clear();
        choose();
        State.Fire(MappingState::Default);
        Claimer.CloseParcelMap();
        choose();
        EXPECT_EQ(OnMap.Asked.size(), 1u);
        EXPECT_EQ(Dialogs.LastMessage, "Your settlers are still on their way to other land.");
        EXPECT_FALSE(Screen->GetIsBuilding());
        EXPECT_EQ(Parcels.FreeParcels().size(), 1u);
        if (isRefused)
            OnMap.Answer.Reject(ApiResponseException(ErrorTypeEnum::InvalidRequestException));
        else
            OnMap.Answer.Resolve(static_cast<MapBuilding*>(nullptr));
        EXPECT_EQ(State.CurrentState(), MappingState::LandClaim);
        Pass(50);
        EXPECT_EQ(Parcels.FreeParcels().size(), isRefused ? 2u : 1u);
        Screen->OnBuildButtonPressed();
        EXPECT_EQ(OnMap.Asked.size(), 2u);
        OnMap.Answer.Resolve(static_cast<MapBuilding*>(nullptr));
        EXPECT_EQ(State.CurrentState(), MappingState::ShowOutpostCutscene);
    }
}

// Who waits long for the answer goes to look at other land.
TEST_F(LandClaimTest, BuildsWhereThePlayerPressedForIt) {
    for (const int x : {36, 44}) Node(x, 40).IsUsable = true;
    Base.HasOne = {};
    Open();
    const LandClaimParcel chosen = Parcels.FreeParcels().front();
    Parcels.Select(chosen);
    Screen->OnBuildButtonPressed();
    Open();
    Parcels.Select(Parcels.FreeParcels().back());
    Base.HasOne.Resolve(true);
    ASSERT_EQ(OnMap.Asked.size(), 1u);
    EXPECT_EQ(OnMap.Asked[0].second, chosen.Cell);
}

// Also while nobody can tell whether there is a base.
TEST_F(LandClaimTest, KeepsOnlyThosePlayersWhoHaveNoBase) {
    for (const auto& [hasBase, canLeave] : {std::pair(Promise<bool>(), true),
                                            {Promise<bool>::Resolved(true), true},
                                            {Promise<bool>::Resolved(false), false}}) {
        Base.HasOne = hasBase;
        Screen->OnOpened();
        EXPECT_EQ(Screen->GetShouldShowCancelButton(), canLeave);
    }
}

TEST_F(LandClaimTest, OnlyOutpostsAreLedToHotspots) {
    Node(40, 42).IsUsable = true;
    Node(40, 42).SpawnType = ParcelSpawningTypeEnum::DoubleRare;
    for (const auto& [hasBase, summons, isHotspot] :
         {std::tuple(true, false, true), {true, true, false}, {false, false, false}}) {
        Base.HasOne = Promise<bool>::Resolved(hasBase);
        Screen->SetIsSummoningCardDealer(summons);
        Screen->OnOpened();
        Open();
        Parcels.Select(Parcels.FreeParcels().front());
        EXPECT_EQ(Screen->GetParcelSpawnTypeText().contains("HOTSPOT"), isHotspot) << hasBase << summons;
    }
}

TEST_F(LandClaimTest, ACallingCardIsForOneTrader) {
    Screen->SetIsSummoningCardDealer(true);
    Screen->SetIsSummoningOutlawTrader(true);
    EXPECT_FALSE(Screen->GetIsSummoningCardDealer());
    Screen->OnBuildButtonPressed(); // nothing is selected
    EXPECT_TRUE(Screen->GetIsSummoningOutlawTrader());
    Screen->OnCancelButtonPressed();
    EXPECT_FALSE(Screen->GetIsSummoningOutlawTrader());
    EXPECT_EQ(State.CurrentState(), MappingState::Default);
}

TEST_F(LandClaimTest, TheBaseMovesOnceForItsPrice) {
    Node(40, 42).IsUsable = true;
    const auto move =
        MakeOwned<MoveHomeBaseLandClaimViewModel>(State, Claimer, Selected, Texts, Player, Base, Inventory);
    for (const auto& [price, moves] : {std::pair(100, 0), {0, 1}}) {
        Base.Cost = Resource{ResourceItemTypeEnum::Rune, price};
        move->OnOpened();
        Open();
        Parcels.Select(Parcels.FreeParcels().front());
        EXPECT_EQ(ViewFaults(*move), "");
        move->OnBuildButtonPressed();
        move->OnBuildButtonPressed();
        EXPECT_EQ(Base.Moves, moves);
    }
    // An earlier move is found out to have been carried out.
    State.Fire(MappingState::MoveBaseLandClaim);
    Base.Cost = Resource{ResourceItemTypeEnum::Rune, 200};
    CommandNews::Instance().DoneAfterAll.Raise();
    EXPECT_EQ(move->GetResourceCost(), 200);
}

} // namespace
} // namespace Palvo
