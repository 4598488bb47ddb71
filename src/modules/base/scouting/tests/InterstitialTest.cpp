/*
 * Checks where a tap on the interstitial leads, by listening to the two signals it can fire and
 * writing what arrives into one string. An empty string therefore means that the tap did nothing.
 */
#include "core/Errors.h"
#include "engine/tools/ViewCheck.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"
#include "stores/base/SetSkinPreviewSignal.h"
#include "ui/contracts/IInterstitialService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(InterstitialTest, LeadsToWhatItShows) {
    SetSkinPreviewSignal preview;
    BaseViewStateSignal states;
    std::string done;
    preview.Subscribe(nullptr, [&](BuildingSkinEnum skin, SetSkinPreviewStopPreviewIntent back) {
        done = ToString(skin) + ", back to " + ToString(back);
    });
    states.Subscribe(nullptr, [&](BaseViewState state) { done = ToString(state); });
    // The world button throws as soon as it is asked for, so a tap in this test that needed it
    // would fail.
    const auto picture = MakeOwned<MatchmakingInterstitialViewModel>(
        preview, states, Lazy<WorldButtonViewModel>([]() -> WorldButtonViewModel& { throw Error("None"); }));
    const auto tap = [&](InterstitialIntent intent, std::vector<std::string> args) {
        // Cleared first, or the result of the tap before would pass for this one's.
        done.clear();
        picture->SetInterstitial(std::make_shared<InterstitialInfo>(
            InterstitialInfo{{"Name", "qrc:/icons/castle.svg"}, 1, intent, args}));
        picture->OnInterstitialClicked();
        return done;
    };
    picture->OnInterstitialClicked(); // there is none yet
    EXPECT_EQ(done, "");
    EXPECT_EQ(tap(InterstitialIntent::PreviewSkin, {"3"}), "Jungle, back to MatchmakingInterstitial");
    // An argument that is no number, or none at all, must neither preview a skin nor throw.
    EXPECT_EQ(tap(InterstitialIntent::PreviewSkin, {"abc"}), "");
    EXPECT_EQ(tap(InterstitialIntent::PreviewSkin, {}), "");
    EXPECT_EQ(tap(InterstitialIntent::GoToShop, {}), "InAppPurchaseShop");
    EXPECT_EQ(tap(InterstitialIntent::None, {}), "");
    EXPECT_EQ(picture->PictureName(), "Name");
    EXPECT_EQ(ViewFaults(*picture), "");
}

} // namespace
} // namespace Palvo
