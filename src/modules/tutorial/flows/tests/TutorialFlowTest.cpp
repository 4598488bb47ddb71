#include "modules/tutorial/flows/TutorialFlow.h"
#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"
#include "modules/tutorial/flows/FlowFaults.h"

#include <gmock/gmock.h>

namespace Palvo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string Typed(const char* identifier, const std::string& members) {
    return "{" + members + R"(, "TutorialSerializerTypeAttributeIdentifier": ")" + identifier + "\"}";
}

std::string Step(int number, int next, const std::string& members = R"("NextLocalGameState": 26)") {
    return Typed(ChangeStateTutorialStage::TypeIdentifier,
                 R"("MainGameState": 2, "TutorialStage": )" + std::to_string(number) +
                     R"(, "_defaultNextStage": )" + std::to_string(next) + ", " + members);
}

std::string Timed(int next) {
    return Typed(WaitForTimeStageTrigger::TypeIdentifier, R"("NextStage": )" + std::to_string(next));
}

std::string Text(int number, const std::string& triggers) {
    return Typed(TextWithBackgroundTutorialStage::TypeIdentifier,
                 R"("MainGameState": 2, "TutorialStage": )" + std::to_string(number) +
                     R"(, "EndingTriggers": [)" + triggers + "]");
}

std::string Flow(const std::string& stages) {
    return Typed("0a7841a7-f3b7-4be1-b9eb-e25d41c2e5e7",
                 R"("Identifier": "7C0A4E1D52B64D0F9D7E3B1F60A8C294", "finalstage": 94, "WonBattleStage": 9,
                    "_tutorialStages": [)" +
                     stages + "]");
}

std::string Refusal(const std::string& document) {
    try {
        const TutorialFlow flow(document);
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

TEST(TutorialFlowTest, KnowsWhereThePlayerIs) {
    TutorialFlow flow(Flow(Step(5, 9) + "," + Step(2, 5, R"("NextLocalGameState": "TutorialStandby",
        "ExpectedNextLocalState": "BuildMenu", "UserWarningDialog": "Build!")") +
                           "," + Step(9, 94)));
    EXPECT_EQ(flow.Identifier(), "7c0a4e1d-52b6-4d0f-9d7e-3b1f60a8c294");
    EXPECT_EQ(flow.FinalStage(), 94u);
    EXPECT_EQ(flow.Current()->Number(), 2u); // the lowest
    EXPECT_EQ(flow.Current()->ExpectedNextLocalState(), uint32_t(BaseViewState::BuildMenu));
    EXPECT_EQ(flow.Current()->UserWarningDialog(), "Build!");
    EXPECT_FALSE(flow.SetStage(7));
    EXPECT_FALSE(flow.IsCurrentBeforeStageId(2));
    EXPECT_TRUE(flow.IsCurrentBeforeStageId(9));
    EXPECT_TRUE(flow.SetStage(9));
    EXPECT_FALSE(flow.IsCurrentBeforeStageId(9));
    EXPECT_FALSE(flow.IsCurrentBeforeStageId(5));
}

TEST(TutorialFlowTest, EndsQuestionsTheWayThatTheyAreAnswered) {
    const auto ways = [](const std::string& decline) {
        const TutorialFlow flow(
            Flow(Typed(PopupDialogTutorialStage::TypeIdentifier,
                       R"("TutorialStage": 1, "_stageOnAccept": 94, "_stageOnDecline": )" + decline)));
        return flow.Current()->EndingTriggers().size();
    };
    EXPECT_EQ(ways("null"), 1u);
    EXPECT_EQ(ways("0"), 2u);
}

TEST(TutorialFlowTest, RefusesWhatNobodyCouldPlay) {
    EXPECT_EQ(Refusal(Flow(Step(1, 94))), "");
    const std::string whole = Flow(Step(1, 94));
    EXPECT_THAT(Refusal(whole.substr(0, whole.size() / 2)), HasSubstr("parse error"));
    EXPECT_EQ(Refusal(Flow("")), "It has no stages");
    EXPECT_THAT(Refusal(Flow(Typed("029B81E4-1C67-45DF-A610-00792FF4CE6C", R"("TutorialStage": 1)"))),
                HasSubstr("no class 029B"));
    EXPECT_THAT(Refusal(Flow(R"({"TutorialStage": 1})")),
                HasSubstr("TutorialSerializerTypeAttributeIdentifier"));
    EXPECT_THAT(Refusal(Flow(Step(1, 94, R"("NextLocalGameState": "Dancing")"))),
                HasSubstr("no state of BaseView"));
    // Round and round, with a way out and without.
    EXPECT_THAT(Refusal(Flow(Text(1, Timed(2)) + "," + Text(2, Timed(1) + "," + Timed(94)))),
                HasSubstr("without waiting for anybody"));
    EXPECT_THAT(Refusal(Flow(Step(1, 2) + "," + Step(2, 1))), HasSubstr("never leads to the end"));
}

TEST(TutorialFlowTest, TellsWhatTheContentLacks) {
    const Bundle sounds{"sounds", {{AssetType::Sound, "Drum", "ogg", ""}}};
    const TutorialFlow flow(
        Flow(Step(1, 3, R"("NextLocalGameState": 999)") + "," + Step(2, 94) + "," +
             Typed(StoryTutorialStage::TypeIdentifier,
                   R"("MainGameState": "MappingView", "TutorialStage": 4, "_defaultNextStage": 94,
                 "Background": {"BackgroundImage": {"ImageName": "Tutorial.001_night"}},
                 "PagesToShow": [{"SoundToPlayOnEnter": {"AssetBundleToUse": "Sounds", "SoundName": "Drum"}},
                                 {"MusicToPlayOnEnter": {"AssetBundleToUse": 2, "SoundName": "Flute"}}])")));
    EXPECT_THAT(FaultsOf(flow, {"tutorial", {}}, sounds),
                ElementsAre("Stage 1 lacks the stage 3 that follows", "Stage 1 lacks the state 999",
                            "Stage 4 lacks the picture Tutorial.001_night", "Stage 4 lacks the sound Flute"));
}

struct TutorialBundle : IAssetBundleProvider {
    BundlePromise Answer;
    int Requests = 0;
    BundlePromise Tutorial() override { return ++Requests, Answer; }
    BundlePromise Mapping() override { return {}; }
    BundlePromise Models() override { return {}; }
    BundlePromise Sounds() override { return {}; }
    BundlePromise Text() override { return {}; }
    BundlePromise Interstitials() override { return {}; }
    Promise<std::string> GetTextAssetBundleName() override { return {}; }
    Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() override { return {}; }
};

TEST(TutorialFlowTest, GivesEverybodyTheSameFlow) {
    TutorialBundle bundles;
    AssetBundleTutorialProvider provider(bundles);
    const std::string identifier = "7c0a4e1d-52b6-4d0f-9d7e-3b1f60a8c294";
    const auto first = provider.FindFlow(identifier), second = provider.FindFlow(identifier);
    bundles.Answer.Resolve(
        std::make_shared<const Bundle>(Bundle{"tutorial",
                                              {{AssetType::Text, "AssetBundleVersion", "json", "{}"},
                                               {AssetType::Text, "Damaged", "json", "{"},
                                               {AssetType::Text, "First", "json", Flow(Step(1, 94))},
                                               {AssetType::Text, "SameAgain", "json", Flow(Step(2, 94))}}}));
    ASSERT_TRUE(first.IsResolved());
    EXPECT_EQ(first.Value(), second.Value());
    EXPECT_EQ(first.Value()->Current()->Number(), 1u);
    EXPECT_EQ(bundles.Requests, 1);
    EXPECT_TRUE(provider.FindFlow("another").IsRejected());
}

} // namespace
} // namespace Palvo
