#pragma once

#include "core/Color.h"
#include "core/Vector2.h"
#include "engine/models/Mesh.h"
#include "tiles/MapFeatures.h"

#include <optional>

namespace Palvo {

struct HouseTints {
    Color Wall, Roof, Window, Door;
};

// The ground on which a house stands: the rectangle around its outline, along its longest side.
struct Footprint {
    Vector2 Middle;
    Vector2 Along{1, 0}; // of length 1
    float Length = 0, Width = 0;
    float Share = 0; // of the rectangle that the house takes
};
Footprint FootprintOf(const MapFeature::Line& outline);

// How high a house stands on the map, from its height in metres: none rules over a castle.
float HouseHeight(float metres);

// A house around its middle that follows its outline, for those that no model fits. Its roof slopes at the
// edge and is flat above, its walls have windows, and its door is in the first of them.
Mesh BuildHouse(const MapFeature::Line& outline, const Vector2& middle, float height,
                const HouseTints& tints);

} // namespace Palvo
