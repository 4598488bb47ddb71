#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
struct MapEntitySummary;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Where the player's own base stands on the map, if there is one.
class IPlayerBaseInfoProvider {
public:
    virtual ~IPlayerBaseInfoProvider() = default;
    Event<> OnBaseCreated;

    virtual void Setup(const Ref<MapEntitySummary>& baseSummary) = 0; // empty: the player has no base
    virtual Promise<> Setup() = 0;                                    // asks the server
    virtual Promise<Ref<MapEntitySummary>> GetBaseSummary() = 0;      // a copy; rejected without a base
    virtual Promise<bool> HasBase() = 0;
    virtual Promise<Ref<MapEntity>> CreateBase(int32_t tileIdX, int32_t tileIdY, int32_t parcelId) = 0;
};

} // namespace Palvo
