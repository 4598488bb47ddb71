#pragma once

#include "core/Owner.h"

namespace Palvo {

class BaseViewStateSignal;
class ILoadingScreenService;
class ISettings;
class ITutorialService;
class NotificationPopupMainViewModel;
class PromiseTimerRunner;

// Asks for a rating when its time has come and the player is at home.
class RatePrompt final : private Owner {
public:
    struct Needs {
        BaseViewStateSignal& BaseState;
        ISettings& Settings;
        ITutorialService& Tutorial;
        ILoadingScreenService& Loading;
        NotificationPopupMainViewModel& Popups;
        PromiseTimerRunner& Timers;
    };
    explicit RatePrompt(const Needs& needs);

private:
    void Ask();

    Needs _needs;
    Scope _arrival;
};

} // namespace Palvo
