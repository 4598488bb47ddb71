#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "core/Errors.h"
#include "core/tests/FakeTime.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/outside/links/DeepLinkControllers.h"
#include "modules/outside/links/DeepLinkRouterService.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/pages/IWebViewService.h"
#include "screens/Navigator.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/social/LeaderboardTabSignal.h"

namespace Palvo {
namespace {

struct FakeWebView : IWebViewService {
    std::string Opened;
    WebPage Page() const override { return {}; }
    void Load(const std::string& url) override { Opened = url; }
    void Reload() override {}
    bool CanGoBack() const override { return false; }
    void GoBack() override {}
    void GoFoward() override {}
    void Hide() override { Opened.clear(); }
    bool OpenForeign(const std::string& url) override {
        Opened = url;
        return url.starts_with("https://ours.test/");
    }
    void Follow(const std::string&) override {}
};

struct FakePlayerBase : IPlayerBaseInfoProvider {
    Promise<Ref<MapEntitySummary>> Summary;
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override { return Summary; }
    void Setup(const Ref<MapEntitySummary>&) override {}
    Promise<> Setup() override { return {}; }
    Promise<bool> HasBase() override { return {}; }
    Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
};

struct LinksTest : testing::Test {
    struct Screen : IScreenHost {
        GameState Of = GameState::BaseView;
        std::string Name = "PlayerBaseView";
        GameState Module() const override { return Of; }
        bool Open(std::string_view) override { return true; }
        void GoBack() override {}
        void GoHome() override {}
        std::string CurrentScreen() const override { return Name; }
    } Shown;
    FakeTime Time;
    PalvoTime Clock{Time};
    FakeTutorial Tutorial;
    FakeWebView Pages;
    FakePlayerBase PlayerBase;
    IApiClientPlayer Api;
    Container Services;
    std::string Heard; // where links have led

    LinksTest() {
        Services.Bind<ITutorialService>().ToInstance<FakeTutorial>(Tutorial);
        Services.Bind<IWebViewService>().ToInstance<FakeWebView>(Pages);
        Services.Bind<IPlayerBaseInfoProvider>().ToInstance<FakePlayerBase>(PlayerBase);
        Services.Bind<IApiClientPlayer>().ToInstance(Api);
        Services.BindEach<GameStateSignal, MappingStateSignal, MapEntryIntentSignal, BaseViewStateSignal,
                          BaseInfoSignal, IgnoreDeepLinkSignal, LeaderboardTabSignal, Navigator>();
        BindDeepLinkControllers(Services);
        Services.Bind<IDeepLinkService>().To<DeepLinkRouterService>();
        Services.Resolve<Navigator>().Add(Shown);
        Get<GameStateSignal>().Subscribe(nullptr,
                                         [this](GameState state) { Heard += ToString(state) + " "; });
        Get<MappingStateSignal>().Subscribe(nullptr,
                                            [this](MappingState state) { Heard += ToString(state) + " "; });
        Get<MapEntryIntentSignal>().Subscribe(
            nullptr, [this](MapEntryIntentEnum intent) { Heard += ToString(intent) + " "; });
        Get<BaseInfoSignal>().Subscribe(nullptr, [this](const Ref<BaseInfo>& base) {
            Heard +=
                base->BaseID + "@" + std::to_string(base->TileX) + "," + std::to_string(base->TileY) + " ";
        });
    }
    template <class T> T& Get() { return Services.Resolve<T>(); }
    std::string Open(const std::string& link, GameState from = GameState::MappingView) {
        Get<GameStateSignal>().SetCurrentState(from);
        Heard.clear();
        Get<IDeepLinkService>().ReceiveDeepLink(link);
        return Heard;
    }
};

TEST_F(LinksTest, LeadToTheirScreens) {
    const std::pair<const char*, const char*> links[] = {
        {"https://veyra.test/map/events", "Events "},
        {"veyra://MAP/Events/", "Events "},
        {"veyra://map/leaderboard?tab=7", "Leaderboards "},
        {"veyra://map/webView?url=https%3A%2F%2Fours.test%2Fnews", "WebView "},
        {"veyra://map/webview?url=https://others.test/", ""}, // in the browser
        {"veyra://map/webview", ""},
        {"veyra://baseview?tileidx=12&tileidy=7&parcelid=3&baseid=b", "b@12,7 BaseView "},
        {"veyra://baseview?tileidx=12&tileidy=-7&parcelid=3&baseid=b", ""},
        {"veyra://somewhere/else", ""},
        {"not a link", ""},
    };
    for (const auto& [link, screens] : links) EXPECT_EQ(Open(link), screens) << link;
    EXPECT_EQ(Open("veyra://map/inbox", GameState::BaseView), "GoToInbox MappingView ");
    EXPECT_EQ(Open("veyra://map/events", GameState::CardDealerView), "");
}

TEST_F(LinksTest, ChooseTheListOfTheLeaderboards) {
    const std::pair<const char*, LeaderboardTab> links[] = {
        {"veyra://map/leaderboard?tab=1", LeaderboardTab::TopEmpires},
        {"veyra://map/leaderboard?tab=7", LeaderboardTab::TopEmpires}, // stays as it was
        {"veyra://map/leaderboard?tab=crowns", LeaderboardTab::TopCrownsPlayers},
    };
    for (const auto& [link, tab] : links) {
        EXPECT_EQ(Open(link, GameState::BaseView), "GoToLeaderboardsMenu MappingView ");
        EXPECT_EQ(Get<LeaderboardTabSignal>().CurrentTab(), tab) << link;
    }
}

TEST_F(LinksTest, WaitUntilThePlayerIsIn) {
    auto& links = Get<IDeepLinkService>();
    Open("veyra://map/inbox", GameState::AuthenticationView);
    EXPECT_EQ(Open("veyra://map/events", GameState::AuthenticationView), "");
    EXPECT_TRUE(links.HasWaitingActivation());
    links.RunWaitingActivation();
    EXPECT_EQ(Heard, "GoToEvents MappingView ");
    EXPECT_FALSE(links.HasWaitingActivation());

    // A link that leads nowhere must not keep the player out.
    for (const char* link :
         {"veyra://map/webview", "veyra://baseview?tileidx=x&tileidy=1&parcelid=1&baseid=b",
          "veyra://nowhere", "veyra://baseview"}) {
        Open(link, GameState::Init);
        PlayerBase.Summary = Promise<Ref<MapEntitySummary>>::Rejected(Error("offline"));
        links.RunWaitingActivation();
        EXPECT_EQ(Heard, "MappingView ") << link;
    }
}

TEST_F(LinksTest, NeverInterruptWhatWouldBeLost) {
    for (const char* screen : {"Battle", "EmpireEventBattle", "MerchantLootCrate"}) {
        Shown.Name = screen;
        EXPECT_EQ(Open("veyra://map/events", GameState::BaseView), "") << screen;
    }
    Shown.Name = "PlayerBaseView";
    Tutorial.IsRunning = true;
    std::string friendly;
    Api.Referral.Put = [&](const std::string& name) { return friendly = name, Promise<>::Resolved(); };
    EXPECT_EQ(Open("veyra://map/events"), "");
    Open("veyra://main/referral?username=Old%20Ferry");
    EXPECT_EQ(friendly, "Old Ferry");
}

TEST_F(LinksTest, AreIgnoredForFiveSecondsIfNobodyAskedForThem) {
    Get<IDeepLinkService>();
    Get<IgnoreDeepLinkSignal>().Fire("veyra://map/events");
    Time.Advance(5);
    EXPECT_EQ(Open("veyra://map/events"), "");
    EXPECT_EQ(Open("veyra://map/inbox"), "Inbox ");
    Time.Advance(0.1f);
    EXPECT_EQ(Open("veyra://map/events"), "Events ");
}

} // namespace
} // namespace Palvo
