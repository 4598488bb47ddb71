#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;

// Lies over the great hall's page and tells why no citizen can be claimed, or what an ad has brought. The
// page keeps its figures current.
class GreatHallAlertViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, NeedsHouse, false) // there is no room for another citizen
    OWN_PROPERTY(bool, JustWatchedAd, false)
    COMPUTED(bool, CantGenerateCitizens)
    COMPUTED(bool, GeneratingCitizen)
    QUIET_PROPERTY(QString, TimeUntilNextCitizenText)
    QUIET_PROPERTY(QString, TaxBoostTimeLeftText)
public:
    explicit GreatHallAlertViewModel(BaseViewStateSignal& baseViewStateSignal)
        : _baseViewStateSignal(baseViewStateSignal) {}

    Q_INVOKABLE void OnOkButtonPressed();

private:
    void Announce(const char* name);

    BaseViewStateSignal& _baseViewStateSignal;
};

} // namespace Palvo
