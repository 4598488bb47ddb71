#pragma once

#include "core/DateTime.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

// How far a construction is. Time that was taken off counts as time that has passed.
class SpeedUpTimerMeterSubViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(float, PercentageComplete) // from 0 to 1
    COMPUTED(QString, TimeLeftText)
    COMPUTED(bool, WaitingForTime)
public:
    // The other date is when it would have ended without any speed-up.
    void Setup(const Poco::ParcelBuilding& parcelBuilding, DateTime originalAvailableAt);
    void UpdateFinishTime(DateTime finishTime);

private:
    DateTime _startTime;
    DateTime _originalAvailableAt;
    DateTime _finishTime = DateTime::MaxValue(); // not known
};

} // namespace Palvo
