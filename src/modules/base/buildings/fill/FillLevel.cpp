#include "modules/base/buildings/fill/FillLevel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>

namespace Palvo {
namespace {

// Shows one of the stages; a number that none has shows none.
void ShowStage(const SceneObject& model, const ModelFill& fill, size_t shown) {
    for (size_t i = 0; i < fill.Stages.size(); ++i)
        if (SceneObject* stage = model.Child(fill.Stages[i])) stage->SetActive(i == shown);
}

} // namespace

void AddFillLevel(SceneObject& model, const ModelFill& fill, const Container& services) {
    if (fill.Of.empty()) return;
    if (!fill.From.empty())
        model.Add<ModelSwitchResourceProductionBuildingController>(services, fill);
    else if (!fill.Surface.empty())
        model.Add<TextureSwitchResourceBuildingController>(services, fill);
    else
        model.Add<ModelSwitchResourceBuildingController>(services, fill);
}

StorageFillLevel::StorageFillLevel(const ModelFill& fill, IPlayerInventory& playerInventory,
                                   IEnemyResources& enemyResources, IBaseProvider& baseProvider,
                                   PromiseTimerRunner& timers)
    : _fill(fill), _itemTypeEnum(Parse<ResourceItemTypeEnum>(fill.Of).value_or(ResourceItemTypeEnum::None)),
      _playerInventory(playerInventory), _enemyResources(enemyResources), _baseProvider(baseProvider),
      _timers(timers) {}

void StorageFillLevel::SetupResources() {
    _following.Renew();
    const Ref<BaseInfo> base = _baseProvider.LoadedBaseInfo();
    if (!base) {
        _timers.Until(&_following, [this] { return bool(_baseProvider.LoadedBaseInfo()); })
            .Then(&_following, [this] { SetupResources(); });
        return;
    }
    if (!base->IsPlayers && base->EntryIntent != EntryIntentEnum::SkinPreview) return SetupLootable();
    _playerInventory.OnResourceItemsChanged.Subscribe(
        &_following, [this](const std::vector<Resource>& resources) { Follow(resources, true); });
    _playerInventory.GetResourceItem(_itemTypeEnum).Then(&_following, [this](const Resource& resource) {
        _curAmount = resource.ResourceValue;
        _curCapacity = resource.ResourceMaxCapacity;
        Show(_curAmount, _curCapacity);
    });
}

void StorageFillLevel::SetupLootable() {
    _timers.Until(&_following, [this] { return !_enemyResources.AvailableResources().empty(); })
        .Then(&_following, [this] {
            // It starts full.
            for (const Resource& resource : _enemyResources.AvailableResources())
                if (resource.ResourceType == _itemTypeEnum) _curCapacity = resource.ResourceValue;
            _curAmount = _curCapacity;
            _enemyResources.OnAvailableResourcesChanged.Subscribe(
                &_following, [this] { Follow(_enemyResources.AvailableResources(), false); });
            Show(_curAmount, _curCapacity);
        });
}

void StorageFillLevel::Follow(const std::vector<Resource>& resources, bool withCapacity) {
    for (const Resource& resource : resources) {
        if (resource.ResourceType != _itemTypeEnum) continue;
        const int32_t capacity = withCapacity ? resource.ResourceMaxCapacity : _curCapacity;
        if (resource.ResourceValue == _curAmount && capacity == _curCapacity) return;
        _curAmount = resource.ResourceValue;
        _curCapacity = capacity;
        return Show(_curAmount, _curCapacity);
    }
}

size_t StorageFillLevel::StageFor(int32_t amount, int32_t capacity, size_t stages) {
    const float step = float(capacity) / float(stages);
    size_t stage = 0;
    while (stage + 1 < stages && float(amount) >= step * float(stage + 1)) ++stage;
    return stage;
}

void ModelSwitchResourceBuildingController::Show(int32_t amount, int32_t capacity) {
    const size_t stages = _fill.Stages.size();
    ShowStage(Object(), _fill, amount < 1 || capacity < 1 ? stages : StageFor(amount, capacity, stages));
}

void TextureSwitchResourceBuildingController::Show(int32_t amount, int32_t capacity) {
    const SceneObject* surface = Object().Child(_fill.Surface);
    auto* renderer = surface ? surface->Find<MeshRenderer>() : nullptr;
    if (!renderer || _fill.Tints.empty()) return;
    const bool isEmpty = amount < 1 || capacity < 1;
    renderer->SetTint(isEmpty ? _fill.EmptyTint
                              : _fill.Tints[StageFor(amount, capacity, _fill.Tints.size())]);
}

void ModelSwitchResourceProductionBuildingController::SetupResources() {
    int32_t amount = 0, capacity = 0;
    for (IBaseBuildingController* controller : _baseViewer.BaseBuildingControllers()) {
        const Ref<ParcelBuilding> building = controller->ParcelBuilding();
        if (ToString(building->ResourceReserve.ResourceType) != _fill.Of) continue;
        amount = building->ResourceReserve.ResourceValue;
        if (const Resource* production = building->ResourceProduction.Find(building->BuildingLevel))
            capacity = production->ResourceMaxCapacity;
        break;
    }
    // The highest stage that the amount has reached.
    size_t shown = _fill.Stages.size();
    if (amount >= 1 && capacity >= 1)
        for (size_t i = 0; i < _fill.Stages.size(); ++i)
            if (_fill.From[i] * float(capacity) <= float(amount)) shown = i;
    ShowStage(Object(), _fill, shown);
}

} // namespace Palvo
