#pragma once

#include "core/Color.h"
#include "core/Ref.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialStage.h"
#include "screens/permissions/IPermissionService.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <string>
#include <variant>
#include <vector>

// The stages of a tutorial as its document holds them. All fields are called as they are there; each class
// has an identifier, by which the document names it.
namespace Palvo {

ENUMERATION(AssetBundleType, Tutorial = 0, UI = 1, Sounds = 2)

struct TutorialImage {
    AssetBundleType AssetBundleToUse{};
    std::string ImageName; // or a colour, #ffffff
};

struct TutorialSound {
    AssetBundleType AssetBundleToUse{};
    std::string SoundName;
    float Delay = 0;         // before it plays, once it is there
    float StartingPoint = 0; // within it
};

// What ends a stage. Each names the stage that follows.

struct WaitForStageFinishedStageTrigger {
    static constexpr const char* TypeIdentifier = "1a7484ac-7420-4eef-8716-7de44e070cec";
    uint32_t NextStage = 0;
};
struct WaitForTimeStageTrigger {
    static constexpr const char* TypeIdentifier = "ce27b8f1-799d-4846-b747-d559cd9fe0bf";
    float AmountOfSeconds = 0;
    uint32_t NextStage = 0;
};
struct HasTenTroopsStageTrigger {
    static constexpr const char* TypeIdentifier = "55eb695a-33ff-4864-8716-c60b3bbad9e5";
    uint32_t _isTrueNextStage = 0;
    uint32_t _isFalseNextStage = 0;
};
using StageTrigger =
    std::variant<WaitForStageFinishedStageTrigger, WaitForTimeStageTrigger, HasTenTroopsStageTrigger>;

// Characters speak. The stage ends when the player has read the last page, or by one of the extra triggers.
struct StoryBackgroundPage {
    std::optional<TutorialImage> BackgroundImage;
    std::optional<TutorialSound> SoundEffectToPlay;
    std::optional<TutorialSound> MusicToPlay;
};
struct StoryTextPage {
    std::optional<float> Position;
    std::optional<bool> LeftCharacterActive;
    std::optional<CharacterPortraitEnum> LeftCharacterPortrait;
    std::optional<bool> RightCharacterActive;
    std::optional<CharacterPortraitEnum> RightCharacterPortrait;
    std::optional<bool> RightCharacterSpeaking;
    std::string Text;
    std::optional<bool> FullScreenPress;
    std::optional<TutorialSound> SoundToPlayOnEnter;
    std::optional<TutorialSound> MusicToPlayOnEnter;
    std::string StoryTextPageEventId;
};
struct StoryTutorialStage {
    static constexpr const char* TypeIdentifier = "e59ae522-cca0-44f6-a299-914b9ebd94c2";
    std::optional<StoryBackgroundPage> Background;
    std::vector<StoryTextPage> PagesToShow;
    float DelayTextTime = 0; // before the first page
    uint32_t _defaultNextStage = 0;
    std::vector<StageTrigger> _extraEndingTriggers;
};

// Asks the module for a step of its own, and ends with it.
struct ChangeStateTutorialStage {
    static constexpr const char* TypeIdentifier = "029b81e4-1c67-45df-a610-00792ff4ce6c";
    uint32_t NextLocalGameState = 0; // a state of the stage's module; the document may give its name
    uint32_t ExpectedNextLocalState = 0;
    std::string UserWarningDialog;
    uint32_t _defaultNextStage = 0;
};

// Questions. Their texts are named by keys.
struct PopupDialogTutorialStage {
    static constexpr const char* TypeIdentifier = "7e90299d-c2f7-4328-9f94-73b23746bbd2";
    std::optional<TutorialImage> Background;
    std::string PopupDialogTitleKey;
    std::string PopupDialogMessageKey;
    std::string PopupDialogAcceptButtonKey;
    std::string PopupDialogDeclineButtonKey;
    uint32_t _stageOnAccept = 0;
    std::optional<uint32_t> _stageOnDecline;
};
struct InputTextDialogTutorialStage { // asks for the player's name
    static constexpr const char* TypeIdentifier = "2fc15e3b-7b80-43d1-9402-939651403e30";
    std::optional<TutorialImage> Background;
    std::string InputTextDialogTitleKey;
    std::string InputTextDialogMessageKey;
    std::string InputTextDialogPlaceholderKey;
    uint32_t _stageOnAccept = 0;
    std::optional<uint32_t> _stageOnDecline;
};
struct AskForPermissionTutorialStage {
    static constexpr const char* TypeIdentifier = "143017ed-2e4c-4286-8829-b423200abc89";
    PermissionType PermissionToAskFor{};
    uint32_t _stageOnAccept = 0;
    uint32_t _stageOnDecline = 0;
};

// A text on a picture, until a trigger ends it.
struct TextWithBackgroundTutorialStage {
    static constexpr const char* TypeIdentifier = "1601bd8e-ec2c-49a7-a346-898214203098";
    std::optional<TutorialImage> BackgroundImage;
    std::string CenterText;
    std::optional<Color> TextColor;
    std::optional<Color> OutlineColor;
    std::vector<StageTrigger> EndingTriggers;
};

// One step of a tutorial: what all kinds have, and its own kind.
class TutorialStage final : public ITutorialStage {
public:
    using Kind = std::variant<StoryTutorialStage, ChangeStateTutorialStage, PopupDialogTutorialStage,
                              InputTextDialogTutorialStage, AskForPermissionTutorialStage,
                              TextWithBackgroundTutorialStage>;
    struct Common {
        uint32_t TutorialStage = 0; // its number
        GameState MainGameState{};
        bool IsCheckpoint = false; // whoever comes back begins here
        std::string StageEventId;  // a milestone for AttributionEvents
    };

    explicit TutorialStage(const nlohmann::json& document);

    uint32_t Number() const { return _common.TutorialStage; }
    bool IsCheckpoint() const { return _common.IsCheckpoint; }
    const std::string& StageEventId() const { return _common.StageEventId; }
    const Kind& Content() const { return _kind; }
    // The first one is what the stage itself ends by, if anything.
    std::vector<StageTrigger> EndingTriggers() const;

    GameState MainGameState() const override { return _common.MainGameState; }
    uint32_t ExpectedNextLocalState() const override;
    std::string UserWarningDialog() const override;

private:
    Common _common;
    Kind _kind;
};

std::vector<uint32_t> NextStagesOf(const StageTrigger& trigger);

} // namespace Palvo
