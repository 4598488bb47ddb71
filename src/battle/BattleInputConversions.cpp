#include "battle/BattleInputConversions.h"

#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "protocol/messages/Shared.h"

namespace Palvo::Battle {
namespace {

// Both have the same fields in the same order.
template <class From, class To> void CopyFields(const From& from, To& to) {
    static_assert(FieldNames<From> == FieldNames<To>);
    WithFields(from, [&to](const auto&... sources) {
        WithFields(to, [&](auto&... targets) { (Assign(sources, targets), ...); });
    });
}

} // namespace

void Convert(const BattleInputData& data, BattleInput& input) { CopyFields(data, input); }

void Convert(const BattleBuildingEntryData& data, BattleBuildingEntry& entry) {
    CopyFields(data, entry);
    if (data.Id.empty()) entry.Id.reset(); // messages tell no difference, and battles do
}

using namespace Communication::Protobuf;
COPY_BACK(BattleInput, BattleInputProto)
COPY_BACK(BattleBuildingEntry, BattleBuildingEntryProto)

} // namespace Palvo::Battle
