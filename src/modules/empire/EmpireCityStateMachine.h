#pragma once

#include "foundation/contracts/GameState.h"
#include "modules/empire/EmpireCityState.h"
#include "screens/ModuleMachine.h"

namespace Palvo {

// Leads through the screens of the empire's city.
class EmpireCityStateMachine final : public ModuleMachine<EmpireCityState> {
public:
    EmpireCityStateMachine(EmpireCityStateSignal& signal, Parts& parts)
        : ModuleMachine(GameState::EmpireCityView, EmpireCityState::Default, signal, parts) {}
};

} // namespace Palvo
