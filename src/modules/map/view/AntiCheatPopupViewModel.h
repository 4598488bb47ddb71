#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class MappingStateSignal;

// Warns a player who picks up more than anybody could who walks.
class AntiCheatPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, WarningCount, 0)
public:
    explicit AntiCheatPopupViewModel(MappingStateSignal& mappingStateSignal)
        : _mappingStateSignal(mappingStateSignal) {}
    Q_INVOKABLE void OnAcceptButtonPressed();

private:
    MappingStateSignal& _mappingStateSignal;
};

} // namespace Palvo
