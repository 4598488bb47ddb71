#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Items.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
struct PetStatus;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseViewStateSignal;
struct ApiResponseException;
class ErrorNotices;
class IPetService;
class IPlayerInventory;
struct PetStatusUpdatedSignal;

// The lair of a pet that the player owns: it is fed, and evolves to its next level once it has eaten enough.
class PetAvailableViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1)
    QUIET_PROPERTY(int, FoodRequired, 0)
    QUIET_PROPERTY(int, AmountFed, 0)
    QUIET_PROPERTY(int, FoodAmountOwned, 0)
    QUIET_PROPERTY(int, FoodType, 0) // an ItemTypeEnum, as the next one
    QUIET_PROPERTY(int, EvolveItemType, 0)
    QUIET_PROPERTY(int, EvolveItemsNeeded, 0)
    QUIET_PROPERTY(int, EvolveItemsOwned, 0)
    COMPUTED(float, FedPercentage)
    COMPUTED(bool, IsReadyToEvolve)
    QUIET_PROPERTY(bool, IsEvolving, false)
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, IsMaxLevel, false)
public:
    struct Needs {
        BaseViewStateSignal& StateSignal;
        IPlayerInventory& Inventory;
        IPetService& Pets;
        Palvo::PetStatusUpdatedSignal& PetStatusUpdatedSignal;
        ErrorNotices& Notices;
    };
    explicit PetAvailableViewModel(const Needs& needs);

    void OnOpened();
    void OnPropertyChanged(const std::string& propertyName) override;
    Q_INVOKABLE void OnFeedButtonPressed();
    Q_INVOKABLE void OnEvolveButtonPressed();
    Q_INVOKABLE void OnInfoButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void ReadPet();
    void ShowNextLevel(const PetStatus& now, const PetStatus& next);
    void InventoryItemsUpdated(const std::vector<InventoryItem>& items);
    void Feed();
    void Evolve();
    void ExplainWhyItStays(const ApiResponseException& refusal);

    const Needs _needs;
    Scope _loading;
    int _offered = 0; // bites, while the inventory tells whether there is as much food
    int _bites = 0;   // that the server has not confirmed
};

} // namespace Palvo
