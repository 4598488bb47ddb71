#include "army/Battles.h"
#include "army/Opponents.h"
#include "tests/ClientOnServer.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/map/MappingState.h"
#include "modules/map/matchmaking/MatchmakingViewModel.h"
#include "screens/Navigator.h"
#include "screens/army/InstallArmy.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/matchmaking/InstallMatchmaking.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "screens/matchmaking/OpponentSearch.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/tests/BindTravel.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeSounds.h"
#include "ui/toolkit/ButtonLock.h"
#include "ui/toolkit/EventSoundHandler.h"
#include "world/InstallWorld.h"

#include <cmath>
#include <random>

namespace LocalServer {
namespace {

struct WorldWithGlobe {
    Frames SceneLoop;
    VisualSet Visuals;
    FakeBundles Bundles;
    FakeTutorial Tutorial;
    FakeSoundProvider Sounds;
    FakeSoundService SoundService;
    LoadingScreenService Loading;
    Scene World{SceneLoop};

    void Install(Container& services) {
        Bundles.Bundles["Models"] =
            FakeBundles::Loaded("models", {{AssetType::Text, "Earth", "txt", "..\n.9\n"}});
        World.Add("Eye").Add<Camera>(Visuals);
        services.Bind<VisualSet>().ToInstance(Visuals);
        services.Bind<IAssetBundleProvider>().ToInstance(Bundles);
        InstallWorld(services);
        BindTravel(services);
        services.Bind<ITutorialService>().ToInstance(Tutorial);
        services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        services.Bind<ISoundProvider>().ToInstance(Sounds);
        services.Bind<ISoundService>().ToInstance(SoundService);
        services.Bind<ILoadingScreenService>().ToInstance(Loading);
        services.Bind<ICountLerpController>().To<TickableCountLerpController>();
        services.Bind<MainUIViewModel>().ToMethod<MainUIViewModel>(
            AddedTo<MainUIViewModel>(World.Add("Canvas")));
        services.Bind<LoadingScreenViewModel>().ToMethod<LoadingScreenViewModel>(
            AddedTo<LoadingScreenViewModel>(World.Add("Loading")));
        services.BindEach<ButtonLock, ErrorNotices, Navigator, EventSoundHandler, MappingStateSignal,
                          ResourceBarsPopupSubViewModel, ResourceBarsViewModel, MatchmakingViewModel>();
        InstallArmy(services);
        InstallMatchmaking(services, World);
    }
};

// The search for opponents as the player taps it, and the server far away.
struct OpponentsOnServerTest : WorldWithGlobe, ClientOnServer {
    MatchmakingViewModel& Screen = Services.Resolve<MatchmakingViewModel>();
    int Visits = 0;

    OpponentsOnServerTest() : ClientOnServer([this](Container& services) { Install(services); }) {
        Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [this](const Ref<BaseInfo>& info) {
            ++Visits;
            SeeBase(Player, *Game.FindBase(info->BaseID));
        });
    }
    ~OpponentsOnServerTest() override { World.Clear(); }

    void Watch(float seconds) {
        for (; seconds > 0; seconds -= 0.25f) {
            Pass(0.25f);
            SceneLoop.Advance(0.25f);
            EXPECT_LE(Visuals.Renderers().size(), 3u); // the earth, the clouds and the stars
        }
    }
    MatchmakingOpponentResponse Ask() {
        const Response answer = Routes.Answer({"GET",
                                               "api/player/battle/search",
                                               {},
                                               {{"authorization", "Bearer " + Player.Sessions.back().Jwt}},
                                               "",
                                               {}});
        return Serializer::Deserialize<MatchmakingOpponentResponse>(answer.Body);
    }
};

TEST_F(OpponentsOnServerTest, SomebodyElseIsFoundEachTimeAndPaidForOnceSeen) {
    EXPECT_EQ(ViewFaults(Screen), "");
    EXPECT_EQ(ViewFaults(Services.Resolve<MatchmakingOpponentViewModel>()), "");
    std::string last;
    for (int i = 0; i < 30; ++i) {
        const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
        const MatchmakingOpponentResponse found = Ask();
        ASSERT_TRUE(found.Success);
        EXPECT_NE(*found.BaseId, last);
        last = *found.BaseId;
        SavedPlayer& opponent = *Game.FindBase(last);
        EXPECT_NEAR(int(GreatHallLevel(opponent, Game.Now())), 4, 2);
        EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold - (i % 2 ? 0 : 50)); // every second one is seen
        if (i % 2) SeeBase(Player, opponent);
    }
    // Those who were attacked have their rest, and nobody costs nothing.
    for (SavedPlayer& other : Game.Players())
        FightsOf(other).RestsUntil = Game.Now() + TimeSpan::FromMinutes(1);
    const int32_t gold = AmountOf(Player, ItemTypeEnum::Gold);
    EXPECT_FALSE(Ask().Success);
    EXPECT_EQ(AmountOf(Player, ItemTypeEnum::Gold), gold);
}

TEST_F(OpponentsOnServerTest, WhoeverIsFoundHasAPlaceOnEarth) {
    IApiClientPlayer& api = Services.Resolve<IApiClientPlayer>();
    OpponentSearch& search = Services.Resolve<OpponentSearch>();
    BaseInfo answer;
    api.Battle.Search.Get = [&] {
        return Promise<Ref<BaseInfo>>::Resolved(std::make_shared<BaseInfo>(answer));
    };
    EXPECT_TRUE(search.FindOpponent(nullptr).IsRejected()); // nobody could enter this base
    answer.BaseID = "base";
    answer.TileX = 32'744; // London
    answer.TileY = 21'792;
    for (const float latitude : {0.f, 91.f, NAN}) {
        answer.MatchedBaseLat = latitude;
        const Ref<BaseInfo> found = search.FindOpponent(nullptr).Value();
        EXPECT_NEAR(found->MatchedBaseLat, 51.5, 0.1);
        EXPECT_NEAR(found->MatchedBaseLong, -0.1, 0.1);
    }
    answer.MatchedBaseLat = 10;
    answer.MatchedBaseLong = 200; // that is 160 degrees west
    EXPECT_EQ(search.FindOpponent(nullptr).Value()->MatchedBaseLong, 200);
}

TEST_F(OpponentsOnServerTest, AHundredSearchesOnABadLineLeaveNothingBehind) {
    std::minstd_rand random(4);
    int visits = 0;
    for (int i = 0; i < 100; ++i) {
        Screen.SetupGlobe();
        Line = Connection(random() % 3);
        Screen.OnScoutButtonClicked();
        Screen.OnScoutButtonClicked(); // a second tap
        Watch(float(random() % 12) / 4);
        Line = Connection(random() % 3);
        Watch(float(random() % 40) / 4);
        Screen.OnExitButtonClicked();
        visits = Visits;
        EXPECT_TRUE(Screen.GetCanClickScoutButton());
        EXPECT_TRUE(Visuals.Renderers().empty());
    }
    EXPECT_GT(visits, 5);
    Line = Connection::Works;
    Watch(60);
    EXPECT_EQ(Visits, visits); // no search comes back
    EXPECT_TRUE(Visuals.Renderers().empty());
    IPlayerInventory& inventory = Services.Resolve<IPlayerInventory>();
    inventory.Setup();
    Pass(2);
    EXPECT_EQ(inventory.GetResourceItem(ResourceItemTypeEnum::Gold).Value().ResourceValue,
              AmountOf(Player, ItemTypeEnum::Gold));
}

TEST_F(OpponentsOnServerTest, ARaidCostsWhatTheBattleSays) {
    const int32_t wood = AmountOf(Player, ItemTypeEnum::Wood);
    FightsOf(Player).Crowns = 4;
    ControlOpponents(Game, Player, {{"raid", "cape_town"}, {"strength", "25"}});
    const SavedBattle& battle = Game.Battles().back();
    ASSERT_TRUE(battle.Verdict);
    EXPECT_GT(battle.Verdict->BattleOutcome, u32(BattleOutcome::Defeat));
    EXPECT_LT(AmountOf(Player, ItemTypeEnum::Wood), wood);
    EXPECT_GT(FightsOf(Player).RestsUntil, Game.Now());
    EXPECT_EQ(Player.Inbox.back().BattleData->BattleId, battle.Id);
    EXPECT_EQ(Player.Inbox.back().BattleData->DefenderCrownsGained, -4); // there were no more
    // Whoever has the inbox open watches the raid and strikes back by what they are told.
    ASSERT_EQ(Player.PendingNews.size(), 1u);
    EXPECT_EQ(Player.PendingNews[0].Identifier, Player.Inbox.back().ItemId);
    EXPECT_EQ(Player.PendingNews[0].BattleNotificationDataProto->BattleId, battle.Id);
    EXPECT_THROW(ControlOpponents(Game, Player, {{"raid", "atlantis"}}), std::runtime_error);
}

} // namespace
} // namespace LocalServer
