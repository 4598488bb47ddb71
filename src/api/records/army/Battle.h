#pragma once

#include "api/records/army/BattleBuff.h"
#include "api/records/army/BattleInput.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "core/Version.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"

#include <cstdint>
#include <string>
#include <vector>

// An attack on a base, from scouting to replay.
namespace Palvo::inline Api::inline Poco {

struct BarrackUnit;
struct ParcelBuilding;

// What the defender has, and when the player may attack.
struct ScoutRetrieve {
    std::vector<Resource> AvailableResources;
    std::string DefendersNickName;
    DateTime CooldownElapsedAt;
    int32_t AvailableCrowns = 0;

    Ref<ScoutRetrieve> DeepClone() const;
};

struct BattleCreation {
    std::string BattleId = "No Battle Id!";
    OrderedMap<ParcelBuildingTypeEnum, BattleBuff> BuildingBuffs;
    std::vector<Resource> AvailableResources;
    std::vector<Ref<ParcelBuilding>> ParcelBuildings; // the defending ones as they are now
    std::vector<Resource> TotalAvailableLoot;
    int32_t TotalAvailableCrowns = 0;
    std::vector<Ref<BarrackUnit>> BarrackUnits; // the attacker's trained troops
    std::vector<InventoryItem> BattleCards;     // the attacker's spells
    TimeSpan ExpirationTime;                    // how long the server keeps the battle open
    std::vector<InventoryItem> DefenderPets;
};

// The server's verdict.
struct BattleValidation {
    std::vector<Resource> ResourcesGained;
    Palvo::BattleOutcome BattleOutcome{};
    std::vector<Ref<BarrackUnit>> AvailableBarrackUnits;
    std::vector<Ref<BarrackUnit>> TrainingBarrackUnits;
    DateTime BattleCooldownElapsedAt; // when the attacker may attack again
    OrderedMap<TroopTypeEnum, int32_t> TroopsLost;
    int32_t UpdatedTotalCrowns = 0;
    int32_t CrownsEarned = 0;
};

// A battle to replay. Engines replay each other's battles if the major parts of their versions are equal.
struct BattleRetrieve {
    BattleInputData Input;
    float BattleDuration = 0; // in seconds
    std::string AttackerUsername;
    std::string DefenderUsername;
    Version BattleEngineVersion{0, 0, 0};
    OrderedMap<TroopTypeEnum, uint32_t> FullPlayerArmy;
    OrderedMap<SpellTypeEnum, int32_t> FullPlayerSpells;
};

} // namespace Palvo::inline Api::inline Poco
