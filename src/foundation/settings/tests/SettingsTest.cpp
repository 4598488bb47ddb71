#include "api/tests/ApiFakes.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "foundation/settings/PlayerPrefSettings.h"
#include "foundation/settings/PlayerPrefStorage.h"
#include "foundation/tests/FakePreferences.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct SignedInPlayer : FakeJwtProvider {
    std::optional<std::string> Player;
    bool HasJwt() override { return Player.has_value(); }
    std::optional<std::string> PlayerId() override { return Player; }
};

struct SettingsTest : testing::Test {
    FakeTime time;
    PalvoTime clock{time};
    FakePreferences preferences;
    SignedInPlayer jwt;
    PlayerPrefSettings settings{preferences, jwt};
    PlayerPrefStorage storage{preferences, jwt};
};

TEST_F(SettingsTest, BeginWithDefaults) {
    EXPECT_TRUE(settings.IsSoundFXOn() && settings.IsMusicOn() && settings.MapExtrasEnabled());
    EXPECT_EQ(settings.LastUsedLoginProvider(), LoginProviderEnum::None);
    EXPECT_EQ(settings.LastInterstitialShownAt(), DateTime::MinValue());
    const DateTime rateAt = settings.RateGameAtTime();
    EXPECT_EQ(rateAt, time.Utc + TimeSpan::FromDays(7));
    time.Advance(1000);
    EXPECT_EQ(settings.RateGameAtTime(), rateAt) << "the first answer stays";
    EXPECT_EQ(preferences.Strings["PlayerSettings.LastInterstitialShownAt"], "0");
}

TEST_F(SettingsTest, KeepTimesInTheFormOfOldVersions) {
    settings.SetRateGameAtTime(DateTime(2024, 1, 1));
    EXPECT_EQ(preferences.Strings["PlayerSettings.RateGameAtTime"], "5250082658427387904");
    EXPECT_EQ(settings.RateGameAtTime(), DateTime(2024, 1, 1));
    for (const char* text : {"abc", "-5", "4611686018427387903"}) {
        preferences.Strings["PlayerSettings.RateGameAtTime"] = text;
        EXPECT_EQ(settings.RateGameAtTime(), time.Utc + TimeSpan::FromDays(7)) << text;
    }
}

TEST_F(SettingsTest, TellOfMapExtras) {
    int changes = 0;
    settings.OnMapExtrasChanged.Subscribe(nullptr, [&] { ++changes; });
    settings.OnMapExtrasChanged.Subscribe(nullptr, [] { throw Error("a broken listener"); });
    settings.SetMapExtrasEnabled(false);
    settings.SetMapExtrasEnabled(false);
    EXPECT_EQ(changes, 2);
    EXPECT_FALSE(settings.MapExtrasEnabled());
}

TEST_F(SettingsTest, KeepPlayersApart) {
    const DateTime now = time.Utc;
    EXPECT_EQ(settings.LastUpgradeCompletedShownAt(), DateTime::MaxValue());
    settings.SetLastUpgradeCompletedShownAt(now);
    storage.SetGreatHallLevel(5);
    settings.SetShowStartupEventPopupAtTime(now + TimeSpan::FromDays(1));
    EXPECT_EQ(settings.ShowStartupEventPopupAtTime(), now + TimeSpan::FromDays(1));
    EXPECT_TRUE(preferences.Strings.empty() && preferences.Ints.empty()) << "nobody is signed in";

    jwt.Player = "ann";
    EXPECT_EQ(storage.GreatHallLevel(), 0);
    EXPECT_EQ(settings.ShowStartupEventPopupAtTime(), now);
    storage.SetGreatHallLevel(7);
    settings.SetShowStartupEventPopupAtTime(now + TimeSpan::FromDays(2));

    jwt.Player = "bob";
    EXPECT_EQ(storage.GreatHallLevel(), 0);
    EXPECT_EQ(settings.ShowStartupEventPopupAtTime(), now);

    jwt.Player = "ann";
    EXPECT_EQ(storage.GreatHallLevel(), 7);
    EXPECT_EQ(settings.ShowStartupEventPopupAtTime(), now + TimeSpan::FromDays(2));
    EXPECT_EQ(preferences.Ints["PlayerStorage.GHlvl.ann"], 7);
}

} // namespace
} // namespace Palvo
