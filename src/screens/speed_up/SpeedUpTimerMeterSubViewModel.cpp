#include "screens/speed_up/SpeedUpTimerMeterSubViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"

namespace Palvo {

void SpeedUpTimerMeterSubViewModel::Setup(const ParcelBuilding& parcelBuilding,
                                          DateTime originalAvailableAt) {
    _startTime = parcelBuilding.BuildingStartAt;
    _originalAvailableAt = originalAvailableAt;
    UpdateFinishTime(parcelBuilding.BuildingAvailableAt);
}

void SpeedUpTimerMeterSubViewModel::UpdateFinishTime(DateTime finishTime) {
    _finishTime = finishTime;
    for (const char* name : {"PercentageComplete", "TimeLeftText", "WaitingForTime"}) OnPropertyChanged(name);
}

float SpeedUpTimerMeterSubViewModel::GetPercentageComplete() const {
    const double whole = (_originalAvailableAt - _startTime).TotalSeconds();
    const double left = (_finishTime - PalvoTime::UtcNow()).TotalSeconds();
    return whole == 0 ? 0 : float((whole - left) / whole);
}

QString SpeedUpTimerMeterSubViewModel::GetTimeLeftText() const {
    return GetWaitingForTime() ? ". . ."
                               : QString::fromStdString(DateTimeExtensions::ToCountdownText(_finishTime));
}

bool SpeedUpTimerMeterSubViewModel::GetWaitingForTime() const { return _finishTime == DateTime::MaxValue(); }

} // namespace Palvo

#include "moc_SpeedUpTimerMeterSubViewModel.cpp"
