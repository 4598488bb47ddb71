#pragma once

#include "modules/base/contracts/BaseViewState.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

class BaseViewCamera;
class BaseViewStateSignal;
class IAlertIconService;
class IBaseProvider;
class IBaseViewer;
class IBattleHandler;
class IBuildMenu;
class IEditingBase;
class ILoadingScreenArt;
class ILoadingScreenService;
class ISkinPreviewService;
class ITextProvider;
class ITime;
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
    IDialogService& Dialogs;
    ITextProvider& Texts;
    ITutorialService& Tutorial;
    ISkinPreviewService& SkinPreview;
    Lazy<IBuildMenu> BuildMenu;
    Lazy<IEditingBase> EditingBase;
    Lazy<IBattleHandler> BattleHandler;
    PromiseTimerRunner& Timers;
    ITime& Time;
};

// Leads through the screens of the base view, from the loading of the base until it is left.
class BaseViewStateMachine final : public ModuleMachine<BaseViewState> {
public:
    BaseViewStateMachine(BaseViewServices& services, Parts& parts);

    void OpenWantedScreen() override;
    bool HoldsSomething() const override;
    bool IsFighting() const override;

private:
    void OnEntered() override;
    void OnOpened() override;
    void OnLeft() override;
    void ShowWhereItLeads();
    void OnInitSucceeded();
    void OnInitFailed(const std::exception_ptr& error);
    void EnterOwnBase();
    void EnterForeignBase();
    void OpenScreenOfOwnBase();

    BaseViewServices& _services;
};

} // namespace Palvo
