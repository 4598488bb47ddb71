#pragma once

#include "core/Signal.h"

namespace Palvo {

// Asks a module, or the game, for another of its states, and remembers the last one that was asked for:
// CurrentState holds it before any other listener runs, also when the change is then refused. It is None while
// the player is in another module.
//
//     class MappingStateSignal : public StateSignal<MappingState> {};
template <class State> class StateSignal : public Signal<State> {
public:
    StateSignal() {
        this->Subscribe(nullptr, [this](State state) { SetCurrentState(state); });
    }
    State CurrentState() const { return _currentState; }
    void SetCurrentState(State state) { _currentState = state; }
    // For what comes late: whoever has gone on from the first state meanwhile stays where they are.
    void FireFrom(State left, State next) {
        if (_currentState == left) this->Fire(next);
    }

private:
    State _currentState = State::Init;
};

} // namespace Palvo
