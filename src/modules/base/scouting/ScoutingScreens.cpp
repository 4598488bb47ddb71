/*
 * Puts up the views of the two states of a search for an opponent and decides when that search
 * ends. Leaving the found opponent ends it whatever comes next.
 */
#include "modules/base/scouting/ScoutingScreens.h"

#include "core/Container.h"
#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"
#include "modules/base/scouting/ScoutButtonViewModel.h"
#include "screens/matchmaking/MatchmakingOpponentViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void FoundOpponentScreen::Enter(BaseViewState) { _main.SetActiveViews({&_opponent, &_scoutButton}); }
void FoundOpponentScreen::Exit(BaseViewState) { _scoutButton.Stop(); }

void MatchmakingInterstitialScreen::Enter(BaseViewState) {
    // A search hides the button, so it has to be shown again here or nobody could ask for another
    // opponent.
    _scoutButton.SetShowButton(true);
    _main.SetActiveViews({&_interstitial, &_scoutButton});
}
void MatchmakingInterstitialScreen::Exit(BaseViewState next) {
    // Going on to the found opponent is the search succeeding, so it must not be stopped on that
    // way.
    if (next != BaseViewState::Matchmaking) _scoutButton.Stop();
}

void InstallScouting(Container& container) {
    container.BindSelf<ScoutButtonViewModel>();
    container.Bind<MatchmakingInterstitialViewModel, IMatchmakingInterstitial>()
        .To<MatchmakingInterstitialViewModel>();
    container.Bind<IBaseScreen>().To<FoundOpponentScreen>();
    container.Bind<IBaseScreen>().To<MatchmakingInterstitialScreen>();
}

} // namespace Palvo
