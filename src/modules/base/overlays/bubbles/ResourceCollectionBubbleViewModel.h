#pragma once

#include "api/records/inventory/Resource.h"
#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"
#include "protocol/enumerations/Items.h"

#include <optional>
#include <vector>

namespace Palvo {

class ErrorNotices;
class IBaseProvider;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
class ITutorialService;
struct OnLocalResourcesCollectedSignal;

// Floats over what produces gold, wood or stone once there is something to collect. One tap collects the
// resource from all buildings of the player.
class ResourceCollectionBubbleViewModel final : public BuildingBubbleViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ResourceType, 1) // an ItemTypeEnum
    QUIET_PROPERTY(bool, IsPlayerCapacityFull, false)
    PROPERTY(int, CollectionAmount, 0)
    TRIGGER(CollectionAmountTrigger)
public:
    struct Needs {
        Basics Bubble;
        IPlayerInventory& Inventory;
        IPlayerProduction& Production;
        IGreatHallProvider& GreatHall;
        IBaseProvider& BaseProvider;
        ErrorNotices& Notices;
        ITutorialService& Tutorial;
        OnLocalResourcesCollectedSignal& LocallyCollected;
    };
    explicit ResourceCollectionBubbleViewModel(const Needs& needs);

    void Setup(const Ref<ParcelBuilding>& building) override;
    Q_INVOKABLE void OnCollectButtonPressed();

protected:
    bool IsDue() const override;

private:
    void OnResourcesChanged(const std::vector<Resource>& resources);
    void OnCollected(ItemTypeEnum type);
    void TellThatStoreIsFull();
    Promise<> Collect();
    void ReadBoost();
    bool IsTaxes() const;
    double HourlyRate() const;
    double Accrued() const; // since the reserve was calculated

    const Needs _needs;
    uint32_t _citizenTaxRate = 0;
    double _boost = 1; // times the rate
    std::optional<Resource> _owned;
    bool _waitsForRoom = false; // the player knows that the store is full
};

} // namespace Palvo
