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

#include <algorithm>

namespace Palvo {
namespace {

constexpr float heightSeen = 50;
constexpr float middle = 13;    // the crate stands in the lower half: what comes out of it shows above
constexpr size_t mostHeaps = 5; // more would stick out

// What a thing looks like in the crate.
const char* HeapOf(ItemTypeEnum type) {
    switch (type) {
    case ItemTypeEnum::Gold:
        return "GoldHeap";
    case ItemTypeEnum::Wood:
        return "WoodHeap";
    case ItemTypeEnum::Stone:
        return "StoneHeap";
    case ItemTypeEnum::Rune:
        return "RuneHeap";
    default:
        return "CardHeap";
    }
}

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
        if (auto* animator = _chest->Find<ModelAnimator>()) {
            animator->SetTrigger("Wait");
            animator->SetTrigger("Arrive");
        }
    });
}

void LootCrateCutscene::PutIn(const std::vector<ItemTypeEnum>& loot) {
    if (!_chest) return;
    const size_t count = std::min(loot.size(), mostHeaps);
    for (size_t i = 0; i < count; ++i) {
        SceneObject& place = _chest->AddChild("Loot");
        place.SetLocalPosition(QVector3D(0.17f * (float(i) - float(count - 1) / 2), 0.38f, 0) * CellSize);
        _needs.Objects.AddModel(place, HeapOf(loot[i]));
        _loot.push_back(place);
    }
}

void LootCrateCutscene::TakeOut(size_t loot) {
    if (loot < _loot.size() && _loot[loot]) _loot[loot]->Destroy();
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
    _loot.clear();
    if (_stage) _stage->DestroyNow();
    if (_chest) _chest->DestroyNow();
}

} // namespace Palvo
