#pragma once

#include "ui/ComponentViewModel.h"

namespace Palvo {

class GameStateSignal;
class IInternetConnectivityService;
class IRequestInfoService;
class ITime;
class ITutorialService;
class Navigator;
struct NoInternetConnectionSignal;
struct PlannedResetSignal;

// Looks after the connection every five seconds, and covers the game while there is none. Only a fight goes
// on: it needs the server at its end.
class InternetConnectivityViewModel final : public ComponentViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ScreenIsActive, false)
    QUIET_PROPERTY(bool, ButtonIsActive, false)
public:
    InternetConnectivityViewModel(IInternetConnectivityService& internetConnectivityService, ITime& time,
                                  PlannedResetSignal& resetSignal, GameStateSignal& gameStateSignal,
                                  NoInternetConnectionSignal& noInternetConnectionSignal,
                                  ITutorialService& tutorialService, IRequestInfoService& requestInfoService,
                                  Navigator& navigator);
    void Dismiss();
    Q_INVOKABLE void OnRetryButtonPressed();

protected:
    void Update() override;

private:
    void OnNoInternetConnectionSignal();

    IInternetConnectivityService& _internetConnectivityService;
    ITime& _time;
    PlannedResetSignal& _resetSignal;
    GameStateSignal& _gameStateSignal;
    ITutorialService& _tutorialService;
    IRequestInfoService& _requestInfoService;
    Navigator& _navigator;
    float _timeElapsed = 0;
};

// The sign that the network is slow.
class SlowNetworkWarningViewModel final : public ComponentViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
public:
    explicit SlowNetworkWarningViewModel(IInternetConnectivityService& internetConnectivityService);
};

} // namespace Palvo
