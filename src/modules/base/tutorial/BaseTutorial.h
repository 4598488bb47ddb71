#pragma once

#include "core/Container.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/TutorialSteps.h"
#include "ui/MainCanvases.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelBuildingTypeEnum : int32_t;
}

namespace Palvo {

class AlertIconViewModel;
class BaseHudViewModel;
class BaseViewCamera;
class BuildMenuViewModel;
class EditBuildingViewModel;
class EditCancelConfirmViewModel;
class IBaseBuildingController;
class IBaseViewer;
class IEditingBase;
class ISpeedUpService;
class ITutorialService;
class ResourceBarsViewModel;
class TutorialLights;
class TutorialTasks;
enum class BuildMenuTab;

// What tutorials show in the base view, and point at.
struct BaseTutorialScreen {
    BaseViewStateSignal& Signal;
    PromiseTimerRunner& Timers;
    IDialogService& Dialogs;
    ITutorialService& Tutorial;
    TutorialLights& Lights;
    MainUIViewModel& Main;
    BaseHudViewModel& Hud;
    ResourceBarsViewModel& Resources;
    BuildMenuViewModel& BuildMenu;
    EditBuildingViewModel& Panel;
    EditCancelConfirmViewModel& Confirm;
    IBaseViewer& BaseViewer;
    Lazy<IEditingBase> Editing;
    Lazy<ISpeedUpService> SpeedUps;
    BaseViewCamera& Camera;
    TutorialTasks& Tasks;
};

// Some of the steps that tutorials take in the base view. A step says what to show, what to light, what to
// wait for, and what it needs the player to do.
class BaseTutorial : public TutorialSteps<BaseViewState> {
public:
    void Leave() override;

protected:
    using Step = BaseViewState;
    using Type = ParcelBuildingTypeEnum;

    explicit BaseTutorial(BaseTutorialScreen& screen);

    // Shows
    void ShowOnly(const QList<ViewModel*>& views) { _screen.Main.SetActiveViews(views); }
    void ShowOnlyButton(const char* button); // of the hud, by its name there
    void ShowButton(const char* button);
    void ShowOnlySelection(); // the selected building and what the player owns
    // ... or the button that finishes a construction for runes.
    void OfferRunes(Type type);
    Promise<> FinishForRunes(Type type); // it is the only one until then
    void PointAtBuild();                 // the only button then

    // Lights
    void Light(AlertIconViewModel& icon);
    void PutOut(AlertIconViewModel& icon);
    void PutOutHud();
    void ResetTutorialArrows();

    // The build menu, in which only buildings of one kind can be had.
    void OfferOnly(Type type);
    void Offer(Type type, BuildMenuTab tab);   // and rests
    void RequireToBuild(Step step, Type type); // the first of its kind
    void RequireToWaitFor(Step step, Type type);
    void RequireToFinish(Step step, Type type);
    // A step that ends when the player opens the build menu, which stays on show.
    void AddInvitation(Step step, Action enter);
    // A step that ends once the server has placed what the player builds, or has refused it for good.
    void AddPlacing(Step step, Step rest);

    IBaseBuildingController* Find(Type type) const; // the first of its kind
    bool IsBuilt(Type type) const;                  // at least one
    bool IsUnderWay(Type type) const;               // none is done yet

    // Rests once something is true.
    void RestWhen(std::function<bool()> condition, Step rest);
    // Offers something that the server may refuse. As long as it is neither done nor on offer, nor under way,
    // it is offered anew: nothing else leads on.
    Promise<> OfferUntil(std::function<bool()> isDone, std::function<bool()> isOnOffer,
                         std::function<Promise<>()> offer);
    void Skip(const std::string& reason); // rests, and has the next standby passed over

    BaseTutorialScreen& _screen;
    Scope _visit; // to the base
};

} // namespace Palvo
