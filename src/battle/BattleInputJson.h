#pragma once

#include "battle/BattleInput.h"

#include <string_view>

namespace Palvo::Battle {

// Reads the input of a battle from a JSON object with the fields of BattleInput under their own names. Kinds
// are numbers, times are seconds, dates ISO 8601, cells texts such as "3,4". What is absent keeps its
// default. Throws std::invalid_argument, with the place, for anything that it does not know.
BattleInput ReadBattleInput(std::string_view json);

} // namespace Palvo::Battle
