#pragma once

#include "core/Errors.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <optional>

namespace Palvo::inline Api::inline Poco {
struct MapEntitySummary;
struct MoveBaseData;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The move before was carried out, though the player believes that it failed, and another one has another
// price than they have seen.
struct MovedAlreadyException : Error {
    MovedAlreadyException() : Error("The base has moved already") {}
};

// Moves the player's base to another parcel of the map, for a price.
class IMoveBaseService {
public:
    virtual ~IMoveBaseService() = default;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const MoveBaseData& moveBase) = 0;
    virtual Promise<Ref<MapEntitySummary>> MoveBase(int32_t xPosition, int32_t yPosition,
                                                    uint32_t parcelId) = 0;
    virtual Promise<std::optional<Resource>> GetCost() = 0; // none: the move is free
};

} // namespace Palvo
