#pragma once

#include "foundation/contracts/GameState.h"
#include "modules/empire/EmpireCityState.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

class EmpireCityService;
class EmpireDetailsButtonViewModel;
class IChannelEventService;
class IEmpireService;
class IEmpireServiceEntry;
class ILoadingScreenService;
class ITextProvider;
class ImperialBuildingUnlockedHandler;
class Travel;
struct SetEmpireCityServiceEmpireServiceEntrySignal;

// Leads through the screens of the empire's city. It opens for members, and for those who wait to become one;
// everybody else is led to the map.
class EmpireCityStateMachine final : public ModuleMachine<EmpireCityState> {
public:
    struct Needs {
        EmpireCityStateSignal& State;
        Parts& Module;
        EmpireCityService& City;
        EmpireCityEntryIntentSignal& Intent;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetEmpire;
        ImperialBuildingUnlockedHandler& Buildings;
        EmpireDetailsButtonViewModel& DetailsButton;
        IEmpireService& Empires;
        IChannelEventService& Channels;
        ILoadingScreenService& Loading;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        Palvo::Travel& Travel;
    };
    explicit EmpireCityStateMachine(const Needs& needs);

    void OpenWantedScreen() override;

private:
    void OnEntered() override;
    void OnLeft() override;
    void Admit(const Ref<IEmpireServiceEntry>& empire);
    void OpenFor(IEmpireServiceEntry& empire);
    void LeadAway();
    void OnFailed(const std::exception_ptr& error);
    void FinishLoading();

    const Needs _needs;
    EmpireCityEntryIntentEnum _intent{};
    Ref<IEmpireServiceEntry> _admittedBy;
};

} // namespace Palvo
