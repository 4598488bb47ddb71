#pragma once

#include "core/Owner.h"

namespace Palvo {

class DialogServiceUIViewModel;
class PromiseTimerRunner;
struct DisplayNextAlertSignal;

// Lets the next alert show once the one that closes has played its exit.
class AlertViewController final : private Owner {
public:
    AlertViewController(DialogServiceUIViewModel& dialogs, DisplayNextAlertSignal& displayNextAlertSignal,
                        PromiseTimerRunner& timers);

private:
    void OnAlertExits();

    DialogServiceUIViewModel& _dialogs;
    DisplayNextAlertSignal& _displayNextAlertSignal;
    PromiseTimerRunner& _timers;
};

} // namespace Palvo
