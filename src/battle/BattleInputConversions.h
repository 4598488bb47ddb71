#pragma once

#include "battle/BattleInput.h"

namespace Palvo::Communication::Protobuf {
struct BattleBuildingEntryProto;
struct BattleInputProto;
} // namespace Palvo::Communication::Protobuf

// A stored battle becomes the input of a new one, and an input the message that asks the server for its
// verdict: `To<BattleInput>(stored)`.
namespace Palvo::Battle {

void Convert(const BattleInputData& data, BattleInput& input);
void Convert(const BattleBuildingEntryData& data, BattleBuildingEntry& entry);
void Convert(const BattleInput& input, Communication::Protobuf::BattleInputProto& message);
void Convert(const BattleBuildingEntry& entry, Communication::Protobuf::BattleBuildingEntryProto& message);

} // namespace Palvo::Battle
