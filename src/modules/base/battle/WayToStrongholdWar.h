#pragma once

#include "foundation/contracts/GameState.h"
#include "screens/army/ArmySignals.h"

namespace Palvo {

// Leads from a battle to a screen of the war that it belongs to, in the city of the player's empire.
class WayToStrongholdWar final {
public:
    WayToStrongholdWar(StrongholdWarEntryIntentSignal& war, EmpireCityEntryIntentSignal& city,
                       GameStateSignal& gameState)
        : _war(war), _city(city), _gameState(gameState) {}

    void Go(StrongholdWarEntryIntent screen) {
        _war.Fire(screen);
        _city.Fire(EmpireCityEntryIntentEnum::GoToStrongholdWarEvent);
        _gameState.Fire(GameState::EmpireCityView);
    }

private:
    StrongholdWarEntryIntentSignal& _war;
    EmpireCityEntryIntentSignal& _city;
    GameStateSignal& _gameState;
};

} // namespace Palvo
