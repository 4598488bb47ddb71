#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/data/upgrades/PlannedUpgrade.h"

namespace Palvo {

class ErrorNotices;
class IBaseProvider;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
class ISoundProvider;
class ISoundService;
class IUpgradedBuildingsProvider;
class PromiseTimerRunner;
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
        ISoundService& SoundService;
        ISoundProvider& SoundProvider;
        IUpgradedBuildingsProvider& UpgradedBuildingsProvider;
        Lazy<ErrorNotices> Notices;
        PromiseTimerRunner& Timers;
        Palvo::UpgradeSignal& UpgradeSignal;
        Palvo::ResourcesCollectedSignal& ResourcesCollectedSignal;
        Palvo::HideResourceCollectionBubbleSignal& HideResourceCollectionBubbleSignal;
    };
    explicit UpgradeProviderBridge(const Needs& needs);

    Ref<ParcelBuilding> BuildingToUpgrade() override;
    void SetBuildingToUpgrade(const Ref<ParcelBuilding>& building) override;
    void UpgradeBuilding() override { Start(_upgrade); }
    void Setup() override;
    Promise<> Setup(const Buildings& upgradeBuildings) override;
    void SetupBuildingToUpgrade() override;
    void StartUpgradeOnPreviousBuilding() override;
    void ResetUpgradingBuildings() override;

private:
    void Choose(const Buildings& buildings);
    void ShowBuilding(const Ref<ParcelBuilding>& building);
    void ShowCitizenTimer(const ParcelBuilding& building);
    void ShowRow();
    uint32_t LevelToUse(const ParcelBuilding& building) const;
    void SetUpgradeRequirements();
    void UpdateEnableUpgradeButton();
    void SetAdBoost(const ParcelBuilding& building);
    void Start(const Ref<PlannedUpgrade>& upgrade);
    void Replace(const Ref<ParcelBuilding>& building);
    void Refresh(); // when what is chosen has changed

    Needs _needs;

    Ref<PlannedUpgrade> _upgrade = std::make_shared<PlannedUpgrade>();
    Ref<PlannedUpgrade> _previouslySelected; // while the speed-up screen shows another building
    Scope _latest;                           // what was asked for the page on show
    Scope _latestPrice;
};

} // namespace Palvo
