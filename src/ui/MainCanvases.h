#pragma once

#include "ui/MainViewModel.h"

// The canvases that all modules share.
namespace Palvo {

class MainUIViewModel final : public MainViewModel {
    Q_OBJECT
};

class NotificationPopupMainViewModel final : public MainViewModel {
    Q_OBJECT
};

} // namespace Palvo
