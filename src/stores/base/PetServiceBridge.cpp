#include "stores/base/PetServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/Pets.h"
#include "api/records/shop/Ads.h"
#include "core/Log.h"
#include "protocol/messages/Shop.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

Ref<PetStatus> StatusOf(PetTypeEnum petType, uint32_t level, const InventoryItem& pet,
                        const TroopUnit& stats) {
    const auto status = std::make_shared<PetStatus>();
    status->PetType = petType;
    status->CurrentLevel = level;
    status->Hp = stats.Hp;
    status->Damage = stats.Damage;
    status->ActiveAt = pet.ActiveAt;
    status->FetchCompletesAt = pet.FetchCompleteAt;
    status->IsFetchRewardPending = pet.IsFetchRewardPending;
    for (const auto& [type, count] : pet.ItemsFed) status->ItemsFed.Set(InventoryItemTypeEnum(type), count);
    status->UnlockItemCost = stats.UnlockItemCost;
    status->UpgradeRequiredItems = stats.UpgradeRequiredItems;
    status->RechargeItemCost = stats.RechargeItemCost;
    status->FetchDuration = stats.FetchDuration;
    status->RechargeDuration = stats.RechargeDuration;
    return status;
}

} // namespace

PetServiceBridge::PetServiceBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory,
                                   IArmyProvider& armyProvider,
                                   PetStatusUpdatedSignal& petStatusUpdatedSignal, IAdProvider& adProvider)
    : _api(api), _playerInventory(playerInventory), _armyProvider(armyProvider),
      _petStatusUpdatedSignal(petStatusUpdatedSignal), _adProvider(adProvider) {}

Promise<PetTypeEnum> PetServiceBridge::GetEquippedPet() {
    return Promise<PetTypeEnum>::Resolved(PetTypeEnum::PetAlpha);
}

IPetService::StatusPromise PetServiceBridge::BuildPetStatus(PetTypeEnum petType, ChooseLevel chooseLevel) {
    return _playerInventory.GetInventoryItem(InventoryItemTypeEnum(petType))
        .Then(this, [this, petType, chooseLevel](const InventoryItem& pet) {
            return chooseLevel(pet).Then(this, [this, petType, pet](uint32_t level) {
                return _armyProvider.GetTroopStat(TroopTypeEnum(petType), level)
                    .Then(this, [petType, pet, level](const TroopUnit& stats) {
                        return StatusOf(petType, level, pet, stats);
                    });
            });
        });
}

IPetService::StatusPromise PetServiceBridge::GetPetStatus(PetTypeEnum petType) {
    return BuildPetStatus(
        petType, [](const InventoryItem& pet) { return Promise<uint32_t>::Resolved(pet.CurrentLevel); });
}

IPetService::StatusPromise PetServiceBridge::GetPetStatus(PetTypeEnum petType, uint32_t level) {
    return BuildPetStatus(petType,
                          [level](const InventoryItem&) { return Promise<uint32_t>::Resolved(level); });
}

IPetService::StatusPromise PetServiceBridge::GetMaxLevelPetStatus(PetTypeEnum petType) {
    return BuildPetStatus(petType, [this, petType](const InventoryItem&) {
        return _armyProvider.GetTroopStats().Then(this, [petType](const Ref<const TroopStatsTable>& table) {
            const auto* levels = table->Find(TroopTypeEnum(petType));
            if (!levels || levels->IsEmpty()) throw Error("Could not get max pet level troop stats");
            uint32_t highest = 0;
            for (const auto& [level, stats] : *levels) highest = std::max(highest, level);
            return highest;
        });
    });
}

IPetService::StatusPromise PetServiceBridge::Announce(PetTypeEnum petType, const char* operation) {
    const StatusPromise status = GetPetStatus(petType);
    try {
        _petStatusUpdatedSignal.Fire(status);
    } catch (...) {
        Log::Exception(std::current_exception(), std::string("PetServiceBridge.") + operation +
                                                     "() could not fire PetStatusUpdatedSignal");
    }
    return status;
}

// One that the player does not own yet is like none.
Promise<InventoryItem> PetServiceBridge::Find(PetTypeEnum petType) {
    return _playerInventory.GetInventoryItem(InventoryItemTypeEnum(petType))
        .Catch(this, [](const std::exception&) { return InventoryItem(); });
}

template <class T>
IPetService::StatusPromise PetServiceBridge::Change(T InventoryItem::*figure, PetTypeEnum petType,
                                                    const char* operation, std::function<Promise<>()> send,
                                                    const std::string& wish) {
    const auto ask = [this, petType] { return Find(petType); };
    const auto announced = std::make_shared<std::optional<StatusPromise>>();
    const auto announce = [=, this] { *announced = Announce(petType, operation); };
    return _changes
        .RunNoting(
            this, operation, ask, [=, this](const InventoryItem&) { return send().Then(this, announce); },
            [=, this](const InventoryItem& before) {
                return _playerInventory.Setup().Then(this, ask).Then(this, [=](const InventoryItem& now) {
                    const bool isDone = now.*figure != before.*figure;
                    if (isDone) announce();
                    return isDone;
                });
            },
            ToString(petType) + wish)
        .Then(this, [=, this] { return announced->value_or(GetPetStatus(petType)); });
}

IPetService::StatusPromise PetServiceBridge::UnlockPet(PetTypeEnum petType) {
    return Change(&InventoryItem::Count, petType, "UnlockPet",
                  [this, petType] { return _api.Pets.Post(petType); });
}

IPetService::StatusPromise PetServiceBridge::StartFetch(PetTypeEnum petType) {
    return Change(&InventoryItem::IsFetchRewardPending, petType, "StartFetch",
                  [this, petType] { return _api.Pets.Fetch.Post(petType); });
}

IPetService::StatusPromise PetServiceBridge::Recharge(PetTypeEnum petType) {
    return Change(&InventoryItem::ActiveAt, petType, "Recharge",
                  [this, petType] { return _api.Pets.Recharge.Put(petType); });
}

// The server decides when it recharges the pet, and may have done so for an ad that was left or that never
// came.
IPetService::StatusPromise PetServiceBridge::FreeRecharge(PetTypeEnum petType) {
    CreateAdInstanceProtoRequest request;
    request.PetType = uint32_t(petType);
    const auto watched =
        Find(petType).Then(this, [=, this, here = _adProvider.Here()](const InventoryItem& before) {
            return _api.Ad.Post(AdTypeEnum::RechargePet, request)
                .Then(this,
                      [this, here](const Ref<AdInstance>& ad) {
                          return _adProvider.ShowAd(ad->AdInstanceId, here);
                      })
                .Catch(this, [=, this](const std::exception_ptr& error) {
                    return _playerInventory.Setup()
                        .Then(this, [this, petType] { return Find(petType); })
                        .Then(this, [before, error](const InventoryItem& now) {
                            if (now.ActiveAt >= before.ActiveAt)
                                std::rethrow_exception(error); // it sleeps on
                        });
                });
        });
    // The server has learned of the ad meanwhile, or tells later.
    _freeRecharge.Renew();
    CommandNews::Instance().DoneAfterAll.Subscribe(&_freeRecharge, [this, petType] {
        _playerInventory.Setup().Then(
            this, [this, petType] { Announce(petType, "FreeRecharge"); }, [](const std::exception&) {});
    });
    return watched
        .Then(this, [this] { return _playerInventory.Setup().Catch(this, [](const std::exception&) {}); })
        .Then(this, [this, petType] { return Announce(petType, "FreeRecharge"); });
}

IPetService::StatusPromise PetServiceBridge::Feed(PetTypeEnum petType,
                                                  const OrderedMap<ItemTypeEnum, int32_t>& fedItems) {
    Meal& next = _meals[petType];
    for (const auto& [item, count] : fedItems) next.Items[item] += count;
    const StatusPromise eaten = next.Eaten;
    if (!next.IsEating) Serve(petType);
    return eaten;
}

// What the player gives while the pet eats comes as one meal after it.
void PetServiceBridge::Serve(PetTypeEnum petType) {
    Meal& meal = _meals[petType];
    meal.IsEating = true;
    std::string menu;
    for (const auto& [item, count] : meal.Items) menu += ToString(item) + std::to_string(count);
    const auto feed = [this, petType, items = std::exchange(meal.Items, {})] {
        return _api.Pets.Feed.Put(petType, items);
    };
    const StatusPromise eaten = meal.Now = std::exchange(meal.Eaten, {});
    eaten.Follow(Change(&InventoryItem::ItemsFed, petType, "Feed", feed, menu).Finally(this, [this, petType] {
        Meal& next = _meals[petType];
        next.IsEating = false;
        if (!next.Items.IsEmpty()) Serve(petType);
    }));
}

Promise<> PetServiceBridge::EatUp(PetTypeEnum petType) {
    const Meal& meal = _meals[petType];
    if (!meal.IsEating) return Promise<>::Resolved();
    return meal.Now.Then(this, [this, petType](const Ref<PetStatus>&) { return EatUp(petType); });
}

IPetService::StatusPromise PetServiceBridge::Upgrade(PetTypeEnum petType) {
    return Change(&InventoryItem::CurrentLevel, petType, "Upgrade", [this, petType] {
        return EatUp(petType).Then(this, [this, petType] { return _api.Pets.Upgrade.Put(petType); });
    });
}

Promise<Ref<GeneratedLootCrateItem>> PetServiceBridge::RetrieveFetchRewards(PetTypeEnum petType) {
    return _api.Pets.Fetch.Get(petType);
}

IPetService::StatusPromise PetServiceBridge::ClaimFetchRewards(PetTypeEnum petType) {
    return Change(&InventoryItem::IsFetchRewardPending, petType, "ClaimFetchRewards",
                  [this, petType] { return _api.Pets.Fetch.Put(petType); });
}

} // namespace Palvo
