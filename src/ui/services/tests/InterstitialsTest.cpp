/*
 * Checks how interstitial pictures are read from their asset names and when and in which order
 * MatchmakingInterstitialService shows them. The real provider reads names that Fill puts into a
 * fake bundle, and the service combines them with remote settings, owned skins and the time of the
 * last picture. Shown plays several rounds and returns the result as a string of letters.
 */
#include "core/Errors.h"
#include "foundation/contracts/IRemoteSettings.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/base/ISkinProvider.h"
#include "ui/services/AssetBundleInterstitialProvider.h"
#include "ui/services/MatchmakingInterstitialService.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/services/tests/ServiceTest.h"

#include <set>

namespace Palvo {
namespace {

struct FakeRemoteSettings : IRemoteSettings {
    // Pending until a test resolves or rejects it. The delay and the amount below are never
    // settled, so the limits seen in these tests are the service's own.
    Promise<bool> Enabled;
    Promise<float> MatchmakingInterstitialsReshowDelay() override { return {}; }
    Promise<int32_t> MatchmakingInterstitialsTriggerAmount() override { return {}; }
    Promise<bool> MatchmakingInterstitialsEnabled() override { return Enabled; }
};

struct FakeSkins : ISkinProvider {
    std::set<BuildingSkinEnum> Owned;
    Promise<bool> OwnsSkin(BuildingSkinEnum skin) override {
        return Promise<bool>::Resolved(Owned.contains(skin));
    }
    Promise<> ApplySkin(BuildingSkinEnum) override { return {}; }
    Promise<std::vector<BaseSkinSettings>> GetBaseSkinSettings() override { return {}; }
    Promise<BaseSkinSettings> GetBaseSkinSetting(BuildingSkinEnum) override { return {}; }
    Promise<std::vector<BuildingSkinEnum>> GetOwnedSkins() override { return {}; }
    Promise<BuildingSkinEnum> GetCurrentAppliedSkin() override { return {}; }
    Promise<> Setup() override { return {}; }
    void Setup(const PlayerSkins&) override {}
};

struct InterstitialsTest : ServiceTest {
    FakeBundles Bundles;
    AssetBundleInterstitialProvider Provider{Bundles};
    FakeRemoteSettings Remote;
    FakeSkins Skins;
    FakeSettings Settings;
    MatchmakingInterstitialService Service{Remote, Provider, Skins, Settings};

    void Fill(const std::vector<std::string>& names) {
        std::vector<Asset> pictures;
        for (const std::string& name : names) pictures.push_back({AssetType::Sprite, name, "png", "picture"});
        Bundles.Bundles["Interstitials"] = FakeBundles::Loaded("interstitials", pictures);
    }
    // The first letter of each picture's name, in the order in which they show.
    std::string Shown(int count) {
        std::string names;
        for (int i = 0; i < count; ++i) {
            // Five hours and two searches meet both conditions for a new picture, so a dash must
            // have another cause.
            Time.Utc += TimeSpan::FromHours(5);
            for (int search = 0; search < 2; ++search) Service.IncrementTrigger();
            const auto picture = Service.GetInterstitial();
            picture.Catch(nullptr, [](const std::exception&) {});
            names += picture.IsResolved() ? picture.Value()->InterstitialImage.Name[0] : '-';
        }
        return names;
    }
};

TEST_F(InterstitialsTest, ReadsWhatAPictureIsForInItsName) {
    // A name is split at _ into letter, priority, intent and arguments, the last split again at
    // commas. A has too few parts and B too many, so both are left out. C's priority is no number
    // and becomes 0, D gives its intent as a number, and E's unknown intent becomes None.
    Fill({"A_1", "B_1_None_a_b", "C_x_GoToShop", "D_-3_1_7,left", "E_2_Dance"});
    const auto pictures = Provider.GetAllInterstitialInfo().Value();
    ASSERT_EQ(pictures.size(), 3u);
    EXPECT_EQ(pictures[0]->Priority, 0);
    EXPECT_EQ(pictures[0]->Intent, InterstitialIntent::GoToShop);
    EXPECT_EQ(pictures[0]->InterstitialImage.Source, "data:image/png;base64,cGljdHVyZQ==");
    EXPECT_EQ(pictures[1]->Priority, -3);
    EXPECT_EQ(pictures[1]->Intent, InterstitialIntent::PreviewSkin);
    EXPECT_EQ(pictures[1]->Args, (std::vector<std::string>{"7", "left"}));
    EXPECT_EQ(pictures[2]->Intent, InterstitialIntent::None);
}

TEST_F(InterstitialsTest, ShowsThePicturesInTurn) {
    Skins.Owned = {BuildingSkinEnum::Alpha};
    Fill({"B_2_None", "C_0_PreviewSkin_3", "A_1_GoToShop", "D_0_None", "X_1_PreviewSkin_2",
          "Y_1_PreviewSkin"});
    // When the setting cannot be fetched, pictures are shown all the same.
    Remote.Enabled.Reject(Error("offline"));
    // Priority 1 comes before 2, and the zeros come last in the order of the bundle; after D it
    // starts again with A. X and Y, previews of an owned skin and of no skin, are left out.
    EXPECT_EQ(Shown(5), "ABCDA");
    // With the new skins C drops out as well. The turn goes on after A, where it had stopped,
    // rather than from the beginning.
    Skins.OnOwnedSkinsChanged.Raise({BuildingSkinEnum::Default, BuildingSkinEnum::Jungle});
    EXPECT_EQ(Shown(3), "BDA");
    // The clock moves only inside Shown, so this is the time of the latest picture.
    EXPECT_EQ(Settings.LastInterstitialShownAt(), Time.Utc);
}

TEST_F(InterstitialsTest, WaitsForHoursAndSearches) {
    Fill({"A_0_None"});
    Remote.Enabled.Resolve(true);
    // One search is too few, two are enough, and ResetTrigger makes the count start again.
    Service.IncrementTrigger();
    EXPECT_FALSE(Service.CanShowInterstitial());
    Service.IncrementTrigger();
    EXPECT_TRUE(Service.CanShowInterstitial());
    Service.ResetTrigger();
    EXPECT_FALSE(Service.CanShowInterstitial());
    EXPECT_EQ(Shown(1), "A");
    // Two searches are made, but 4.9 hours since the last picture are too short; with 0.2 more the
    // five hours are over and no further search is needed.
    Time.Utc += TimeSpan::FromHours(4.9);
    for (int i = 0; i < 2; ++i) Service.IncrementTrigger();
    EXPECT_FALSE(Service.CanShowInterstitial());
    Time.Utc += TimeSpan::FromHours(0.2);
    EXPECT_TRUE(Service.CanShowInterstitial());
}

TEST_F(InterstitialsTest, ShowsNothingWhenTheyAreOff) {
    Fill({"A_0_None"});
    // An explicit no stops the pictures, unlike the failed request in ShowsThePicturesInTurn.
    Remote.Enabled.Resolve(false);
    EXPECT_EQ(Shown(2), "--");
}

} // namespace
} // namespace Palvo
