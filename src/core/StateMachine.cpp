#include "core/StateMachine.h"

#include "core/ViewLog.h"

#include <stdexcept>
#include <utility>

namespace Palvo::Detail {

const StateOperations& StateMachineCore::OperationsOf(std::optional<int32_t> state) const {
    static const StateOperations none;
    const auto found = state ? _operations.find(*state) : _operations.end();
    return found == _operations.end() ? none : found->second;
}

void StateMachineCore::Report(std::optional<int32_t> state, bool enters) const {
    const EnumerationTable::Member* member = state ? _states.Find(*state) : nullptr;
    if (!member || member->Name == "None") return;
    const std::string view = _states.TypeName() + " - " + member->Name;
    if (enters)
        ViewLog::EnterView(view);
    else
        ViewLog::ExitView(view);
}

void StateMachineCore::ChangeState(int32_t state, StateTransition transition) {
    if (!_states.Find(state))
        throw std::invalid_argument(_states.TypeName() + " has no state " + std::to_string(state));
    _queued.reset();
    if (Current == state) return;
    const bool isStopped = transition == StateTransition::Overwrite && !_isWithinExit;
    if (_isExiting && !isStopped) {
        _target = state;
        return;
    }
    if (IsInTransition && !isStopped) {
        _queued = state;
        return;
    }
    _transition.Renew();
    IsInTransition = _isExiting = false;
    _target = state;
    if (OperationsOf(Current).Exit.IsRoutine() || OperationsOf(state).Enter.IsRoutine())
        return RunOverFrames(ChangeOverFrames());
    Leave();
    if (OperationsOf(_target).Enter.IsRoutine()) return RunOverFrames(EnterOverFrames()); // the exit chose it
    Arrive();
    OperationsOf(Current).Enter.Run();
}

void StateMachineCore::RunOverFrames(Routine change) {
    IsInTransition = true;
    // An operation that throws is reported; the machine stays usable.
    _frames->Run(&_transition, std::move(change)).Finally(&_transition, [this] {
        IsInTransition = _isExiting = false;
        if (const auto queued = std::exchange(_queued, std::nullopt))
            ChangeState(*queued, StateTransition::Safe);
    });
}

Routine StateMachineCore::ChangeOverFrames() {
    if (OperationsOf(Current).Exit.IsRoutine()) {
        _isExiting = true;
        Report(Current, false);
        co_await OperationsOf(Current).Exit.RunRoutine();
        _isExiting = false;
    } else {
        Leave();
    }
    co_await EnterOverFrames();
}

Routine StateMachineCore::EnterOverFrames() {
    Arrive();
    if (OperationsOf(Current).Enter.IsRoutine()) {
        co_await OperationsOf(Current).Enter.RunRoutine();
    } else {
        OperationsOf(Current).Enter.Run();
    }
}

// A state that asks for another one in its exit chooses where that leads: to leave it once more would not
// end.
void StateMachineCore::Leave() {
    struct Exit {
        StateMachineCore& Of;
        explicit Exit(StateMachineCore& of) : Of(of) { Of._isExiting = Of._isWithinExit = true; }
        ~Exit() { Of._isExiting = Of._isWithinExit = false; }
    } const exit(*this);
    Report(Current, false);
    OperationsOf(Current).Exit.Run();
}

void StateMachineCore::Arrive() {
    Last = std::exchange(Current, _target);
    Report(Current, true);
}

void StateMachineCore::Update() {
    if (const auto& update = OperationsOf(Current).Update) update();
}

} // namespace Palvo::Detail
