#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "core/Errors.h"
#include "core/tests/FakeTime.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/outside/links/DeepLinkControllers.h"
#include "modules/outside/links/DeepLinkRouterService.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/pages/IWebViewService.h"
#include "screens/Navigator.h"
#include "screens/tests/BindTravel.h"
#include "stores/social/LeaderboardTabSignal.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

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

struct LinksTest : testing::Test {
    struct Screen : IScreenHost {
        GameState Of = GameState::BaseView;
        bool IsAtStake = false;
        GameState Module() const override { return Of; }
        bool Open(std::string_view) override { return true; }
        void GoBack() override {}
        void GoHome() override {}
        std::string CurrentScreen() const override { return "PlayerBaseView"; }
        bool MayLeave() const override { return !IsAtStake; }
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
        BindTravel(Services);
        Services.BindEach<IgnoreDeepLinkSignal, LeaderboardTabSignal, Navigator>();
        BindDeepLinkControllers(Services);
        Services.Bind<IDeepLinkService>().To<DeepLinkRouterService>();
        Services.Resolve<Navigator>().Add(Shown);
        Get<GameStateSignal>().Subscribe(nullptr,
                                         [this](GameState state) { Heard += ToString(state) + " "; });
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
        {"https://veyra.test/map/events", "GoToEvents MappingView "},
        {"veyra://MAP/Events/", "GoToEvents MappingView "},
        {"veyra://map/leaderboard?tab=7", "GoToLeaderboardsMenu MappingView "},
        {"veyra://map/webView?url=https%3A%2F%2Fours.test%2Fnews", "GoToWebView MappingView "},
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
        PlayerBase.IsThere = false;
        links.RunWaitingActivation();
        EXPECT_EQ(Get<GameStateSignal>().CurrentState(), GameState::MappingView) << link;
    }
}

// Who has opened a link means it, whatever they were writing.
TEST_F(LinksTest, InterruptAPlayerWhoWrites) {
    QQuickWindow window;
    QQuickItem field(window.contentItem());
    field.setFlag(QQuickItem::ItemAcceptsInputMethod);
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    field.forceActiveFocus();
    EXPECT_FALSE(Get<Navigator>().MayBeInterrupted());
    EXPECT_EQ(Open("veyra://map/events"), "GoToEvents MappingView ");
}

TEST_F(LinksTest, NeverInterruptWhatWouldBeLost) {
    Shown.IsAtStake = true;
    EXPECT_EQ(Open("veyra://map/events", GameState::BaseView), "");
    Shown.IsAtStake = false;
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
    EXPECT_EQ(Open("veyra://map/inbox"), "GoToInbox MappingView ");
    Time.Advance(0.1f);
    EXPECT_EQ(Open("veyra://map/events"), "GoToEvents MappingView ");
}

} // namespace
} // namespace Palvo
