#pragma once

#include "api/records/army/Army.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/army/IArmyProvider.h"

#include <set>

namespace Palvo {

struct IApiClientPlayer;

// Troops whose training ends become available here at once; the server needs not be asked.
class ArmyProviderBridge final : public IArmyProvider, private Store {
public:
    ArmyProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal, PromiseTimerRunner& timers);

    Promise<BarrackUnits> GetAvailableBarrackUnits() override;
    Promise<BarrackUnits> GetRecruitingBarrackUnits() override;
    Promise<Ref<const TroopStatsTable>> GetTroopStats() override;
    Promise<TroopUnit> GetTroopStat(TroopTypeEnum troopType, uint32_t level) override;
    Promise<bool> IsTroopInBarracks(ItemTypeEnum itemType) override;
    Promise<> SetTroopInBarracks(ItemTypeEnum itemType, bool inBarracks) override;

    Promise<Ref<Army>> CreateBarrackUnits(const std::vector<TroopTypeEnum>& troopTypes,
                                          ArmyFormationEnum formationType) override;
    Promise<BarrackUnits> RemoveRecruitingBarrackUnit(const std::string& troopId) override;
    Promise<BarrackUnits> RemoveAvailableBarrackUnit(TroopTypeEnum troopType) override;
    Promise<Ref<Army>> ApplyRunesOnRecruitingBarrackUnits() override;

    Promise<uint32_t> GetActiveBarrackCount() override;
    void UpdateBarrack(const Ref<PlayerBarrack>& playerBarrack) override;
    Promise<bool> IsUnit(ItemTypeEnum itemToCheck) override;
    Promise<Ref<ArmyFormationsRetrieve>> GetFormations() override;

    void ReSetupRecruitingBarrackUnits(const BarrackUnits& barrackUnits) override;
    void ReSetupAvailableBarrackUnits(const BarrackUnits& barrackUnits) override;
    void Setup(const Ref<Army>& army) override;
    Promise<> Setup() override;

private:
    void SetUnits(BarrackUnits available, BarrackUnits recruiting);
    void UpdateTroopUnitsLists(); // moves those that have finished
    void UpdateTroopUnitsListsOnceNextUnitIsFinished();
    Promise<Ref<Army>> UseAnswer(const Promise<Ref<Army>>& request);
    using UnitIds = std::set<std::string>;
    Ref<Army> KnownArmy() const;
    UnitIds KnownUnits() const;
    bool HaveJoined(std::vector<TroopTypeEnum> troops, const UnitIds& before) const;
    uint32_t CountActiveBarracks() const;
    void AnnounceActiveBarrackCount();

    IApiClientPlayer& _api;
    Watched<BarrackUnits> _availableBarrackUnits{
        OnAvailableBarrackUnitsChanged, "ArmyProviderBridge.OnAvailableTroopUnitsChanged Invoke Failed"};
    Watched<BarrackUnits> _recruitingBarrackUnits{
        OnRecruitingBarrackUnitsChanged, "ArmyProviderBridge.OnTrainingTroopUnitsChanged Invoke Failed"};
    Watched<Ref<const TroopStatsTable>> _troopStats{OnTroopStatsChanged,
                                                    "ArmyProviderBridge.OnTroopStatsChanged Invoke Failed",
                                                    std::make_shared<const TroopStatsTable>()};
    std::vector<Ref<PlayerBarrack>> _playerBarracks;
    std::set<ItemTypeEnum> _troopsInBarracks;
    PaidCommand<Ref<Army>> _recruits{Commands}, _dismissals{Commands};
    Scope _nextUnit;           // the wait for the next one to finish
    uint64_t _unitsToldBy = 0; // the number of the request
};

} // namespace Palvo
