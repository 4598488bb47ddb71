#pragma once

#include "core/Signal.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

// An ad that runs for a few seconds over everything. The player may leave early, without the reward.
class AdViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive)
    QUIET_PROPERTY(bool, IsWatched)
public:
    static constexpr float Length = 5; // seconds
    Event<> OnClosed;

    void Start();
    Q_INVOKABLE void OnCloseButtonPressed();
};

} // namespace Palvo
