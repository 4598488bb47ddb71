#pragma once

#include "core/Lifecycle.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class ITime;

// A countdown in whole seconds over the base.
class TimerViewModel final : public ViewModel, public ITickable {
    Q_OBJECT
    OWN_PROPERTY(int, Timeleft, 123)
    COMPUTED(bool, TimerVisible)
public:
    explicit TimerViewModel(ITime& time) : _time(time) {}
    void Tick() override;

private:
    ITime& _time;
    float _elapsed = 0;
};

} // namespace Palvo
