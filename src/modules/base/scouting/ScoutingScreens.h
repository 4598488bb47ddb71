/*
 * Declares the two screens that the base view enters while an opponent is sought and presented,
 * and the call that binds them. Both share one scout button with its running search, so each must
 * leave that search in a state the other can take over. The screens hold references and own
 * nothing.
 */
#pragma once

#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class Container;
class MainUIViewModel;
class MatchmakingInterstitialViewModel;
class MatchmakingOpponentViewModel;
class ScoutButtonViewModel;

// An opponent was found: the globe shows where, and a card who it is.
class FoundOpponentScreen final : public IBaseScreen {
public:
    FoundOpponentScreen(MainUIViewModel& main, MatchmakingOpponentViewModel& opponent,
                        ScoutButtonViewModel& scoutButton)
        : _main(main), _opponent(opponent), _scoutButton(scoutButton) {}

    BaseViewState State() const override { return BaseViewState::Matchmaking; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    MatchmakingOpponentViewModel& _opponent;
    ScoutButtonViewModel& _scoutButton;
};

// Covers the wait with an interstitial. The scout button stays among its views, as the player may
// act on it here too.
class MatchmakingInterstitialScreen final : public IBaseScreen {
public:
    MatchmakingInterstitialScreen(MainUIViewModel& main, MatchmakingInterstitialViewModel& interstitial,
                                  ScoutButtonViewModel& scoutButton)
        : _main(main), _interstitial(interstitial), _scoutButton(scoutButton) {}

    BaseViewState State() const override { return BaseViewState::MatchmakingInterstitial; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    MatchmakingInterstitialViewModel& _interstitial;
    ScoutButtonViewModel& _scoutButton;
};

// Expects the views that the screens refer to, such as the opponent's card, to be bound elsewhere.
void InstallScouting(Container& container);

} // namespace Palvo
