#include "screens/loot_crate/LootCrateCutscene.h"

#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IVfxProvider.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/ParticleEffect.h"
#include "world/Stage.h"
#include "world/WorldObjects.h"

namespace Palvo {
namespace {

constexpr float heightSeen = 50;
constexpr float middle = 13; // the crate stands in the lower half: what comes out of it shows above

} // namespace

Promise<> LootCrateCutscene::SetActiveChest(TileEntityTypeEnum crate) {
    _crate = crate;
    return _needs.Models.Load().Then(this, [this] {
        HandleDestruction();
        _stage = _needs.Objects.AddModel(Object(), "ChestOpeningSpawnView");
        _chest = _needs.Objects.AddModel(Object(), ToString(_crate));
        if (!_chest) _chest = _needs.Objects.AddModel(Object(), "CommonLootCrate");
        if (!_stage || !_chest) throw Error("There is no stage for a crate");
        _chest->SetLocalScale({1.9f, 1.9f, 1.9f});
        SetUpStage(Object(), _camera, _needs.Visuals, heightSeen, middle);
        Object().SetActive(true);
    });
}

Promise<> LootCrateCutscene::PlayChestOpenAnimation() {
    auto* animator = _chest ? _chest->Find<ModelAnimator>() : nullptr;
    if (!animator) return Promise<>::Resolved();
    animator->SetTrigger("Shut"); // and then it opens again
    animator->SetTrigger("OpenChest");
    return _needs.Timers.Wait(this, animator->GetFloat("OpenSeconds", 0.3f)).Then(this, [this] {
        _needs.Vfx.ChestOpeningGlow(_crate).Then(WhileActive(), [this](const Ref<const Asset>& effect) {
            PlayOnce(Object(), _needs.Objects, *effect, 1.4f);
        });
        _needs.Sounds.SoundsEffects()
            .Then(this,
                  [this](const Ref<SoundsEffects>& sounds) {
                      return _needs.SoundService.PlayEffect(sounds->ChestOpeningSound);
                  })
            .Catch(this, [](const std::exception&) {});
    });
}

void LootCrateCutscene::HandleDestruction() {
    Object().SetActive(false);
    if (_stage) _stage->DestroyNow();
    if (_chest) _chest->DestroyNow();
}

} // namespace Palvo
