#include "stores/shop/LumoraEventService.h"

#include "api/contracts/ILumoraApiClient.h"
#include "api/tests/ApiFakes.h"
#include "stores/shop/LumoraProviderBridge.h"
#include "stores/tests/FakeSystemInfo.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

struct LumoraTest : StoreFixture {
    LumoraProviderBridge Lumora{Api, Timers, Logout};
};

TEST_F(LumoraTest, TellsWhenACardIsConnected) {
    int changes = 0;
    std::string deleted;
    Lumora.OnHasCardChanged.Subscribe(nullptr, [&] { ++changes; });
    Lumora.OnDeleteCreditCard.Subscribe(nullptr, [&](const std::string& id) { deleted = id; });
    const auto hasCard = Lumora.HasConnectedCard();
    for (const bool value : {false, true, true}) Lumora.SetHasCard(value);
    EXPECT_FALSE(hasCard.Value());
    EXPECT_EQ(changes, 2);
    Api.Lumora.Cards.Delete = [](const std::string&) { return Promise<>::Resolved(); };
    Lumora.DeleteCard("card-1");
    EXPECT_EQ(deleted, "card-1");
    EXPECT_TRUE(Lumora.HasConnectedCard().Value());
}

TEST_F(LumoraTest, KnowsThePlayerUntilTheyLeave) {
    std::vector<std::string> answers{"bea", "ada", " "};
    Api.Lumora.Profile.Get = [&] {
        const std::optional<std::string> answer = answers.back();
        answers.pop_back();
        return Promise<std::optional<std::string>>::Resolved(answer);
    };
    Lumora.GetLumoraUserIdentification();
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Lumora.GetLumoraUserIdentification().Value(), "ada");
    Logout.Fire();
    EXPECT_EQ(Lumora.GetLumoraUserIdentification().Value(), "bea");
}

TEST_F(LumoraTest, SendsEventsTogetherAfterQuietSeconds) {
    FakeSystemInfo device;
    FakeApplication application;
    ILumoraApiClient partner;
    std::vector<size_t> batches;
    partner.Events.Post = [&](const LumoraBatchEvents& batch) {
        batches.push_back(batch.LumoraEvents.size());
        return Promise<>::Rejected(Error("lost"));
    };
    LumoraEventService events(partner, Lumora, Time, application, device);
    const auto pass = [&](float seconds) {
        Pass(seconds);
        events.Tick();
    };
    for (const float pause : {4.9f, 5.f}) {
        events.Log({});
        pass(pause);
    }
    EXPECT_TRUE(batches.empty());
    pass(0.1f);
    events.OnLostFocus();
    events.Log({});
    events.OnLostFocus();
    pass(10);
    EXPECT_EQ(batches, (std::vector<size_t>{2, 1}));
}

} // namespace
} // namespace Palvo
