#pragma once

#include "core/OrderedMap.h"
#include "core/Owner.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"

#include <deque>

namespace Palvo {

class BattleViewModel;
class IPlayerInventory;
class IPlayerProfile;
class ITutorialResourceProvider;

// Ten axemen against the camp of the barbarians: the same for everybody, and the server is not asked.
class TutorialScoutInfoProvider final : public IScoutInfoProvider, private Owner {
public:
    TutorialScoutInfoProvider(BattleViewModel& battle, IPlayerInventory& inventory, IPlayerProfile& profile,
                              ITutorialResourceProvider& resources)
        : _battle(battle), _inventory(inventory), _profile(profile), _resources(resources) {}

    Promise<> Setup(const Ref<ScoutRetrieve>& = nullptr) override; // the army stands there anew
    Promise<> SetupScoutEmpireEventBase() override { return Setup(); }
    void StopScouting() override {}
    Promise<> SetupBattle(const BattleCreation&) override { return Promise<>::Resolved(); }

    DateTime CooldownElapsedAt() override { return DateTime::MinValue(); }
    int32_t TotalTroopCount() override { return 10; }
    std::vector<Resource> AvailableResources() const;
    int32_t MaxCrownsAvailable() const { return _maxCrownsAvailable; }
    const OrderedMap<TroopTypeEnum, uint32_t>& TroopLevels() const { return _troopLevels; }

    SelectedBattleItemTypeEnum BattleItemTypeSelectionType() override {
        return SelectedBattleItemTypeEnum::Troop;
    }
    ItemTypeEnum SelectedBattleItemType() override { return ItemTypeEnum::Axeman; }
    int32_t CurrentTroopCount(TroopTypeEnum troopType) override;
    int32_t CurrentSpellCount(SpellTypeEnum) override { return 0; }
    std::string DequeueTroopId(TroopTypeEnum troopType) override;
    void DequeueSpellId(SpellTypeEnum) override {}

private:
    void ShowStores(std::vector<Resource> resources);

    BattleViewModel& _battle;
    IPlayerInventory& _inventory;
    IPlayerProfile& _profile;
    ITutorialResourceProvider& _resources;
    std::deque<std::string> _axemen;                  // their ids
    OrderedMap<TroopTypeEnum, uint32_t> _troopLevels; // as far as they are known
    int32_t _maxCrownsAvailable = 0;
};

} // namespace Palvo
