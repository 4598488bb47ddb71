#include "modules/tutorial/TutorialService.h"

#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/SpriteProviders.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/tutorial/TutorialMedia.h"
#include "modules/tutorial/TutorialViewModel.h"
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"
#include "modules/tutorial/flows/TutorialFlow.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/Navigator.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/player/NameRefusals.h"
#include "screens/tests/BindTravel.h"
#include "stores/army/IArmyProvider.h"
#include "stores/player/ITutorialInfoService.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerProfile.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;

constexpr const char* flowId = "7c0a4e1d-52b6-4d0f-9d7e-3b1f60a8c294";

// Keeps the pages of characters, as the player sees them.
struct Conversation : FakeDialogService {
    std::vector<std::string> Pages;
    Promise<> Read;
    Promise<> ShowCharacterText(const std::vector<CharacterTextPage>& pages) override {
        for (const CharacterTextPage& page : pages) Pages.push_back(page.Text);
        return Read = Promise<>();
    }
    Promise<> ShowNextCharacterText() override {
        if (Pages.empty()) return Promise<>::Rejected(Error("No more"));
        Pages.erase(Pages.begin());
        if (Pages.empty()) Read.Resolve();
        return Promise<>::Resolved();
    }
};

struct PlayerInTutorial : FakePlayerProfile, ITutorialInfoService, IPermissionService {
    std::vector<std::string> Names;
    std::vector<uint32_t> Checkpoints;
    bool MaySendNotifications = false;
    Promise<> Renamed;
    Promise<> SetNickname(const std::string& name) override {
        return Names.push_back(name), Renamed = Promise<>();
    }
    Promise<uint32_t> GetTutorialCheckpoint() override { return {}; }
    Promise<std::string> GetAssignedTutorialId() override { return {}; }
    Promise<> UpdateCheckpoint(uint32_t checkpoint) override {
        Checkpoints.push_back(checkpoint);
        return Promise<>::Rejected(Error("offline"));
    }
    Promise<> Setup() override { return {}; }
    void Setup(const TutorialInfo&) override {}
    void Setup(const PlayerInfo&) override {}
    bool HasPermission(PermissionType) override { return MaySendNotifications; }
    Promise<bool> RequestPermission(PermissionType) override { return Promise<bool>::Resolved(false); }
    bool CanRequestPermission(PermissionType) override { return true; }
};

struct NoSheets : IUserInterfaceSpriteSheetProvider {
    Promise<std::vector<SpriteSheet>> GetAllSpriteSheets() override { return {}; }
    Promise<SpriteSheet> GetSpriteSheet(const std::string&) override { return {}; }
    Promise<Sprite> GetSprite(const std::string&) override { return {}; }
};

struct Clouds : ILoadingScreenArt {
    std::vector<LoadingScreenArtType> Pictures; // behind them
    void ShowArt(LoadingScreenArtType art) override { Pictures.push_back(art); }
};

struct TutorialServiceTest : testing::Test {
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    GameStateSignal Modules;
    Conversation Dialogs;
    FakeTextProvider Texts;
    FakeBundles Bundles;
    FakeSoundService Sounds;
    NoSheets Sheets;
    PlayerInTutorial Player;
    FakeGreatHall GreatHall;
    Clouds Sky;
    Container Services;
    Ref<TutorialWantSubStateWatcher> Wanted;

    TutorialServiceTest() {
        Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
        Services.Bind<GameStateSignal>().ToInstance(Modules);
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<IAssetBundleProvider>().ToInstance(Bundles);
        Services.Bind<ISoundService>().ToInstance(Sounds);
        Services.Bind<IUserInterfaceSpriteSheetProvider>().ToInstance(Sheets);
        Services.Bind<IPlayerProfile>().ToInstance(Player);
        Services.Bind<ITutorialInfoService>().ToInstance(Player);
        Services.Bind<IPermissionService>().ToInstance(Player);
        Services.Bind<IGreatHallProvider>().ToInstance(GreatHall);
        Services.Bind<ILoadingScreenArt>().ToInstance(Sky);
        BindTravel(Services);
        Services.BindEach<Navigator, NameRefusals, AssetBundleTutorialProvider, TutorialViewModel,
                          TutorialMedia, TutorialService>();
        Tutorial().OnTutorialWantsSubState.Subscribe(nullptr,
                                                     [this](const auto& watcher) { Wanted = watcher; });
    }

    TutorialService& Tutorial() { return Services.Resolve<TutorialService>(); }
    uint32_t Stage() { return std::static_pointer_cast<TutorialStage>(Tutorial().CurrentStage())->Number(); }
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) {
            Time.Advance(0.05f);
            Timers.Tick();
        }
    }
    // Begins the flow at a stage. Each stage is given by its class and its members.
    Promise<> Play(const std::vector<std::pair<const char*, const char*>>& stages, uint32_t at) {
        std::string list;
        for (const auto& [type, members] : stages)
            list += std::string(list.empty() ? "" : ",") + "{" + members +
                    R"(, "MainGameState": 3, "TutorialSerializerTypeAttributeIdentifier": ")" + type + "\"}";
        Bundles.Bundles["Tutorial"] = FakeBundles::Loaded(
            "tutorial",
            {{AssetType::Text, "Flow", "json",
              std::string(R"({"Identifier": ")") + flowId + R"(", "FinalStage": 94, "WonBattleStage": 90,
                                                     "_tutorialStages": [)" +
                  list +
                  R"(], "TutorialSerializerTypeAttributeIdentifier": "0a7841a7-f3b7-4be1-b9eb-e25d41c2e5e7"})"}});
        return Tutorial().StartTutorial(flowId, at);
    }
};

TEST_F(TutorialServiceTest, ShowsAHintOverTheNextStage) {
    Play({{StoryTutorialStage::TypeIdentifier,
           R"("TutorialStage": 1, "IsCheckpoint": true, "DelayTextTime": 0.5, "_defaultNextStage": 2,
              "PagesToShow": [{"Text": "Tap the chest"}],
              "_extraEndingTriggers": [
                {"TutorialSerializerTypeAttributeIdentifier": "ce27b8f1-799d-4846-b747-d559cd9fe0bf",
                 "AmountOfSeconds": 0.1, "NextStage": 2}])"},
          {ChangeStateTutorialStage::TypeIdentifier,
           R"("TutorialStage": 2, "NextLocalGameState": 7, "_defaultNextStage": 3)"},
          {StoryTutorialStage::TypeIdentifier,
           R"("TutorialStage": 3, "PagesToShow": [{"Text": "Well done"}], "_defaultNextStage": 94)"}},
         1);
    EXPECT_EQ(Modules.CurrentState(), GameState::AuthenticationView);
    EXPECT_EQ(Sky.Pictures.size(), 1) << "nothing covers the way";
    Pass(0.2f);
    EXPECT_EQ(Stage(), 2u);
    EXPECT_EQ(Tutorial().WantedSubState(), 7u);
    EXPECT_TRUE(Dialogs.Pages.empty());
    Pass(0.5f);
    EXPECT_THAT(Dialogs.Pages, ElementsAre("Tap the chest"));
    Wanted->Finish(); // nobody has turned the page
    Pass(0.2f);
    EXPECT_THAT(Dialogs.Pages, ElementsAre("Well done"));
    EXPECT_TRUE(Tutorial().IsInTutorial());
    Dialogs.ShowNextCharacterText();
    EXPECT_FALSE(Tutorial().IsInTutorial());
    EXPECT_THAT(Player.Checkpoints, ElementsAre(1u, 94u));
}

TEST_F(TutorialServiceTest, KeepsAHintThatCameBeforeItsStageEnded) {
    Play({{StoryTutorialStage::TypeIdentifier,
           R"("TutorialStage": 1, "DelayTextTime": 0.1, "_defaultNextStage": 2,
              "PagesToShow": [{"Text": "Look around"}],
              "_extraEndingTriggers": [
                {"TutorialSerializerTypeAttributeIdentifier": "ce27b8f1-799d-4846-b747-d559cd9fe0bf",
                 "AmountOfSeconds": 0.2, "NextStage": 2}])"},
          {ChangeStateTutorialStage::TypeIdentifier,
           R"("TutorialStage": 2, "NextLocalGameState": 7, "_defaultNextStage": 94)"}},
         1);
    Pass(0.5f);
    EXPECT_EQ(Stage(), 2u);
    EXPECT_THAT(Dialogs.Pages, ElementsAre("Look around"));
}

// Who declines notifications is sent back to their name, and can choose another one.
TEST_F(TutorialServiceTest, AsksForANameUntilItIsGood) {
    Play(
        {{InputTextDialogTutorialStage::TypeIdentifier,
          R"("TutorialStage": 4, "InputTextDialogMessageKey": "Who", "_stageOnAccept": 93, "_stageOnDecline": 4)"},
         {AskForPermissionTutorialStage::TypeIdentifier,
          R"("TutorialStage": 93, "PermissionToAskFor": 1, "_stageOnAccept": 94, "_stageOnDecline": 4)"}},
        4);
    const auto enter = [this](const char* name) {
        const Promise<std::string> entered = std::exchange(Dialogs.Entered, Promise<std::string>());
        entered.Resolve(name);
    };
    enter("Ada");
    Player.Renamed.Reject(Error("offline"));
    EXPECT_EQ(Dialogs.LastMessage, "Something went wrong.\n Please try again.");
    std::exchange(Dialogs.Decided, Promise<bool>()).Resolve(true);
    EXPECT_EQ(Dialogs.LastMessage, "Who");
    enter("Moss");
    Player.MaySendNotifications = false;
    Player.Renamed.Resolve();
    EXPECT_EQ(Stage(), 4u);
    enter("Mossy");
    Player.MaySendNotifications = true;
    Player.Renamed.Resolve();
    EXPECT_THAT(Player.Names, ElementsAre("Ada", "Moss", "Mossy"));
    EXPECT_FALSE(Tutorial().IsInTutorial());
}

TEST_F(TutorialServiceTest, LetsThosePassWhoWouldPayForAnotherName) {
    Play(
        {{InputTextDialogTutorialStage::TypeIdentifier,
          R"("TutorialStage": 4, "InputTextDialogMessageKey": "Who", "_stageOnAccept": 94, "_stageOnDecline": 4)"}},
        4);
    Dialogs.Entered.Resolve("Ada");
    Player.Renamed.Reject(ApiResponseException(ErrorTypeEnum::InsufficientResourcesForNameChangeException));
    EXPECT_FALSE(Tutorial().IsInTutorial());
}

TEST_F(TutorialServiceTest, LetsThosePassWhoseGreatHallGrowsOnTheWay) {
    for (const uint32_t level : {1, 2}) {
        Play({{ChangeStateTutorialStage::TypeIdentifier, R"("TutorialStage": 1, "_defaultNextStage": 2)"},
              {ChangeStateTutorialStage::TypeIdentifier,
               R"("TutorialStage": 2, "IsCheckpoint": true, "_defaultNextStage": 90)"},
              {ChangeStateTutorialStage::TypeIdentifier, R"("TutorialStage": 90, "_defaultNextStage": 91)"},
              {ChangeStateTutorialStage::TypeIdentifier, R"("TutorialStage": 91, "_defaultNextStage": 94)"}},
             1);
        GreatHall.Level = level;
        Wanted->Finish();
        Pass(0.1f);
        EXPECT_EQ(Stage(), level < 2 ? 2u : 91u);
    }
}

TEST_F(TutorialServiceTest, ShowsNoPictureThatComesTooLate) {
    const Promise<> started = Play(
        {{TextWithBackgroundTutorialStage::TypeIdentifier,
          R"("TutorialStage": 1, "BackgroundImage": {"ImageName": "Sheet.001_tree"}, "CenterText": "Wait",
              "EndingTriggers": [
                {"TutorialSerializerTypeAttributeIdentifier": "ce27b8f1-799d-4846-b747-d559cd9fe0bf",
                 "AmountOfSeconds": 0.1, "NextStage": 2}])"},
         {ChangeStateTutorialStage::TypeIdentifier, R"("TutorialStage": 2, "_defaultNextStage": 94)"}},
        7);
    EXPECT_TRUE(started.IsRejected()); // there is no such stage
    const IAssetBundleProvider::BundlePromise late;
    Bundles.Bundles["Tutorial"] = late;
    Tutorial().StartTutorial(flowId, 1);
    auto& overlay = Services.Resolve<TutorialViewModel>();
    EXPECT_TRUE(overlay.GetIsActive());
    EXPECT_EQ(ViewFaults(overlay), "");
    Pass(0.2f);
    late.Resolve(
        std::make_shared<Bundle>(Bundle{"tutorial", {{AssetType::Sprite, "Sheet.001_tree", "png", ""}}}));
    EXPECT_FALSE(overlay.GetIsActive());
}

} // namespace
} // namespace Palvo
