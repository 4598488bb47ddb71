#pragma once

#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Items.h"

#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BattleCreation;
struct ScoutRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// What a tap on the enemy's ground places.
ENUMERATION(SelectedBattleItemTypeEnum, None = 0, Troop = 1, Spell = 2, SummoningTree = 3)

// What an attacker knows of the enemy, and has left to place.
class IScoutInfoProvider {
public:
    virtual ~IScoutInfoProvider() = default;

    virtual Promise<> Setup(const Ref<ScoutRetrieve>& scoutRetrieve) = 0;
    // For a war of empires, where there is no loot and the empire's summoning tree may help.
    virtual Promise<> SetupScoutEmpireEventBase() = 0;
    virtual void StopScouting() = 0; // from now on, new recruits change nothing
    // The server has said with what the player fights.
    virtual Promise<> SetupBattle(const BattleCreation& battle) = 0;

    virtual DateTime CooldownElapsedAt() = 0; // when the enemy may be attacked
    virtual int32_t TotalTroopCount() = 0;    // before any was placed

    virtual SelectedBattleItemTypeEnum BattleItemTypeSelectionType() = 0;
    virtual ItemTypeEnum SelectedBattleItemType() = 0;
    virtual int32_t CurrentTroopCount(TroopTypeEnum troopType) = 0;
    virtual int32_t CurrentSpellCount(SpellTypeEnum spellType) = 0;
    virtual std::string DequeueTroopId(TroopTypeEnum troopType) = 0; // empty if there is none
    virtual void DequeueSpellId(SpellTypeEnum spellType) = 0;
};

} // namespace Palvo
