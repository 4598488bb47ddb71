#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <QList>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

class BaseViewStateSignal;
class ButtonLock;
class EnemyBaseViewModel;
class IBaseViewer;
class IInterstitialService;
class LoadingScreenViewModel;
class MainUIViewModel;
class MatchmakingCutsceneController;
class MatchmakingInterstitialViewModel;
class MatchmakingOpponentViewModel;
class OpponentSearch;
class PromiseTimerRunner;
class WorldButtonViewModel;
struct BaseInfoSignal;

// In the base of an opponent whom a search has found: asks for the next one. Whoever leaves ends the search.
class ScoutButtonViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(int, ScoutingGoldCost)
    COMPUTED(bool, CanAfford)
    OWN_PROPERTY(bool, CanClickScoutingButton, true)
    QUIET_PROPERTY(bool, ShowButton, true) // hidden while somebody is looked for, and presented
    QUIET_PROPERTY(bool, IsSearching, false)
public:
    struct Needs {
        OpponentSearch& Search;
        MatchmakingCutsceneController& Globe;
        MatchmakingOpponentViewModel& Opponent;
        EnemyBaseViewModel& EnemyBase;
        MatchmakingInterstitialViewModel& Interstitial;
        IInterstitialService& Interstitials;
        WorldButtonViewModel& WorldButton;
        Lazy<IBaseViewer> BaseViewer;
        BaseViewStateSignal& States;
        BaseInfoSignal& BaseInfo;
        MainUIViewModel& Main;
        LoadingScreenViewModel& LoadingScreen;
        Palvo::ButtonLock& ButtonLock;
        PromiseTimerRunner& Timers;
    };
    explicit ScoutButtonViewModel(const Needs& needs);

    void Stop();
    Q_INVOKABLE void OnScoutButtonClicked();
    Q_INVOKABLE void OnBackButtonPressed(); // while somebody is looked for

private:
    void TryMatchmake();
    void ShowInterstitial();
    void Search();
    void OnFailed();
    void Present(const Ref<BaseInfo>& opponent);
    void OpenBase();

    const Needs _needs;
    Scope _search;
    bool _isLocking = false;
    QList<ViewModel*> _hidden; // views that come back if nobody is found
};

} // namespace Palvo
