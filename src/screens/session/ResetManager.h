#pragma once

#include "core/Owner.h"
#include "screens/session/IGameResetManager.h"

namespace Palvo {

struct PlannedResetSignal;
struct ResetSignal;

// Answers both signals by reloading the scene. It counts the resets that should help against a failure; the
// count outlives the scene.
class ResetManager final : public IGameResetManager, private Owner {
public:
    ResetManager(ISceneLoader& sceneLoader, ResetSignal& resetSignal, PlannedResetSignal& plannedResetSignal);

    uint32_t ResetCount() const override { return _resetCount; }
    bool CanReset() const override { return _resetCount < MaxResetCount; }
    void RestartResetCounter() override { _resetCount = 0; }
    void ForceReset() override;

private:
    static constexpr uint32_t MaxResetCount = 3;
    static inline uint32_t _resetCount = 0;

    void OnResetSignal();
    void OnPlannedResetSignal();

    ISceneLoader& _sceneLoader;
    ResetSignal& _resetSignal;
};

} // namespace Palvo
