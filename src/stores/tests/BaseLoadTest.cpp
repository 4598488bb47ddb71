#include "api/records/empire/EmpireEvents.h"
#include "foundation/contracts/GameState.h"
#include "stores/base/BaseBuildingRefreshManager.h"
#include "stores/base/BaseLoader.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBattleReplayProvider.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "stores/empire/IEmpireEventBattleService.h"
#include "stores/tests/LoadedBaseFixture.h"

namespace Palvo {
namespace {

using testing::ElementsAre;

struct BaseLoadTest : LoadedBaseFixture {
    int Loads = 0;
    BaseLoadTest() {
        Base().OnBaseLoaded.Subscribe(nullptr, [this] { ++Loads; });
        Stand(Make(Type::CenterTower, "hall", {14, 14}, 3));
    }
};

TEST_F(BaseLoadTest, WaitsForTheBaseThatIsNamed) {
    std::vector<float> progress;
    const Promise<Ref<IBase>> load = Base().InitializeBase();
    load.Progress(nullptr, [&](float value) { progress.push_back(value); });
    Pass(1);
    EXPECT_EQ(Asked, "");

    Stand(Make(Type::None, "nothing", {1, 1}));
    Stand(Make(Type::House, "outside", {32, 0}));
    Name("home", true);
    Pass(1);
    EXPECT_EQ(Asked, "base:home@5/7 ");
    EXPECT_THAT(progress, ElementsAre(0.25f, 1));
    EXPECT_EQ(Shown(load.Value()), "hall@14,14 ");
    EXPECT_TRUE(load.Value()->IsPlayers);
    EXPECT_NE(load.Value(), Base().LoadedBase());
    EXPECT_EQ(load.Value()->ParcelBuildings.begin()->second,
              Base().LoadedBase()->ParcelBuildings.begin()->second);
    EXPECT_EQ(Loads, 1);
}

TEST_F(BaseLoadTest, SignsOutWithoutAToken) {
    Services.Resolve<IJwtProvider>().SetJwt("", "");
    std::string steps;
    Name("home");
    Base().InitializeBase().Catch(nullptr, [&](const std::exception& error) { steps += error.what(); });
    Logout.Subscribe(nullptr, [&] { steps += " logout"; });
    Pass(1);
    EXPECT_EQ(steps, "No Valid login! logout");
    EXPECT_EQ(Asked, "");
    EXPECT_FALSE(Base().LoadedBase());
}

TEST_F(BaseLoadTest, ShowsTheNewestOfTwoBases) {
    Promise<Ref<ParcelBase>> slow;
    TileApi.Parcel.Base.Get = [&](uint32_t, uint32_t, uint32_t, const std::string& id) {
        return id == "theirs" ? slow : Answered(ServerBase);
    };
    Name("theirs", false);
    const Promise<Ref<IBase>> older = Base().InitializeBase();
    Pass(1);
    const Promise<Ref<IBase>> newer = Load("home");
    slow.Resolve(std::make_shared<ParcelBase>());
    EXPECT_EQ(Shown(Base().LoadedBase()), "hall@14,14 ");
    EXPECT_EQ(older.Value(), newer.Value());
    EXPECT_EQ(Loads, 1);
}

TEST_F(BaseLoadTest, FollowsAVisitedPlayerWhoHasMoved) {
    TileApi.Parcel.Base.Get = [this](uint32_t x, uint32_t y, uint32_t parcel, const std::string&) {
        Asked += std::to_string(x) + "," + std::to_string(y) + "/" + std::to_string(parcel) + " ";
        return x == 5 ? RefusedWith<Ref<ParcelBase>>(ErrorTypeEnum::TileEntityHasMovedException)
                      : Answered(ServerBase);
    };
    Api.Profile.Get = [this](const std::string& name, const std::string&) {
        Asked += name + " ";
        ProfileStats owner;
        owner.BaseTileLocation = {8, 9};
        owner.BaseParcelId = 3;
        return Answered(owner);
    };
    const auto visit = [this](EntryIntentEnum intent) {
        Name("theirs", false, intent);
        const auto load = Base().InitializeBase();
        Pass(1);
        return Complaint(load);
    };
    EXPECT_THAT(visit(EntryIntentEnum::VisitBase), testing::HasSubstr("TileEntityHasMoved")); // whose is it?
    Services.Resolve<VisitBaseSetupSignal>().Fire("Mossgate", 1, VisitBaseExitIntent::Default);
    EXPECT_THAT(visit(EntryIntentEnum::Matchmaking), testing::HasSubstr("TileEntityHasMoved"));
    Asked.clear();
    EXPECT_EQ(visit(EntryIntentEnum::VisitBase), "resolved");
    EXPECT_EQ(Asked, "5,0/7 Mossgate 8,9/3 ");
    EXPECT_EQ(Base().LoadedBaseInfo()->TileX, 8u);
}

TEST_F(BaseLoadTest, AsksWhereTheBaseIsKept) {
    struct : IBattleReplayProvider {
        std::string Last;
        Promise<> Initialize(const std::string& battle) override {
            return Last = battle, Promise<>::Resolved();
        }
        Promise<> Initialize(const std::string& empire, const std::string& event,
                             const std::string& battle) override {
            return Initialize(empire + "/" + event + "/" + battle);
        }
        void Deinitialize() override {}
        Ref<IBase> BaseFromReplay() override { return std::make_shared<ParcelBase>(); }
        Ref<const Battle::BattleInput> BattleInput() override { return nullptr; }
    } replays;
    struct : IEmpireEventBattleService {
        ScoutEmpireEventBaseRetrieve Scouted;
        Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t) override { return Answered(Scouted); }
        Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t) override { return {}; }
        Promise<Ref<CreateEmpireEventBattleRetrieve>> StartBattle(int32_t) override { return {}; }
        Promise<Ref<ValidateEmpireEventBattleRetrieve>>
        ValidateBattle(const std::string&, const ValidateEmpireEventBattleProtoRequest&) override {
            return {};
        }
    } wars;
    wars.Scouted.Buildings = {Make(Type::Turret, "stands", {1, 2}), Make(Type::Turret, "ruin", {4, 2})};
    wars.Scouted.Buildings[1]->CurrentHealth = 0;

    BaseLoader loader(TileApi, Api, replays, wars, Services.Resolve<VisitBaseSetupSignal>());
    BaseInfo info;
    info.BaseID = "b1";
    info.StrongholdWarsOptions = {2, true, false, "e", "w"};
    info.EntryIntent = EntryIntentEnum::BattleReplay;
    EXPECT_TRUE(loader.GetBaseFromBaseInfo(info).IsResolved());
    EXPECT_EQ(replays.Last, "b1");
    info.EntryIntent = EntryIntentEnum::StrongHoldWarsBattleReplay;
    EXPECT_TRUE(loader.GetBaseFromBaseInfo(info).IsResolved());
    EXPECT_EQ(replays.Last, "e/w/b1");
    info.EntryIntent = EntryIntentEnum::ScoutEmpireEventBattleBase;
    EXPECT_EQ(Shown(loader.GetBaseFromBaseInfo(info).Value()), "stands@1,2 ");
    wars.Scouted.Buildings.push_back(Make(Type::House, "same cell", {1, 2}));
    EXPECT_TRUE(loader.GetBaseFromBaseInfo(info).IsRejected());
    EXPECT_EQ(Asked, "");
}

TEST_F(BaseLoadTest, KnowsWhatTheGreatHallUnlocks) {
    ServerBase.GreatHallLevelUpFanfares.Add(3, {3, {Type::Mortar}});
    EXPECT_EQ(Base().GetGreatHallLevelUpFanfare(3).Level, -1);
    Load();
    EXPECT_THAT(Base().GetGreatHallLevelUpFanfare(3).BuildingsUnlocked, ElementsAre(Type::Mortar));
    EXPECT_EQ(Base().GetGreatHallLevelUpFanfare(4).Level, -1);
}

TEST_F(BaseLoadTest, KeepsTheOldStateWhileTheSameBaseIsLoadedAnew) {
    Load("home");
    const Ref<IBase> old = Base().LoadedBase();
    TileApi.Parcel.Base.Get = [](uint32_t, uint32_t, uint32_t, const std::string&) {
        return Promise<Ref<ParcelBase>>::Rejected(Error("The line is dead"));
    };
    const Promise<Ref<IBase>> again = Base().InitializeBase();
    EXPECT_EQ(Base().LoadedBase(), old);
    Pass(1);
    EXPECT_TRUE(again.IsRejected());
    EXPECT_EQ(Base().LoadedBase(), old);
    Name("theirs", false);
    Base().InitializeBase();
    EXPECT_FALSE(Base().LoadedBase());
}

TEST_F(BaseLoadTest, RefreshesTheBuildingsOnShow) {
    const auto manager = Services.Create<BaseBuildingRefreshManager>();
    manager->Initialize();
    Load();
    std::string changed;
    Base().OnBuildingChanged.Subscribe(
        nullptr, [&](const Building& building) { changed += building->BuildingId + " "; });
    Services.Resolve<GameStateSignal>().Fire(GameState::BaseView);
    Stand(Make(Type::House, "new", {1, 1}));
    const auto refresh = [&] {
        changed.clear();
        Services.Resolve<RefreshBaseBuildingSignal>().Fire();
        Pass(1);
        return changed;
    };
    EXPECT_EQ(refresh(), "hall new ");
    Services.Resolve<GameStateSignal>().Fire(GameState::MappingView);
    EXPECT_EQ(refresh(), "");
    Services.Resolve<GameStateSignal>().Fire(GameState::BaseView);
    Load("theirs");
    Asked.clear();
    EXPECT_EQ(refresh(), "");
    EXPECT_EQ(Asked, "") << "Somebody else's would begin anew during a battle";
}

} // namespace
} // namespace Palvo
