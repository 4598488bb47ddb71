#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"

namespace Palvo {

// Two empires try to destroy each other's strongholds.
class StrongholdWarEventViewModel final : public EventsListEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Description)
    COMPUTED(bool, ShowTimer)
    COMPUTED(QString, TimerText) // what the time counts down to
    COMPUTED(double, SecondsLeft)
public:
    StrongholdWarEventViewModel(const Ref<EventItem>& event, const Needs& needs);

    Q_INVOKABLE void OnLearnMoreButtonPressed();

private:
    QString _startsIn = "STARTS IN:", _endsIn = "ENDS IN:";
};

} // namespace Palvo
