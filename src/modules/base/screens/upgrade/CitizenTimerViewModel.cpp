#include "modules/base/screens/upgrade/CitizenTimerViewModel.h"

#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"

namespace Palvo {

void CitizenTimerViewModel::SetNextAvailableTime(DateTime value) {
    if (_nextAvailableTime == value) return;
    _nextAvailableTime = value;
    OnPropertyChanged("TimerString");
}

QString CitizenTimerViewModel::GetTimerString() const {
    if (_nextAvailableTime == DateTime::MaxValue()) return "CITIZEN MAX CAPACITY";
    const TimeSpan left = _nextAvailableTime - PalvoTime::UtcNow();
    return left < TimeSpan::Zero() ? "AVAILABLE NOW"
                                   : QString::fromStdString(TimeSpanExtensions::ToFriendlyString(left));
}

} // namespace Palvo

#include "moc_CitizenTimerViewModel.cpp"
