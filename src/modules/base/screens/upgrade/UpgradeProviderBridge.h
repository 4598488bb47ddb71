#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/IUpgradeProvider.h"

#include <optional>

namespace Palvo::Communication::Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo {

using namespace Communication::Protobuf;

class ErrorNotices;
class IBaseProvider;
class IBaseViewer;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
class ISoundProvider;
class ISoundService;
class IUpgradedBuildingsProvider;
class UpgradeStatistics;
class UpgradeViewModel;
struct HideResourceCollectionBubbleSignal;
struct ResourcesCollectedSignal;
struct UpgradeSignal;

class UpgradeProviderBridge final : public IUpgradeProvider, private Owner {
public:
    using Buildings = std::vector<Ref<ParcelBuilding>>;

    struct Needs {
        Palvo::UpgradeViewModel& UpgradeViewModel;
        UpgradeStatistics& Statistics;
        IBaseProvider& BaseProvider;
        IGreatHallProvider& GreatHallProvider;
        IPlayerInventory& PlayerInventory;
        IPlayerProduction& PlayerProduction;
        Lazy<IBaseViewer> BaseViewer;
        ISoundService& SoundService;
        ISoundProvider& SoundProvider;
        IUpgradedBuildingsProvider& UpgradedBuildingsProvider;
        Lazy<ErrorNotices> Notices;
        Palvo::UpgradeSignal& UpgradeSignal;
        Palvo::ResourcesCollectedSignal& ResourcesCollectedSignal;
        Palvo::HideResourceCollectionBubbleSignal& HideResourceCollectionBubbleSignal;
    };
    explicit UpgradeProviderBridge(const Needs& needs);

    Ref<ParcelBuilding> BuildingToUpgrade() override { return _buildingToUpgrade; }
    void SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) override;
    void UpgradeBuilding() override;
    void Setup() override;
    Promise<> Setup(const Buildings& upgradeBuildings) override;
    void SetupBuildingToUpgrade() override;
    void StartUpgradeOnPreviousBuilding() override;
    void ResetUpgradingBuildings() override;

private:
    struct Cost {
        std::vector<Resource> Resources;
        std::vector<InventoryItem> Items;
    };
    // Of all chosen buildings together.
    Cost CalculateBuildingCost() const;

    void ShowBuilding();
    void ShowCitizenTimer();
    void ShowRow(const Buildings& valid);
    Promise<Buildings> GetUpgradeValidBuildings(const Buildings& upgradeBuildings);
    uint32_t LevelToUse(const ParcelBuilding& building) const;
    void CheckGreatHall(const ParcelBuilding& building, uint32_t greatHallLevel);
    void SetUpgradeRequirements();
    void UpdateEnableUpgradeButton();
    void SetAdBoost();
    void UpgradeOne();
    void UpgradeRow();
    void TellOfFailure(const std::exception_ptr& error);
    void PlayConstructionSounds();
    void OnResourcesCollectedSignalReceived(const Buildings& parcelBuildings);

    Needs _needs;

    Ref<ParcelBuilding> _buildingToUpgrade; // or
    Buildings _buildingsToUpgrade;          // the row of walls that the player selected
    Buildings _validBuildings;              // those of them that can be upgraded
    // While the speed-up screen shows another building: what the player had chosen, nothing for the row.
    std::optional<Ref<ParcelBuilding>> _previouslySelectedBuilding;
    Scope _latest; // what was asked for the page on show
    Scope _latestPrice;
};

} // namespace Palvo
