#pragma once

#include "core/OrderedMap.h"
#include "core/Owner.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"

#include <deque>

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
struct InventoryItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BattleViewModel;
class EnemyResources;
class IArmyProvider;
class IBaseProvider;
class IPlayerInventory;
class IPlayerProfile;
class ISpellService;
class ISummoningTreeService;
struct OnBattleItemTypeSelectedSignal;
struct GoldValueSignal;
struct StoneValueSignal;
struct UpdateNextAvailableInteractionDateSignal;
struct WoodValueSignal;

// Fills the screen of the attack, which the one for scouting shares.
class DefaultScoutInfoProvider final : public IScoutInfoProvider, private Owner {
public:
    struct Needs {
        BattleViewModel& Battle;
        Palvo::EnemyResources& EnemyResources;
        IBaseProvider& BaseProvider;
        IArmyProvider& Army;
        ISpellService& Spells;
        IPlayerInventory& Inventory;
        IPlayerProfile& Profile;
        ISummoningTreeService& SummoningTree;
        OnBattleItemTypeSelectedSignal& Selected;
        UpdateNextAvailableInteractionDateSignal& NextInteraction;
        GoldValueSignal& Gold;
        WoodValueSignal& Wood;
        StoneValueSignal& Stone;
    };
    explicit DefaultScoutInfoProvider(const Needs& needs);

    Promise<> Setup(const Ref<ScoutRetrieve>& scoutRetrieve) override;
    Promise<> SetupScoutEmpireEventBase() override;
    void StopScouting() override { _scouting.Renew(); }
    Promise<> SetupBattle(const BattleCreation& battle) override;

    DateTime CooldownElapsedAt() override { return _cooldownElapsedAt; }
    int32_t TotalTroopCount() override { return _totalTroopCount; }

    SelectedBattleItemTypeEnum BattleItemTypeSelectionType() override { return _selectionType; }
    ItemTypeEnum SelectedBattleItemType() override { return _selected; }
    int32_t CurrentTroopCount(TroopTypeEnum troopType) override;
    int32_t CurrentSpellCount(SpellTypeEnum spellType) override;
    std::string DequeueTroopId(TroopTypeEnum troopType) override;
    void DequeueSpellId(SpellTypeEnum spellType) override;

private:
    void Begin(DateTime cooldownElapsedAt, int32_t crowns);
    Promise<> SetupArmy();
    void SetTroops(const std::vector<Ref<BarrackUnit>>& units);
    void SetSpells(const std::vector<InventoryItem>& spells);
    void ShowDeployBar();
    void Select(ItemTypeEnum itemType);

    Needs _needs;
    Scope _scouting;
    Scope _tree; // which helps in wars alone: a late answer must not bring it into a raid
    OrderedMap<TroopTypeEnum, std::deque<std::string>> _troops; // their ids
    OrderedMap<SpellTypeEnum, int32_t> _spells;
    int32_t _totalTroopCount = 0;
    DateTime _cooldownElapsedAt;
    ItemTypeEnum _selected{};
    SelectedBattleItemTypeEnum _selectionType{};
};

} // namespace Palvo
