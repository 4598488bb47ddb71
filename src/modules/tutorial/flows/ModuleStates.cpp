/*
 * Maps a module to the table of its own states, by which stages are checked and state names turned
 * into numbers.
 */
#include "modules/tutorial/flows/ModuleStates.h"

#include "modules/base/contracts/BaseViewState.h"
#include "modules/dealer/CardDealerState.h"
#include "modules/empire/EmpireCityState.h"
#include "modules/map/MappingState.h"
#include "modules/startup/Authentication.h"

namespace Palvo {

const EnumerationTable* StatesOf(GameState module) {
    switch (module) {
    case GameState::AuthenticationView:
        return &TableOf<AuthenticationState>();
    case GameState::MappingView:
        return &TableOf<MappingState>();
    case GameState::BaseView:
        return &TableOf<BaseViewState>();
    case GameState::CardDealerView:
        return &TableOf<CardDealerState>();
    case GameState::EmpireCityView:
        return &TableOf<EmpireCityState>();
    // Both a module without a table and an unknown value end here, so callers must test for null
    // before they search.
    default:
        return nullptr;
    }
}

} // namespace Palvo
