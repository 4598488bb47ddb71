#include "core/StateMachine.h"

#include "core/ViewLog.h"

#include <stdexcept>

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
    if (_isExiting &&
        !IsInTransition) { // within the call that leaves the state: leaving it again would not end
        _target = state;
        return;
    }
    if (IsInTransition && transition == StateTransition::Safe) {
        if (_isExiting)
            _target = state;
        else
            _queued = state;
        return;
    }
    _transition.Renew();
    IsInTransition = _isExiting = false;
    if (!OperationsOf(Current).Exit.IsRoutine() && !OperationsOf(state).Enter.IsRoutine()) {
        ChangeAtOnce(state);
        return;
    }
    _target = state;
    IsInTransition = true;
    // An operation that throws is reported; the machine stays usable.
    _frames->Run(&_transition, ChangeOverFrames()).Finally(&_transition, [this] {
        IsInTransition = _isExiting = false;
        if (const auto queued = std::exchange(_queued, std::nullopt))
            ChangeState(*queued, StateTransition::Safe);
    });
}

void StateMachineCore::ChangeAtOnce(int32_t state) {
    const std::optional<int32_t> left = Current;
    Report(left, false);
    _target = state;
    _isExiting = true;
    try {
        OperationsOf(left).Exit.Run();
    } catch (...) {
        _isExiting = false;
        throw;
    }
    _isExiting = false;
    Last = left;
    Current = _target;
    Report(Current, true);
    OperationsOf(Current).Enter.Run();
}

Routine StateMachineCore::ChangeOverFrames() {
    _isExiting = true;
    const std::optional<int32_t> left = Current;
    Report(left, false);
    if (OperationsOf(left).Exit.IsRoutine()) {
        co_await OperationsOf(left).Exit.RunRoutine();
    } else {
        OperationsOf(left).Exit.Run();
    }
    _isExiting = false;
    Last = left;
    Current = _target;
    Report(Current, true);
    if (OperationsOf(Current).Enter.IsRoutine()) {
        co_await OperationsOf(Current).Enter.RunRoutine();
    } else {
        OperationsOf(Current).Enter.Run();
    }
}

void StateMachineCore::Update() {
    if (const auto& update = OperationsOf(Current).Update) update();
}

} // namespace Palvo::Detail
