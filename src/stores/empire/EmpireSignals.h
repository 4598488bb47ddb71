#pragma once

#include "core/Signal.h"

#include <cstdint>
#include <string>

namespace Palvo::Communication::Protobuf {
enum class ImperialBuildingTypeEnum : int32_t;
}

namespace Palvo {

using namespace Communication::Protobuf;

struct UpdateEmpireCommandSignal : Signal<const std::string&> {};
struct RefreshImperialBuildingCommandSignal : Signal<ImperialBuildingTypeEnum> {};

} // namespace Palvo
