#include "modules/base/view/PerlinNoise.h"

#include <cmath>
#include <cstdint>

namespace Palvo {
namespace {

// The slope at a corner of the grid, seen from a point beside it.
float Slope(int32_t cornerX, int32_t cornerY, float x, float y) {
    uint32_t hash = uint32_t(cornerX) * 374761393u + uint32_t(cornerY) * 668265263u;
    hash = (hash ^ hash >> 13) * 1274126177u;
    const float angle = float(hash >> 8) * (6.2831853f / 16777216.f);
    return std::cos(angle) * x + std::sin(angle) * y;
}

float Smooth(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

float Between(float a, float b, float t) { return a + (b - a) * t; }

} // namespace

float PerlinNoise(float x, float y) {
    const float floorX = std::floor(x), floorY = std::floor(y);
    const int32_t cornerX = int32_t(floorX), cornerY = int32_t(floorY);
    const float dx = x - floorX, dy = y - floorY;
    const float low =
        Between(Slope(cornerX, cornerY, dx, dy), Slope(cornerX + 1, cornerY, dx - 1, dy), Smooth(dx));
    const float high = Between(Slope(cornerX, cornerY + 1, dx, dy - 1),
                               Slope(cornerX + 1, cornerY + 1, dx - 1, dy - 1), Smooth(dx));
    return 0.5f + Between(low, high, Smooth(dy)) * 0.7f;
}

} // namespace Palvo
