#pragma once

#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ImperialBuildingTypeEnum : int32_t;
}

namespace Palvo {

class IEmpireServiceEntry;

// What the city is to show as the player's empire, such as one that they have just joined; with none it is
// fetched again.
struct SetEmpireCityServiceEmpireServiceEntrySignal : Signal<const Ref<IEmpireServiceEntry>&> {};
// The player has tapped a building.
struct ImperialBuildingPressedSignal : Signal<ImperialBuildingTypeEnum> {};
// The empire's shipment of battle stars has changed.
struct EmpireStarShipmentUpdateCommandSignal : Signal<> {};

} // namespace Palvo
