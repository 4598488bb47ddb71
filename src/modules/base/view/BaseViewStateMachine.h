#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "modules/base/contracts/BaseViewState.h"
#include "screens/IGameModule.h"
#include "screens/TutorialGuide.h"

#include <map>

namespace Palvo {

class BaseTutorial;
class BaseViewCamera;
class BaseViewStateSignal;
class GameStateSignal;
class IAlertIconService;
class IBannerService;
class IBaseProvider;
class IBaseScreen;
class IBaseViewer;
class IBuildMenu;
class IDialogService;
class IEditingBase;
class ILoadingScreenArt;
class ILoadingScreenService;
class ISkinPreviewService;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class ITime;
class ITutorialService;
class MainUIViewModel;
class PromiseTimerRunner;
struct ResetSignal;
struct UserProfileEntryIntentSignal;

// The services that entering and leaving the base view needs.
struct BaseViewServices {
    BaseViewStateSignal& StateSignal;
    GameStateSignal& GameState;
    UserProfileEntryIntentSignal& ProfileTab;
    ResetSignal& Reset;
    IBaseViewer& BaseViewer;
    IBaseProvider& BaseProvider;
    BaseViewCamera& Camera;
    ILoadingScreenService& Loading;
    ILoadingScreenArt& LoadingArt;
    IAlertIconService& AlertIcons;
    IBannerService& Banners;
    ISoundProvider& Sounds;
    ISoundService& SoundService;
    IDialogService& Dialogs;
    ITextProvider& Texts;
    ITutorialService& Tutorial;
    ISkinPreviewService& SkinPreview;
    Lazy<IBuildMenu> BuildMenu;
    Lazy<IEditingBase> EditingBase;
    Every<BaseTutorial> Tutorials;
    PromiseTimerRunner& Timers;
    ITime& Time;
    MainUIViewModel& Main;
};

// Leads through the screens of the base view, from the loading of the base until it is left.
class BaseViewStateMachine final : public Component, public IStateMachineBase {
public:
    BaseViewStateMachine(BaseViewServices& services, Every<IBaseScreen> screens,
                         SharedScreens& sharedScreens);

    void SetToInit() override;
    void SetToNone() override;
    void OpenWantedScreen() override;

    BaseViewState CurrentState() const { return _machine.CurrentState(); }
    BaseViewState LastState() const { return _machine.LastState(); }
    void ChangeState(BaseViewState state);

protected:
    void OnDestroy() override;
    void Update() override { _machine.Update(); }

private:
    void Init_Enter();
    void Init_Exit();
    void None_Enter();
    void EndVisit();
    void ShowWhereItLeads();
    void OnInitSucceeded();
    void OnInitFailed(const std::exception_ptr& error);
    void EnterOwnBase();
    void EnterForeignBase();
    void FireFirstScreen();
    void PlayMusic(bool isOwnBase);

    BaseViewServices& _services;
    ScreenMachine<BaseViewState, IBaseScreen> _machine;
    TutorialGuide<BaseViewState, IBaseScreen> _guide;
    Scope _visit; // what waits for one visit ends with it
};

} // namespace Palvo
