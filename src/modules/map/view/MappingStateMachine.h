#pragma once

#include "engine/scene/Component.h"
#include "modules/map/IMapScreen.h"
#include "screens/IGameModule.h"
#include "screens/TutorialGuide.h"

namespace Palvo {

class BundleTrial;
class EmpireButtonViewModel;
class IBannerService;
class IEmpireService;
class IGreatHallProvider;
class ILoadingScreenService;
class IMapper;
class INewFeaturePopupProvider;
class ISoundProvider;
class ISoundService;
class LoadingScreenViewModel;
class LandClaimViewModel;
class MapCamera;
class MapTutorial;
class Travel;
enum class MapEntryIntentEnum : int32_t;
struct MapEntryIntentSignal;
struct UserProfileEntryIntentSignal;

// Leads through the screens of the map. Whoever opens the map says by a MapEntryIntentSignal with which one.
class MappingStateMachine final : public Component, public IStateMachineBase {
public:
    struct Needs {
        MappingStateSignal& MappingSignal;
        MapEntryIntentSignal& MapEntryIntent;
        UserProfileEntryIntentSignal& ProfileTab;
        Palvo::Travel& Travel;
        Every<IMapScreen> Screens;
        SharedScreens& Shared;
        IMapper& Map;
        MapCamera& Camera;
        ITutorialService& Tutorial;
        MapTutorial& TutorialSteps;
        LandClaimViewModel& LandClaim;
        IDialogService& Dialogs;
        IBannerService& Banners;
        INewFeaturePopupProvider& NewFeatures;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        ILoadingScreenService& Loading;
        LoadingScreenViewModel& LoadingScreen;
        IEmpireService& Empires;
        IGreatHallProvider& GreatHall;
        EmpireButtonViewModel& EmpireButton;
        BundleTrial& Bundles;
        PromiseTimerRunner& Timers;
    };
    explicit MappingStateMachine(const Needs& needs);

    void SetToInit() override { _machine.StartAt(MappingState::Init); }
    void SetToNone() override { _machine.StartAt(MappingState::None); }
    void OpenWantedScreen() override;

    MappingState CurrentState() const { return _machine.CurrentState(); }
    MappingState LastState() const { return _machine.LastState(); }

protected:
    void Update() override { _machine.Update(); }

private:
    void ChangeState(MappingState state);
    void Init_Enter();
    void None_Enter();
    void PlayMusic();
    void ShowEmpiresButton();

    const Needs _needs;
    ScreenMachine<MappingState, IMapScreen> _machine;
    TutorialGuide<MappingState, IMapScreen> _guide;
    MapEntryIntentEnum _mapEntryIntent{};
    Scope _visit; // what waits for one visit ends with it
};

} // namespace Palvo
