#pragma once

namespace Palvo {

// A smooth random landscape with heights from about 0 to 1, the same for the same place.
float PerlinNoise(float x, float y);

} // namespace Palvo
