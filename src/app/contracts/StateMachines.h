#pragma once

namespace Palvo {

// What every module's state machine offers to whoever switches modules.
class IStateMachineBase {
public:
    virtual ~IStateMachineBase() = default;
    virtual void SetToInit() = 0; // its initial state
    virtual void SetToNone() = 0; // its idle state
};

} // namespace Palvo
