#pragma once

#include "engine/views/ViewModel.h"

#include <string>
#include <vector>

namespace Palvo {

class IEmpireService;
class IGreatHallProvider;
class ITextProvider;
class MappingStateSignal;
class Travel;

// Explains the war of the strongholds, and leads to what the player needs next to take part.
class StrongholdWarLearnMorePopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, BodyText)
    QUIET_PROPERTY(QString, ButtonText)
public:
    struct Needs {
        MappingStateSignal& Signal;
        Palvo::Travel& Travel;
        IEmpireService& Empires;
        IGreatHallProvider& GreatHall;
        ITextProvider& Texts;
    };
    explicit StrongholdWarLearnMorePopupViewModel(const Needs& needs);

    void OnOpened() { Setup(); }
    void Setup();
    Q_INVOKABLE void OnButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    enum class CallToAction { IsInEmpire, IsNotYetRequiredGHLevel, IsRequiredGHLevelButNotInEmpire };
    void Show();

    const Needs _needs;
    CallToAction _callToAction = CallToAction::IsInEmpire;
    std::vector<std::string> _texts; // of each call a body and a button
    Scope _choice;
};

} // namespace Palvo
