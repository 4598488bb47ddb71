#pragma once

#include "modules/map/ground/MapVisualizerConfiguration.h"

namespace Palvo {

// Adds the trees of parks and the lamps of streets, of which few services tell: points of the layers that the
// look names for them, with the tag "planted", on a tile that has none of its own. Nothing stands where a
// later part of the look puts something.
void PlantTile(MapFeatures& features, const MapVisualizerConfiguration& configuration, float tileWidth);

} // namespace Palvo
