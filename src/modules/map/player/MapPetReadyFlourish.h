#pragma once

#include "modules/map/entities/MapFlourish.h"

namespace Palvo {

// Hangs over the pet while it has brought something.
struct MapPetReadyFlourish final : MapFlourish {
    MapPetReadyFlourish(MapCamera& mapCamera, WorldObjects& worldObjects, IModels& models)
        : MapFlourish("PetReadyFlourish", mapCamera, worldObjects, models) {}
};

} // namespace Palvo
