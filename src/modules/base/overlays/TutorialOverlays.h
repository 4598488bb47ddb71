#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

// The hand that shows new players what to tap.
class BaseviewHandGestureViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, ShouldPointAtAxeman, false) // in the list of recruits
    TRIGGER(NonBlockingMenuExitTrigger)        // the hand leaves
};

// Dark bars above and below, as in a film.
class LetterboxViewModel final : public ViewModel {
    Q_OBJECT
};

} // namespace Palvo
