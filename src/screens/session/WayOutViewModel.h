#pragma once

#include "core/Lifecycle.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class ErrorNotices;
class GameStateSignal;
class ILoadingScreenService;
class ITime;
class ITutorialService;
class InternetConnectivityViewModel;
class Navigator;
class Travel;
struct PlannedResetSignal;

// Lets out whoever has heard nothing of the server for 15 s and can do nothing else: behind the loading
// screen, or on a page that says so by Navigator::KeepUntil. The device's back button leads out then, and one
// on the screen for phones without it. What was asked for goes on, and brings what it brings.
class WayOutViewModel final : public ViewModel, public ITickable {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsOpen, false)
    // Neither a tutorial nor the start of the game has another place to go to.
    QUIET_PROPERTY(bool, BeginsAnew, false)
public:
    struct Needs {
        GameStateSignal& GameState;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
        ILoadingScreenService& Loading;
        InternetConnectivityViewModel& Connection;
        ITutorialService& Tutorial;
        PlannedResetSignal& Reset;
        ErrorNotices& Notices;
        ITime& Time;
    };
    explicit WayOutViewModel(const Needs& needs);

    void Tick() override;
    Q_INVOKABLE void OnPressed();

private:
    bool IsPlayerKept() const;
    bool IsLoading() const;
    bool IsCovered() const;
    void LeavePage();

    const Needs _needs;
    float _seconds = 0; // for which the player has been kept, and nothing has come
};

} // namespace Palvo
