#pragma once

#include "api/records/inventory/Resource.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/base/IGreatHallProvider.h"

#include <optional>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IPlayerInventory;
class IPlayerProduction;
struct IApiClientPlayer;
struct ParcelBuildingUpdateSignal;
struct RefreshBaseBuildingSignal;

// The number of citizens is a resource of the inventory; all else is kept here.
class GreatHallProviderBridge final : public IGreatHallProvider, private Store {
public:
    GreatHallProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal,
                            IPlayerInventory& playerInventory,
                            ParcelBuildingUpdateSignal& parcelBuildingUpdateSignal,
                            RefreshBaseBuildingSignal& refreshBaseBuildingSignal,
                            IPlayerProduction& playerProduction, PromiseTimerRunner& timers);

    Promise<DateTime> GetNextTaxBoostAvailableAt() override { return Ask(_nextTaxBoostAvailableAt); }
    Promise<DateTime> GetTaxBoostStartedAt() override { return Ask(_taxBoostStartedAt); }
    Promise<DateTime> GetNextCitizenAvailableAt() override { return Ask(_nextCitizenAvailableAt); }
    Promise<DateTime> GetNextCitizenStartAt() override { return Ask(_nextCitizenStartAt); }
    Promise<uint32_t> GetCitizenCount() override;
    Promise<uint32_t> GetGreatHallLevel() override;
    Promise<DateTime> GetTaxLastCollectedAt() override { return Ask(_taxLastCollectedAt); }
    Promise<uint32_t> GetCitizenTaxRate() override { return Ask(_citizenTaxRate); }
    Promise<uint32_t> GetTaxBoostMultiplier() override;
    Promise<float> GetTaxMaxDuration() override;
    Promise<bool> PlayerHasGreatHall() override;
    Promise<int32_t> GetTaxReserve() override { return Ask(_taxReserve); }
    Promise<std::vector<Resource>> GetScoutCost() override { return Ask(_scoutCost); }

    void SetNextCitizenAvailableAt(DateTime nextCitizenAvailableAt) override;
    bool SetNextCitizenStartAt(DateTime nextCitizenStartAt) override;
    void SetTaxReserve(int32_t newTaxReserve) override { _taxReserve.Set(newTaxReserve); }
    bool SetGreatHallLevel(uint32_t newLevel, DateTime levelAvailableAfter) override;

    Promise<> CreateCitizen() override;
    Promise<> CollectTax() override;
    Promise<Ref<AdInstance>> BoostTaxProduction() override;
    void ResetBoostTaxProduction() override;
    void Setup(const GreatHallInfo& greatHallInfo) override;
    Promise<> Setup() override;

private:
    // What a boost changes.
    struct TaxBoost {
        DateTime StartedAt, NextAvailableAt;
        uint32_t Multiplier;
        DateTime TaxLastCollectedAt;
        int32_t TaxReserve;
    };
    void SetTaxBoost(const TaxBoost& boost);
    void SettleTaxes(const ParcelBuilding& greatHall); // as the server has counted them

    template <class T> Promise<T> Ask(const Watched<T>& value) {
        return WhenSetup([&value] { return value.Get(); });
    }
    bool IsUnderConstruction() const;
    uint32_t PublishedLevel() const;
    void AnnounceLevel();
    void OnResourcesUpdated(const std::vector<Resource>& updatedResources);

    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    ParcelBuildingUpdateSignal& _parcelBuildingUpdateSignal;
    RefreshBaseBuildingSignal& _refreshBaseBuildingSignal;
    IPlayerProduction& _playerProduction;

    Watched<DateTime> _nextCitizenAvailableAt{
        OnNextCitizenAvailableAtChanged,
        "GreatHallProviderBridge.OnNextCitizenAvailableAtChanged Invoke Failed"};
    Watched<DateTime> _nextCitizenStartAt{
        OnNextCitizenStartAtChanged, "GreatHallProviderBridge.OnNextCitizenStartAtChanged Invoke Failed"};
    Watched<DateTime> _nextTaxBoostAvailableAt{
        OnNextTaxBoostAvailableAtChanged,
        "GreatHallProviderBridge.OnNextTaxBoostAvailableAtChanged Invoke Failed"};
    Watched<DateTime> _taxBoostStartedAt{OnTaxBoostStartedAtChanged,
                                         "GreatHallProviderBridge.OnTaxBoostStartedAtChanged Invoke Failed"};
    Watched<uint32_t> _citizenCount{OnCitizenCountChanged,
                                    "GreatHallProviderBridge.OnCitizenCountChanged Invoke Failed"};
    Watched<uint32_t> _citizenTaxRate{OnCitizenTaxRateChanged,
                                      "GreatHallProviderBridge.OnCitizenTaxRateChanged Invoke Failed"};
    Watched<DateTime> _taxLastCollectedAt{OnLastTaxCollectionChanged,
                                          "GreatHallProviderBridge.OnLastTaxCollectionChanged Invoke Failed"};
    Watched<int32_t> _taxReserve{OnTaxReserveChanged,
                                 "GreatHallProviderBridge.OnTaxReserveChanged Invoke Failed"};
    Watched<std::vector<Resource>> _scoutCost{OnScoutCostChanged,
                                              "GreatHallProviderBridge.OnScoutCostChanged Invoke Failed"};
    uint32_t _taxBoostMultiplier = 0;
    float _taxMaxDuration = 0;
    uint32_t _greatHallLevel = 0; // construction included
    DateTime _greatHallLevelConstruction;
    Scope _construction; // the wait for its end
    bool _isFirstResourceUpdate = true;
    std::optional<TaxBoost> _beforeTaxBoost;
    PaidCommand<> _claim{Claims};
};

} // namespace Palvo
