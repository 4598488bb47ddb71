#include "api/tests/ApiFakes.h"
#include "core/Uri.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/AdCallbackConverter.h"
#include "foundation/contracts/GameState.h"
#include "modules/outside/ads/AdVerification.h"
#include "modules/outside/ads/AdViewModel.h"
#include "modules/outside/ads/FakeAdProvider.h"
#include "modules/outside/ads/LocalAdNetwork.h"
#include "modules/outside/ads/RewardedAdProvider.h"
#include "protocol/messages/Shop.h"
#include "stores/CommandNews.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"

namespace Palvo {
namespace {

struct AdsTest : testing::Test {
    struct : FakeSoundService {
        bool IsMuted = false;
        void SetMuted(bool isMuted) override { IsMuted = isMuted; }
    } Sounds;
    struct : FakeJwtProvider {
        std::optional<std::string> PlayerId() override { return "me"; }
    } Jwt;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    FakeHttpTransport Transport;
    FakeRequestInfo Info;
    IApiClientPlayer Api;
    AdVerification Verification{Transport, Info};
    AdViewModel Page;
    GameStateSignal Modules;
    LocalAdNetwork Network{Transport, Verification, Page, Timers};
    RewardedAdProvider Ads{Api, Network, Jwt, Sounds, Modules, Timers};
    HttpResponse Next{.Status = 200, .Body = "ready"};
    std::vector<std::string> Confirmed; // payloads
    bool IsServerSilent = false;

    AdsTest() {
        Transport.Respond = [this](const HttpRequest& request) {
            const size_t payload = request.Url.find("payload=");
            if (payload == std::string::npos) return Next;
            if (IsServerSilent) return HttpResponse{.Status = 503};
            Confirmed.push_back(request.Url.substr(payload + 8));
            return HttpResponse{.Status = 200};
        };
        Ads.Initialize();
    }
    void Pass(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
    }
    template <class T> static std::string Outcome(const Promise<T>& promise) {
        return promise.IsResolved()   ? "watched"
               : promise.IsRejected() ? MessageOf(promise.Failure())
                                      : "running";
    }
};

TEST_F(AdsTest, PayOnceForAnAdThatWasWatched) {
    const auto show = Ads.ShowAd("ad-1", Ads.Here());
    EXPECT_TRUE(Sounds.IsMuted);
    EXPECT_EQ(ViewFaults(Page), "");
    EXPECT_EQ(Outcome(Ads.ShowAd("ad-2", Ads.Here())), "Can only show one ad at a time");
    Pass(5);
    EXPECT_EQ(Outcome(show), "running"); // until the player has closed it
    Page.OnCloseButtonPressed();
    EXPECT_EQ(Outcome(show), "watched");
    EXPECT_FALSE(Sounds.IsMuted);
    ASSERT_EQ(Confirmed.size(), 1u);
    EXPECT_EQ(Confirmed[0], EscapeUri(AdCallbackConverter::ToAdPayload({"me", "ad-1"})));

    // The next one is left early; the first does not count for it.
    const auto left = Ads.ShowAd("ad-2", Ads.Here());
    Pass(4);
    Page.OnCloseButtonPressed();
    Pass(10);
    EXPECT_EQ(Outcome(left), "Watching Ad Failed");
    EXPECT_EQ(Confirmed.size(), 1u);
    EXPECT_FALSE(Sounds.IsMuted);
}

TEST_F(AdsTest, EndEvenIfTheyNeverAppear) {
    Next.Body = "damaged";
    Ads.ShowAd("ad-1", Ads.Here());
    Page.OnCloseButtonPressed();
    EXPECT_EQ(Outcome(Ads.ShowAd("ad-2", Ads.Here())), "Watching Ad Failed");
    EXPECT_FALSE(Sounds.IsMuted);
    EXPECT_FALSE(Ads.HasAdReady().Value());
    EXPECT_TRUE(Ads.HasAdReady().Value()); // it was loaded meanwhile
}

TEST_F(AdsTest, AreNotShownToWhoHasGoneOn) {
    const PlayerPlace hall = Ads.Here();
    Modules.Fire(GameState::BaseView); // into a battle
    EXPECT_EQ(Outcome(Ads.ShowAd("ad-1", hall)), "Watching Ad Failed");
    EXPECT_FALSE(Page.GetIsActive());
    Ads.ShowAd("ad-2", Ads.Here());
    EXPECT_TRUE(Page.GetIsActive());
}

// Whoever closes one finds what it has brought, or hears of it later.
TEST_F(AdsTest, CountHoweverLateTheServerHearsOfThem) {
    Scope player;
    std::string news;
    CommandNews::Instance().InDoubt.Subscribe(&player, [&] { news += "doubt "; });
    CommandNews::Instance().DoneAfterAll.Subscribe(&player, [&] { news += "done "; });
    for (const bool isSoon : {true, false}) {
        news.clear();
        IsServerSilent = true;
        const auto show = Ads.ShowAd("ad-1", Ads.Here());
        Pass(5);
        Pass(1);
        Page.OnCloseButtonPressed();
        EXPECT_EQ(Outcome(show), "running");
        IsServerSilent = !isSoon;
        Pass(2);
        EXPECT_EQ(Outcome(show), isSoon ? "watched" : "running");
        Pass(1);
        EXPECT_EQ(Outcome(show), "watched");
        IsServerSilent = false;
        Pass(3);
        EXPECT_EQ(news, isSoon ? "" : "doubt done ");
    }
}

TEST_F(AdsTest, AreAskedForLessAndLessOften) {
    Next = {.Status = 404};
    Ads.ShowAd("ad-1", Ads.Here());
    Page.OnCloseButtonPressed();
    EXPECT_EQ(Outcome(Ads.ShowAd("ad-2", Ads.Here())), "Ad not ready!");
    const size_t before = Transport.Requests.size();
    for (int second = 0; second < 60; ++second) Pass(1);
    EXPECT_LT(Transport.Requests.size() - before, 20u);
    EXPECT_GE(Transport.Requests.size() - before, 8u);
}

TEST_F(AdsTest, CanBeAQuestionWhileTheGameIsMade) {
    FakeDialogService dialogs;
    FakeAdProvider fake(Api, dialogs, Jwt, Verification, Timers);
    const auto show = fake.ShowAd("ad-1", Ads.Here());
    EXPECT_EQ(dialogs.LastTitle, "Fake Ad");
    dialogs.Decided.Resolve(true);
    EXPECT_EQ(Outcome(show), "watched");
    EXPECT_EQ(Confirmed.size(), 1u);
}

} // namespace
} // namespace Palvo
