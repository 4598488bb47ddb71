#include "api/tests/FakeHttpTransport.h"
#include "core/Owned.h"
#include "foundation/Configuration.h"
#include "foundation/settings/EngineRemoteSettings.h"
#include "foundation/tests/FakePreferences.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct RemoteSettingsTest : testing::Test {
    FakeHttpTransport server;
    FakePreferences preferences;

    RemoteSettingsTest() { Configuration::CurConfig().RemoteSettingsUrl = "http://settings"; }
    ~RemoteSettingsTest() override { Configuration::CurConfig().RemoteSettingsUrl.reset(); }
    Owned<EngineRemoteSettings> Start() { return MakeOwned<EngineRemoteSettings>(server, preferences); }
};

TEST_F(RemoteSettingsTest, WaitForTheFirstFetchAndKeepIt) {
    const auto first = Start();
    const auto delay = first->MatchmakingInterstitialsReshowDelay();
    const auto amount = first->MatchmakingInterstitialsTriggerAmount();
    EXPECT_TRUE(delay.IsPending());
    server.Answer(200, R"({"matchmakingInterstitialsReshowDelay": 1.5, "other": {}})");
    EXPECT_EQ(delay.Value(), 1.5f);
    EXPECT_EQ(amount.Value(), 2);

    const auto second = Start();
    EXPECT_EQ(second->MatchmakingInterstitialsReshowDelay().Value(), 1.5f);
    server.Answer(200, R"({"matchmakingInterstitialsEnabled": true})");
    EXPECT_TRUE(second->MatchmakingInterstitialsEnabled().Value());
    EXPECT_EQ(second->MatchmakingInterstitialsReshowDelay().Value(), 5);
}

TEST_F(RemoteSettingsTest, AreTheDefaultsWithoutAServer) {
    const auto settings = Start();
    server.Answer(200, "<html>");
    EXPECT_FALSE(settings->MatchmakingInterstitialsEnabled().Value());
    Configuration::CurConfig().RemoteSettingsUrl.reset();
    EXPECT_EQ(Start()->MatchmakingInterstitialsTriggerAmount().Value(), 2);
    EXPECT_EQ(server.Requests.size(), 1u);
}

} // namespace
} // namespace Palvo
