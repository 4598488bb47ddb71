#pragma once

#include "tiles/MapFeatures.h"

#include <cstddef>

namespace Palvo {

// How often outlines cross or touch themselves and each other. It stops behind the most that matters, and
// also when it gets too costly to tell.
size_t CountCrossings(const std::vector<MapFeature::Line>& outlines, size_t most);

} // namespace Palvo
