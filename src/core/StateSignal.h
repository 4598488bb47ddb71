#pragma once

#include "core/Signal.h"

#include <memory>

namespace Palvo {

// Where the player was at a moment: on one visit to one screen. Whoever leads them on after a wait remembers
// where they pressed, and lets them be if they have left it:
//
//     _inbox.LoadBaseFromInbox(id).Then(this, [this, here = _navigator.Here()](const Ref<BaseInfo>& base) {
//         if (!here.IsLeft()) _travel.ToBase(base);
//     });
class PlayerPlace {
public:
    PlayerPlace() = default; // nowhere: it is left
    explicit PlayerPlace(const std::shared_ptr<const int>& visit) : _visit(visit) {}
    bool IsLeft() const { return _visit.expired(); }

private:
    std::weak_ptr<const int> _visit;
};

// Asks a module, or the game, for another of its states, and remembers the last one that was asked for:
// CurrentState holds it before any other listener runs, also when the change is then refused. It is None
// while the player is in another module.
//
//     class MappingStateSignal : public StateSignal<MappingState> {};
template <class State> class StateSignal : public Signal<State> {
public:
    StateSignal() {
        this->Subscribe(nullptr, [this](State state) { SetCurrentState(state); });
    }
    State CurrentState() const { return _currentState; }
    void SetCurrentState(State state) {
        if (std::exchange(_currentState, state) != state) LeaveHere();
    }

    PlayerPlace Here() const { return PlayerPlace(_visit); }
    void LeaveHere() { _visit = std::make_shared<int>(); }
    // For what comes late: a player who has gone on meanwhile stays where they are, also on another visit to
    // the same screen.
    void FireFrom(const PlayerPlace& left, State next) {
        if (!left.IsLeft()) this->Fire(next);
    }
    // For what belongs to a screen, whichever visit to it this is.
    void FireIfOn(State screen, State next) {
        if (_currentState == screen) this->Fire(next);
    }

private:
    State _currentState = State::Init;
    std::shared_ptr<const int> _visit = std::make_shared<int>();
};

} // namespace Palvo
