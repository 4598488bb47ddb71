#pragma once

#include "modules/map/ground/MapVisualizerConfiguration.h"

namespace Palvo {

// Adds what few services tell of: houses on their plots and all that belongs to them, marks on streets, the
// trees of parks and the lamps of streets. All of it are features, most with the tag "planted": they give way
// to whatever stands on the map. What the tile has of its own is not planted a second time.
void PlantTile(MapFeatures& features, const MapVisualizerConfiguration& configuration, float tileWidth);

} // namespace Palvo
