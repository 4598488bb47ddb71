#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

// The hand that shows new players how to turn the map.
class HandGestureViewModel final : public ViewModel {
    Q_OBJECT
    TRIGGER(SwipeEnterTrigger)
    TRIGGER(SwipeExitTrigger)
};

} // namespace Palvo
