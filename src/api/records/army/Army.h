#pragma once

#include "api/records/army/TroopUnit.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The player's troops, the barracks that train them, and the research of the lab.
namespace Palvo::inline Api::inline Poco {

// A troop that is trained or in training.
struct BarrackUnit {
    TroopTypeEnum UnitType{};
    DateTime AvailableAfter; // end of its training
    DateTime CreatedAt;
    std::string Id; // also in battle; empty until the server has confirmed the troop

    bool IsFinished() const;
};

struct PlayerBarrack {
    std::string BuildingId;
    DateTime LevelAvailableAt; // end of the construction of the current level
    DateTime LevelStartAt;
    uint32_t BuildingLevel = 0;
    uint32_t BuildingSize = 0;
    uint32_t LotId = 0;
    uint32_t Rotation = 0;

    ParcelBuildingTypeEnum ParcelBuildingType() const { return ParcelBuildingTypeEnum::Barrack; }
};

struct Army {
    std::vector<Ref<BarrackUnit>> AvailableTroopUnits;
    std::vector<Ref<BarrackUnit>> TrainingTroopUnits;
    TroopStatsTable TroopStats;
    // Absent where the answer does not tell of them.
    std::optional<std::vector<Ref<PlayerBarrack>>> PlayerBarracks;
    std::optional<std::vector<ItemTypeEnum>> TroopsInBarracks; // kinds that stay there
};

struct ArmyFormationItem {
    ArmyFormationEnum FormationType{};
    OrderedMap<TroopTypeEnum, int32_t> Troops;
    std::vector<Resource> ResourceCost;
    bool IsRecruitable = false;
};

struct ArmyFormationsRetrieve {
    std::vector<ArmyFormationItem> ArmyFormations;
};

struct ResearchStat {
    bool IsPreviousTierUnlocked = false;
    ResearchTypeEnum ResearchType{};
    ResearchCategoryEnum ResearchCategory{};
    std::optional<DateTime> StartedAt; // absent while it has not been started
    std::optional<DateTime> AvailableAt;
    TimeSpan BuildTime;
    std::vector<Resource> ResourceCost;
    std::vector<InventoryItem> ItemCost;
    std::vector<ResearchTypeEnum> ParentResearches; // needed before this one
    std::vector<ResearchTypeEnum> ChildResearches;
    uint32_t LabLevelRequired = 0;
    uint32_t LabTier = 0;
};

struct StartLabResearch {
    std::vector<Ref<ResearchStat>> UpdatedResearchStats;
};

} // namespace Palvo::inline Api::inline Poco
