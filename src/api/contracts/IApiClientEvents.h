#pragma once

#include "api/contracts/Operation.h"
#include "core/DateTime.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct EventsRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The events of the map near a tile, and accepting one, which gives the end of its activation.

struct IApiClientEvents {
    Operation<Ref<EventsRetrieve>(uint32_t tileX, uint32_t tileY)> Get;
    Operation<DateTime(std::string eventId)> Put;
};

} // namespace Palvo
