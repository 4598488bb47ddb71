#pragma once

#include "api/records/inventory/ItemTypes.h"
#include "engine/models/ModelRecipe.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class Container;
class IBaseProvider;
class IBaseViewer;
class IEnemyResources;
class IPlayerInventory;
class PromiseTimerRunner;

// Part of a building's model: shows how much the building holds.
class IResourceBuildingController {
public:
    virtual ~IResourceBuildingController() = default;
    virtual void SetupResources() = 0;
};

// Adds to a model what its recipe says about filling, if anything.
void AddFillLevel(SceneObject& model, const ModelFill& fill, const Container& services);

// A store. At home it follows the player's stock, on another base what can still be looted.
class StorageFillLevel : public Component, public IResourceBuildingController {
public:
    StorageFillLevel(const ModelFill& fill, IPlayerInventory& playerInventory,
                     IEnemyResources& enemyResources, IBaseProvider& baseProvider,
                     PromiseTimerRunner& timers);
    void SetupResources() override;

protected:
    // Which of so many stages stands for the amount.
    static size_t StageFor(int32_t amount, int32_t capacity, size_t stages);
    virtual void Show(int32_t amount, int32_t capacity) = 0;

    const ModelFill& _fill;

private:
    void Follow(const std::vector<Resource>& resources, bool withCapacity);
    void SetupLootable();

    const ResourceItemTypeEnum _itemTypeEnum;
    IPlayerInventory& _playerInventory;
    IEnemyResources& _enemyResources;
    IBaseProvider& _baseProvider;
    PromiseTimerRunner& _timers;
    int32_t _curCapacity = 0;
    int32_t _curAmount = 0;
    Scope _following;
};

// Shows one of several piles.
class ModelSwitchResourceBuildingController final : public StorageFillLevel {
public:
    using StorageFillLevel::StorageFillLevel;

private:
    void Show(int32_t amount, int32_t capacity) override;
};

// Changes the look of a surface.
class TextureSwitchResourceBuildingController final : public StorageFillLevel {
public:
    using StorageFillLevel::StorageFillLevel;

private:
    void Show(int32_t amount, int32_t capacity) override;
};

// Goods that wait to be collected.
class ModelSwitchResourceProductionBuildingController final : public Component,
                                                              public IResourceBuildingController {
public:
    ModelSwitchResourceProductionBuildingController(const ModelFill& fill, IBaseViewer& baseViewer)
        : _fill(fill), _baseViewer(baseViewer) {}
    void SetupResources() override;

private:
    const ModelFill& _fill;
    IBaseViewer& _baseViewer;
};

} // namespace Palvo
