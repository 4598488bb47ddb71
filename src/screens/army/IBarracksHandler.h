#pragma once

#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class SpellTypeEnum : int32_t;
enum class TroopTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
struct TroopUnit;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ViewModel;

// Changes the army for the barracks' screens. What it is told shows at once and is sent in the background;
// when all has been answered, the screens show what the server says.
class IBarracksHandler {
public:
    virtual ~IBarracksHandler() = default;
    virtual void RecruitTroop(const TroopUnit& troopUnit) = 0;
    virtual void RemoveTroop(const Ref<BarrackUnit>& barrackUnit) = 0; // one in training
    virtual void RemoveTroop(TroopTypeEnum troopType) = 0;             // one that is ready
    virtual void EquipSpell(SpellTypeEnum spellType) = 0;
    virtual void UnequipSpell(SpellTypeEnum spellType) = 0;
    virtual void RecruitFormation(const std::vector<TroopUnit>& troopUnits) = 0;
    virtual void TryRefreshBarracks() = 0; // unless something is under way
};

// The troops in training, as other screens show them.
class IBarracksRecruitingQueue {
public:
    virtual ~IBarracksRecruitingQueue() = default;
    virtual ViewModel& RecruitingQueue() = 0;
    virtual bool IsAnyTraining() const = 0;
};

} // namespace Palvo
