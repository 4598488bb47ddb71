#pragma once

#include "api/records/army/TroopUnit.h"
#include "core/Errors.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "protocol/enumerations/Army.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ArmyFormationEnum : int32_t;
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct Army;
struct ArmyFormationsRetrieve;
struct BarrackUnit;
struct PlayerBarrack;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

struct NoStatsForLevelException : Error {
    NoStatsForLevelException(TroopTypeEnum troopType, uint32_t level)
        : Error("No stats for " + ToString(troopType) + " at level " + std::to_string(level) + "!"),
          TroopType(troopType), Level(level) {}
    TroopTypeEnum TroopType;
    uint32_t Level;
};

// The player's troops, ready and in training, their figures, and the barracks.
class IArmyProvider {
public:
    virtual ~IArmyProvider() = default;
    using BarrackUnits = std::vector<Ref<BarrackUnit>>;

    Event<const BarrackUnits&> OnAvailableBarrackUnitsChanged;
    Event<const BarrackUnits&> OnRecruitingBarrackUnitsChanged;
    Event<const Ref<const TroopStatsTable>&> OnTroopStatsChanged;
    Event<const std::vector<ItemTypeEnum>&> OnInBarracksChanged;
    Event<uint32_t> OnActiveBarrackCountChanged;
    UnderWay Commands; // that make others recruits, or send them home

    virtual Promise<BarrackUnits> GetAvailableBarrackUnits() = 0;
    virtual Promise<BarrackUnits> GetRecruitingBarrackUnits() = 0;
    virtual Promise<Ref<const TroopStatsTable>> GetTroopStats() = 0;
    virtual Promise<TroopUnit> GetTroopStat(TroopTypeEnum troopType, uint32_t level) = 0;
    // Whether the barracks screen has presented this kind as new.
    virtual Promise<bool> IsTroopInBarracks(ItemTypeEnum itemType) = 0;
    virtual Promise<> SetTroopInBarracks(ItemTypeEnum itemType, bool inBarracks) = 0;

    virtual Promise<Ref<Army>> CreateBarrackUnits(const std::vector<TroopTypeEnum>& troopTypes,
                                                  ArmyFormationEnum formationType) = 0;
    virtual Promise<BarrackUnits> RemoveRecruitingBarrackUnit(const std::string& troopId) = 0;
    virtual Promise<BarrackUnits> RemoveAvailableBarrackUnit(TroopTypeEnum troopType) = 0;
    virtual Promise<Ref<Army>> ApplyRunesOnRecruitingBarrackUnits() = 0; // finishes them at once

    virtual Promise<uint32_t> GetActiveBarrackCount() = 0; // those that are not under construction
    virtual void UpdateBarrack(const Ref<PlayerBarrack>& playerBarrack) = 0;
    virtual Promise<bool> IsUnit(ItemTypeEnum itemToCheck) = 0;
    virtual Promise<Ref<ArmyFormationsRetrieve>> GetFormations() = 0;

    virtual void ReSetupRecruitingBarrackUnits(const BarrackUnits& barrackUnits) = 0;
    virtual void ReSetupAvailableBarrackUnits(const BarrackUnits& barrackUnits) = 0;
    virtual void Setup(const Ref<Army>& army) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
