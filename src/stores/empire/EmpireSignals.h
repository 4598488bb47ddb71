#pragma once

#include "core/Signal.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class ImperialBuildingTypeEnum : int32_t;
}

namespace Palvo {

struct UpdateEmpireCommandSignal : Signal<const std::string&> {};
struct RefreshImperialBuildingCommandSignal : Signal<ImperialBuildingTypeEnum> {};

} // namespace Palvo
