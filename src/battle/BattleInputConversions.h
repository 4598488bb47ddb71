#pragma once

#include "battle/BattleInput.h"

namespace Palvo::Communication::Protobuf {
struct BattleBuildingEntryProto;
struct BattleInputProto;
struct BattleResultProto;
} // namespace Palvo::Communication::Protobuf

// A stored battle becomes the input of a new one, and an input the message that asks the server for its
// verdict: `To<BattleInput>(stored)`.
namespace Palvo::Battle {

class IBattle;

void Convert(const BattleInputData& data, BattleInput& input);
void Convert(const BattleBuildingEntryData& data, BattleBuildingEntry& entry);
void Convert(const BattleInput& input, Communication::Protobuf::BattleInputProto& message);
void Convert(const BattleBuildingEntry& entry, Communication::Protobuf::BattleBuildingEntryProto& message);
// What a battle has come to, down to the health of each troop and building.
void Convert(const IBattle& battle, Communication::Protobuf::BattleResultProto& message);

} // namespace Palvo::Battle
