#pragma once

#include "api/records/inventory/Inventory.h"
#include "core/Container.h"
#include "core/Lifecycle.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/inventory/IPlayerInventory.h"

#include <map>
#include <optional>
#include <set>

namespace Palvo {

class IShopProvider;
class ITime;
struct GoldValueSignal;
struct IApiClientPlayer;
struct RuneValueSignal;
struct StoneValueSignal;
struct UpdatePlayerInventoryETagSignal;
struct WoodValueSignal;

// Before it answers, the inventory asks the server whether its copy is current, at most twice a second. The
// server names the version by a tag; only a new one costs a download. A server that is silent is not waited
// for.
class PlayerInventory final : public IPlayerInventory, public ITickable, private Store {
public:
    PlayerInventory(IApiClientPlayer& api, Lazy<IShopProvider> shopProvider, ITime& time,
                    PromiseTimerRunner& timers, LogoutSignal& logoutSignal,
                    UpdatePlayerInventoryETagSignal& updatePlayerInventoryETagSignal,
                    GoldValueSignal& goldValueSignal, StoneValueSignal& stoneValueSignal,
                    WoodValueSignal& woodValueSignal, RuneValueSignal& runeValueSignal);

    Promise<std::vector<InventoryItem>> GetInventoryItems() override;
    Promise<InventoryItem> GetInventoryItem(InventoryItemTypeEnum inventoryItemType) override;
    Promise<> SetInventoryItem(const InventoryItem& inventoryItem) override;
    Promise<InventoryItem> UpgradeInventoryItem(InventoryItemTypeEnum inventoryItemType) override;
    Promise<Ref<AppliedInventoryItem>> ApplyInventoryItem(const ApplyInventoryItemArgs& args) override;
    Promise<bool> CanAfford(const std::vector<InventoryItem>& inventoryItems) override;
    Promise<> UpdateInventory(const std::vector<InventoryItem>& updatedInventoryItems) override;
    Promise<bool> IsNewInventoryItem(InventoryItemTypeEnum inventoryItemType) override;
    Promise<> SetInventoryItemNew(InventoryItemTypeEnum inventoryItemType, bool isNew) override;
    Promise<ItemRarityTypeEnum> GetItemRarity(InventoryItemTypeEnum inventoryItemType) override;

    Promise<std::vector<Resource>> GetResourceItems() override;
    Promise<Resource> GetResourceItem(ResourceItemTypeEnum resourceItemType) override;
    Promise<> SetResourceItem(const Resource& resource) override;
    Promise<bool> CanAfford(const std::vector<Resource>& inventoryItemCosts) override;
    Promise<> UpdateResources(const std::vector<Resource>& updatedResourceInventory) override;

    Promise<std::vector<Ref<InventoryItemStats>>> GetAllInventoryItemStats() override;
    Promise<Ref<InventoryItemStats>> GetInventoryItemStats(InventoryItemTypeEnum inventoryItemType) override;

    void SetInvetoryQueue(const std::vector<ResourceTransaction>& resourceTransactionQueue) override;
    void Setup(const Inventory& inventory) override;
    Promise<> Setup() override;
    void Tick() override;

private:
    // Resolves when the inventory is known and current. Who waits for long gets what is known.
    Promise<> WhenCurrent();
    Promise<> TryUpdateInventory();
    void SetTag(const std::string& etag);
    void CheckTagSoon();
    // Answers come in any order: of each thing, the one to the latest request counts.
    template <class T, class Type>
    std::vector<T> Newest(std::vector<T> told, Type T::*type, std::map<Type, uint64_t>& toldBy);
    void SetResources(std::vector<Resource> resources);
    void Apply(const ResourceTransaction& transaction);
    template <class T, class Type, class Amount>
    Promise<bool> OwnsAll(const Watched<std::vector<T>>& owned, const std::vector<T>& costs, Type T::*type,
                          Amount T::*amount);

    IApiClientPlayer& _api;
    Lazy<IShopProvider> _shopProvider;
    ITime& _time;
    GoldValueSignal& _goldValueSignal;
    StoneValueSignal& _stoneValueSignal;
    WoodValueSignal& _woodValueSignal;
    RuneValueSignal& _runeValueSignal;

    Watched<std::vector<Resource>> _resources;
    Watched<std::vector<InventoryItem>> _inventoryItems;
    Watched<std::vector<Ref<InventoryItemStats>>> _inventoryItemStats;
    OrderedMap<InventoryItemTypeEnum, ItemRarityTypeEnum> _itemRarityStats;
    std::set<InventoryItemTypeEnum> _newInventoryItemTypes;

    std::map<ResourceItemTypeEnum, uint64_t> _resourcesToldBy; // requests
    std::map<InventoryItemTypeEnum, uint64_t> _itemsToldBy;

    std::optional<std::string> _etag;
    DateTime _nextAvailableInventoryTry;
    SharedRequest _tagCheck;
    PaidCommand<InventoryItem> _upgrades;

    std::vector<ResourceTransaction> _resourceTransactionQueue;
    float _resourceTransactionQueueTimer = 0;
};

} // namespace Palvo
