#pragma once

#include "core/DateTime.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

// When the next citizen moves in, on the page of a house.
class CitizenTimerViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowCitizenTimerTab, false)
    QUIET_PROPERTY(int, CitizenCapacity, 0)
    COMPUTED(QString, TimerString)
public:
    // Never, if there is no room for another.
    void SetNextAvailableTime(DateTime value);

private:
    DateTime _nextAvailableTime;
};

} // namespace Palvo
