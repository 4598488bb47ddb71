#include "stores/inventory/PlayerInventory.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/RequestNumbers.h"
#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/Lists.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/shop/IShopProvider.h"

namespace Palvo {
namespace {

constexpr double SecondsBetweenTagChecks = 0.5;
constexpr float MostSecondsToWait = 2;  // for what is known to have changed
constexpr float LongestTagCheck = 0.3f; // that keeps somebody waiting
constexpr float SecondsBetweenQueueScans = 1;

// Picks the entry of a type.
template <class T, class Member, class Type>
T EntryOf(const std::vector<T>& entries, Member member, Type type, const char* complaint) {
    if (const T* entry = FindBy(entries, member, type)) return *entry;
    throw Error(complaint + ToString(type) + "!");
}

// What a change that falls due makes of an amount. Amounts may exceed their capacity.
int32_t Changed(int32_t amount, int32_t change) {
    return int32_t(std::clamp<int64_t>(int64_t(amount) + change, INT32_MIN, INT32_MAX));
}

} // namespace

PlayerInventory::PlayerInventory(IApiClientPlayer& api, Lazy<IShopProvider> shopProvider, ITime& time,
                                 PromiseTimerRunner& timers, LogoutSignal& logoutSignal,
                                 UpdatePlayerInventoryETagSignal& updatePlayerInventoryETagSignal,
                                 GoldValueSignal& goldValueSignal, StoneValueSignal& stoneValueSignal,
                                 WoodValueSignal& woodValueSignal, RuneValueSignal& runeValueSignal)
    : Store(timers), _api(api), _shopProvider(std::move(shopProvider)), _time(time),
      _goldValueSignal(goldValueSignal), _stoneValueSignal(stoneValueSignal),
      _woodValueSignal(woodValueSignal), _runeValueSignal(runeValueSignal),
      _resources(OnResourceItemsChanged, "PlayerInventory.OnResourceItemsChanged Invoke Failed"),
      _inventoryItems(OnInventoryItemsChanged, "PlayerInventory.OnInventoryItemsChanged Invoke Failed"),
      _inventoryItemStats(OnInventoryItemStatsChanged,
                          "PlayerInventory.OnInventoryItemStatsChanged Invoke Failed") {
    updatePlayerInventoryETagSignal.Subscribe(this, [this](const std::string& etag) { SetTag(etag); });
    logoutSignal.Subscribe(this, [this] { ForgetSetup(); });
}

void PlayerInventory::Setup(const Inventory& inventory) {
    // What the server leaves out has not changed.
    const auto items = Newest(inventory.InventoryItems, &InventoryItem::ItemType, _itemsToldBy);
    if (!items.empty()) _inventoryItems.Set(Merged(_inventoryItems.Get(), items, &InventoryItem::ItemType));
    const auto resources = Newest(inventory.Resources, &Resource::ResourceType, _resourcesToldBy);
    if (!resources.empty()) SetResources(Merged(_resources.Get(), resources, &Resource::ResourceType));
    _inventoryItemStats.Set(inventory.InventoryItemStats);
    _itemRarityStats = inventory.ItemRarityStats;
    _newInventoryItemTypes.clear();
    FinishSetup();
}

template <class T, class Type>
std::vector<T> PlayerInventory::Newest(std::vector<T> told, Type T::*type, std::map<Type, uint64_t>& toldBy) {
    const auto dropped = std::erase_if(told, [&](const T& each) {
        uint64_t& last = toldBy[each.*type];
        if (RequestNumbers::Answered < last) return true;
        last = RequestNumbers::Answered;
        return false;
    });
    if (dropped) {
        _etag.reset(); // the server may have seen the later request first: the next check fetches all
        CheckTagSoon();
    }
    return told;
}

Promise<> PlayerInventory::Setup() {
    return Reload([this] { return _api.Inventory.Get(); },
                  [this](const Ref<InventoryRetrieve>& answer) {
                      SetTag(answer->InventoryETag);
                      Setup(*answer->Inventory);
                      RaiseLogged("PlayerInventory.OnRetrieved Invoke Failed", OnRetrieved, *answer);
                  });
}

// Answers come in any order, and each may be older than the last check.
void PlayerInventory::SetTag(const std::string& etag) {
    _etag = etag;
    if (!_tagCheck.IsUnderWay() && _time.NtpUtcTime() <= _nextAvailableInventoryTry) CheckTagSoon();
}

void PlayerInventory::CheckTagSoon() {
    _timers.Wait(this, SecondsBetweenTagChecks)
        .Then(this, [this] { return TryUpdateInventory(); })
        .Catch(this, [](const std::exception&) {}); // whoever asks for something checks again
}

// What is known counts while the server is silent or away.
Promise<> PlayerInventory::WhenCurrent() {
    const Promise<> known =
        WhenSetup([this] { return TryUpdateInventory().Catch(this, [](const std::exception&) {}); });
    if (!HasData() || !known.IsPending()) return known;
    _timers.Wait(this, IsSetup() ? LongestTagCheck : MostSecondsToWait).Then(this, [known] {
        known.Resolve();
    });
    return known;
}

Promise<> PlayerInventory::TryUpdateInventory() {
    const DateTime now = _time.NtpUtcTime();
    if (!_tagCheck.IsUnderWay()) {
        if (now <= _nextAvailableInventoryTry) return Promise<>::Resolved();
        _nextAvailableInventoryTry = now + TimeSpan::FromSeconds(SecondsBetweenTagChecks);
    }
    return _tagCheck.Run(this, [this] {
        return _api.Inventory.Head().Then(this, [this](const std::string& etag) {
            // A failed download leaves the old tag, so that the next check tries again.
            return etag == _etag ? Promise<>::Resolved() : Setup();
        });
    });
}

// Resources

void PlayerInventory::SetResources(std::vector<Resource> resources) {
    _resources.Set(std::move(resources));
    const auto announce = [this](ResourceItemTypeEnum type, auto& signal) {
        GetResourceItem(type)
            .Then(this, [&signal](const Resource& resource) { signal.Fire(resource); })
            .Catch(this, [](const Error&) {}); // there is none, or the server does not answer
    };
    announce(ResourceItemTypeEnum::Gold, _goldValueSignal);
    announce(ResourceItemTypeEnum::Stone, _stoneValueSignal);
    announce(ResourceItemTypeEnum::Wood, _woodValueSignal);
    announce(ResourceItemTypeEnum::Rune, _runeValueSignal);
}

Promise<std::vector<Resource>> PlayerInventory::GetResourceItems() {
    return WhenCurrent().Then(this, [this] { return _resources.Get(); });
}

Promise<Resource> PlayerInventory::GetResourceItem(ResourceItemTypeEnum type) {
    return WhenCurrent().Then(this, [this, type] {
        return EntryOf(_resources.Get(), &Resource::ResourceType, type, "No such item with type ");
    });
}

Promise<> PlayerInventory::SetResourceItem(const Resource& resource) {
    return WhenFilled(
        [this, resource] { SetResources(Merged(_resources.Get(), {resource}, &Resource::ResourceType)); });
}

Promise<> PlayerInventory::UpdateResources(const std::vector<Resource>& updatedResourceInventory) {
    const auto newest = Newest(updatedResourceInventory, &Resource::ResourceType, _resourcesToldBy);
    // The player sees what they have before the whole inventory is here.
    const auto show = [&](ResourceItemTypeEnum type, auto& signal) {
        const Resource* told = FindBy(newest, &Resource::ResourceType, type);
        if (told && !HasData()) signal.Fire(*told);
    };
    show(ResourceItemTypeEnum::Gold, _goldValueSignal);
    show(ResourceItemTypeEnum::Stone, _stoneValueSignal);
    show(ResourceItemTypeEnum::Wood, _woodValueSignal);
    show(ResourceItemTypeEnum::Rune, _runeValueSignal);
    std::vector<Promise<>> updates;
    for (const Resource& resource : newest) updates.push_back(SetResourceItem(resource));
    return All(updates);
}

template <class T, class Type, class Amount>
Promise<bool> PlayerInventory::OwnsAll(const Watched<std::vector<T>>& owned, const std::vector<T>& costs,
                                       Type T::*type, Amount T::*amount) {
    if (costs.empty()) return Promise<bool>::Resolved(true);
    return WhenCurrent()
        .Then(this,
              [&owned, costs, type, amount] {
                  return std::all_of(costs.begin(), costs.end(), [&](const T& cost) {
                      const T* stock = FindBy(owned.Get(), type, cost.*type);
                      return stock && stock->*amount >= cost.*amount;
                  });
              })
        .Catch(this, [](const std::exception&) { return false; });
}

Promise<bool> PlayerInventory::CanAfford(const std::vector<Resource>& costs) {
    return OwnsAll(_resources, costs, &Resource::ResourceType, &Resource::ResourceValue);
}

// Items

Promise<std::vector<InventoryItem>> PlayerInventory::GetInventoryItems() {
    return WhenCurrent().Then(this, [this] { return _inventoryItems.Get(); });
}

Promise<InventoryItem> PlayerInventory::GetInventoryItem(InventoryItemTypeEnum type) {
    return WhenCurrent().Then(this, [this, type] {
        return EntryOf(_inventoryItems.Get(), &InventoryItem::ItemType, type, "No such item with type ");
    });
}

Promise<> PlayerInventory::SetInventoryItem(const InventoryItem& item) {
    return WhenFilled([this, item] {
        if (!FindBy(_inventoryItems.Get(), &InventoryItem::ItemType, item.ItemType))
            _newInventoryItemTypes.insert(item.ItemType);
        _inventoryItems.Set(Merged(_inventoryItems.Get(), {item}, &InventoryItem::ItemType));
    });
}

Promise<> PlayerInventory::UpdateInventory(const std::vector<InventoryItem>& updatedInventoryItems) {
    std::vector<Promise<>> updates;
    for (const InventoryItem& item : Newest(updatedInventoryItems, &InventoryItem::ItemType, _itemsToldBy))
        updates.push_back(SetInventoryItem(item));
    return All(updates);
}

Promise<bool> PlayerInventory::CanAfford(const std::vector<InventoryItem>& costs) {
    return OwnsAll(_inventoryItems, costs, &InventoryItem::ItemType, &InventoryItem::Count);
}

Promise<bool> PlayerInventory::IsNewInventoryItem(InventoryItemTypeEnum type) {
    return Promise<bool>::Resolved(_newInventoryItemTypes.contains(type));
}

Promise<> PlayerInventory::SetInventoryItemNew(InventoryItemTypeEnum type, bool isNew) {
    if (isNew)
        _newInventoryItemTypes.insert(type);
    else
        _newInventoryItemTypes.erase(type);
    return Promise<>::Resolved();
}

Promise<ItemRarityTypeEnum> PlayerInventory::GetItemRarity(InventoryItemTypeEnum type) {
    return WhenCurrent().Then(this, [this, type] {
        const ItemRarityTypeEnum* rarity = _itemRarityStats.Find(type);
        return rarity ? *rarity : ItemRarityTypeEnum::None;
    });
}

Promise<std::vector<Ref<InventoryItemStats>>> PlayerInventory::GetAllInventoryItemStats() {
    return WhenCurrent().Then(this, [this] { return _inventoryItemStats.Get(); });
}

Promise<Ref<InventoryItemStats>> PlayerInventory::GetInventoryItemStats(InventoryItemTypeEnum type) {
    return WhenCurrent().Then(this, [this, type] {
        return EntryOf(_inventoryItemStats.Get(), &InventoryItemStats::ItemType, type,
                       "No such item stat with type ");
    });
}

// Both answers bring the items that they have changed, which the inventory holds by now.

Promise<InventoryItem> PlayerInventory::UpgradeInventoryItem(InventoryItemTypeEnum type) {
    const InventoryItem* owned = FindBy(_inventoryItems.Get(), &InventoryItem::ItemType, type);
    return _upgrades.Run(
        this, ToString(type),
        [this, type] {
            return _api.Inventory.Put(ItemTypeEnum(type)).Then(this, [this, type] {
                return GetInventoryItem(type);
            });
        },
        [this, type, level = owned ? owned->CurrentLevel : 0] {
            return Setup()
                .Then(this, [this, type] { return GetInventoryItem(type); })
                .Then(this, [level](const InventoryItem& now) {
                    return now.CurrentLevel > level ? std::optional(now) : std::nullopt;
                });
        });
}

Promise<Ref<AppliedInventoryItem>> PlayerInventory::ApplyInventoryItem(const ApplyInventoryItemArgs& args) {
    return _api.Inventory.Post(args).Then(this, [this, args](const Ref<AppliedInventoryItem>& applied) {
        if (applied->UpdatedShopResetAt) _shopProvider->SetShopResetTime(*applied->UpdatedShopResetAt);
        if (args.ItemType == ItemTypeEnum::CardDealerCaller) AttributionEvents::Log("CardDealerCalled");
        return applied;
    });
}

// Changes that fall due

void PlayerInventory::SetInvetoryQueue(const std::vector<ResourceTransaction>& resourceTransactionQueue) {
    _resourceTransactionQueue = resourceTransactionQueue;
}

void PlayerInventory::Tick() {
    if (_resourceTransactionQueue.empty()) return;
    _resourceTransactionQueueTimer += _time.DeltaTime();
    if (_resourceTransactionQueueTimer < SecondsBetweenQueueScans) return;
    _resourceTransactionQueueTimer = 0;

    const auto firstDue = std::stable_partition(
        _resourceTransactionQueue.begin(), _resourceTransactionQueue.end(),
        [now = _time.NtpUtcTime()](const ResourceTransaction& each) { return each.AvailableAt > now; });
    const std::vector<ResourceTransaction> due(firstDue, _resourceTransactionQueue.end());
    _resourceTransactionQueue.erase(firstDue, _resourceTransactionQueue.end());
    for (const ResourceTransaction& transaction : due) {
        Apply(transaction);
        RaiseLogged("PlayerInventory.OnReourceTreansactionOccurs event failed! - "
                    "TickResourceTransactionQueue()",
                    OnResourceTransactionOccurs, transaction);
    }
}

// The change counts from the amount at hand: an answer that includes it replaces the queue as well.
void PlayerInventory::Apply(const ResourceTransaction& transaction) {
    WhenFilled([this, transaction] {
        const Resource* owned = FindBy(_resources.Get(), &Resource::ResourceType, transaction.ResourceType);
        Resource resource = owned ? *owned : Resource{transaction.ResourceType};
        resource.ResourceValue = Changed(resource.ResourceValue, transaction.ResourceValue);
        resource.ResourceMaxCapacity = Changed(resource.ResourceMaxCapacity, transaction.MaxCapacityValue);
        SetResources(Merged(_resources.Get(), {resource}, &Resource::ResourceType));
    });
}

} // namespace Palvo
