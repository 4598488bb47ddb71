#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"

namespace Palvo {

// A chest that the members of each empire fill together.
class EmpireEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Description)
public:
    EmpireEventViewModel(const Ref<EventItem>& event, const Needs& needs);

    Q_INVOKABLE void OnViewPopupButtonPressed() override;
};

} // namespace Palvo
