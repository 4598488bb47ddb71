/*
 * Moves battle data between stored records, the battle's own input and messages, and sums up a
 * battle as a result message. Records with matching fields are copied by position, so their
 * declarations have to stay in step.
 */
#include "battle/BattleInputConversions.h"

#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "battle/IBattle.h"
#include "protocol/messages/Shared.h"

namespace Palvo::Battle {
namespace {

// Both have the same fields in the same order.
template <class From, class To> void CopyFields(const From& from, To& to) {
    // Stops the build if a field is added, renamed or moved on one side only; the copy below pairs
    // fields purely by position.
    static_assert(FieldNames<From> == FieldNames<To>);
    WithFields(from, [&to](const auto&... sources) {
        WithFields(to, [&](auto&... targets) { (Assign(sources, targets), ...); });
    });
}

} // namespace

void Convert(const BattleInputData& data, BattleInput& input) { CopyFields(data, input); }

void Convert(const BattleBuildingEntryData& data, BattleBuildingEntry& entry) {
    CopyFields(data, entry);
    // Has to follow the copy, which writes Id itself.
    if (data.Id.empty()) entry.Id.reset(); // messages tell no difference, and battles do
}

COPY_BACK(BattleInput, BattleInputProto)
COPY_BACK(BattleBuildingEntry, BattleBuildingEntryProto)

void Convert(const IBattle& battle, BattleResultProto& message) {
    // Lists are only appended to from here on, so the message should come in empty.
    message.BattleOutcome = uint32_t(battle.BattleOutcome());
    for (const auto& [type, amount] : battle.ResourcesPlundered())
        message.ResourcesGained.push_back({uint32_t(type), amount, 0});
    for (const auto& unit : battle.AttackingUnits()) {
        BattleUnitResultProto& result = message.UnitResults.emplace_back();
        if (!unit->BarrackUnitId.empty()) result.Id = unit->BarrackUnitId; // summoned troops have none
        result.CurrentHealth = unit->CurHealth;
    }
    for (const auto& building : battle.BattleBuildings()) {
        const auto& reserve = building->ReserveTaken;
        message.BuildingResults.push_back(
            {building->BuildingId, building->CurHealth, reserve ? float(reserve->ResourceValue) : 0});
    }
}

} // namespace Palvo::Battle
