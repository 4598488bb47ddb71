#pragma once

#include "tiles/MapFeatures.h"

#include <cstdint>
#include <vector>

namespace Palvo {

// What lies where on a tile and a little beyond it, in squares a unit wide: so it is quickly known whether
// there is room for something. Places are in units from the tile's middle.
class GroundCells {
public:
    enum Use : uint8_t {
        Lawn = 1,     // a park, a meadow: open to everybody
        Hard = 2,     // where nothing grows
        Pavement = 4, // with the street between
        Road = 8,
        House = 16,
        Yard = 32,
        Thing = 64,
        Beyond = 128 // the tile
    };

    explicit GroundCells(float tileWidth);

    // An area with its holes.
    void Mark(const std::vector<MapFeature::Line>& outlines, Use use);
    // A strip to both sides of a line.
    void Mark(const Vector2& from, const Vector2& to, float reach, Use use);
    // All that is to be found there.
    uint8_t At(const Vector2& place) const;
    uint8_t Around(const Vector2& place, float reach) const;

private:
    int Index(float at) const;

    const float _half;
    const int _side;
    size_t _left = 60'000'000; // steps: ten times what the densest quarter of a city takes
    std::vector<uint8_t> _uses;
};

} // namespace Palvo
