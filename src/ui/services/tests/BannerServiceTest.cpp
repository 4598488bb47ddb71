/*
 * Checks when BannerService shows its toasts, in which order, and what it reports about them.
 * BannerTest builds the service on fakes, makes banners that are due relative to the fake clock,
 * and moves time in small steps. Tests hand banners over, take obstacles away or let time pass,
 * then read the dialog's count and last message, the ids told to the server and the state of the
 * promises, which resolve once the toast is closed.
 */
#include "ui/services/BannerService.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/tests/ServiceTest.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct BannerTest : ServiceTest {
    FakeDialogService Dialogs;
    FakeTextProvider Texts;
    LoadingScreenService LoadingScreens;
    IApiClientPlayer Api;
    FakeTutorial Tutorial;
    GameStateSignal State;
    BannerService Banners{Dialogs, Texts, LoadingScreens, Api, Tutorial, State, Timers};
    std::vector<std::string> ToldServer;

    BannerTest() {
        // Notes the ids and then fails, so these tests run with a server that cannot be reached;
        // toasts have to appear regardless.
        Api.Banners.ShowAt.Put = [this](const std::vector<std::string>& ids) {
            ToldServer.insert(ToldServer.end(), ids.begin(), ids.end());
            return Promise<>::Rejected(Error("offline"));
        };
    }
    // The tier is fixed at 1, which together with the default type matches the token name
    // Achievement.Streaking.1 used below.
    Ref<BannerItem> Make(const std::string& id, float secondsFromNow = 0,
                         AchievementTypeEnum type = AchievementTypeEnum::Streaking) {
        auto banner = std::make_shared<BannerItem>();
        banner->BannerId = id;
        banner->BannerType = BannerTypeEnum::AchievementUnlocked;
        banner->ShowBannerAt = Time.Utc + TimeSpan::FromSeconds(double(secondsFromNow));
        banner->AchievementUnlocked = {.AchievementType = type, .TierUnlocked = 1};
        return banner;
    }
    void CloseToast(bool isPressed) {
        // Takes the promise out before resolving it, so that a toast opened in response finds a
        // fresh one in Dialogs.
        const auto closing = std::exchange(Dialogs.Decided, {});
        closing.Resolve(isPressed);
    }
    // Hides the base's Pass and calls it in steps of 0.1, so Pass(2) makes about twenty calls. The
    // sum is a rounded float, so tests keep clear of exact limits.
    void Pass(float seconds) { // frame by frame
        for (float passed = 0; passed < seconds; passed += 0.1f) ServiceTest::Pass(0.1f);
    }
};

TEST_F(BannerTest, WaitsForItsScreenAndTellsWhatWasAchieved) {
    AttributionEvents::SetTokens({{"Achievement.Streaking.1", "abc123"}});
    int presses = 0;
    Banners.OnBannerButtonPressed.Subscribe(nullptr, [&] { ++presses; });
    Texts.Texts["Achievement.15"] = "{0} win in a row";
    const auto banner = Make("a");
    banner->CallToAction = CallToActionTypeEnum::MapView;
    banner->AchievementUnlocked.ObjectiveValueRequired = 22;
    banner->AchievementUnlocked.ValueTextType = ValueTextTypeEnum::Ordinal;
    const auto used = Banners.UseBanner(banner);
    // The event is logged as soon as the banner is handed over, long before its toast.
    EXPECT_EQ(Logged.Events, std::vector<std::string>{"abc123"});

    LoadingScreens.Create("A");
    // Removed one at a time, with two seconds of waiting before each, so a single remaining
    // obstacle must be enough to hold the toast back.
    const std::function<void()> obstacles[] = {[&] { State.SetCurrentState(GameState::MappingView); },
                                               [&] { LoadingScreens.ReportProgress("A", 1); },
                                               [&] { Tutorial.IsRunning = false; },
                                               [&] { Banners.SetCanShowBanners(true); }};
    Tutorial.IsRunning = true;
    Banners.SetCanShowBanners(false);
    for (const auto& remove : obstacles) {
        Pass(2);
        EXPECT_EQ(Dialogs.Count, 0);
        remove();
    }
    // Too short for the toast. The new loading screen makes the wait start over: another 0.8
    // seconds is not enough either, though both together are 1.6, but 1.3 in one stretch is.
    Pass(0.8f);
    LoadingScreens.Create("B"); // the player goes on
    Pass(2);
    EXPECT_EQ(Dialogs.Count, 0);
    LoadingScreens.ReportProgress("B", 1);
    Pass(0.8f);
    EXPECT_EQ(Dialogs.Count, 0);
    Pass(0.5f);
    // The required value 22 is written as an ordinal, put in place of {0}, and the whole message
    // is set in capitals.
    EXPECT_EQ(Dialogs.LastMessage, "22ND WIN IN A ROW");
    EXPECT_EQ(ToldServer, std::vector<std::string>{"a"});
    // The failed call to the server ends up in the log and does not stop the toast.
    EXPECT_EQ(Logged.Exceptions.size(), 1u);
    // Handing over the same banner again resolves at once and adds no second toast.
    EXPECT_TRUE(Banners.UseBanner(banner).IsResolved()); // on its way already
    CloseToast(true);
    EXPECT_TRUE(used.IsResolved());
    EXPECT_EQ(presses, 1);
}

TEST_F(BannerTest, ShowsWhatCannotBeLogged) {
    struct : ILoggingSystemHandler {
        void Log(LogTypeEnum type, const std::string&, const std::string&) override {
            if (type == LogTypeEnum::Event) throw Error("offline");
        }
    } failing;
    // From here on, logging the banner's event throws, and the toast must still appear.
    const Log logging(failing);
    AttributionEvents::SetTokens({{"Achievement.Streaking.1", "abc123"}});
    Banners.UseBanner(Make("a"));
    Pass(2);
    EXPECT_EQ(Dialogs.Count, 1);
}

TEST_F(BannerTest, ShowsThoseOfOneKindOneAfterTheOther) {
    const auto other = Make("c");
    other->CallToAction = CallToActionTypeEnum::BaseView;
    State.SetCurrentState(GameState::MappingView);
    // The banner c comes second but asks for BaseView, while the state is MappingView. It must not
    // block b behind it, so the order of the toasts is a, b, c.
    const auto all = Banners.UseBanners({Make("a"), other, Make("b", 0, AchievementTypeEnum::AHelpingHand)});
    Pass(2);
    // No text is set for these types, so the message is the type's name in capitals, split into
    // words.
    EXPECT_EQ(Dialogs.LastMessage, "STREAKING");
    EXPECT_EQ(Dialogs.Count, 1);
    CloseToast(false);
    Pass(2);
    EXPECT_EQ(Dialogs.LastMessage, "A HELPING HAND");
    CloseToast(false);
    State.SetCurrentState(GameState::BaseView);
    Pass(2);
    // The last toast is up but not closed, and the common promise waits for that.
    EXPECT_TRUE(all.IsPending());
    CloseToast(false);
    EXPECT_TRUE(all.IsResolved());
}

TEST_F(BannerTest, KeepsLaterOnesUntilTheirTime) {
    const auto older = Banners.UseBanner(Make("a", 30));
    const auto sameTime = Banners.UseBanner(Make("b", 10));
    Banners.UseBanner(Make("c", 10));
    // Has the id of the first banner, so it takes that one's place: a is now due at 20 instead of
    // 30, and both promises resolve with its single toast.
    const auto newer = Banners.UseBanner(Make("a", 20));
    Pass(9);
    EXPECT_EQ(Dialogs.Count, 0);
    // Twelve seconds in, b and c are both due, but c has to wait until b is closed.
    Pass(3);
    EXPECT_EQ(ToldServer, std::vector<std::string>{"b"}); // one at a time
    CloseToast(false);
    EXPECT_TRUE(sameTime.IsResolved());
    Banners.SetCanShowBanners(false); // the player goes to fight
    Pass(2);
    EXPECT_EQ(ToldServer.size(), 1u);
    Banners.SetCanShowBanners(true);
    Pass(2);
    EXPECT_EQ(ToldServer.back(), "c");
    CloseToast(false);
    // Moves the clock without running timers, from about 16 to 26 seconds. Two more bring it to
    // 28, so a can appear now only by the newer time of 20.
    Time.Utc += TimeSpan::FromSeconds(10); // the phone was locked
    Pass(2);
    EXPECT_EQ(ToldServer.back(), "a");
    CloseToast(false);
    EXPECT_TRUE(older.IsResolved() && newer.IsResolved());
    // Goes past 30 seconds, the time of the replaced banner, which must not show again.
    Pass(15);
    EXPECT_EQ(ToldServer.size(), 3u);
}

} // namespace
} // namespace Palvo
