#pragma once

#include "battle/BattleInput.h"

namespace Palvo::inline Communication::inline Protobuf {
struct BattleBuildingEntryProto;
struct BattleInputProto;
struct BattleResultProto;
} // namespace Palvo::inline Communication::inline Protobuf

// A stored battle becomes the input of a new one, and an input the message that asks the server for its
// verdict: `To<BattleInput>(stored)`.
namespace Palvo::Battle {

class IBattle;

void Convert(const BattleInputData& data, BattleInput& input);
void Convert(const BattleBuildingEntryData& data, BattleBuildingEntry& entry);
void Convert(const BattleInput& input, BattleInputProto& message);
void Convert(const BattleBuildingEntry& entry, BattleBuildingEntryProto& message);
// What a battle has come to, down to the health of each troop and building.
void Convert(const IBattle& battle, BattleResultProto& message);

} // namespace Palvo::Battle
