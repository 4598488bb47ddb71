#pragma once

#include "engine/scene/SceneRef.h"
#include "engine/views/ViewModel.h"
#include "world/CutsceneStage.h"

#include <optional>

namespace Palvo {

class BaseViewStateSignal;
class IVfxProvider;
class PetAvailableViewModel;
class PromiseTimerRunner;
class Scene;
class VisualSet;
class WorldObjects;
struct ToggleResourceBubbleSignal;

// The pet turns into what it is at its next level. Afterwards its figures are shown.
class PetEvolveCutsceneViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1) // the one that is on show
    QUIET_PROPERTY(bool, HasEvolved, false)
public:
    struct Needs {
        Palvo::Scene& Scene;
        VisualSet& Visuals;
        WorldObjects& Objects;
        IVfxProvider& Vfx;
        PetAvailableViewModel& Lair; // knows the level before
        BaseViewStateSignal& StateSignal;
        ToggleResourceBubbleSignal& ToggleBubbles;
        PromiseTimerRunner& Timers;
    };
    explicit PetEvolveCutsceneViewModel(const Needs& needs) : _needs(needs) {}

    void OnOpened();
    void OnClosed();

private:
    void ShowPet(int level);
    void SwitchEvolveModels();

    const Needs _needs;
    Scope _visit;
    std::optional<CutsceneStage> _stage;
    SceneRef<SceneObject> _ground, _pet;
};

} // namespace Palvo
