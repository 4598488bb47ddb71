#include "stores/player/JwtProviderMain.h"

#include "api/tests/ApiFakes.h"
#include "core/Base64.h"
#include "foundation/tests/FakePreferences.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

std::string TokenOf(const std::string& claims) {
    std::string payload = ToBase64(claims);
    std::replace(payload.begin(), payload.end(), '/', '_');
    return "header." + payload.substr(0, payload.find('=')) + ".signature";
}

struct JwtProviderTest : testing::Test {
    FakePreferences Preferences;
    FakeApplication Application;
    JwtProviderMain Tokens{Preferences, Application};
    std::string Route;
};

TEST_F(JwtProviderTest, KeepsBothTokensAndReadsTheClaims) {
    EXPECT_FALSE(Tokens.HasJwt());
    EXPECT_EQ(Tokens.Expiration(), DateTime::MinValue());
    std::string heard;
    Tokens.OnPlayerJwtChanged.Subscribe(nullptr, [&] { heard += Tokens.RefreshToken() + ";"; });

    const std::string token = TokenOf(R"({"nameid":"p1???","exp":86400})");
    Tokens.SetJwt(token, "r");
    EXPECT_EQ(heard, "r;"); // both are there when it is told
    JwtProviderMain afterRestart(Preferences, Application);
    EXPECT_EQ(afterRestart.PlayerJwt(), token);
    EXPECT_EQ(afterRestart.PlayerId(), "p1???");
    EXPECT_EQ(afterRestart.Expiration(), DateTime(1970, 1, 2));
    EXPECT_EQ(Preferences.Strings["palvoplayerjwt"], token);
    EXPECT_EQ(Preferences.Strings["palvoplayerrefreshtoken"], "r");

    Tokens.SetJwt("", "");
    EXPECT_FALSE(Tokens.HasJwt());
    EXPECT_EQ(Tokens.PlayerId(), std::nullopt);
}

TEST_F(JwtProviderTest, TakesADamagedTokenForAnExpiredOne) {
    for (const std::string& token : {std::string("rubbish"), std::string("a.b.c"), TokenOf("[1]"),
                                     TokenOf(R"({"nameid":7,"exp":"86400"})")}) {
        Tokens.SetJwt(token, "r");
        EXPECT_TRUE(Tokens.HasJwt());
        EXPECT_EQ(Tokens.PlayerId(), std::nullopt) << token;
        EXPECT_EQ(Tokens.Expiration(), DateTime::MinValue()) << token;
        EXPECT_FALSE(Tokens.HasRouteOverride(BaseUrl::Universe, Route)) << token;
    }
}

TEST_F(JwtProviderTest, FollowsTheTokenOnlyToPrivateAddresses) {
    Tokens.SetJwt(
        TokenOf(R"({"authrt":"https://a.example/","universert":"http://b.example/","lumorart":""})"), "r");
    EXPECT_TRUE(Tokens.HasRouteOverride(BaseUrl::Auth, Route));
    EXPECT_EQ(Route, "https://a.example/");
    for (const BaseUrl other : {BaseUrl::Universe, BaseUrl::Leaderboard, BaseUrl::Lumora})
        EXPECT_FALSE(Tokens.HasRouteOverride(other, Route)) << ToString(other);
}

} // namespace
} // namespace Palvo
