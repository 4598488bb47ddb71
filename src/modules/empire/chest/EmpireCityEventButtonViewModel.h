#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
}

namespace Palvo {

class EmpireCityStateSignal;
class IAlertIconService;
class IEmpireService;

// Leads from the city to what the empire does together now, if anything.
class EmpireCityEventButtonViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsWar, false) // else it is a chest to be filled
    COMPUTED(bool, ShowButton)
    COMPUTED(bool, IsEventUpcoming)
    COMPUTED(double, SecondsLeft) // until it begins, or ends
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIcon CONSTANT)
public:
    using Icons = Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>;
    EmpireCityEventButtonViewModel(IEmpireService& empires, IAlertIconService& alerts,
                                   EmpireCityStateSignal& state, const Icons& icons);

    AlertIconViewModel* AlertIcon() const { return _alertIcon.get(); }
    Q_INVOKABLE void OnButtonPressed();

private:
    void Show(const Ref<EventDetails>& event);

    IAlertIconService& _alerts;
    EmpireCityStateSignal& _state;
    const Owned<AlertIconViewModel> _alertIcon;
    Ref<EventDetails> _event; // or none
};

} // namespace Palvo
