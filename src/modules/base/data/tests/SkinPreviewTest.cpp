/*
 * Checks the skin preview: dressing the loaded base in a skin, undressing it again, getting to the
 * preview from other screens, and following the skin that the player puts on. The fixture notes
 * view states, game states and base infos in Steps and the platform's skins in Platform.Skins, so
 * a test can compare the order of events as text. Dressing takes about three seconds of played
 * time, hence the calls of Pass(4).
 */
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/data/SkinPreviewService.h"
#include "modules/base/data/tests/BaseFixture.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/ISkinProvider.h"

namespace Palvo {
namespace {

using testing::ElementsAre;
using testing::FloatEq;
using Intent = SetSkinPreviewStopPreviewIntent;

struct SkinPreviewTest : BaseFixture {
    struct : IBaseViewPlatform {
        // Returned by every setup of the platform. A test puts a rejected promise here to make the
        // platform fail.
        Promise<> Ready = Promise<>::Resolved();
        std::string Skins;
        Promise<> SetupPlatform(BuildingSkinEnum skin) override {
            // The comma notes the skin first and then returns Ready, so a setup that fails is
            // noted as well.
            return Skins += ToString(skin) + " ", Ready;
        }
    } Platform;
    std::string Steps;

    SkinPreviewTest() {
        // Takes the place of the NoScenery that BaseFixture bound, before a test first asks for
        // the preview service.
        Services.Bind<IBaseViewPlatform>().ToInstance(Platform);
        for (int i = 0; i < 4; ++i) Viewer.AddBuilding(Make(Type::House, std::to_string(i), {3 * i, 0}));
        const auto note = [this](auto value) { Steps += ToString(value) + " "; };
        Services.Resolve<BaseViewStateSignal>().Subscribe(nullptr, note);
        Services.Resolve<GameStateSignal>().Subscribe(nullptr, note);
        Services.Resolve<BaseInfoSignal>().Subscribe(nullptr, [this](const Ref<BaseInfo>& info) {
            Steps += info->BaseID + (info->IsPlayers ? ":own " : ":tried-on ");
        });
        // The preview needs a base to go home to and a skin to go back to. Alpha is the one that
        // shows up when the preview ends in the base view.
        MapEntitySummary home;
        home.EntityId = "home";
        Services.Resolve<IPlayerBaseInfoProvider>().Setup(std::make_shared<MapEntitySummary>(home));
        PlayerSkins skins;
        skins.CurrentAppliedSkin = BuildingSkinEnum::Alpha;
        Services.Resolve<ISkinProvider>().Setup(skins);
    }
    ISkinPreviewService& Preview() { return Services.Resolve<ISkinPreviewService>(); }
};

TEST_F(SkinPreviewTest, DressesTheWholeBase) {
    Load();
    Preview().SetSkinToPreview(BuildingSkinEnum::Jungle);
    Promise<> dressed = Preview().PreviewSkin();
    EXPECT_FALSE(Base().LoadedBase()->IsPlayers);
    // The buildings share the stretch from 0.5 to 0.95, so each of the four adds 0.45 / 4 =
    // 0.1125. The final 1 is reported only when the dressing is over.
    EXPECT_THAT(LoadingScreens.Progress,
                ElementsAre(FloatEq(0.6125f), FloatEq(0.725f), FloatEq(0.8375f), FloatEq(0.95f)));
    EXPECT_EQ(Viewer.Controllers[3]->Building->ParcelBuildingSkin, BuildingSkinEnum::Jungle);
    EXPECT_EQ(Viewer.Controllers[3]->ModelUpdates, 1);
    // Stopping would dress the base again, and that is refused while the first dressing is still
    // pending.
    EXPECT_EQ(Complaint(Preview().StopPreviewing()), "Cannot SetSkin more than once at the same time!");
    // All models are updated by now, yet the promise stays open until about three seconds have
    // passed: still pending at 2.9, resolved at 3.1.
    Pass(2.9f);
    EXPECT_TRUE(dressed.IsPending());
    Pass(0.2f);
    EXPECT_TRUE(dressed.IsResolved());
    EXPECT_EQ(LoadingScreens.Progress.back(), 1);
    EXPECT_TRUE(Preview().IsPreviewing() && !Base().LoadedBase()->IsPlayers) << "It was not stopped";
}

TEST_F(SkinPreviewTest, UndressesAgain) {
    EXPECT_EQ(Complaint(Preview().StopPreviewing()), "Not currently previewing");
    const struct {
        Intent Where;
        const char* Steps;
        const char* Skins;
    } cases[] = {{Intent::CardDealerShop, "CardDealerView ", ""},
                 {Intent::MatchmakingInterstitial, "MatchmakingInterstitial ", ""},
                 {Intent::BaseViewShop, "", "Alpha "}};
    Services.BindSelf<CardDealerEntryIntentSignal>();
    for (const auto& each : cases) {
        // During a preview the loaded base does not count as the player's, so each round starts
        // from a fresh load.
        Load();
        Preview().SetStopPreviewIntent(each.Where);
        Preview().PreviewSkin();
        Pass(4);
        // Forgets what the preview itself caused, so that only the steps of stopping are compared.
        Steps.clear();
        Platform.Skins.clear();
        const Promise<> stopped = Preview().StopPreviewing();
        Pass(4);
        EXPECT_TRUE(stopped.IsResolved());
        EXPECT_FALSE(Preview().IsPreviewing());
        EXPECT_EQ(Steps, each.Steps);
        EXPECT_EQ(Platform.Skins, each.Skins);
    }
    EXPECT_TRUE(Base().LoadedBase()->IsPlayers);

    // What cannot be shown is taken back.
    Platform.Ready = Promise<>::Rejected(Error("no such platform"));
    EXPECT_EQ(Complaint(Preview().PreviewSkin()), "no such platform");
}

TEST_F(SkinPreviewTest, LeadsToThePreviewFromEverywhere) {
    const auto ask = [this](GameState from) {
        Services.Resolve<GameStateSignal>().Fire(from);
        // Resolves the service before the signal is fired, since it has to exist to hear it.
        Preview();
        Steps.clear();
        Services.Resolve<SetSkinPreviewSignal>().Fire(BuildingSkinEnum::Jungle, Intent::BaseViewShop);
        std::string steps;
        for (int frame = 0; frame < 3; ++frame) {
            Pass(0.1f);
            // exchange takes the steps of this frame and leaves Steps empty for the next, so each
            // bar closes one frame and an empty frame shows as a bar alone.
            steps += std::exchange(Steps, "") + "| ";
        }
        return steps;
    };
    // From the base view, the tried-on base and the state None come in the first frame and Init in
    // the second, and the viewer is released once. From the map, the first frame stays empty, and
    // the second brings the own base and the change to the base view.
    EXPECT_EQ(ask(GameState::BaseView), "home:tried-on None | Init | | ");
    EXPECT_EQ(Viewer.Releases, 1);
    EXPECT_EQ(ask(GameState::MappingView), "| home:own BaseView | | ");
    EXPECT_EQ(Preview().SkinToPreview(), BuildingSkinEnum::Jungle);
}

TEST_F(SkinPreviewTest, WearsWhatThePlayerPutsOn) {
    auto& skins = Services.Resolve<ISkinProvider>();
    auto& module = Services.Resolve<GameStateSignal>();
    Load();
    Preview().PreviewSkin();
    Pass(4);
    Platform.Skins.clear();
    module.Fire(GameState::MappingView); // by a link, so that nobody has stopped the preview
    skins.OnCurrentAppliedSkinChanged.Raise(BuildingSkinEnum::Himalayan);
    module.Fire(GameState::BaseView);
    // The skins were cleared before the player went to the map, so the empty text in the first
    // round also shows that Himalayan, put on there, dressed nothing. Only a base that is the
    // player's own follows the change.
    for (const bool isPlayers : {false, true}) {
        Base().LoadedBase()->IsPlayers = isPlayers;
        skins.OnCurrentAppliedSkinChanged.Raise(BuildingSkinEnum::Barbarian);
        EXPECT_EQ(Platform.Skins, isPlayers ? "Barbarian " : "") << "It is another player's";
    }
}

TEST_F(SkinPreviewTest, EndsInTheSkinThatWasPutOnLast) {
    auto& skins = Services.Resolve<ISkinProvider>();
    PlayerRetrieve player;
    player.PlayerSkins = std::make_shared<PlayerSkins>();
    // Refers to the local player, so each request is answered with the skin that was put on last.
    Api.Get = [&] { return Answered(player); };
    const auto wear = [&](BuildingSkinEnum skin) {
        player.PlayerSkins->CurrentAppliedSkin = skin;
        skins.Setup(*player.PlayerSkins);
    };
    Services.Resolve<GameStateSignal>().Fire(GameState::BaseView);
    Load();
    Preview();
    // The second skin is put on while the first is still being dressed. It must wait its turn and
    // not be lost, so the loop allows 4 seconds for each of the two.
    wear(BuildingSkinEnum::Jungle);
    wear(BuildingSkinEnum::Barbarian);
    for (int dressed = 0; dressed < 2; ++dressed) Pass(4);
    EXPECT_EQ(Platform.Skins, "Jungle Barbarian ");

    // The base was loaded before the server had heard of it.
    Viewer.Controllers[0]->Building->ParcelBuildingSkin = BuildingSkinEnum::Jungle;
    Services.Resolve<BaseViewStateSignal>().Fire(BaseViewState::PlayerBaseView);
    EXPECT_EQ(Platform.Skins, "Jungle Barbarian Barbarian ");
}

} // namespace
} // namespace Palvo
