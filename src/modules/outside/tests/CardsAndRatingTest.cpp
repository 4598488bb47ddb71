#include "api/records/shop/Lumora.h"
#include "api/tests/ApiFakes.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/outside/cards/LumoraWebServiceBridge.h"
#include "modules/outside/cards/ManageCreditCardsViewModel.h"
#include "modules/outside/notifications/BattleResultViewModel.h"
#include "modules/outside/pages/IWebViewService.h"
#include "modules/outside/rating/IRateService.h"
#include "modules/outside/rating/RateGameViewModel.h"
#include "modules/outside/rating/RatePrompt.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "stores/shop/ILumoraProvider.h"
#include "stores/tests/FakeBelongings.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/tests/FakeDialogService.h"

namespace Palvo {
namespace {

struct CardsAndRatingTest : testing::Test {
    struct Host : IScreenHost {
        std::string Heard;
        GameState Module() const override { return GameState::Init; }
        bool Open(std::string_view name) override { return Heard += std::string(name) + " ", true; }
        void GoBack() override { Heard += "back "; }
        void GoHome() override { Heard += "home "; }
        std::string CurrentScreen() const override { return ""; }
    } Shown;
    struct : IWebViewService {
        std::string Address = "https://partner.test/page";
        std::string Loaded;
        WebPage Page() const override { return {Address}; }
        void Load(const std::string& url) override { Loaded += url; }
        void Reload() override {}
        bool CanGoBack() const override { return false; }
        void GoBack() override {}
        void GoFoward() override {}
        void Hide() override {}
        bool OpenForeign(const std::string&) override { return false; }
        void Follow(const std::string&) override {}
    } Web;
    struct : ILumoraProvider {
        std::vector<Ref<LumoraCard>> Cards;
        int Linked = 0;
        Promise<std::string> GetLumoraUserIdentification() override {
            return Promise<std::string>::Resolved("a&b");
        }
        Promise<std::vector<Ref<LumoraCard>>> GetConnectedCards() override {
            return Promise<std::vector<Ref<LumoraCard>>>::Resolved(Cards);
        }
        Promise<bool> HasConnectedCard() override { return {}; }
        Promise<> DeleteCard(const std::string& id) override {
            OnDeleteCreditCard.Raise(id);
            return Promise<>::Resolved();
        }
        void SetHasCard(bool) override { ++Linked; }
    } Lumora;
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    GameStateSignal State;
    Navigator Screens{State};
    FakeDialogService Dialogs;
    FakeTextProvider Texts;
    FakeRequestInfo Info;
    FakeSettings Settings;
    IApiClientPlayer Api;

    CardsAndRatingTest() { Screens.Add(Shown); }
};

TEST_F(CardsAndRatingTest, ThePartnersPageAloneLinksCards) {
    LumoraWebServiceBridge partner({Web, Info, Dialogs, Lumora, Screens});
    EXPECT_TRUE(partner.GetLumoraAddCardUrl().IsRejected());
    Info.Manifest->LumoraEnrollmentRoute = "https://partner.test/enrol";
    EXPECT_EQ(partner.GetLumoraAddCardUrl().Value(), "https://partner.test/enrol?g_id=a%26b");
    const auto hear = [&](const std::string& path) { Web.OnMessageReceived.Raise({"", "lumora", path, {}}); };
    hear("success");
    partner.HandleAddCard();
    Web.Address = "https://partner.test.evil.test/";
    hear("success");
    EXPECT_EQ(Lumora.Linked, 0);
    Web.Address = "https://partner.test/done";
    hear("failure");
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(Web.Loaded, "https://partner.test/enrol?g_id=a%26b");
    hear("success");
    EXPECT_EQ(Lumora.Linked, 1);
    EXPECT_EQ(Shown.Heard, "back ");
}

TEST_F(CardsAndRatingTest, CardsGoOnceTheServerHasDeletedThem) {
    for (const char* id : {"1", "2"}) {
        Lumora.Cards.push_back(std::make_shared<LumoraCard>());
        Lumora.Cards.back()->Id = id;
    }
    ManageCreditCardsViewModel cards(Lumora, Dialogs, Screens);
    cards.OnOpened();
    EXPECT_EQ(ViewFaults(cards), "");
    cards.ConnectedCards()[0].OnDeleteCardButtonPressed();
    EXPECT_EQ(cards.ConnectedCards().Count(), 2u);
    Dialogs.Decided.Resolve(true);
    ASSERT_EQ(cards.ConnectedCards().Count(), 1u);
    EXPECT_EQ(cards.ConnectedCards()[0].GetId(), "2");
}

TEST_F(CardsAndRatingTest, ThoseWhoLikeTheGameAreSentToTheStore) {
    struct : IRateService {
        int Ratings = 0;
        void RateApp() override { ++Ratings; }
    } store;
    int gifts = 0;
    Api.Gifts.Put = [&](GiftTypeEnum) { return ++gifts, Promise<>::Rejected(ApiResponseException({})); };
    FakeBelongings inventory;
    ErrorNotices notices(Texts, Dialogs);
    RateGameViewModel question({Dialogs, Texts, store, Api, inventory, notices, Settings, Screens, Timers});
    EXPECT_EQ(ViewFaults(question), "");
    question.OnSubmitButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "");
    question.OnStarPressed(2);
    question.OnSubmitButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage.substr(0, 12), "We are sorry");
    Dialogs.Decided.Resolve(true);
    EXPECT_EQ(Shown.Heard, "home ");
    EXPECT_EQ(store.Ratings, 0);

    question.OnStarPressed(3);
    question.OnSubmitButtonPressed(); // the answer is "Feedback" again
    question.OnStarPressed(1);
    question.OnLaterButtonPressed();
    EXPECT_EQ(question.GetAmountOfStars(), 3);
    EXPECT_EQ(Dialogs.LastMessage, "You could not be given the runes this time.");
    EXPECT_EQ(store.Ratings, 0);
    Time.Advance(3);
    Timers.Tick();
    EXPECT_EQ(store.Ratings + gifts, 2);
    EXPECT_EQ(Shown.Heard, "home home ");
}

TEST_F(CardsAndRatingTest, TheQuestionComesOnceItIsDueAndThePlayerIsAtHome) {
    struct : FakeSettings {
        DateTime At;
        DateTime RateGameAtTime() override { return At; }
    } settings;
    BaseViewStateSignal state;
    FakeTutorial tutorial;
    LoadingScreenService loading;
    Frames frames;
    Scene world{frames};
    auto& popups = world.Add("Popups").Add<NotificationPopupMainViewModel>();
    RatePrompt prompt({state, settings, tutorial, loading, popups, Timers});
    const auto arrive = [&] {
        state.Fire(BaseViewState::PlayerBaseView);
        for (int second = 0; second < 3; ++second) {
            Time.Advance(1);
            Timers.Tick();
        }
        return state.CurrentState();
    };
    settings.At = Time.Utc + TimeSpan::FromDays(1);
    EXPECT_EQ(arrive(), BaseViewState::PlayerBaseView);
    settings.At = Time.Utc - TimeSpan::FromSeconds(1);
    BattleResultViewModel attack(popups);
    attack.Show({}); // which the player reads first
    EXPECT_EQ(arrive(), BaseViewState::PlayerBaseView);
    attack.OnReturnButtonClicked();
    EXPECT_EQ(arrive(), BaseViewState::AskToRateGame);
    state.Fire(BaseViewState::PlayerBaseView);
    state.Fire(BaseViewState::BuildMenu); // the player has something else to do
    Time.Advance(3);
    Timers.Tick();
    EXPECT_EQ(state.CurrentState(), BaseViewState::BuildMenu);
}

} // namespace
} // namespace Palvo
