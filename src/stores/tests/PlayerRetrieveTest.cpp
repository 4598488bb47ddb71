/*
 * Runs the stores bound by InstallStores together, before a faked server, and follows a player
 * fetch through them. Services.Start or LoginSignal asks for the fetch, which waits until SignIn
 * has set a token; Pass then moves the time on so that it can run. The request handlers, the
 * watched stores and a few signals write into Steps, which makes the order of events one string to
 * compare. Tests change Answer, InventoryFailure or an Api handler to steer the next fetch.
 */
#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/contracts/ILumoraApiClient.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Shop.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "core/Frames.h"
#include "foundation/CultureProviderBridge.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/InstallStores.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/ILabResearchService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ISkinProvider.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/map/IOutpostService.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/player/ITutorialInfoService.h"
#include "stores/shop/IAdProvider.h"
#include "stores/social/IFriendsProvider.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakeSystemInfo.h"
#include "stores/tests/StoreFixture.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

// Gives an answer in which no part that can be dereferenced is null: WithFields hands over the
// fields, and those get a default object. Tests that need a missing part set it to null
// themselves, as some do with PlayerBaseInfo.
PlayerRetrieve Player() {
    PlayerRetrieve player;
    WithFields(player, [](auto&... parts) {
        const auto make = [](auto& part) {
            // The check is made at compile time, since assigning a shared pointer to a plain field
            // would not compile. decay_t strips the reference that dereferencing yields.
            if constexpr (requires { *part; }) part = std::make_shared<std::decay_t<decltype(*part)>>();
        };
        (make(parts), ...);
    });
    player.PlayerBaseInfo->EntityId = "home";
    return player;
}

// The tag matches what Head answers and what the inventory handler fires, so the stores agree with
// the server until a test fires another one.
InventoryRetrieve Stock() {
    return {std::make_shared<Inventory>(), "tag", std::make_shared<Army>(),
            std::make_shared<EagleTempleRetrieve>()};
}

// The whole set of stores before a server that tests play. It writes down the requests, and each store as it
// is filled.
struct PlayerRetrieveTest : StoreFixture {
    std::string Steps;
    PlayerRetrieve Answer = Player();
    // While null, the inventory request is answered with Stock; otherwise it is rejected with
    // this.
    std::exception_ptr InventoryFailure;

    IApiClientTile TileApi;
    IApiClientEmpires EmpiresApi;
    FakeTextProvider Texts;
    FakePreferences Preferences;
    FakeApplication Application;
    FakeNotificationService Notifications;
    FakeDialogService Dialogs;
    FakeHttpTransport Transport;
    FakeSystemInfo Device;
    ILumoraApiClient Partner;
    struct : FakeConnectivity {
        bool IsConnected = true;
        Promise<bool> CheckConnection() override { return Promise<bool>::Resolved(IsConnected); }
    } Connectivity;
    // Declared below the fakes bound into it, since members are destroyed in reverse order and the
    // fakes have to outlast it.
    Container Services;
    Frames Loop;

    PlayerRetrieveTest() {
        // The handlers below copy step rather than refer to it, because they run after this
        // constructor has returned.
        const auto step = [this](const char* name) { Steps += std::string(name) + " "; };
        Api.Get = [=, this] { return step("GET-player"), Answered(Answer); };
        Api.Inventory.Get = [=, this] {
            step("GET-inventory");
            Services.Resolve<UpdatePlayerInventoryETagSignal>().Fire("tag");
            return InventoryFailure ? Promise<Ref<InventoryRetrieve>>::Rejected(InventoryFailure)
                                    : Answered(Stock());
        };
        Api.Inventory.Head = [] { return Promise<std::string>::Resolved("tag"); };
        Api.Outposts.Get = [=] { return step("GET-outposts"), Answered(PlayerOutpostsRetrieve()); };
        Api.Quests.Get = [=] { return step("GET-quests"), Answered(QuestsRetrieve()); };
        Api.Rewards.Get = [=] { return step("GET-rewards"), Answered(PlayerAchievements()); };
        Api.Shop.Get = [=] { return step("GET-shop"), Answered(ShopRetrieve()); };
        Api.Shop.SpecialOffers.Get = [] { return Answered(SpecialOffersRetrieve()); };

        Services.Bind<IApiClientPlayer>().ToInstance(Api);
        Services.Bind<IApiClientTile>().ToInstance(TileApi);
        Services.Bind<IApiClientEmpires>().ToInstance(EmpiresApi);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<ICultureProvider>().To<CultureProviderBridge>();
        Services.Bind<ITime>().ToInstance(Time);
        Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
        Services.Bind<IPreferences>().ToInstance(Preferences);
        Services.Bind<IApplication>().ToInstance(Application);
        Services.Bind<INotificationService>().ToInstance(Notifications);
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<IHttpTransport>().ToInstance(Transport);
        Services.Bind<ISystemInfo>().ToInstance(Device);
        Services.Bind<ILumoraApiClient>().ToInstance(Partner);
        Services.Bind<IInternetConnectivityService>().ToInstance(Connectivity);
        Services.Bind<LogoutSignal>().ToInstance(Logout);
        Services.BindSelf<LoginSignal>();
        Services.BindSelf<BaseInfoSignal>();
        Services.BindSelf<NoInternetConnectionSignal>();
        Services.BindSelf<ResetSignal>();
        Services.BindSelf<GameStateSignal>();
        Services.BindSelf<ParcelBuildingUpdateSignal>();
        Services.BindSelf<ResourcesCollectedSignal>();
        Services.BindSelf<UpdatedActiveBoostsSignal>();
        Services.BindSelf<RefreshCardDealerDataSignal>();
        Services.BindSelf<RefreshBaseBuildingSignal>();
        Services.BindSelf<ResearchCompletedSignal>();
        Services.BindSelf<UpdatePlayerInventoryETagSignal>();
        Services.BindSelf<PetStatusUpdatedSignal>();
        Services.BindSelf<GoldValueSignal>();
        Services.BindSelf<StoneValueSignal>();
        Services.BindSelf<WoodValueSignal>();
        Services.BindSelf<RuneValueSignal>();
        InstallStores(Services);

        // Subscribed before a test calls Start, so no signal of the first fetch is missed.
        Services.Resolve<NoInternetConnectionSignal>().Subscribe(nullptr, [=] { step("no-internet"); });
        Services.Resolve<ResetSignal>().Subscribe(nullptr, [=] { step("reset"); });
        Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [=, this](const Ref<BaseInfo>& base) {
            step(("base:" + base->BaseID + ":" + ToString(base->EntryIntent)).c_str());
        });
    }
    // Asks a store for a value before it is filled. The promise stays pending until then, and its
    // callback writes the name, so Steps shows when the store got its data. std::invoke takes a
    // pointer to a member function as well as a lambda. The name is kept as a bare pointer, so
    // pass a string literal.
    template <class T, class Query> void Watch(const char* name, Query query) {
        std::invoke(query, Services.Resolve<T>()).Then(nullptr, [this, name] {
            Steps += std::string(name) + " ";
        });
    }
    void SignIn() { Services.Resolve<IJwtProvider>().SetJwt("a.b.c", "r"); }
    LoginSignal& Login() { return Services.Resolve<LoginSignal>(); }
};

TEST_F(PlayerRetrieveTest, FillsTheStoresInTheirOrder) {
    Watch<IPlayerProfile>("profile", &IPlayerProfile::GetDisplayName);
    Watch<IGreatHallProvider>("great-hall", &IGreatHallProvider::GetTaxReserve);
    Watch<ITutorialInfoService>("tutorial", &ITutorialInfoService::GetAssignedTutorialId);
    Watch<IAlertIconService>("alerts", [](auto& alerts) { return alerts.CheckActiveAlertIcons({}); });
    Watch<IFriendsProvider>("friends", &IFriendsProvider::GetFriends);
    Watch<ISkinProvider>("skins", &ISkinProvider::GetOwnedSkins);
    Watch<INewFeaturePopupProvider>("feature", &INewFeaturePopupProvider::HasNewFeaturePopup);
    Watch<IPlayerProduction>("production", &IPlayerProduction::GetGoldProductionPerHour);
    Watch<IPlayerBaseInfoProvider>("base-info", &IPlayerBaseInfoProvider::HasBase);
    Watch<IEmpireService>("empire", &IEmpireService::IsPlayerInEmpire);
    Watch<ILabResearchService>("research", &ILabResearchService::GetActiveResearch);
    Watch<IPlayableRadius>("radius", &IPlayableRadius::GetPlayableRadius);
    Watch<IQuestsProvider>("quests", &IQuestsProvider::GetQuests);
    Watch<IOutpostService>("outposts", &IOutpostService::GetAllOutposts);
    Watch<IPlayerInventory>("inventory", &IPlayerInventory::GetResourceItems);
    Watch<IArmyProvider>("army", &IArmyProvider::GetAvailableBarrackUnits);
    Watch<IEagleTempleService>("temple", [](auto& temple) { return temple.GetExchangeRate({}); });

    Services.Start(Loop);
    Pass(1);
    // Without a token nothing is requested, not even the player.
    EXPECT_EQ(Steps, "");
    SignIn();
    Login().Fire(); // the fetch that waits goes on, and no other one starts
    Pass(1);
    // The stores fed from the player come first, then quests and outposts with a request of their
    // own, then the base signal. One inventory answer fills inventory, army and temple, and shop
    // and rewards come last.
    EXPECT_EQ(Steps, "GET-player profile great-hall tutorial alerts friends skins feature production "
                     "base-info empire research radius GET-quests quests GET-outposts outposts "
                     "base:home:EnemyBaseView GET-inventory inventory army temple GET-shop GET-rewards ");
    Steps.clear();
    Login().Fire();
    Pass(1);
    EXPECT_TRUE(Steps.starts_with("GET-player ")) << Steps;
}

TEST_F(PlayerRetrieveTest, TakesTheFirstBoostOfTheRadius) {
    const auto boost = [&](ItemTypeEnum source, double value) {
        return std::make_shared<ResourceBoostItem>(
            ResourceBoostItem{{}, In(60), value, BuffOperatorEnum::Multiplier, source});
    };
    Answer.PlayerInfo->CurrentPlayableRadius = 100;
    Answer.PlayerProduction->ActiveResourceBoosts = {boost(ItemTypeEnum::AdBoostTaxProduction, 5),
                                                     boost(ItemTypeEnum::PlayerRadiusBooster, 2),
                                                     boost(ItemTypeEnum::PlayerRadiusBooster, 3)};
    SignIn();
    Services.Start(Loop);
    Pass(1);
    // The tax boost doesn't count for the radius, and the first radius boost wins: 100 * 2 = 200.
    // Taking the last would give 300, and both together 600.
    EXPECT_EQ(Services.Resolve<IPlayableRadius>().GetPlayableRadius().Value(), 200);
}

TEST_F(PlayerRetrieveTest, ReachesSomewhereFromTheFirstBaseOn) {
    Answer.PlayerBaseInfo = nullptr;
    SignIn();
    Services.Start(Loop);
    Pass(1);
    auto& reach = Services.Resolve<IPlayableRadius>();
    EXPECT_EQ(reach.GetPresentRadius().Value(), 0);
    // PlayerBaseInfo stays null; it is OnBaseCreated that makes the stores take up radius 57 and
    // level 1 from the changed answer.
    Answer.PlayerInfo->CurrentPlayableRadius = 57;
    Answer.GreatHallInfo->GreatHallLevel = 1;
    int heard = 0;
    // Subscribed after the first fetch, so the one call belongs to the change from 0 to 57.
    reach.OnPlayableRadiusUpdated.Subscribe(nullptr, [&] { ++heard; });
    Services.Resolve<IPlayerBaseInfoProvider>().OnBaseCreated.Raise();
    Pass(1);
    EXPECT_EQ(reach.GetPresentRadius().Value(), 57);
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(Services.Resolve<IGreatHallProvider>().GetGreatHallLevel().Value(), 1u);
}

// Somebody was recruited after that answer was on its way.
TEST_F(PlayerRetrieveTest, LetsNoLateAnswerTakeTroopsAway) {
    SignIn();
    Services.Start(Loop);
    Pass(1);
    // Replaces the fixture's handler: from now on the server knows of one unit, and fetching it
    // fires no tag.
    Api.Inventory.Get = [this] {
        InventoryRetrieve stock = Stock();
        stock.Army->AvailableTroopUnits = {std::make_shared<BarrackUnit>()};
        return Answered(stock);
    };
    auto& army = Services.Resolve<IArmyProvider>();
    Services.Resolve<IPlayerInventory>().GetResourceItems(); // is checked just before
    army.ReSetupAvailableBarrackUnits({});
    // Differs from the tag that Head answers, so the inventory kept here no longer counts as
    // current.
    Services.Resolve<UpdatePlayerInventoryETagSignal>().Fire("older tag");
    // Firing the signal doesn't touch the army at once; a second later the server's list, with its
    // one unit, has taken the place of the empty one.
    EXPECT_EQ(army.GetAvailableBarrackUnits().Value().size(), 0u);
    Pass(1);
    EXPECT_EQ(army.GetAvailableBarrackUnits().Value().size(), 1u);
}

TEST_F(PlayerRetrieveTest, TellsWhyItFailed) {
    // Taking the error by its own type keeps that type inside the exception_ptr, so the code that
    // rethrows it can tell the cases apart.
    const auto failing = [&](auto error) { return std::make_exception_ptr(error); };
    // A server error with a working connection resets, while a failure without connection, or an
    // invalid base URL even with one, reports no internet. A 401 and a required update raise
    // neither signal here.
    const struct {
        std::exception_ptr Failure;
        bool IsConnected;
        const char* Outcome;
    } cases[] = {{failing(HTTPErrorException(500, "broken")), true, "reset "},
                 {failing(HTTPErrorException(0, "offline")), false, "no-internet "},
                 {failing(InvalidBaseUrlException(BaseUrl::Universe)), true, "no-internet "},
                 {failing(HTTPErrorException(401, "signed out")), true, ""},
                 {failing(ClientRequiresUpdateException()), true, ""}};
    SignIn();
    Services.Start(Loop);
    // Without a base no base signal is written, which keeps the expected strings short.
    Answer.PlayerBaseInfo = nullptr;
    for (const auto& each : cases) {
        InventoryFailure = each.Failure;
        Connectivity.IsConnected = each.IsConnected;
        Steps.clear();
        Login().Fire();
        Pass(1);
        // The failing inventory request ends the chain, so shop and rewards aren't asked for.
        EXPECT_EQ(Steps, std::string("GET-player GET-quests GET-outposts GET-inventory ") + each.Outcome);
    }
    InventoryFailure = nullptr;
    // Writes no step itself, so the failed request for the outposts can't be seen in Steps. The
    // failure doesn't end the fetch: inventory, shop and rewards still follow.
    Api.Outposts.Get = [] { return Promise<Ref<PlayerOutpostsRetrieve>>::Rejected(Error("broken")); };
    Steps.clear();
    Login().Fire();
    Pass(1);
    EXPECT_EQ(Steps, "GET-player GET-quests GET-player GET-inventory GET-shop GET-rewards ")
        << "The outposts' store asks again";
}

} // namespace
} // namespace Palvo
