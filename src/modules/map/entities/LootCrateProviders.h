#pragma once

#include "core/Owner.h"
#include "core/Ref.h"
#include "stores/PaidCommand.h"

namespace Palvo::inline Api::inline Poco {
struct LootcrateResourceCollection;
struct MapEntity;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IPlayerInventory;
class MapItemCollector;
struct IApiClientTile;

// Where the contents of a crate on the map come from.
class ILootCrateProvider {
public:
    virtual ~ILootCrateProvider() = default;
    virtual Promise<Ref<LootcrateResourceCollection>> OpenLootCrate(const MapEntity& lootCrate) = 0;
};

// From the server, which takes the crate off the map.
class LootCrateBridge final : public ILootCrateProvider, private Owner {
public:
    LootCrateBridge(MapItemCollector& collector, IApiClientTile& api, IPlayerInventory& playerInventory)
        : _collector(collector), _api(api), _playerInventory(playerInventory) {}
    Promise<Ref<LootcrateResourceCollection>> OpenLootCrate(const MapEntity& lootCrate) override;

private:
    MapItemCollector& _collector;
    IApiClientTile& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<LootcrateResourceCollection>> _openings;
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
