#include "modules/base/screens/pet_lair/PetAvailableViewModel.h"

#include "api/records/base/Pets.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

PetAvailableViewModel::PetAvailableViewModel(const Needs& needs) : _needs(needs) {
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, &PetAvailableViewModel::InventoryItemsUpdated);
    needs.Pets.Commands.Show(this, "Upgrade", [this](bool isUnderWay) { SetIsEvolving(isUnderWay); });
    // What the player does here shows at once.
    needs.PetStatusUpdatedSignal.Subscribe(this, [this] {
        if (!_needs.Pets.Commands.HasAny()) ReadPet();
    });
}

void PetAvailableViewModel::OnPropertyChanged(const std::string& propertyName) {
    ViewModel::OnPropertyChanged(propertyName);
    if (propertyName == "FedPercentage" || propertyName == "IsReadyToEvolve") return;
    for (const char* name : {"FedPercentage", "IsReadyToEvolve"}) ViewModel::OnPropertyChanged(name);
}

float PetAvailableViewModel::GetFedPercentage() const {
    return GetAmountFed() >= GetFoodRequired() ? 1 : float(GetAmountFed()) / float(GetFoodRequired());
}
bool PetAvailableViewModel::GetIsReadyToEvolve() const {
    return !GetIsLoading() && GetAmountFed() >= GetFoodRequired() &&
           GetEvolveItemsOwned() >= GetEvolveItemsNeeded();
}

void PetAvailableViewModel::OnOpened() {
    SetIsLoading(true);
    SetIsMaxLevel(false);
    ReadPet();
}

void PetAvailableViewModel::ReadPet() {
    _loading.Renew();
    _needs.Pets.GetEquippedPet()
        .Then(&_loading, [this](PetTypeEnum pet) { return _needs.Pets.GetPetStatus(pet); })
        .Then(&_loading,
              [this](const Ref<PetStatus>& now) {
                  SetPetLevel(int(now->CurrentLevel));
                  return _needs.Pets.GetPetStatus(now->PetType, now->CurrentLevel + 1)
                      .Then(&_loading,
                            [this, now](const Ref<PetStatus>& next) { ShowNextLevel(*now, *next); });
              })
        .Then(&_loading, [this] { return _needs.Inventory.GetInventoryItems(); })
        .Then(&_loading,
              [this](const std::vector<InventoryItem>& items) {
                  SetFoodAmountOwned(0);
                  SetEvolveItemsOwned(0);
                  InventoryItemsUpdated(items);
              })
        .Catch(&_loading, [this](const NoStatsForLevelException&) { SetIsMaxLevel(true); })
        .Catch(&_loading, [](const std::exception&) {}) // it shows what it has
        .Then(&_loading, [this] { SetIsLoading(false); });
}

// The next level tells what the pet eats until then, and what it learns from.
void PetAvailableViewModel::ShowNextLevel(const PetStatus& now, const PetStatus& next) {
    const InventoryItem food = next.UnlockItemCost.empty() ? InventoryItem() : next.UnlockItemCost.front();
    const InventoryItem books =
        next.UpgradeRequiredItems.empty() ? InventoryItem() : next.UpgradeRequiredItems.front();
    SetFoodType(int(food.ItemType));
    SetFoodRequired(int(food.Count));
    SetEvolveItemType(int(books.ItemType));
    SetEvolveItemsNeeded(int(books.Count));
    const int32_t* fed = now.ItemsFed.Find(food.ItemType);
    SetAmountFed((fed ? *fed : 0) + _bites);
}

void PetAvailableViewModel::InventoryItemsUpdated(const std::vector<InventoryItem>& items) {
    const auto find = [&](int type) {
        return FindBy(items, &InventoryItem::ItemType, InventoryItemTypeEnum(type));
    };
    if (const InventoryItem* food = find(GetFoodType())) SetFoodAmountOwned(int(food->Count));
    if (const InventoryItem* books = find(GetEvolveItemType())) SetEvolveItemsOwned(int(books->Count));
}

void PetAvailableViewModel::OnFeedButtonPressed() {
    if (GetIsLoading()) return; // nobody knows yet what it wants
    if (GetIsMaxLevel())
        return _needs.Notices.Show("Pet.Error.FeedWhileMaxLevel", "Your pet is at max level!");
    if (GetAmountFed() + _offered >= GetFoodRequired())
        return _needs.Notices.Show("Pets.Feed.Max", "Cannot feed more. Evolve your Pet!");
    InventoryItem food;
    food.ItemType = InventoryItemTypeEnum(GetFoodType());
    food.Count = uint32_t(_bites + ++_offered);
    _needs.Inventory.CanAfford(std::vector{food}).Then(this, [this](bool canAfford) {
        --_offered;
        if (canAfford) return Feed();
        _needs.Notices.ShowItem("NotEnoughResource", "Not enough {0}", ItemTypeEnum(GetFoodType()));
    });
}

// It counts at once; what the server refuses is taken back.
void PetAvailableViewModel::Feed() {
    SetAmountFed(GetAmountFed() + 1);
    ++_bites;
    _needs.Pets.GetEquippedPet()
        .Then(this,
              [this](PetTypeEnum pet) {
                  return _needs.Pets.Feed(pet, {{ItemTypeEnum(GetFoodType()), 1}}).WithoutValue();
              })
        .Finally(this, [this] { --_bites; })
        .Catch(this, [this](const std::exception_ptr& error) {
            SetAmountFed(GetAmountFed() - 1);
            _needs.Notices.ShowReason(error);
        });
}

void PetAvailableViewModel::OnEvolveButtonPressed() {
    if (GetIsLoading()) return;
    if (GetIsMaxLevel())
        return _needs.Notices.Show("Pet.Error.EvolveWhileMaxLevel", "Your pet is at max level!");
    if (GetAmountFed() < GetFoodRequired())
        return _needs.Notices.Show("Pets.Evolve.NotFedEnough",
                                   "Need to feed your pet more before it can evolve!");
    if (!GetIsReadyToEvolve())
        return _needs.Notices.Show("Pet.Error.NeedMoreBoT", "Need more Book of Training to evolve your pet!");
    if (!GetIsEvolving()) Evolve();
}

void PetAvailableViewModel::Evolve() {
    _needs.Pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _needs.Pets.Upgrade(pet).WithoutValue(); })
        .Then(
            this,
            [this] {
                _needs.StateSignal.FireIfOn(BaseViewState::PetAvailable,
                                            BaseViewState::ShowPetEvolveCutscene);
            },
            [this](const std::exception_ptr& error) {
                if (RefusalIn(error))
                    ExplainWhyItStays(*RefusalIn(error));
                else
                    _needs.Notices.ShowReason(error);
            });
}

void PetAvailableViewModel::ExplainWhyItStays(const ApiResponseException& refusal) {
    if (refusal.ApiErrorType == ErrorTypeEnum::LairAtInsufficientLevelForPetUpgradeException)
        _needs.Notices.Show("Pet.Error.NeedHigherLairLevel",
                            "Upgrade your Pet Lair to evolve your Pet further!");
    else
        _needs.Notices.Show("Pets.Evolve.Fail", "Could not evolve!");
}

void PetAvailableViewModel::OnInfoButtonPressed() { _needs.StateSignal.Fire(BaseViewState::PetInfo); }
void PetAvailableViewModel::OnCloseButtonPressed() { _needs.StateSignal.Fire(BaseViewState::EditingBase); }

} // namespace Palvo

#include "moc_PetAvailableViewModel.cpp"
