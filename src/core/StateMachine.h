#pragma once

#include "core/Enumeration.h"
#include "core/Frames.h"
#include "core/Owner.h"
#include "core/Routine.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <type_traits>

namespace Palvo {

enum class StateTransition { Safe, Overwrite };

namespace Detail {

// An operation of a state: plain, or a routine.
class StateOperation {
public:
    StateOperation() = default;
    template <class F>
    requires std::is_invocable_v<F&> StateOperation(F operation) {
        if constexpr (std::is_same_v<std::invoke_result_t<F&>, Routine>)
            _routine = std::move(operation);
        else
            _plain = std::move(operation);
    }
    bool IsRoutine() const { return bool(_routine); }
    void Run() const {
        if (_plain) _plain();
    }
    Routine RunRoutine() const { return _routine(); }

private:
    std::function<void()> _plain;
    std::function<Routine()> _routine;
};

struct StateOperations {
    StateOperation Enter;
    StateOperation Exit;
    std::function<void()> Update;
};

class StateMachineCore final : private Owner {
public:
    StateMachineCore(const EnumerationTable& states, Frames* frames) : _states(states), _frames(frames) {}

    void On(int32_t state, StateOperations operations) { _operations[state] = std::move(operations); }
    void ChangeState(int32_t state, StateTransition transition);
    void Update();

    std::optional<int32_t> Current;
    std::optional<int32_t> Last;
    bool IsInTransition = false;

private:
    const StateOperations& OperationsOf(std::optional<int32_t> state) const;
    void Report(std::optional<int32_t> state, bool enters) const;
    void RunOverFrames(Routine change);
    Routine ChangeOverFrames();
    Routine EnterOverFrames();
    void Leave();
    void Arrive();

    const EnumerationTable& _states;
    Frames* _frames;
    std::map<int32_t, StateOperations> _operations;
    Scope _transition;
    bool _isExiting = false;
    bool _isWithinExit = false; // ... in a call, which nothing can stop
    int32_t _target = 0;
    std::optional<int32_t> _queued;
};

} // namespace Detail

// Runs the enter and exit operations of one state after another.
//
//     _machine.On(GameState::BaseView, {.Enter = [this] { BaseView_Enter(); },
//                                       .Exit = [this] { BaseView_Exit(); }});
//     _machine.ChangeState(GameState::BaseView);
//
// A change happens within the call, also one that an enter operation asks for; one that an exit operation
// asks for replaces the target. A change to the current state does nothing. If the exit or the enter is a
// routine, the change spans frames: meanwhile a safe change replaces the target of the exit, or waits for the
// end of the enter, and an overwriting one stops both. The view log hears of each state but None.
template <Enumeration State> class StateMachine {
public:
    using Operations = Detail::StateOperations;

    // Machines without routines need no frame loop.
    explicit StateMachine(Frames* frames = nullptr) : _core(TableOf<State>(), frames) {}

    void On(State state, Operations operations) { _core.On(int32_t(state), std::move(operations)); }
    void ChangeState(State state, StateTransition transition = StateTransition::Safe) {
        _core.ChangeState(int32_t(state), transition);
    }
    void Update() { _core.Update(); }

    // A machine that was never changed is in no state.
    bool HasState() const { return _core.Current.has_value(); }
    State CurrentState() const { return State(_core.Current.value_or(0)); }
    State LastState() const { return State(_core.Last.value_or(0)); } // the state left by the latest change
    bool IsInTransition() const { return _core.IsInTransition; }

private:
    Detail::StateMachineCore _core;
};

} // namespace Palvo
