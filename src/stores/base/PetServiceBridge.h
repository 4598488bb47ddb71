#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/base/IPetService.h"

#include <functional>
#include <map>

namespace Palvo {

class IAdProvider;
class IArmyProvider;
class IPlayerInventory;
struct IApiClientPlayer;
struct PetStatusUpdatedSignal;

// A pet is an item of the inventory, with the figures of a troop. The inventory holds what a command has
// changed by the time that the command is answered.
class PetServiceBridge final : public IPetService, private Owner {
public:
    PetServiceBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory, IArmyProvider& armyProvider,
                     PetStatusUpdatedSignal& petStatusUpdatedSignal, IAdProvider& adProvider);

    Promise<PetTypeEnum> GetEquippedPet() override;
    StatusPromise GetPetStatus(PetTypeEnum petType) override;
    StatusPromise GetPetStatus(PetTypeEnum petType, uint32_t level) override;
    StatusPromise GetMaxLevelPetStatus(PetTypeEnum petType) override;
    StatusPromise UnlockPet(PetTypeEnum petType) override;
    StatusPromise StartFetch(PetTypeEnum petType) override;
    StatusPromise Recharge(PetTypeEnum petType) override;
    StatusPromise FreeRecharge(PetTypeEnum petType) override;
    StatusPromise Feed(PetTypeEnum petType, const OrderedMap<ItemTypeEnum, int32_t>& fedItems) override;
    StatusPromise Upgrade(PetTypeEnum petType) override;
    Promise<Ref<GeneratedLootCrateItem>> RetrieveFetchRewards(PetTypeEnum petType) override;
    StatusPromise ClaimFetchRewards(PetTypeEnum petType) override;

private:
    using ChooseLevel = std::function<Promise<uint32_t>(const InventoryItem& pet)>;
    StatusPromise BuildPetStatus(PetTypeEnum petType, ChooseLevel chooseLevel);
    Promise<InventoryItem> Find(PetTypeEnum petType);
    // Sends what the player pays for, or gets once. The figure tells whether it was carried out.
    template <class T>
    StatusPromise Change(T InventoryItem::*figure, PetTypeEnum petType, const char* operation,
                         std::function<Promise<>()> send, const std::string& wish = "");
    StatusPromise Announce(PetTypeEnum petType, const char* operation); // to whoever shows it

    void Serve(PetTypeEnum petType);
    Promise<> EatUp(PetTypeEnum petType); // everything that the player has given it

    struct Meal {
        OrderedMap<ItemTypeEnum, int32_t> Items; // for the next time
        StatusPromise Eaten;                     // these
        StatusPromise Now;                       // what it eats at present
        bool IsEating = false;
    };

    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    IArmyProvider& _armyProvider;
    PetStatusUpdatedSignal& _petStatusUpdatedSignal;
    IAdProvider& _adProvider;
    PaidCommand<> _changes{Commands};
    std::map<PetTypeEnum, Meal> _meals;
    Scope _freeRecharge; // the last one, of which the server may hear late
};

} // namespace Palvo
