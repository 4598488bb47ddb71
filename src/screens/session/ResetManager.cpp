#include "screens/session/ResetManager.h"

#include "core/Log.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {

ResetManager::ResetManager(ISceneLoader& sceneLoader, ResetSignal& resetSignal,
                           PlannedResetSignal& plannedResetSignal)
    : _sceneLoader(sceneLoader), _resetSignal(resetSignal) {
    _resetSignal.Subscribe(this, &ResetManager::OnResetSignal);
    plannedResetSignal.Subscribe(this, &ResetManager::OnPlannedResetSignal);
}

void ResetManager::OnPlannedResetSignal() {
    if (!_resetSignal.IsSubscribed(this, &ResetManager::OnResetSignal)) return; // one is under way
    ForceReset();
    RestartResetCounter();
}

void ResetManager::ForceReset() {
    RestartResetCounter();
    OnResetSignal();
}

void ResetManager::OnResetSignal() {
    if (!CanReset()) return;
    try {
        _sceneLoader.ReloadActiveScene();
        ++_resetCount;
    } catch (...) {
        Log::Exception(std::current_exception(), "ResetManager.OnResetSignal() Failed!");
        return;
    }
    // A reload is under way: whatever asks for another one belongs to the scene that ends.
    if (_resetSignal.IsSubscribed(this, &ResetManager::OnResetSignal))
        _resetSignal.Unsubscribe(this, &ResetManager::OnResetSignal);
}

} // namespace Palvo
