#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/tutorial/flows/TutorialStage.h"

namespace Palvo {

class AssetBundleTutorialProvider;
class GameStateSignal;
class IArmyProvider;
class IDialogService;
class IGreatHallProvider;
class IPermissionService;
class IPlayerProfile;
class ITextProvider;
class ITutorialInfoService;
class NameRefusals;
class Navigator;
class PromiseTimerRunner;
class Travel;
class TutorialFlow;
class TutorialMedia;
class TutorialViewModel;

// Plays a flow: it starts a stage, waits for the first of its triggers, and goes on to the stage that this
// one names. Nothing that a stage waits for outlives it, except the pages of a hint, which show over the next
// one.
class TutorialService final : public ITutorialService, private Owner {
public:
    struct Needs {
        AssetBundleTutorialProvider& Flows;
        ITutorialInfoService& Info;
        GameStateSignal& GameState;
        Palvo::Travel& Travel;
        TutorialViewModel& Overlay;
        TutorialMedia& Media;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        IPermissionService& Permissions;
        IPlayerProfile& Profile;
        NameRefusals& Refusals;
        Palvo::Navigator& Navigator;
        Lazy<IArmyProvider> Army;
        Lazy<IGreatHallProvider> GreatHall;
        PromiseTimerRunner& Timers;
    };
    explicit TutorialService(const Needs& needs) : _needs(needs) {}

    bool IsInTutorial() override { return _isInTutorial; }
    Ref<ITutorialStage> CurrentStage() override { return _stage; }
    Promise<> StartTutorial(const std::string& tutorialFlowId, uint32_t curTutorialStage) override;
    uint32_t WantedSubState() override { return _wantedSubState; }
    void CallOffHint() override { _pages.Renew(); }

private:
    using Stage = uint32_t;

    void FollowPlayer(GameState before);
    bool IsOutgrown() const;
    void StartStage();
    void Arm(const std::vector<StageTrigger>& triggers);
    void EndStage(Stage next);
    void EndTutorial();
    void SaveCheckpoint(Stage stage);

    void Present(const StoryTutorialStage& story);
    void Present(const ChangeStateTutorialStage& change);
    void Present(const PopupDialogTutorialStage& question);
    void Present(const InputTextDialogTutorialStage& question);
    void Present(const AskForPermissionTutorialStage& question);
    void Present(const TextWithBackgroundTutorialStage& text);

    void TurnAllPages();
    Promise<std::vector<std::string>> TextsOf(const std::vector<std::string>& keys);
    void Rename(const std::string& name, const std::function<void(bool)>& answer);
    // Takes the way of one who declines, or asks again.
    void Decline(const std::optional<uint32_t>& stage);

    const Needs _needs;
    Ref<TutorialFlow> _flow;
    Ref<TutorialStage> _stage;
    bool _isInTutorial = false;
    uint32_t _wantedSubState = 0;
    Scope _visit; // of one stage
    Scope _pages; // of the last story
};

} // namespace Palvo
