#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::Api::Poco {
struct LootcrateResourceCollection;
struct MapEntity;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

class IPlayerInventory;
class MapItemCollector;

// Where the contents of a crate on the map come from.
class ILootCrateProvider {
public:
    virtual ~ILootCrateProvider() = default;
    virtual Promise<Ref<LootcrateResourceCollection>> OpenLootCrate(const MapEntity& lootCrate) = 0;
};

// From the server, which takes the crate off the map.
class LootCrateBridge final : public ILootCrateProvider {
public:
    explicit LootCrateBridge(MapItemCollector& collector) : _collector(collector) {}
    Promise<Ref<LootcrateResourceCollection>> OpenLootCrate(const MapEntity& lootCrate) override;

private:
    MapItemCollector& _collector;
};

// The first crate that a new player opens holds what they own already.
class TutorialLootCrateBridge final : public ILootCrateProvider, private Owner {
public:
    explicit TutorialLootCrateBridge(IPlayerInventory& playerInventory) : _playerInventory(playerInventory) {}
    Promise<Ref<LootcrateResourceCollection>> OpenLootCrate(const MapEntity& lootCrate) override;

private:
    IPlayerInventory& _playerInventory;
};

} // namespace Palvo
