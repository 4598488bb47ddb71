#pragma once

#include "ui/MainCanvases.h"

namespace Palvo {

// Keeps the player's taps from everything below it.
class RaycastBlockerViewModel final : public ViewModel {
    Q_OBJECT
};

// The pages before the first tutorial. At most one shows.
class TutorialFirstScreenViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, ShouldShowFirstScreen, false)
    OWN_PROPERTY(bool, ShouldShowSecondScreen, false)
    OWN_PROPERTY(bool, ShouldShowThirdScreen, false)
    OWN_PROPERTY(bool, ShouldShowFourthScreen, false)
public:
    void ShowPage(int page); // from 1 to 4
};

} // namespace Palvo
