#include "modules/base/overlays/TimerViewModel.h"

#include "core/ITime.h"
#include "core/Log.h"

#include <cmath>

namespace Palvo {

void TimerViewModel::SetTimeleft(const int& seconds) {
    _valueTimeleft = seconds;
    OnPropertyChanged("Timeleft");
    OnPropertyChanged("TimerVisible");
}

bool TimerViewModel::GetTimerVisible() const { return GetTimeleft() > 0; }

void TimerViewModel::Tick() {
    try {
        _elapsed += _time.DeltaTime();
        if (_elapsed < 1) return;
        _elapsed = std::fmod(_elapsed, 1.f);
        SetTimeleft(GetTimeleft() - 1);
    } catch (const std::exception& error) {
        Log::Exception(error, "TimerViewModel.Tick()");
    }
}

} // namespace Palvo

#include "moc_TimerViewModel.cpp"
