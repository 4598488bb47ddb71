#pragma once

#include "modules/map/IMapScreen.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

class BundleTrial;
class EmpireButtonViewModel;
class IEmpireService;
class IGreatHallProvider;
class ILoadingScreenService;
class IMapper;
class INewFeaturePopupProvider;
class LandClaimViewModel;
class LoadingScreenViewModel;
class MapCamera;
class Travel;
struct MapEntryIntentSignal;
struct UserProfileEntryIntentSignal;

// Leads through the screens of the map. Whoever opens the map says by a MapEntryIntentSignal with which one.
class MappingStateMachine final : public ModuleMachine<MappingState> {
public:
    struct Needs {
        Parts& Module;
        MappingStateSignal& MappingSignal;
        MapEntryIntentSignal& MapEntryIntent;
        UserProfileEntryIntentSignal& ProfileTab;
        Palvo::Travel& Travel;
        IMapper& Map;
        MapCamera& Camera;
        ITutorialService& Tutorial;
        LandClaimViewModel& LandClaim;
        INewFeaturePopupProvider& NewFeatures;
        ILoadingScreenService& Loading;
        LoadingScreenViewModel& LoadingScreen;
        IEmpireService& Empires;
        IGreatHallProvider& GreatHall;
        EmpireButtonViewModel& EmpireButton;
        BundleTrial& Bundles;
        PromiseTimerRunner& Timers;
    };
    explicit MappingStateMachine(const Needs& needs);

    void OpenWantedScreen() override;

private:
    void OnEntered() override;
    void OnLeft() override { FinishTutorialStep(); } // nobody waits for a player who has left
    void ShowEmpiresButton();

    const Needs _needs;
    MapEntryIntentEnum _mapEntryIntent{};
};

} // namespace Palvo
