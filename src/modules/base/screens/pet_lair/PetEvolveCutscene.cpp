#include "modules/base/screens/pet_lair/PetEvolveCutscene.h"

#include "core/Color.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/pet_lair/PetAvailableViewModel.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

void PetEvolveCutsceneViewModel::OnOpened() {
    _needs.ToggleBubbles.Fire(true);
    _stage.emplace(_needs.Scene, _needs.Visuals, 4.4f, Color{0.53f, 0.42f, 0.78f});
    _ground = _stage->Place().AddChild("Ground");
    _ground->SetLocalPosition({0, -0.8f * CellSize, 0}); // the pet stands in the middle, not its feet
    _needs.Objects.AddModel(*_ground, "PetStage");
    SetHasEvolved(false);
    ShowPet(_needs.Lair.GetPetLevel());
    _visit.Renew();
    _needs.Timers.Wait(&_visit, 1.6f).Then(&_visit, [this] { SwitchEvolveModels(); });
    _needs.Timers.Wait(&_visit, 5).Then(&_visit, [this] { _needs.StateSignal.Fire(BaseViewState::PetInfo); });
}

void PetEvolveCutsceneViewModel::OnClosed() {
    _visit.Renew();
    _stage.reset();
    _needs.ToggleBubbles.Fire(false);
}

void PetEvolveCutsceneViewModel::ShowPet(int level) {
    SetPetLevel(level);
    if (_pet) _pet->DestroyNow();
    _pet = {};
    SceneObject* pet = _needs.Objects.AddModel(*_ground, "PetAlpha", level);
    if (!pet) return; // the scene ends without
    pet->SetLocalScale({2, 2, 2});
    pet->SetLocalRotation(QQuaternion::fromEulerAngles(0, 150, 0));
    _pet = *pet;
}

void PetEvolveCutsceneViewModel::SwitchEvolveModels() {
    _needs.Vfx.PetEvolves().Then(
        &_visit, [this](const Ref<const Asset>& asset) { PlayOnce(*_ground, _needs.Objects, *asset, 1); });
    ShowPet(GetPetLevel() + 1);
    SetHasEvolved(true);
}

} // namespace Palvo

#include "moc_PetEvolveCutscene.cpp"
