#pragma once

#include "core/Signal.h"

namespace Palvo {

// Asks a module, or the game, for another of its states, and remembers the last one that was asked for:
// CurrentState holds it before any other listener runs, also when the change is then refused.
//
//     class MappingStateSignal : public StateSignal<MappingState> {};
template <class State> class StateSignal : public Signal<State> {
public:
    StateSignal() {
        this->Subscribe(nullptr, [this](State state) { SetCurrentState(state); });
    }
    State CurrentState() const { return _currentState; }
    void SetCurrentState(State state) { _currentState = state; }

private:
    State _currentState = State::Init;
};

} // namespace Palvo
